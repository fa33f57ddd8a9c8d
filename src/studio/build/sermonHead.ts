// What a pasted sermon begins with before its first sentence: its title, passage, day and preacher.
import { getAppLocale, normalizeLookupKey } from '../../platform';
import { normalizeSermonReference, readTypedReference } from '../../scripture/references';
import { isOutlineScaffoldOnly, leadingVerses, localizeReference, nonEmptyLines } from '../../sermon';

const TITLE_LABEL = /^(?:(?:설교\s*)?제목|(?:sermon )?title)\s*[:：]\s*/i;
const PASSAGE_LABEL =
  /^(?:(?:성경|설교|오늘의?)?\s*(?:본문|말씀)\s*(?:말씀)?|text|scripture|passage|reading)\s*[:：]\s*/i;
/** "설교자: 김은혜", "김은혜 목사", "2026년 12월 27일 주일예배" */
const DAY_OR_PREACHER =
  /^(?:(?:날짜|일시|설교(?:자|일)?|date|preacher|speaker)\s*[:：]|[가-힣]{2,4}\s*(?:담임\s*)?(?:목사|전도사|강도사|선교사)님?$|\d{4}\s*[년./-]\s*\d{1,2}\s*[월./-]\s*\d{1,2}[일.]?(?:\s+[^.!?]{1,16})?$)/i;
const WITH_PASSAGE = /^(.*\S)\s*[([]([^()[\]]+)[)\]]$/;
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

const looksLikeTitle = (line: string, next: string) =>
  line.length <= 80 &&
  !OPENS_POINT.test(line) &&
  !isOutlineScaffoldOnly(line) &&
  (!!passagesOf(next) || (line.length <= 50 && !READS_ON.test(line)));

interface SermonHead {
  title: string;
  reference: string;
  /** The verses that follow the passage. */
  bible: string;
  rest: string;
}

/** `known` is the title that the sermon has apart from its text. */
export function readSermonHead(main: string, known: string): SermonHead {
  const lines = nonEmptyLines(main);
  let [title, reference, at] = [known, '', 0];
  for (; at < lines.length - 1; at++) {
    const line = lines[at]!;
    const [, words = '', inBrackets = ''] = WITH_PASSAGE.exec(line) ?? [];
    const cited = passagesOf(inBrackets);
    const text = cited ? words : line;
    const passages = passagesOf(line);
    if (!passages && !DAY_OR_PREACHER.test(line)) {
      const isLabelled = TITLE_LABEL.test(text);
      const isSame = normalizeLookupKey(text) === normalizeLookupKey(title);
      if (!isLabelled && !isSame && (title || !looksLikeTitle(text, lines[at + 1]!))) break;
      if (!isSame) title = known || text.replace(TITLE_LABEL, '');
    }
    reference ||= passages || cited;
  }
  const start = lines.slice(0, at).join('').length;
  const text = at ? main.slice(main.indexOf(lines[at]!, start)) : main;
  const [bible, rest] = reference ? leadingVerses(text, reference) : ['', text];
  return { title, reference, bible, rest };
}
