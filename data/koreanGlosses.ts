import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Lexicon } from './lexicon';
import type { Bible } from './translations';
import type { TaggedVerse } from './verses';

// No open source gives Strong's entries in Korean, so the two tables beside this file are our own.
// korean-glosses.tsv: number, gloss and, for a name, "name"; in each testament the commonest word first.
// korean-definitions.tsv: number, and a sentence or two on a word that sermons turn on.

const readTable = (file: string): string[][] =>
  readFileSync(join(import.meta.dirname, file), 'utf8')
    .trim()
    .split(/\r?\n/)
    .map((line) => line.split('\t'));

export interface KoreanGloss {
  readonly gloss: string;
  readonly isName: boolean;
}

export const readKoreanGlosses = (): Map<string, KoreanGloss> =>
  new Map(
    readTable('korean-glosses.tsv').map(([strong = '', gloss = '', kind]) => [
      strong,
      { gloss, isName: kind === 'name' },
    ]),
  );

/** The names that stand in no Korean verse of their number. A name of a people counts without its " 사람". */
export function namesNotInBible(glosses: ReadonlyMap<string, KoreanGloss>, rows: readonly TaggedVerse[], krv: Bible) {
  const unseen = new Map([...glosses].filter(([, { isName }]) => isName));
  for (const { book, chapter, verse, words } of rows) {
    const text = krv.books[book.korean]?.[chapter - 1]?.verses.find((row) => row.verse === verse)?.text;
    for (const { strong } of words) {
      const name = unseen.get(strong)?.gloss.replace(/,.*| 사람.*/, '');
      if (name && text?.replaceAll(' ', '').includes(name)) unseen.delete(strong);
    }
  }
  return Array.from(unseen, ([strong, { gloss }]) => `${strong} ${gloss}`);
}

/** Of the words that have a number, from 0 to 1. */
export function shareWithGloss(glosses: ReadonlyMap<string, unknown>, rows: readonly TaggedVerse[]): number {
  const numbers = rows.flatMap(({ words }) => words.map(({ strong }) => strong).filter(Boolean));
  return numbers.filter((strong) => glosses.has(strong)).length / numbers.length;
}

// By the codes of the lexicon: "V" or "CONJ" in Greek, "H:N-M" in Hebrew, "A:V" in Aramaic, "N:N-M-P" for a name.
const KINDS_OF_WORD: readonly (readonly [RegExp, string])[] = [
  [/^N:/, '고유명사'],
  [/^([HA]:)?N\b/, '명사'],
  [/^([HA]:)?V\b/, '동사'],
  [/^([HA]:)?A(?![\w:])/, '형용사'],
  [/^([HA]:)?ADV/i, '부사'],
  [/^([HA]:)?PREP/i, '전치사'],
  [/^([HA]:)?CON[JD]/i, '접속사'],
  [/^(INJ|[HA]:Intj)/, '감탄사'],
  [/^T$/, '관사'],
  [/^([PRCDKIXQFS]$|[HA]:(Per|Dem|Rel)P)/, '대명사'],
  [/^(PRT|[HA]:(Part|Neg))/, '불변화사'],
];

function describeWord({ lang, morph }: Lexicon['entries'][string], isName: boolean, uses: number): string {
  const language = lang === 'greek' ? '헬라어' : morph.startsWith('A:') ? '아람어' : '히브리어';
  const kind = isName ? '고유명사' : (KINDS_OF_WORD.find(([code]) => code.test(morph))?.[1] ?? '낱말');
  const testament = lang === 'greek' ? '신약' : '구약';
  return uses
    ? `${language} ${kind}이며 ${testament}에 ${uses.toLocaleString('en')}번 나옵니다.`
    : `${language} ${kind}입니다.`;
}

/** Only where the dictionary says "from" or "of" without a doubt; a word to compare is no root. */
function describeRoots(
  { strong, definition }: Lexicon['entries'][string],
  lexicon: Lexicon,
  glosses: ReadonlyMap<string, KoreanGloss>,
) {
  const [origin = ''] = (/^Origin: (.*)$/m.exec(definition)?.[1] ?? '').split(/compare|akin|;/i);
  if (!/\b(from|of)\b/i.test(origin) || /perhaps|probabl|apparently|uncertain|possibly|primitive|primary/i.test(origin))
    return '';
  const numbers = Array.from(
    origin.matchAll(/\b([GH])(\d+)/g),
    ([, letter, digits = '']) => letter + digits.padStart(4, '0'),
  );
  const roots = [...new Set(numbers)].flatMap((root) => {
    const word = root !== strong && lexicon.entries[root]?.word;
    const gloss = glosses.get(root)?.gloss;
    return word ? `${word} ${root}${gloss ? ` ‘${gloss}’` : ''}` : [];
  });
  return roots.length ? `어원: ${roots.join(' + ')}` : '';
}

/** A Korean entry for every entry of the lexicon. The English definition follows whole: half a translation would mislead. */
export function buildKoreanLexicon(
  lexicon: Lexicon,
  rows: readonly TaggedVerse[],
  glosses: ReadonlyMap<string, KoreanGloss>,
) {
  const sentences = new Map(readTable('korean-definitions.tsv').map(([strong, text]) => [strong, text]));
  const uses = new Map<string, number>();
  for (const { strong } of rows.flatMap(({ words }) => words)) uses.set(strong, (uses.get(strong) ?? 0) + 1);
  const entries = Object.values(lexicon.entries).map((entry) => {
    const { gloss = '', isName = false } = glosses.get(entry.strong) ?? {};
    const lines = [
      sentences.get(entry.strong),
      describeWord(entry, isName, uses.get(entry.strong) ?? 0),
      describeRoots(entry, lexicon, glosses),
      entry.definition,
    ];
    return [entry.strong, { glossKo: gloss, definitionKo: lines.filter(Boolean).join('\n') }] as const;
  });
  return { entries: Object.fromEntries(entries) };
}
