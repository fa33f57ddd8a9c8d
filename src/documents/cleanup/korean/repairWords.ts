import { words } from '../wordList';

/** The words that a repair may produce. Between equally good ones the earlier wins. */
export const KOREAN_REPAIR_WORDS = words(`
성경 성서 하나님 예수 예수님 그리스도 천지 창조 말씀 복음 교회 성령 구원 사랑 믿음 은혜 기도
찬송 예배 제자 사도 선지자 율법 언약 천국 이스라엘 유대인 신약 구약 본문 구절 한민족 인간 십자가
세상 죄 기록 백성 광야 출애굽 메시아 구세주 부활 창조주 아브라함 모세 다윗 바울 베드로 요한 야곱
이삭 가나안 이집트 바벨론 예루살렘 유대 갈릴리 니므롯 니느웨 아라랏 아라랏산 홍수 악갓 에렉 갈레
르호봇 레센 메로닥 앗수르 바벨탑 노아 셈 핸드북 지도자 사냥꾼 그리스도인 지옥 영광 파멸 현세 내세
귀머거리 대환영 경건 경건하게 평화 평안 용서 희망 생명 인류 사람 마음 생각 세계 역사 문화 사회
문제 방법 결과 이유 목적 내용 자료 문서 진리 의미 신학 완독 읽기 상고 상고할 권위 근거 기초
헌신 민족 위에서 없어지고 되셨던 되었다 입니다 습니다 하였다 한다
`);

export const PRIORITY_REPAIR_WORDS = words(`
하나님 예수 예수님 그리스도 성경 성서 구약 신약 성령 복음 교회 한민족 이스라엘 십자가 메시아
구세주
`);

/** Longest first. */
export const REPAIR_PARTICLES = words(`
으로부터 에서부터 에게서 이라고 이라는 에게는 에서는 에게 한테 께서 에서 부터 까지 처럼 보다 마다
으로 라고 이라 에는 이나 은 는 이 가 을 를 에 의 로 와 과 도 만 께
`);
