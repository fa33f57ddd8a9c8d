/**
 * Books of other canons whose names begin like one of the 66: Judith like Jude, Ecclesiasticus like Ecclesiastes.
 * Taken for those, an import would mix their verses. In letters only, lower case, without accents; longer forms count too.
 */
const NAMES = [
  'judit',
  'ecclus',
  'ecclesiasti',
  ...['esther', 'ester', 'esth', 'est', 'daniel', 'dan'].flatMap((book) => [`${book}gr`, `${book}add`]),
  ...['psalmsof', 'psalms', 'psalm', 'pss', 'ps'].map((book) => `${book}sol`),
  ...['andrew', 'john', 'paul', 'peter', 'pilate', 'thomas'].map((name) => `actsof${name}`),
  'protevangel',
  'protoevangel',
  'songofthree',
  'songofthethree',
];
const PSALM_151 = /^ps\D*151$/i;

export function isOutsideCanon(name: string): boolean {
  const letters = name
    .normalize('NFD')
    .toLowerCase()
    .replace(/[^a-z]/g, '');
  return NAMES.some((start) => letters.startsWith(start)) || PSALM_151.test(name.trim());
}
