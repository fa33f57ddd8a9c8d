import {
  type AskOptions,
  askForText,
  atSentenceEnd,
  errorHttpStatus,
  isAnswerRefused,
  isTransientAiError,
  paragraphs,
  receivedTextOf,
  rethrowIfStopped,
  retryDelayMs,
} from '../../../ai';
import { normalizeLookupKey, wait } from '../../../platform';
import { wordsPattern } from '../../text/paragraphs';
import { withoutIllustrationMarker } from '../../text/tags';

const TRIES = 3;
const OVERLAP = { least: 32, most: 12_000 };
const REPEATED_PARAGRAPH_CHARS = 48;

function overlapOf(existing: string, addition: string): number {
  // A few letters meet by chance, a whole sentence doesn't.
  const isSentence = (length: number) =>
    /[.!?…]["'”’]?$/.test(addition.slice(0, length)) &&
    /^(?:\s|$)/.test(addition.slice(length)) &&
    /(?:^|\n|[.!?…]["'”’]?\s)$/.test(existing.slice(0, -length));
  for (let length = Math.min(existing.length, addition.length, OVERLAP.most); length > 0; length--)
    if (existing.endsWith(addition.slice(0, length)) && (length >= OVERLAP.least || isSentence(length))) return length;
  return 0;
}

/** Before the first word of a text that goes on: "(이어서) …", "..." and a line that says so, or "결론 (이어서)". */
const GOES_ON =
  /^(?:(?:[A-F]\. )?[^\n.!?]{1,60}(?<![다요까\s]) ?\((?:이어서|계속|continued)\):?[ \t]*\n|\((?:(?:서론|결론) )?(?:이어서|계속|continued)\)|\.{3}|…|(?:(?:네|알겠습니다|Sure|Certainly|Of course)[,.!] )?(?:(?:다음 문장부터 )?(?:이어서|계속해서) (?:쓰겠습니다|작성합니다|작성한 원고입니다)|이어지는 (?:서론|결론)(?:입니다)?|Continuing (?:directly )?from [^.!?\n]{0,50}|\[?Continuation\]?)[.:]?[ \t]*\n)\s*/i;

/** Joins what a model wrote next to what was there, without what it only repeated. */
export function mergeContinuation(existingText: string, additionText: string): string {
  const [existing, addition] = [existingText.trim(), additionText.trim().replace(GOES_ON, '')];
  const same = normalizeLookupKey;
  if (!addition || same(addition) === same(existing)) return existing;
  if (same(addition).startsWith(same(existing))) return addition;
  // A story is asked for with its marker each time.
  const rest = withoutIllustrationMarker(addition.slice(overlapOf(existing, addition)));
  if (same(existing).endsWith(same(rest))) return existing;
  const last = (existing.split(/\n\s*\n/).at(-1) ?? '').trim();
  const repeatsLast = last.length >= REPEATED_PARAGRAPH_CHARS && same(rest).startsWith(same(last));
  return paragraphs(existing, repeatsLast ? rest.replace(new RegExp(wordsPattern(last), 'i'), '').trimStart() : rest);
}

interface Extension {
  target: number;
  promptFor(textSoFar: string): string;
  options: AskOptions;
}

/** What is shorter adds nothing to a sermon, and a model that writes so little is asked no more. */
const LEAST_ADDED = 40;
/** Of what is missing. Who only goes on with a text may write much less, and forget the marks, without refusing. */
const EXPECTED_SHARE = 0.4;

/** Has a text continued until it is long enough, three times at most. A failure leaves it as far as it got. */
export async function extendTextToLength(start: string, { target, promptFor, options }: Extension): Promise<string> {
  let text = start.trim();
  function takes(addition: string): boolean {
    const longer = mergeContinuation(text, addition);
    const isEnough = longer.length >= text.length + LEAST_ADDED;
    if (isEnough) text = longer;
    return isEnough;
  }
  for (let attempt = 0; attempt < TRIES && text.length < target; attempt++) {
    try {
      const characters = EXPECTED_SHARE * (target - text.length);
      const asking = { ...options, characters, generatePurpose: 'support', maxOutputTokens: 4096 } as const;
      const { text: addition } = await askForText(promptFor(text), asking);
      if (!takes(addition)) break;
    } catch (error) {
      rethrowIfStopped(error, options);
      if (isAnswerRefused(error)) throw error;
      takes(atSentenceEnd(receivedTextOf(error)));
      if (!isTransientAiError(error) || attempt === TRIES - 1 || text.length >= target) break;
      await wait(retryDelayMs(error, attempt, errorHttpStatus(error)), options);
    }
  }
  return text;
}
