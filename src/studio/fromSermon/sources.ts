// What names whose words a quotation, a poem or a song is: "(창 50:20)", "— Augustine", "요한복음 6:48".
import { widthInLetters } from '../../deck';
import { referencesIn } from '../../scripture/references';
import { namesSong, passagesOf } from '../../sermon';
import { contentOf, type WrittenLine, writtenLines } from './manuscriptLines';
import { isListLine } from './slideText';

const BRACKETS = /\([^()]*\)|\[[^[\]]*\]|（[^（）]*）/g;
/** The whole line is in brackets, not only its first words as in "(천천히) 주님도 …". */
export const isInBrackets = (line: string): boolean =>
  /^[([（]/.test(line) &&
  /\p{L}/u.test(line) &&
  !line.replace(BRACKETS, '').replace(BRACKETS, '').replace(/[\s.]/g, '');

const ENDS_QUOTATION = /["”’」』][.,]?$/;
/** May end a quotation: lines of the Bible, a poem or a song have no full stop there, others a closing mark. */
const isQuoted = (line: string | undefined): boolean =>
  !!line && (ENDS_QUOTATION.test(line) || !/[.!?…:：)\]]$/.test(line));

/** "출처: 통계청, 2026년" */
const IS_CALLED_SOURCE = /^(?:출처|source)\s*[:：]/i;
/** An author or a work, not a sentence: "C. S. 루이스, 『순전한 기독교』", "Martin Luther". */
const NAMES_WORK =
  /^[^.!?:]*[『「《〈<“"][^『「《〈<“"]+[』」》〉>”"][\s\d,.]*$|^(?:\p{Lu}[\p{L}.]*\s){1,4}\p{Lu}\p{Ll}+(?:,|$)/u;

const MOST_OF_A_POEM = 12;

/** Whether words in brackets say where the text above is from. A person was mostly named in that text already. */
export function namesSourceInBrackets(words: string, above: readonly string[]): boolean {
  if (IS_CALLED_SOURCE.test(words) || passagesOf(words)) return true;
  // "찬송 371장 부르며 헌금" says what to do, unless it stands below the lines of a song.
  if (namesSong(words)) return /\d장?$/.test(words) || /[\p{L},]$/u.test(above.at(-1) ?? '');
  const isSentence = /[다요음]\.?$/.test(words);
  const isPassage = referencesIn(words)[0]?.at === 0 && !isSentence;
  // "윤동주, 서시" looks like "천천히, 크게": only the text above the poem tells that it is a name.
  const [author = '', work] = words.split(/,\s/);
  const said = above.slice(work ? -MOST_OF_A_POEM : -3);
  const isNamed = NAMES_WORK.test(words) || said.some((line) => line.includes(author));
  return isPassage || (isQuoted(above.at(-1)) && isNamed);
}

/**
 * The places of the lines that belong to the one above, such as the name of a passage. Between two quotations it
 * belongs to the lower one if the upper one has its name above it.
 */
export function sourcesAmong(lines: readonly string[]): ReadonlySet<number> {
  const sources = new Set<number>();
  for (const [at, line] of lines.entries()) {
    const isNamedAbove = at > 1 && !sources.has(at - 2) && passagesOf(lines[at - 2]!) !== '';
    const isPassage = () =>
      isQuoted(lines[at - 1]) && passagesOf(line) !== '' && !(isNamedAbove && isQuoted(lines[at + 1]));
    if (at && (/^[—–―]\s*\S/.test(line) || isInBrackets(line) || isPassage())) sources.add(at);
  }
  return sources;
}

const MOST_IN_A_NAME = 30;

/**
 * "- 윤하늘" right below a poem or a quotation isn't an item of a list, unless a line of the same kind follows: then it
 * may head that one. A passage is never an item by itself.
 */
function isNameBelowPoem(said: readonly WrittenLine[], at: number): boolean {
  const [text, next, before, ...above] = [at, at + 1, at - 1, at - 2, at - 3].map((place) => said[place]?.text ?? '');
  const [, name = ''] = /^-\s+(.*[^-.!?…])$/.exec(text!) ?? [];
  if (!name || !before || widthInLetters(text!) > MOST_IN_A_NAME || [before, next!].some(isListLine)) return false;
  // The last line of a poem may have a full stop. Then the two above it must have none.
  const poem = isQuoted(before) ? above.slice(0, 1) : above;
  const isBelowPoem = ENDS_QUOTATION.test(before) || poem.every(isQuoted);
  return passagesOf(name) !== '' || (isBelowPoem && !isQuoted(next));
}

/** The last line of a block quotation is a passage, such as "Mark 6:31", and the line above it ends with a full stop. */
function endsBlockQuotation(lines: readonly WrittenLine[], at: number): boolean {
  const [before, line] = [lines[at - 1], lines[at]!];
  if (!before?.text || !before.isFollowed || isQuoted(before.text) || isInBrackets(line.text)) return false;
  const below = () => contentOf(lines.slice(at)).slice(line.html.length);
  return passagesOf(line.text) !== '' && /^(?:<\/\w+>\s*)*<\/blockquote/i.test(below());
}

/**
 * Marks the names of authors and passages that would be taken for an item of a list or for a title: "- 윤하늘" gets a
 * long dash, "Mark 6:31" brackets.
 */
export function withSourcesMarked(content: string): string {
  const lines = writtenLines(content);
  // An empty line is one between two of the same kind, not what stands between the tags of a quotation.
  const said = lines.filter(({ text }, at) => text || lines[at - 1]?.isFollowed);
  const names = said.filter((_, at) => isNameBelowPoem(said, at));
  const marked = lines.map((line, at) => {
    if (names.includes(line)) return { ...line, html: line.html.replace('-', '—') };
    return endsBlockQuotation(lines, at) ? { ...line, html: `(${line.html.trim()})` } : line;
  });
  return contentOf(marked);
}
