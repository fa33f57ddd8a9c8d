import { AI_QUESTION } from '../otherModel';
import { START_WITH } from '../startCommand';
import { textTable } from '../textTable';

/** What the sermon workspace says when an AI request fails, by the kind of failure. */
export const aiErrorsTexts = textTable({
  close: ['확인', 'OK'],
  showTechnical: ['기술 정보 보기', 'Show technical details'],
  hideTechnical: ['기술 정보 숨기기', 'Hide technical details'],
  sermonContextNote: [
    '입력하신 성경 본문·설교 방향은 그대로 남아 있습니다.',
    'Your Scripture passage and sermon brief are still saved.',
  ],
  /** The service's own words, also where the user isn't in the sermon workspace. */
  notSetUp: [
    `AI 서버가 아직 정해지지 않았습니다. 도움말의 ‘${AI_QUESTION.ko}’에 순서가 있습니다. 프로그램을 한 번 이렇게 시작하면 됩니다: ${START_WITH} --ai-url=<주소> --ai-model=<모델> (키가 필요하면 --ai-key)`,
    `No AI server is set up yet. See “${AI_QUESTION.en}” in the help. Start the program once like this: ${START_WITH} --ai-url=<address> --ai-model=<name> (add --ai-key if it needs a key)`,
  ],
  /** Beside what there is of an answer. */
  cut: [
    'AI의 답이 중간에 끊겨 뒷부분이 빠져 있습니다. 다시 해 보시고, 되풀이되면 더 길게 쓰는 AI 모델을 선택해 주세요.',
    'The AI’s answer broke off, so its end is missing. Try again, and choose an AI model that writes more if it keeps happening.',
  ],
  /** In place of the generic title where something else than a generation has failed. */
  otherTask: ['AI 작업을 마치지 못했습니다', 'The AI could not finish this'],
  titles: {
    cancelled: ['요청이 취소되었습니다', 'Request canceled'],
    server_busy: ['AI 서버가 잠시 바쁩니다', 'AI server is temporarily busy'],
    rate_limit: ['요청이 너무 많습니다', 'Too many requests'],
    api_key_missing: ['AI 서비스 연결 필요', 'AI service unavailable'],
    api_key_invalid: ['AI 서비스 연결 확인', 'Check AI service connection'],
    network: ['인터넷 연결을 확인해 주세요', 'Check your internet connection'],
    timeout: ['응답 시간이 초과되었습니다', 'Request timed out'],
    model_not_found: ['AI 기능 설정 확인 필요', 'Check AI feature configuration'],
    quota: ['AI 이용 한도 도달', 'AI usage limit reached'],
    postprocess: ['설교 원고 정리 중 오류', 'Manuscript formatting error'],
    json_parse: ['AI 응답 해석 오류', 'Could not read AI response'],
    generic: ['설교 생성을 완료하지 못했습니다', 'Could not finish sermon generation'],
  },
  bodies: {
    cancelled: [
      '생성을 중지했으니 준비되면 다시 시도해 주세요.',
      'Generation was stopped; try again when you are ready.',
    ],
    server_busy: [
      'AI 서비스에 요청이 몰려 답을 받지 못했습니다.\n\n[대처 방법]\n1. [확인]을 누르고 잠시 뒤 다시 생성해 주세요. 입력하신 본문과 설교 방향은 그대로 있습니다.\n2. 생성에는 몇 분이 걸릴 수 있습니다. 화면을 켜 두세요.',
      'The AI service is busy and gave no answer.\n\n[What to do]\n1. Press OK and generate again in a little while. Your passage and sermon brief are still there.\n2. Generation can take several minutes. Keep the screen on.',
    ],
    rate_limit: [
      '짧은 시간에 요청이 너무 많아 잠시 막혔습니다.\n\n[대처 방법]\n1. 1분쯤 기다려 주세요.\n2. 다른 설교 생성·분석 작업을 멈춘 뒤 다시 시도해 주세요.',
      'Too many requests were sent in a short time, so they are held back for a while.\n\n[What to do]\n1. Wait about one minute.\n2. Pause other AI tasks, then try again.',
    ],
    api_key_missing: [
      `AI 서비스에 아직 연결되지 않았습니다. 먼저 위쪽의 「로그인」을 누르세요. 로그인했다면 도움말의 ‘${AI_QUESTION.ko}’를 보세요.`,
      `The AI service connection is not ready. First press “Sign in” at the top. If you are signed in, see “${AI_QUESTION.en}” in the help.`,
    ],
    api_key_invalid: [
      `AI 서버가 키를 받아들이지 않았습니다. 도움말의 ‘${AI_QUESTION.ko}’를 보고 키를 다시 넣거나, 프로그램을 설치해 준 분에게 물어보세요.`,
      `The AI server did not accept its key. Enter the key again as “${AI_QUESTION.en}” in the help says, or ask whoever installed the program.`,
    ],
    network: [
      'AI 서버에 연결하지 못했습니다.\n\nAI 서버가 켜져 있는지, 인터넷이나 네트워크가 되는지 확인해 주세요.',
      'The AI server could not be reached.\n\nCheck that the AI server is running and that the network works.',
    ],
    timeout: [
      '제한 시간 안에 생성이 끝나지 않았습니다. 원포인트 설교는 3~8분이 걸릴 수 있습니다.\n\n인터넷 연결을 확인하고 다시 시도하거나, 잠시 후 다시 시도해 주세요.',
      'Generation did not finish within the time limit. One-point sermons can take 3–8 minutes.\n\nCheck your connection and try again.',
    ],
    model_not_found: [
      '이 AI 기능의 서비스 설정을 확인하지 못했습니다. 잠시 후 다시 시도해 주세요.\n\n계속되면 AI 서버의 모델 이름이 맞는지 확인하거나, 프로그램을 설치해 준 분에게 물어보세요.',
      'The service configuration of this AI feature could not be verified. Try again later.\n\nIf this continues, check the name of the AI server’s model, or ask whoever installed the program.',
    ],
    quota: [
      'AI 서비스의 이용 한도에 도달했습니다.\n\n나중에 다시 시도하거나, 프로그램을 설치해 준 분에게 물어보세요.',
      "The AI service's usage limit has been reached.\n\nTry again later, or ask whoever installed the program.",
    ],
    postprocess: [
      'AI는 원고를 다 썼지만, 프로그램이 원고를 정리하다가 실패했습니다.\n\nAPI 키 문제는 아닙니다.\n\n[대처 방법]\n1. 1~2분 기다린 뒤 다시 생성해 주세요.\n2. 목표 설교 시간을 5~10분 줄여 보세요.\n3. 최신 버전인지 확인해 주세요.',
      'The AI finished writing, but the program could not arrange the manuscript.\n\nThis is not an API key problem.\n\n[What to do]\n1. Wait 1–2 minutes and generate again.\n2. Shorten the target sermon length by 5–10 minutes.\n3. Check that you have the latest version.',
    ],
    json_parse: [
      'AI의 답을 읽지 못했습니다.\n\n답이 중간에 끊겼거나 형식이 어긋난 경우가 많으며, API 키 문제는 아닙니다.\n\n[대처 방법]\n1. 1~2분 기다린 뒤 다시 생성해 주세요.\n2. 목표 설교 시간을 5~10분 줄여 보세요.\n3. 최신 버전인지 확인해 주세요.',
      "The AI's answer could not be read.\n\nUsually it was cut off or malformed; this is not an API key problem.\n\n[What to do]\n1. Wait 1–2 minutes and generate again.\n2. Shorten the target sermon length by 5–10 minutes.\n3. Use the latest version of the app.",
    ],
    generic: [
      '생성 중에 예상하지 못한 문제가 생겼습니다.\n\n[대처 방법]\n1. 1~2분 기다린 뒤 다시 시도해 주세요.\n2. 계정이 로그인되어 있는지 확인해 주세요.\n3. 목표 설교 시간을 줄여 보세요.',
      'An unexpected problem occurred during generation.\n\n[What to do]\n1. Wait 1–2 minutes and try again.\n2. Check that you are signed in to your account.\n3. Try a shorter target length.',
    ],
  },
});
