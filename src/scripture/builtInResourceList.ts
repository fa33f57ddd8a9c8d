export interface BuiltInResource {
  readonly code: string;
  readonly category: 'bible' | 'dictionary' | 'topical' | 'commentary';
  readonly title: string;
}

/** Free works that the app knows by name, whether or not they can be installed yet. */
export const BUILT_IN_RESOURCE_LIST: readonly BuiltInResource[] = [
  { code: 'krv', category: 'bible', title: '개역한글 (Korean Revised Version)' },
  { code: 'asv', category: 'bible', title: 'American Standard Version' },
  { code: 'ylt', category: 'bible', title: "Young's Literal Translation" },
  { code: 'darby', category: 'bible', title: 'Darby Bible' },
  { code: 'web', category: 'bible', title: 'World English Bible' },
  { code: 'oeb', category: 'bible', title: 'Open English Bible' },
  { code: 'synodal', category: 'bible', title: 'Russian Synodal' },
  { code: 'vulgate', category: 'bible', title: 'Biblia Sacra Vulgata' },
  { code: 'rv1909', category: 'bible', title: 'Reina-Valera (1909)' },
  { code: 'segond', category: 'bible', title: 'Louis Segond (1910)' },
  { code: 'luther', category: 'bible', title: 'Lutherbibel' },
  { code: 'jap_kougo', category: 'bible', title: '口語訳聖書 (Kougo-yaku)' },
  { code: 'jap_denmo', category: 'bible', title: '電網聖書 (Denmo)' },
  { code: 'cuv', category: 'bible', title: '和合本 (Chinese Union)' },
  { code: 'easton', category: 'dictionary', title: "Easton's Bible Dictionary" },
  { code: 'smith', category: 'dictionary', title: "Smith's Bible Dictionary" },
  { code: 'hitchcock', category: 'dictionary', title: "Hitchcock's Bible Names Dictionary" },
  { code: 'isbe', category: 'dictionary', title: 'International Standard Bible Encyclopedia (1915)' },
  { code: 'nave', category: 'topical', title: "Nave's Topical Bible" },
  { code: 'torrey', category: 'topical', title: "Torrey's New Topical Textbook" },
  { code: 'matthew_henry', category: 'commentary', title: "Matthew Henry's Commentary on the Whole Bible" },
  { code: 'jfb', category: 'commentary', title: 'Jamieson-Fausset-Brown Bible Commentary' },
  { code: 'adam_clarke', category: 'commentary', title: "Adam Clarke's Commentary on the Bible" },
];
