// What names whose words a quotation, a poem or a song is: "(창 50:20)", "— Augustine", "요한복음 6:48".
import { widthInLetters } from '../../deck';
import { referencesIn } from '../../scripture/references';
import { contentOf, writtenLines } from './manuscriptLines';
import { passagesOf } from './sermonHead';
import { isListLine, namesSong } from './slideText';

const BRACKETS = /\([^()]*\)|\[[^[\]]*\]|（[^（）]*）/g;
/** "(천천히) 주님도 …" isn't. */
export const isInBrackets = (line: string): boolean =>
  /^[([（]/.test(line) &&
  /\p{L}/u.test(line) &&
  !line.replace(BRACKETS, '').replace(BRACKETS, '').replace(/[\s.]/g, '');

const ENDS_QUOTATION = /["”’」』][.,]?$/;
/** A line of the Bible, a poem or a song ends without a full stop, a quotation with its mark. */
const isQuoted = (line: string | undefined): boolean =>
  !!line && (ENDS_QUOTATION.test(line) || !/[.!?…:：)\]]$/.test(line));

/** "출처: 통계청, 2026년" */
const IS_CALLED_SOURCE = /^(?:출처|source)\s*[:：]/i;
/** "C. S. 루이스, 『순전한 기독교』", "윤동주, 서시", "Martin Luther": no sentence, and nothing that somebody does. */
const NAMES_WORK =
  /^[^.!?:]*[『「《〈<“"]|^(?:\p{Lu}[\p{L}.]*\s){1,4}\p{Lu}\p{Ll}+(?:,|$)|^[가-힣A-Z. ]{2,12},\s[^.!?:]*[^다음.!?:]$/u;

/** Whether words in brackets name what stands above them. A person was mostly named in the text already. */
export function namesSourceInBrackets(words: string, above: readonly string[]): boolean {
  if (IS_CALLED_SOURCE.test(words) || namesSong(words) || passagesOf(words)) return true;
  const isPassage = referencesIn(words)[0]?.at === 0 && !/[다요음]\.?$/.test(words);
  const isNamed = NAMES_WORK.test(words) || above.slice(-3).some((line) => line.includes(words));
  return isPassage || (isQuoted(above.at(-1)) && isNamed);
}

/**
 * The places of the lines that belong to the one above. The name of a passage may stand above its words or below them, and
 * between two quotations as it does elsewhere.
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

/** "- 윤하늘" below a poem or a quotation is no item of a list. */
export function withNamesBelowPoems(content: string): string {
  const lines = writtenLines(content);
  const said = lines.filter(({ text }) => text);
  const names = said.filter(({ text }, at) => {
    const [next, before, ...above] = [at + 1, at - 1, at - 2, at - 3].map((place) => said[place]?.text ?? '');
    const isName = /^-\s+[^-]*[^-.!?…]$/.test(text) && widthInLetters(text) <= MOST_IN_A_NAME;
    // Its last line may have a full stop.
    const poem = isQuoted(before) ? above.slice(0, 1) : above;
    const isBelowPoem = ENDS_QUOTATION.test(before!) || poem.every(isQuoted);
    return isName && isBelowPoem && ![before!, next!].some(isListLine);
  });
  return names.length
    ? contentOf(lines.map((line) => (names.includes(line) ? { ...line, html: line.html.replace('-', '—') } : line)))
    : content;
}
