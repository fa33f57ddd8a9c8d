export interface BuiltInResource {
  readonly code: string;
  readonly category: 'bible' | 'dictionary' | 'topical' | 'commentary';
  readonly title: string;
  readonly language: string;
}

/** Free works that the app knows by name, whether or not they can be installed yet. */
export const BUILT_IN_RESOURCE_LIST: readonly BuiltInResource[] = [
  { code: 'krv', category: 'bible', title: '개역한글 (Korean Revised Version)', language: 'ko' },
  { code: 'asv', category: 'bible', title: 'American Standard Version', language: 'en' },
  { code: 'ylt', category: 'bible', title: "Young's Literal Translation", language: 'en' },
  { code: 'darby', category: 'bible', title: 'Darby Bible', language: 'en' },
  { code: 'web', category: 'bible', title: 'World English Bible', language: 'en' },
  { code: 'oeb', category: 'bible', title: 'Open English Bible', language: 'en' },
  { code: 'synodal', category: 'bible', title: 'Russian Synodal', language: 'ru' },
  { code: 'vulgate', category: 'bible', title: 'Biblia Sacra Vulgata', language: 'la' },
  { code: 'rv1909', category: 'bible', title: 'Reina-Valera (1909)', language: 'es' },
  { code: 'segond', category: 'bible', title: 'Louis Segond (1910)', language: 'fr' },
  { code: 'luther', category: 'bible', title: 'Lutherbibel', language: 'de' },
  { code: 'jap_kougo', category: 'bible', title: '口語訳聖書 (Kougo-yaku)', language: 'ja' },
  { code: 'jap_denmo', category: 'bible', title: '電網聖書 (Denmo)', language: 'ja' },
  { code: 'cuv', category: 'bible', title: '和合本 (Chinese Union)', language: 'cmn' },
  { code: 'easton', category: 'dictionary', title: "Easton's Bible Dictionary", language: 'en' },
  { code: 'smith', category: 'dictionary', title: "Smith's Bible Dictionary", language: 'en' },
  { code: 'hitchcock', category: 'dictionary', title: "Hitchcock's Bible Names Dictionary", language: 'en' },
  { code: 'isbe', category: 'dictionary', title: 'International Standard Bible Encyclopedia (1915)', language: 'en' },
  { code: 'nave', category: 'topical', title: "Nave's Topical Bible", language: 'en' },
  { code: 'torrey', category: 'topical', title: "Torrey's New Topical Textbook", language: 'en' },
  {
    code: 'matthew_henry',
    category: 'commentary',
    title: "Matthew Henry's Commentary on the Whole Bible",
    language: 'en',
  },
  { code: 'jfb', category: 'commentary', title: 'Jamieson-Fausset-Brown Bible Commentary', language: 'en' },
  { code: 'adam_clarke', category: 'commentary', title: "Adam Clarke's Commentary on the Bible", language: 'en' },
];
