/** A mode changes the hints, and what a search is recorded as. That for original words also asks the lexicon. */
export const RESEARCH_MODES = [
  {
    id: 'encyclopedia',
    speechTarget: 'encyclopedia',
    ko: '백과',
    en: 'Encyclopedia',
    es: 'Enciclopedia',
    pt: 'Enciclopédia',
    zh: '百科',
    ja: '百科事典',
    ar: 'موسوعة',
    fr: 'Encyclopédie',
    de: 'Enzyklopädie',
  },
  {
    id: 'original_dict',
    speechTarget: 'dictionary',
    ko: '원어',
    en: 'Original',
    es: 'Original',
    pt: 'Original',
    zh: '原文',
    ja: '原語',
    ar: 'أصلي',
    fr: 'Original',
    de: 'Originalsprache',
  },
  {
    id: 'curious',
    speechTarget: 'curious',
    ko: '질문',
    en: 'Q&A',
    es: 'Preguntas',
    pt: 'Perguntas',
    zh: '问答',
    ja: 'Q&A',
    ar: 'أسئلة',
    fr: 'Q&R',
    de: 'Fragen',
  },
] as const;

export type ResearchMode = (typeof RESEARCH_MODES)[number]['id'];

/** The first mode stands in for an unknown one. */
export const researchModeOf = (id: string | undefined) =>
  RESEARCH_MODES.find((mode) => mode.id === id) ?? RESEARCH_MODES[0];
