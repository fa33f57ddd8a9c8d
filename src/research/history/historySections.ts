import { pickUiLanguageLabel, type UiLanguageLabels } from '../../platform';
import type { ResearchSearchHistoryEntry as Entry } from '../../storage';
import { researchHistorySectionOf } from './historyTables';
import type { ResearchHistoryChannel } from './researchSearchHistory';

export const RESEARCH_HISTORY_SECTIONS: readonly (UiLanguageLabels & { id: string })[] = [
  { id: 'all', ko: '전체', en: 'All', es: 'Todo', pt: 'Tudo', zh: '全部', ja: 'すべて', ar: 'الكل', fr: 'Tout' },
  {
    id: 'hub',
    ko: '자료 검색',
    en: 'Research',
    es: 'Investigación',
    pt: 'Pesquisa',
    zh: '资料搜索',
    ja: '資料検索',
    ar: 'بحث',
    fr: 'Recherche',
  },
  {
    id: 'bible',
    ko: '성경',
    en: 'Bible',
    es: 'Biblia',
    pt: 'Bíblia',
    zh: '圣经',
    ja: '聖書',
    ar: 'الكتاب المقدس',
    fr: 'Bible',
  },
  {
    id: 'wordfind',
    ko: '단어 찾기',
    en: 'Word find',
    es: 'Buscar palabra',
    pt: 'Buscar palavra',
    zh: '找词',
    ja: '単語検索',
    ar: 'بحث كلمة',
    fr: 'Recherche de mot',
  },
  {
    id: 'dictionary',
    ko: '사전',
    en: 'Dictionary',
    es: 'Diccionario',
    pt: 'Dicionário',
    zh: '词典',
    ja: '辞書',
    ar: 'قاموس',
    fr: 'Dictionnaire',
  },
  {
    id: 'topical',
    ko: '주제',
    en: 'Topical',
    es: 'Temático',
    pt: 'Temático',
    zh: '主题',
    ja: '主題',
    ar: 'المواضيع',
    fr: 'Thématique',
  },
  {
    id: 'commentary',
    ko: '주석',
    en: 'Commentary',
    es: 'Comentario',
    pt: 'Comentário',
    zh: '注释',
    ja: '注解',
    ar: 'تفسير',
    fr: 'Commentaire',
  },
  { id: 'strongs', ko: "Strong's", en: "Strong's" },
];

export function researchHistorySectionLabel(section: string, language: string): string {
  const row = RESEARCH_HISTORY_SECTIONS.find(({ id }) => id === section);
  return row ? pickUiLanguageLabel(language, row) : section;
}

export const entriesOfSection = (entries: readonly Entry[], section: string): readonly Entry[] =>
  section === 'all' ? entries : entries.filter((entry) => researchHistorySectionOf(entry) === section);

export const entriesOfChannel = (entries: readonly Entry[], channel: ResearchHistoryChannel): readonly Entry[] =>
  channel === 'all' ? entries : entries.filter((entry) => entry.channel === channel);

/** A group has a channel or a section only where that is not what the user has chosen. */
interface HistoryGroup {
  channel?: Entry['channel'];
  section?: string;
  entries: readonly Entry[];
}

export function groupResearchHistoryEntries(
  entries: readonly Entry[],
  channel: ResearchHistoryChannel,
  section: string,
): HistoryGroup[] {
  if (section !== 'all') return [{ entries }];
  return (['local', 'ai'] as const)
    .flatMap((each) =>
      RESEARCH_HISTORY_SECTIONS.slice(1).map(({ id }) => ({
        channel: channel === 'all' ? each : undefined,
        section: id,
        entries: entriesOfSection(entriesOfChannel(entries, each), id),
      })),
    )
    .filter((group) => group.entries.length);
}
