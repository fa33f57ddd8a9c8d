import { both } from './both';

export const CONTACT_GUIDE = {
  title: both('문의', 'Contact'),
  intro: both(
    '사용하다 막히거나 기술 지원이 필요하면 연락해 주세요.',
    'Get in touch if you are stuck or need technical support.',
  ),
  noDesk: both(
    '이 프로그램에는 고객 지원 창구가 없습니다. 프로그램을 준 사람에게 물어보세요. 계정 창의 「고객 지원」에 쓴 문의는 그 서비스의 폴더에만 저장됩니다.',
    'This copy has no support desk: ask whoever gave it to you. Tickets that you write in the account window reach only the service’s own folder.',
  ),
  email: {
    label: both('이메일', 'Email'),
    hint: both('설치, 오류, 기능에 대해 물어보세요.', 'Ask about installing, errors and features.'),
  },
  phone: { label: both('전화', 'Phone') },
  notes: [
    both(
      '쓰는 기기(Windows, macOS, Linux, 폰)와 프로그램 버전 {{APP_VERSION}}을 함께 알려 주면 빠릅니다.',
      'Name your device (Windows, macOS, Linux or phone) and the version of the program, {{APP_VERSION}}. That saves time.',
    ),
    both(
      '도와주는 사람은 내 설교와 자료를 볼 수 없으니, 오류 메시지가 보이는 화면을 찍어 함께 보내 주세요.',
      'Whoever helps you can’t see your sermons and studies, so send a picture of the screen with the error message.',
    ),
  ],
};

export const COST_NOTES = {
  won: both('시장 환율에 아래 세 비율을 더한 값입니다.', 'The market rate with the three rates below added.'),
  sums: both(
    '합계는 최근 2,000번까지의 요청을 정가로 어림한 것이며 청구서가 아닙니다. 이 컴퓨터에서 도는 모델은 비용이 없습니다.',
    'The totals are estimates at list prices, of the last 2,000 requests at most, and no bill. A model on this computer costs nothing.',
  ),
  usageTitle: both('AI 사용 내역', 'AI usage'),
  usage: both(
    'AI는 내가 정한 서버에서 돕습니다. 언제 어떤 일에 토큰을 얼마나 썼는지는 로그인한 뒤 계정 창에서 볼 수 있습니다.',
    'The AI runs on the server that you named. Sign in and open the account window to see when you used it, for what kind of task, and how many tokens that took.',
  ),
};
