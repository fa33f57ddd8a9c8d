export const RESEARCH_USAGE_MODULES = ['encyclopedia', 'original_dict', 'curious'] as const;
export type UsageModule = 'study' | (typeof RESEARCH_USAGE_MODULES)[number];

/** @public */
export const STUDY_KINDS = ['exploration', 'deep_analysis', 'book_analysis', 'passage_view'] as const;

const KINDS = new Map<string, readonly [UsageModule, korean: string, english: string]>([
  ['exploration', ['study', 'AI 본문 탐색', 'AI Exploration']],
  ['deep_analysis', ['study', '심층 분석', 'Deep Analysis']],
  ['book_analysis', ['study', '성경 책 분석', 'Book Analysis']],
  ['passage_view', ['study', '본문 읽기', 'Read Passage']],
  ['manual_save', ['study', '저장', 'Saved']],
  ['encyclopedia', ['encyclopedia', 'AI 백과', 'AI Encyclopedia']],
  ['local_encyclopedia', ['encyclopedia', '로컬 백과', 'Local Encyclopedia']],
  ['dictionary', ['original_dict', 'AI 원어사전', 'AI Dictionary']],
  ['local_dictionary', ['original_dict', '로컬 원어', 'Local Dictionary']],
  ['curious', ['curious', 'AI 질문', 'AI Q&A']],
  ['local_curious', ['curious', '로컬 질문', 'Local Q&A']],
  ['local_ref_library', ['encyclopedia', '자료실 검색', 'Library Search']],
]);

export const usageModuleForSearchKind = (kind: string): UsageModule => KINDS.get(kind)?.[0] ?? 'study';

/** In the order in which they are listed. */
export const RESEARCH_KINDS = [...KINDS.keys()].filter((kind) => usageModuleForSearchKind(kind) !== 'study');

/** @public */
export const getStudyKindLabel = (kind: string, isKorean: boolean): string =>
  KINDS.get(kind)?.[isKorean ? 1 : 2] ?? kind;

export function usageSearchChannel(kind: string): 'local' | 'ai' | 'study' {
  if (kind.startsWith('local_')) return 'local';
  return RESEARCH_KINDS.includes(kind) ? 'ai' : 'study';
}

/** @public */
export const getUsageChannelLabel = (kind: string, isKorean: boolean): string | null =>
  ({ study: null, ai: 'AI', local: isKorean ? '로컬' : 'Local' })[usageSearchChannel(kind)];

export const aiKindForResearchMode = (mode?: string): string =>
  mode === 'original_dict' ? 'dictionary' : mode === 'curious' ? mode : 'encyclopedia';

export const localKindForResearchMode = (mode?: string): string => `local_${aiKindForResearchMode(mode)}`;

export function usageModuleForRefTab(tab?: string): UsageModule {
  if (tab === 'dictionary' || tab === 'strongs') return 'original_dict';
  return tab === 'wordfind' || tab === 'bible' ? 'study' : 'encyclopedia';
}
