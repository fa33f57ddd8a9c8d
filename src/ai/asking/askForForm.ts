import { hasErrorCode } from '../../platform';
import { parseAiJson, unreadableAnswer } from '../aiJson';
import { type AskOptions, generateAiText, paragraphs } from '../aiText';
import { withTrueVersesDeep } from '../scripture/quotedVerses';
import { cutAnswer } from './answerFaults';
import { cleanAnswerDeep } from './cleanAnswer';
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
import { atSentenceEndDeep } from './wholeSentences';

/** One that was cut may end before a field that is needed, and is used as far as it goes. */
export function readAnswer<Asked extends Form>(
  form: Asked,
  answer: string,
  { isCut = false, manuscript = '' } = {},
): AnswerOf<Asked> {
  const read = readForm(form, cleanAnswerDeep(parseAiJson(answer), manuscript));
  if (!isFilled(read) || (lacksNeeded(form, read) && !isCut)) throw unreadableAnswer();
  return isCut ? read : withoutExcuses(form, read);
}

/** `isCut`: the model stopped at its limit. The sentence that it left half written is gone, and what should follow is missing. */
export async function askForForm<Asked extends Form>(
  prompt: string,
  form: Asked,
  options: AskOptions = {},
): Promise<{ answer: AnswerOf<Asked>; isCut: boolean }> {
  let isCut = false;
  const onTruncated = () => {
    isCut = true;
    options.onTruncated?.();
  };
  const text = await generateAiText(paragraphs(prompt, formRequest(form)), { ...options, form, onTruncated }, true);
  try {
    const read = readAnswer(form, text, { isCut, manuscript: options.manuscript });
    const whole = isCut ? atSentenceEndDeep(read, text) : read;
    const answer = options.isJoinedLater ? whole : await inOneLanguage(whole, prompt, options, namesIn(form));
    return { answer: await withTrueVersesDeep(answer, { ...options, given: prompt }), isCut };
  } catch (error) {
    throw isCut && hasErrorCode(error, 'AI_ANSWER_UNREADABLE') ? cutAnswer() : error;
  }
}
