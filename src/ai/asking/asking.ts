// The way of an answer from the model to the page, in its order:
//
// 1. `generateAiText` (`aiText.ts`) sends the prompt. Its end asks for a text between marks, or for an object with the
//    fields of a form (`form.ts`).
// 2. `generateAiText` refuses what is no answer with an error (`answerFaults.ts`).
// 3. Each text loses its signs (`cleanAnswer.ts`) and its own name above it (`ownName.ts`): a plain text before it is
//    refused, the fields of a form when they are read.
// 4. Where the model stopped at its limit, the sentence that it left half written goes (`wholeSentences.ts`).
// 5. Paragraphs in another language are asked for once more (`oneLanguage.ts`).
// 6. Quotations from the Bible get its own words (`scripture/quotedVerses.ts`).
//
// In a chat there is only the first step, and its page takes the signs off.
import { hasErrorCode } from '../../platform';
import { parseAiJson, unreadableAnswer } from '../aiJson';
import { type AskOptions, generateAiText, paragraphs } from '../aiText';
import { withTrueVersesDeep } from '../scripture/quotedVerses';
import { cutAnswer } from './answerFaults';
import { withoutSignsDeep } from './cleanAnswer';
import {
  type AnswerOf,
  type Form,
  formRequest,
  isFilled,
  lacksNeeded,
  namesIn,
  readForm,
  withoutExcuses,
} from './form';
import { inOneLanguage } from './oneLanguage';
import { atSentenceEnd, atSentenceEndDeep } from './wholeSentences';

/** Sends a prompt, and tells whether the model stopped at its limit. */
async function send(prompt: string, options: AskOptions): Promise<{ answer: string; isCut: boolean }> {
  let isCut = false;
  const onTruncated = () => {
    isCut = true;
    options.onTruncated?.();
  };
  const answer = await generateAiText(prompt, { ...options, onTruncated }, options.form !== undefined);
  return { answer, isCut };
}

/** `kept`: the fields that hold names of people and places, which may be in any language. */
async function finished<Answer>(answer: Answer, prompt: string, options: AskOptions, kept?: string[]): Promise<Answer> {
  const own = options.isJoinedLater ? answer : await inOneLanguage(answer, prompt, options, kept);
  return withTrueVersesDeep(own, { ...options, given: prompt });
}

/** `shaped`: how the page wants its text, such as in paragraphs. */
export async function askForText(
  prompt: string,
  options: AskOptions = {},
  shaped = (text: string) => text,
): Promise<{ text: string; isCut: boolean }> {
  const { answer, isCut } = await send(prompt, options);
  const text = shaped(isCut ? atSentenceEnd(answer) : answer);
  return { text: await finished(text, prompt, options), isCut };
}

/** A cut answer may end before a field that is needed, and is used as far as it goes. */
export function readAnswer<Asked extends Form>(form: Asked, answer: string, { isCut = false } = {}): AnswerOf<Asked> {
  const read = readForm(form, withoutSignsDeep(parseAiJson(answer)));
  if (!isFilled(read) || (lacksNeeded(form, read) && !isCut)) throw unreadableAnswer();
  return isCut ? read : withoutExcuses(form, read);
}

export async function askForForm<Asked extends Form>(
  prompt: string,
  form: Asked,
  options: AskOptions = {},
): Promise<{ answer: AnswerOf<Asked>; isCut: boolean }> {
  const { answer, isCut } = await send(paragraphs(prompt, formRequest(form)), { ...options, form });
  try {
    const read = readAnswer(form, answer, { isCut });
    const whole = isCut ? atSentenceEndDeep(read, answer) : read;
    return { answer: await finished(whole, prompt, options, namesIn(form)), isCut };
  } catch (error) {
    throw isCut && hasErrorCode(error, 'AI_ANSWER_UNREADABLE') ? cutAnswer() : error;
  }
}
