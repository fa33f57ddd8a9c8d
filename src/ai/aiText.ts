import { type AiGenerateRequest, type AiTaskOptions, generateWithVellicord } from '../api';
import { getBaptismView, pickLocaleText } from '../platform';
import { receivedTextOf } from './aiErrors';
import type { AiRun } from './aiRun';
import { type Asked, acceptedAnswer } from './asking/answerFaults';
import { cleanAnswer } from './asking/cleanAnswer';
import { textRequest } from './asking/form';
import { neutralizeMethodLabels } from './methodLabels';

/** What tasks add to their caller's options. */
export interface AskOptions
  extends AiTaskOptions,
    Asked,
    Pick<AiGenerateRequest, 'systemInstruction' | 'maxOutputTokens' | 'onTruncated'> {
  vellicordFeature?: 'chat' | 'sermon' | 'original_language' | 'illustration' | 'research';
  generatePurpose?: 'sermon-main' | 'support';
  /** The names and terms of the preaching methods are kept from the model. */
  neutralManuscriptLanguage?: boolean;
  quietProgress?: boolean;
  /** The long task that the request belongs to. */
  run?: AiRun;
  /** The answer becomes part of a longer text, whose language is looked at as a whole. */
  isJoinedLater?: boolean;
  /** What the answer is about: verses that it quotes without a reference are most likely from there. */
  passage?: string;
}

type Parts = readonly (string | false | null | undefined)[];

/** The parts of a prompt, without those that are left out or empty. */
export const lines = (...parts: Parts): string => parts.filter(Boolean).join('\n');
export const paragraphs = (...parts: Parts): string => parts.filter(Boolean).join('\n\n');

/** Models write 세례 by themselves. Rewording their texts afterwards would spoil one that tells the two apart. */
const baptismRule = (): string =>
  getBaptismView() === 'credo'
    ? ' 이 교회는 세례를 ‘침례’라고 부르므로 그렇게 쓰되, 인용하는 성경 본문은 주어진 대로 두십시오.'
    : '';

export const outputLanguageRule = (): string =>
  pickLocaleText(
    `출력 언어 요구사항(최우선): 사람이 읽는 모든 답변, 문장 값, 제목, 요약, 설명, 추천, JSON 문자열 값은 한국어로 작성하십시오. 이 요구사항은 요청 안의 다른 어떤 언어 지시보다 우선합니다. JSON 키, 스키마가 요구하는 ID와 열거 값, 히브리어·헬라어 원문 표기는 필요한 곳에서 원래 형태를 유지하십시오.${baptismRule()}`,
    'OUTPUT LANGUAGE REQUIREMENT (highest priority): Write every human-readable response, prose value, title, summary, explanation, recommendation, heading, tag, Bible book name and JSON string value in English. Do not mix Korean into the output. Translate Korean wording in the prompt, examples, placeholders, user-provided topic and source-language context into English, and do not copy Korean examples verbatim. Preserve JSON keys, schema-required IDs and enum values, and Hebrew/Greek source forms. Render a quoted Bible passage supplied in Korean by its meaning in English, and leave its reference as it stands in the source.',
  );

/** The rule opens both messages, since small models heed only one of them. */
export function withOutputLanguageRule(prompt: string, options: AskOptions = {}) {
  const rule = outputLanguageRule();
  return {
    prompt: `${rule}\n\n${prompt}`,
    options: { ...options, systemInstruction: paragraphs(rule, options.systemInstruction) },
  };
}

const NEUTRAL_LANGUAGE =
  'Use ordinary passage-based language. Do not name, quote, imitate, or attribute the manuscript to any preacher, scholar, or named homiletical framework. Apply this to headings, notes, examples and the manuscript itself.';

/**
 * One request, never repeated: a task that wants another try asks again itself. Each answer is judged here by what was
 * asked for. A text comes clean; in a talk a few words of any kind are an answer.
 */
export function generateAiText(prompt: string, options: AskOptions = {}, structuredOutput = false): Promise<string> {
  const isChat = options.vellicordFeature === 'chat';
  const request = structuredOutput || isChat ? prompt : paragraphs(prompt, textRequest());
  const asked = options.neutralManuscriptLanguage
    ? withOutputLanguageRule(neutralizeMethodLabels(request), {
        systemInstruction: `${neutralizeMethodLabels(options.systemInstruction ?? '')}\n${NEUTRAL_LANGUAGE}`,
      })
    : withOutputLanguageRule(request, options);
  const { maxOutputTokens, signal, onStreamChars, onStreamText, onTokenUsage, run } = options;
  let isCut = false;
  const onTruncated = () => {
    isCut = true;
    options.onTruncated?.();
  };
  const ask = () =>
    generateWithVellicord({
      feature: options.vellicordFeature ?? (options.generatePurpose === 'sermon-main' ? 'sermon' : 'research'),
      prompt: asked.prompt,
      systemInstruction: asked.options.systemInstruction,
      structuredOutput,
      maxOutputTokens,
      signal,
      onStreamChars,
      onStreamText,
      onTokenUsage,
      onTruncated,
    });
  if (isChat) return ask();
  async function send(): Promise<string> {
    try {
      return acceptedAnswer(await ask(), options, isCut);
    } catch (error) {
      const received = !structuredOutput && receivedTextOf(error);
      throw received ? Object.assign(error as object, { receivedText: cleanAnswer(received, options.names) }) : error;
    }
  }
  return run ? run.ask(send) : send();
}
