import { collapseSpaces } from '../../platform';
import { RANGE_SIGNS } from '../../scripture/references';
import type { DetectedReference } from '../../storage';

const numbered = (number: 1 | 2, ...names: string[]) => names.map((name) => `${number}\\s*${name}`);

/** "1 John" and "I John" are a letter, not the gospel; in "8:1 John 3:16" the number belongs to the verse before. */
const NOT_NUMBERED = String.raw`(?<!(?<![\d:])[1-3]\s*|\b(?:I{1,3}|First|Second|Third)\s+)`;

/** The books that are cited most. A full name comes before its abbreviation, so that it wins at the same place. */
const CITED_BOOKS = new Map<string, readonly string[]>([
  ['창세기', ['창세기', '창', 'Genesis', 'Gen']],
  ['출애굽기', ['출애굽기', '출', 'Exodus', 'Exod', 'Ex']],
  ['시편', ['시편', '시', 'Psalms?', 'Ps']],
  ['잠언', ['잠언', '잠', 'Proverbs?', 'Prov']],
  ['마태복음', ['마태복음', '마', 'Matthew', 'Matt', 'Mt']],
  ['마가복음', ['마가복음', '막', 'Mark', 'Mk']],
  ['누가복음', ['누가복음', '눅', 'Luke', 'Lk']],
  ['요한복음', ['요한복음', '요', `${NOT_NUMBERED}John`, `${NOT_NUMBERED}Jn`]],
  ['사도행전', ['사도행전', '행', 'Acts']],
  ['로마서', ['로마서', '롬', 'Romans?', 'Rom']],
  ['고린도전서', ['고린도전서', '고전', ...numbered(1, 'Corinthians', 'Cor')]],
  ['고린도후서', ['고린도후서', '고후', ...numbered(2, 'Corinthians', 'Cor')]],
  ['갈라디아서', ['갈라디아서', '갈', 'Galatians', 'Gal']],
  ['에베소서', ['에베소서', '엡', 'Ephesians', 'Eph']],
  ['빌립보서', ['빌립보서', '빌', 'Philippians', 'Phil']],
  ['골로새서', ['골로새서', '골', 'Colossians', 'Col']],
  ['데살로니가전서', ['데살로니가전서', '살전', ...numbered(1, 'Thessalonians', 'Thess')]],
  ['데살로니가후서', ['데살로니가후서', '살후', ...numbered(2, 'Thessalonians', 'Thess')]],
  ['디모데전서', ['디모데전서', '딤전', ...numbered(1, 'Timothy', 'Tim')]],
  ['디모데후서', ['디모데후서', '딤후', ...numbered(2, 'Timothy', 'Tim')]],
  ['히브리서', ['히브리서', '히', 'Hebrews', 'Heb']],
  ['야고보서', ['야고보서', '약', 'James', 'Jas']],
  ['베드로전서', ['베드로전서', '벧전', ...numbered(1, 'Peter', 'Pet')]],
  ['베드로후서', ['베드로후서', '벧후', ...numbered(2, 'Peter', 'Pet')]],
  ['요한계시록', ['요한계시록', '계', 'Revelation', 'Rev']],
]);

const CHAPTER_AND_VERSE = String.raw`\.?\s*(\d{1,3})\s*[:：장]\s*(\d{1,3})(?:\s*절?\s*[${RANGE_SIGNS}]\s*(\d{1,3}))?\s*절?`;
const PATTERNS = [...CITED_BOOKS].map(
  ([book, names]) => [book, new RegExp(`(?:${names.join('|')})${CHAPTER_AND_VERSE}`, 'gi')] as const,
);

const CONTEXT_BEFORE = 70;
const CONTEXT_AFTER = 90;
const CONFIDENCE = 0.98;

/** Every passage that a text cites, in any of the usual spellings, with the words around it. */
export function detectPdfBibleReferences(text: string): DetectedReference[] {
  // A passage that a paragraph cites again keeps its place in the list.
  const found = new Map<string, DetectedReference>();
  text.split(/\n{2,}/).forEach((paragraph, paragraphIndex) => {
    for (const [book, pattern] of PATTERNS) {
      for (const match of paragraph.matchAll(pattern)) {
        const [chapter, verseStart] = [Number(match[1]), Number(match[2])];
        const verseEnd = Number(match[3] ?? verseStart);
        const normalized = `${book} ${chapter}:${verseStart}${verseEnd === verseStart ? '' : `-${verseEnd}`}`;
        const end = match.index + match[0].length;
        found.set(`${paragraphIndex} ${normalized}`, {
          raw: match[0].trim(),
          normalized,
          book,
          chapter,
          verseStart,
          verseEnd,
          paragraphIndex,
          context: collapseSpaces(paragraph.slice(Math.max(0, match.index - CONTEXT_BEFORE), end + CONTEXT_AFTER)),
          confidence: CONFIDENCE,
        });
      }
    }
  });
  return [...found.values()];
}
