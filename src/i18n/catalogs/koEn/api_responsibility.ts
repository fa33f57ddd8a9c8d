/*
 * Holds the Korean and English notices on who pays for API use, who is responsible for the key,
 * and what works without one. Each key has a two-element array with Korean first and English
 * second, and the swap of languages depends on that position alone. An element is either a string
 * or a whole list, so the outer array is always a language pair while inner arrays are content.
 * Short, medium and long forms of the same notice coexist here, which means that a change in the
 * facts usually touches several keys.
 */
import type { TextTree } from '../../textTable';

/**
 * The two lists in a pair run in parallel: four legal sections, five points and three key-only
 * features in each language, so an item added to one needs its counterpart at the same position.
 * Section numbers are typed into the titles, so inserting a section means renumbering both. The
 * figure 272 occurs in compact_no_key, no_key_features, no_key_hint and no_key_help_features, in
 * both languages, which makes eight strings to update. Section 3 and points both say the key stays
 * off the developers' servers; if key handling changes, both statements must follow.
 */
export const api_responsibility = {
  banner_title: [
    '본인의 Google API 키를 등록해 사용합니다 — 사용료는 모두 사용자 부담입니다',
    'You register and use your own Google API key — you pay all usage fees',
  ],
  banner_body: [
    'Google Gemini API의 요금·할당량·청구는 모두 API Key 소유자(사용자)에게 귀속됩니다. Halvenmoor의 개발자와 배포자는 API 사용료를 받거나 대신 내지 않습니다.',
    'All charges, quotas, and billing of the Google Gemini API belong only to the owner of the API key (you, the user). The developers and distributors of Halvenmoor neither collect API fees nor pay them for you.',
  ],
  panel_title: ['API 키 사용에 관한 고지', 'Notice Regarding API Key Use'],
  panel_lead: [
    '이 프로그램에 API 키를 등록·저장·사용하기 전에 다음 내용을 반드시 읽고 이해해야 합니다.',
    'Before registering, storing, or using an API key in this program, you must read and understand the following.',
  ],
  legal_sections_title: ['법적 고지', 'Legal notice'],
  legal_sections: [
    [
      {
        title: '1. 비용과 청구',
        body: '프로그램이 표시하는 사용량과 예상 비용은 참고용입니다. 실제 과금·청구·정산은 등록한 키의 API 제공자(예: Google)와 사용자가 맺은 계약 및 제공자의 요금 정책을 따릅니다. 이 프로그램의 개발자·배포자·운영자(이하 “개발자”)와 프로그램은 API 사용에 대해 청구·징수·정산·보증·환불의 의무를 지지 않으며, 이는 오직 사용자와 제공자 사이의 일입니다.',
      },
      {
        title: '2. 사용자의 책임',
        body: '키의 발급·등록·관리·보관·사용·보호와 노출·유출 방지, 사용 한도와 결제 한도 설정은 전적으로 사용자의 책임입니다. 오용·무단 사용·관리 소홀·요금 정책에 대한 무지·타인의 도용으로 생기는 손해·손실·요금·결제 분쟁·행정 조치·법적 제재는 사용자가 책임지고 부담합니다. 개발자는 법이 허용하는 범위에서 책임을 지지 않습니다.',
      },
      {
        title: '3. 키의 저장과 전송',
        body: '등록한 키는 사용자의 기기(로컬 저장소, 운영체제의 보안 저장소 등)에만 저장되고 처리됩니다. 개발자가 운영·관리하는 서버나 외부 중계 서버로 전송·저장·제공되지 않습니다. 키를 확인하거나 번역할 때 사용자의 기기가 AI 제공자(예: Google의 Generative Language API)와 직접 통신할 수 있으며, 키는 사용자의 조작에 따라 그 제공자에게 사용될 수 있습니다.',
      },
      {
        title: '4. 확인과 동의',
        body: 'API 키를 입력·등록·저장·사용하면 이 고지 전체를 읽고 이해했으며 그 내용에 동의한 것으로 봅니다.',
      },
    ],
    [
      {
        title: '1. Costs and billing',
        body: "Usage figures and cost estimates shown by this program are for reference only. Actual billing, invoicing, and settlement follow your contract with the API provider of the registered key (for example, Google) and that provider's pricing. The developers, distributors, and operators of this program (together, the “Developers”) and the program itself owe no billing, collection, settlement, warranty, or refund for API use; these matters lie solely between you and the provider.",
      },
      {
        title: '2. User responsibility',
        body: 'You alone are responsible for issuing, registering, managing, storing, using, and protecting the key, for preventing its exposure or leak, and for setting usage and billing limits. Any damage, loss, charge, billing dispute, administrative action, or legal sanction arising from misuse, unauthorized use, poor management, unfamiliarity with billing policies, or misuse by others is your responsibility and at your cost. The Developers disclaim liability as far as the law permits.',
      },
      {
        title: '3. Key storage and transmission',
        body: "The registered key is stored and processed only on your device (local storage, the operating system's secure storage, and the like). It is not sent to, stored on, or provided by any server that the Developers run or manage, nor any outside relay server. When the program verifies the key or translates, your device may talk directly to the AI provider (for example, Google's Generative Language API), and the key may be used with that provider according to your actions.",
      },
      {
        title: '4. Acknowledgement and consent',
        body: 'By entering, registering, storing, or using an API key, you confirm that you have read and understood this entire notice and accept its terms.',
      },
    ],
  ],
  panel_billing: [
    '검색·분석·해설·Gemini 낭독 등 모든 AI 기능에 대한 Google 사용료는 무료 한도 초과분, 유료 요금제, 할당량 제한을 포함하여 전액(100%) API Key 소유자(사용자)가 부담합니다. Halvenmoor의 개발자와 배포자는 Google의 API 과금에 관여하지 않으며 API 사용에 대해 프로그램 이용료를 받지 않습니다.',
    "For every AI feature (search, analysis, commentary, Gemini narration, and so on), Google's fees, including charges beyond the free tier, paid plans, and quota limits, are borne in full (100%) by you, the owner of the key. The developers and distributors of Halvenmoor are no party to Google's API billing and charge no program fee for API use.",
  ],
  compact_title: ['사용료는 모두 사용자 부담입니다', 'All usage fees are yours'],
  compact_body: [
    'API 키는 사용자가 직접 발급받아 등록합니다. Gemini 사용료는 모두 Google과 맺은 계약을 따르며 Halvenmoor의 개발자나 배포자와는 관계가 없습니다.',
    'You obtain and register the API key yourself. All Gemini charges follow your agreement with Google and have nothing to do with the developers or distributors of Halvenmoor.',
  ],
  compact_no_key: [
    "키가 없어도 272종 이상의 번역본 검색, 본문 읽기, Strong's 조회, 시스템 음성 읽기, 음성 문서작성, 저장된 보관함 열람을 할 수 있습니다.",
    "Without a key, you can search 272+ Bible translations, read passages, use Strong's and system speech, create voice documents, and open saved library items.",
  ],
  no_key_features_title: ['API 키 없이 사용할 수 있는 기능', 'Available without an API key'],
  no_key_features: [
    [
      '성경 검색·읽기 — 개역한글(KRV)·KJV·히브리어·헬라어 내장, 자료 설치에서 272종 이상의 번역본·언어를 추가하여 구절 검색과 나란히 비교',
      "원어 단어 분해 · 태그된 본문의 Strong's 조회",
      '시스템 음성으로 본문·보관함 읽기 — 역본별·절별 또는 드래그로 선택한 부분 (Gemini AI 낭독 제외)',
      '음성 문서작성 — 마이크 녹음과 Web Speech 받아쓰기',
      '성경 사전·원어 사전 — 로컬 STEPBible 데이터',
      '보관함 — 저장된 결과 열기·인쇄·Word 내보내기·백업',
    ],
    [
      'Bible search and reading — Korean Revised Version (KRV), KJV, Hebrew, and Greek built in; install 272+ more translations and languages from the module store, then search verses and compare them side by side',
      "Original-language word breakdown · Strong's lookup on tagged text",
      'Passage and library narration by system speech — by translation, verse, or drag-selected text (not Gemini AI narration)',
      'Voice documents — microphone recording and Web Speech transcription',
      'Encyclopedia and original-language dictionary — local STEPBible data',
      'Library — open, print, export to Word, and back up saved results',
    ],
  ],
  points: [
    [
      '키는 본인의 Google 계정으로 Google AI Studio에서 직접 발급받습니다',
      'API 키는 암호화되어 이 PC에 저장되며 개발자의 서버로 전송되거나 저장되지 않습니다',
      '사용량·할당량·청구 내역은 Google Cloud와 AI Studio 콘솔에서 확인합니다',
      '무료 체험 한도, 유료 등급, 예상하지 못한 요금은 사용자의 책임입니다',
      '자발적 후원과 프로그램 무료 배포는 Google의 API 비용과 별개입니다',
    ],
    [
      'Get the key directly from Google AI Studio under your own Google account.',
      "The API key is encrypted and stored on this PC. It is not sent to or stored on the developers' servers.",
      'Check usage, quotas, and billing in the Google Cloud and AI Studio consoles.',
      'Free-trial limits, paid tiers, and unexpected charges are your responsibility.',
      "Voluntary donations and the free distribution of this program are separate from Google's API costs.",
    ],
  ],
  no_key_hint: [
    "API 키가 없어도 272종 이상의 번역본 검색, 본문 읽기와 비교, Strong's 열람, 시스템 음성 읽기와 음성 문서작성, 저장된 보관함 항목의 열기·인쇄·내보내기를 할 수 있습니다. 새 AI 검색과 Gemini 낭독을 사용하려면 [설정]에서 키를 등록하세요.",
    "Without an API key, you can search 272+ Bible translations, read and compare passages, browse Strong's, use system speech and voice documents, and open, print, or export saved library items. Register a key in Settings for new AI searches and Gemini narration.",
  ],
  no_key_help_title: ['키 없이 사용할 수 있는 기능', 'Available without a key'],
  no_key_help_features: [
    [
      '드래그 선택 낭독 — 본문·분석·보관함·음성 문서',
      '성경 검색·읽기 — KRV·KJV·원어 본문 내장, 272종 이상의 번역본·언어로 구절 검색과 나란히 읽기',
      '성경자료 사용자 가져오기 — SQL·USFM·TXT·JSON 등의 파일을 AI 없이 로컬 DB로 변환',
      "태그된 본문의 원어 분해와 Strong's 조회",
      '시스템 음성 낭독 — 역본별·절별·드래그 선택, 한국어 복합 구절 표기 개선 (AI 낭독 제외)',
      '음성 문서작성 — 마이크 녹음, Web Speech 인식, 편집, 히스토리',
      '로컬 성경 사전·원어 사전 검색',
      '보관함 — 열기·검색·필터·복원',
      '저장된 결과의 Word 내보내기와 인쇄',
      '데이터베이스 백업·가져오기(JSON), 중복·구형 자료·손상된 가져오기 일괄 정리',
    ],
    [
      'Drag-select narration — passages, analysis, library, voice document',
      'Bible search and reading — KRV, KJV, and original texts built in; 272+ translations and languages for verse search and side-by-side reading',
      'User import into the Scripture Library — converts SQL, USFM, TXT, JSON, and similar files into the local DB without AI',
      "Original-word breakdown and Strong's lookup on tagged passages",
      'System speech narration — by translation, verse, or drag selection, with better handling of Korean compound references (not AI narration)',
      'Voice documents — microphone recording, Web Speech recognition, editing, and history',
      'Local Bible encyclopedia and original-language dictionary search',
      'Library — open, search, filter, and restore',
      'Word export and printing of saved results',
      'Database backup and import (JSON); clean-up of duplicates, legacy data, and broken imports',
    ],
  ],
  no_key_requires_title: ['API 키가 필요한 기능', 'Requires an API key'],
  no_key_requires_features: [
    [
      '새 AI 검색 (말씀 탐구·심층 분석·성경 사전·원어 사전·궁금해)',
      '본문·원어의 Gemini AI 낭독',
      'API에서 엔진 목록 불러오기',
    ],
    [
      'New AI searches (study, deep analysis, encyclopedia, original dictionary, worldview explorer)',
      'Gemini AI narration of passages and original-language words',
      'Loading the engine list from the API',
    ],
  ],
  dismiss_guidance: ['안내 끄기', 'Dismiss notices'],
  dismiss_guidance_and_start: ['안내 끄고 시작하기', 'Dismiss notices & start'],
  dismiss_guidance_hint: ['API 키 안내가 더 이상 표시되지 않습니다.', 'API key notices will no longer appear.'],
} satisfies TextTree;
