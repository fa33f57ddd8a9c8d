// What a pasted sermon begins with before its first sentence: its title and its passage.
import { getAppLocale, normalizeLookupKey } from '../../platform';
import { normalizeSermonReference, readTypedReference } from '../../scripture/references';
import { isOutlineScaffoldOnly, localizeReference, nonEmptyLines } from '../../sermon';

const TITLE_LABEL = /^(?:설교\s*)?제목\s*[:：]\s*|^(?:sermon )?title\s*:\s*/i;
const PASSAGE_LABEL =
  /^(?:성경|설교|오늘의?)?\s*(?:본문|말씀)\s*(?:말씀)?\s*[:：]\s*|^(?:text|scripture|passage|reading)\s*:\s*/i;
/** Not "요 3:16 - 하나님의 사랑". */
const ENDS_IN_NUMBERS = /^\d?\D+\d[\d\s:：.,~〜–—\-장절편서]*$/;
const OPENS_POINT = /^(?:[IVX]+|[A-F]|\d{1,2})[.)]\s/;
const READS_ON = /[.!?。…:;,]["'”’」』)]*$|(?:니다|니까|세요|어요|아요|여러분|성도님들?)$/;

/** The passages that a line names, in full, if it says nothing else: "마 5:1-12; 눅 6:20-23". */
function passagesOf(line: string): string {
  const text = line.replace(PASSAGE_LABEL, '').replace(/^[([]\s*(.*?)\s*[)\]]$/, '$1');
  const passages = text.split(/\s*;\s*/);
  return passages.every((passage) => ENDS_IN_NUMBERS.test(passage) && readTypedReference(passage))
    ? passages.map((passage) => localizeReference(normalizeSermonReference(passage), getAppLocale())).join('; ')
    : '';
}

/** `known` is the title that the sermon has apart from its text. */
export function readSermonHead(main: string, known: string): { title: string; reference: string; rest: string } {
  const lines = nonEmptyLines(main);
  const head = { title: known, reference: '' };
  const isTitle = (line: string, next: string) =>
    line.length <= 80 &&
    !OPENS_POINT.test(line) &&
    !isOutlineScaffoldOnly(line) &&
    (!!passagesOf(next) || (line.length <= 50 && !READS_ON.test(line)));
  let at = 0;
  for (; at < lines.length - 1; at++) {
    const line = lines[at]!;
    const passages = passagesOf(line);
    const labelled = TITLE_LABEL.test(line) ? line.replace(TITLE_LABEL, '') : '';
    if (passages) head.reference ||= passages;
    else if (labelled) head.title ||= labelled;
    else if (normalizeLookupKey(line) === normalizeLookupKey(head.title)) continue;
    else if (!head.title && isTitle(line, lines[at + 1]!)) head.title = line;
    else break;
  }
  return { ...head, rest: at ? main.slice(main.indexOf(lines[at]!, lines.slice(0, at).join('').length)) : main };
}
