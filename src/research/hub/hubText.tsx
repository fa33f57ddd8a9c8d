import { type ReactNode, useMemo } from 'react';
import { type CatalogKey, phrasesOnScreen } from '../../i18n/catalogs';
import { isFurtherLanguage, useCatalogTranslation } from '../../platform';

/** The catalogs' section "ux" holds phrases that are found by their English text. */
const phraseKeys = new Map(
  Object.entries(phrasesOnScreen).map(([name, english]) => [english, `ux.${name}` as CatalogKey]),
);

/**
 * `kx` gives the Korean text in Korean, else the catalog's translation of the English one, else that itself; `shown`
 * does the same for what is read on the screen, and marks English that stands among another language.
 */
export function useResearchHubText() {
  const { t, language, own } = useCatalogTranslation();
  return useMemo(() => {
    const isKo = language === 'ko';
    function kx(korean: string, english: string): string {
      const key = isFurtherLanguage(language) && phraseKeys.get(english);
      return isKo ? korean : key ? t(key) : english;
    }
    function shown(korean: string, english: string): ReactNode {
      const text = kx(korean, english);
      if (isKo || language === 'en' || text !== english) return text;
      return (
        <span lang="en" dir="ltr">
          {text}
        </span>
      );
    }
    return { t, kx, shown, own, isKo, uiLang: language };
  }, [t, language, own]);
}

type Phrase = readonly [korean: string, english: string];

export const RESEARCH_MODE_CARDS = {
  encyclopedia: {
    line: ['인물·장소·사건', 'People, places, events'],
    tooltip: ['성경 백과·사전 검색', 'Bible encyclopedia search'],
    askAi: ['AI 백과 해설 받기', 'Get AI encyclopedia insight'],
    offline: [
      '인물·장소·사건 등 성경 백과 주제를 이 PC에 설치된 사전·성경에서만 검색합니다. 서버·AI는 사용하지 않습니다.',
      'Search biblical people, places, and events in installed local resources only. No server or AI.',
    ],
    withAi: [
      '인물·장소·사건 등 성경 백과 주제를 검색합니다. 먼저 설치된 사전·성경 자료를 보여 주고, 필요 시 AI 해설을 요청하세요.',
      'Search biblical people, places, and events. Local resources first; request AI when needed.',
    ],
  },
  original_dict: {
    line: ['히·헬·Strong', 'Hebrew, Greek, Strong'],
    tooltip: ['원어 사전·Strong 검색', 'Original-language & Strong’s search'],
    askAi: ['AI 원어 분석 받기', 'Get AI original-language analysis'],
    offline: [
      '원어·Strong 번호·로마자 표기를 로컬 Strong’s·사전 DB에서만 검색합니다.',
      'Search original words and Strong’s numbers in the offline Strong’s lexicon and dictionaries only.',
    ],
    withAi: [
      '원어·Strong 번호·로마자 표기를 검색합니다. 로컬 자료 확인 후 AI 심화 분석을 요청할 수 있습니다.',
      'Search original words and Strong’s numbers. Review local hits first, then optional AI.',
    ],
  },
  curious: {
    line: ['신앙·시사 질문', 'Faith & life Q&A'],
    tooltip: ['관련 성경·주제 검색', 'Related scripture & topical search'],
    askAi: ['AI 성경적 답변 받기', 'Get AI biblical response'],
    offline: [
      '신앙·세상 이슈 질문과 관련된 성경·주제 자료를 설치된 로컬 DB에서만 찾습니다.',
      'Find related scripture and topical hits in installed local databases only.',
    ],
    withAi: [
      '신앙·세상 이슈 질문을 입력하세요. 관련 성경·주제 자료를 먼저 찾고, AI 답변은 단추로 요청합니다.',
      'Ask faith questions. Scripture and topical resources first; AI on button press.',
    ],
  },
} as const satisfies Record<string, Record<string, Phrase>>;
