import { textTable } from '../textTable';

/** The lists of text and image engines, and what each family is good at. @public */
export const aiEngineTexts = textTable({
  logicLabel: ['논리·분석 엔진', 'Logic / analysis engine'],
  visualLabel: ['이미지 엔진', 'Image engine'],
  autoLogic: ['(가장 안정적인 모델 자동 선택 - 권장)', '(Auto-select most stable model — recommended)'],
  autoVisual: ['(이미지 모델 자동 선택 - 권장)', '(Auto-select image model — recommended)'],
  strongRec: ['🔴 [강력추천]', '🔴 [Top pick]'],
  fastRec: ['🔵 [고속추천]', '🔵 [Fast pick]'],
  valueRec: ['🔵 [가성비추천]', '🔵 [Value pick]'],
  reasoningRec: ['🟣 [추론·실험]', '🟣 [Reasoning / preview]'],
  catalogTitle: ['엔진 목록', 'Engine list'],
  catalogLive: [
    '논리/분석 {logic}개 · 이미지 {visual}개 · {time} 기준 최신 목록',
    '{logic} logic · {visual image engine|image engines} · latest list as of {time}',
  ],
  catalogChatCount: ['채팅 {chat}개 · 임베딩 {embed}개', '{chat} chat · {embed embedding engine|embedding engines}'],
  catalogLiveChat: [
    '채팅 {chat}개 · 임베딩 {embed}개 · {time} 기준 최신 목록',
    '{chat} chat · {embed embedding engine|embedding engines} · latest list as of {time}',
  ],
  catalogFallback: [
    '기본 목록을 보여 주고 있습니다. 키를 인증하면 새로 나온 엔진도 자동으로 등록됩니다.',
    'The built-in list is shown. Verifying the key registers newly released engines automatically.',
  ],
  versionsNote: [
    '한 계열의 모든 버전을 보여 줍니다(정식, 최신 별칭, 미리보기, 스냅샷).',
    'Every version of a family is listed (GA, latest alias, preview, snapshot).',
  ],
  refresh: ['목록 새로 읽기', 'Refresh list'],
  refreshing: ['읽는 중…', 'Refreshing…'],
  refreshFailed: ['엔진 목록을 가져오지 못했습니다: {error}', 'Could not load the engine list: {error}'],
  guideTitle: ['엔진 고르기', 'Choosing an engine'],
  guideLogic: [
    'Pro는 깊은 주해와 긴 원고, Flash는 일상 설교 작성과 빠른 답, Thinking은 논증을 따지는 일, Lite와 Mini는 짧은 요약에 알맞습니다. 미리보기 버전은 새 기능이 먼저 들어오지만 바뀔 수 있습니다.',
    'Pro suits deep exegesis and long manuscripts, Flash everyday sermon writing and quick answers, Thinking close reasoning, Lite and Mini short summaries. Preview versions get new abilities first but may change.',
  ],
  guideVisual: [
    'Imagen 4는 가장 세밀한 그림, Imagen 3은 안정된 그림, Gemini Flash Image는 빠른 그림과 고치기, Flux는 비용 없는 그림에 알맞습니다.',
    'Imagen 4 draws the finest pictures, Imagen 3 steady ones, Gemini Flash Image is quick and can edit, and Flux costs nothing.',
  ],
  fluxFree: ['🟢 Flux (무료)', '🟢 Flux (free)'],
  imagen30: ['🔵 Imagen 3.0', '🔵 Imagen 3.0'],
  desc: {
    flux: [' (무료 / 빠른 시안)', ' (Free / quick drafts)'],
    imagen4: [' [★최고 화질 추천★] (세밀한 묘사)', ' [★Best quality★] (Fine detail)'],
    imagen: [' (안정된 화질)', ' (Steady quality)'],
    flashVisual: [' (빠른 생성 / 이미지 고치기)', ' (Fast / can edit pictures)'],
    gemini37Flash: [' [★최신 추천★] (고속 / 깊은 분석)', ' [★Newest pick★] (Fast / in-depth analysis)'],
    gemini35Flash: [
      ' [★신세대 초고속 강력추천★] (에이전트 특화 / 6.5만 토큰 대용량 출력)',
      ' [★Next-gen ultra-fast pick★] (Agent-optimized / 65K token output)',
    ],
    gemini15Pro: [' (긴 문서 / 깊은 분석)', ' (Long documents / in-depth analysis)'],
    gemini15Flash: [' (빠른 반응 / 저비용)', ' (Fast response / low cost)'],
    gemini20Flash: [' (고속 / 안정)', ' (Fast / steady)'],
    gemini25Flash: [' [★가성비 추천★] (고속 / 추론)', ' [★Value pick★] (Fast / reasoning)'],
    geminiPro: [' (정밀 분석)', ' (Precise analysis)'],
    pro: [' (정밀 분석 / 긴 원고)', ' (Precise analysis / long manuscripts)'],
    flash: [' (고속 반응 / 일상 분석)', ' (Fast response / everyday analysis)'],
  },
});
