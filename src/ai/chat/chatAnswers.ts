import { type AiFile, type AiTaskOptions, type ChatHistoryEntry, generateWithVellicord, randomUuid } from '../../api';
import { type Cancelable, pickLocaleText } from '../../platform';
import { receivedTextOf } from '../aiErrors';
import { type AskOptions, generateAiText, lines, outputLanguageRule, paragraphs } from '../aiText';
import { refuseError } from '../asking/answerFaults';
import { pictureOfFile } from './picture';

/** An answer that broke off was paid for, and may be all that was wanted. */
async function answerSoFar(ask: (hearing: Pick<AskOptions, 'onTruncated'>) => Promise<string>) {
  let isCut = false;
  const onTruncated = () => {
    isCut = true;
  };
  try {
    const content = await ask({ onTruncated });
    refuseError(content);
    return { content, context: [], isCut };
  } catch (error) {
    const content = receivedTextOf(error);
    if (!content) throw error;
    return { content, context: [], interrupted: true };
  }
}

/** A free question, with what the screen shows as its context and perhaps a picture. */
export async function generateAI(
  question: string,
  context: string,
  file: AiFile | null | undefined,
  history: readonly ChatHistoryEntry[],
  { signal }: Cancelable,
) {
  const image = file?.data ? await pictureOfFile(file) : undefined;
  const said = history
    .filter(({ content }) => content)
    .slice(-20)
    .map(({ role, content }) => `${role === 'assistant' ? 'assistant' : 'user'}: ${content}`);
  const prompt = paragraphs(
    context.trim() && lines(pickLocaleText('참고 문맥:', 'Reference context:'), context.trim()),
    said.length > 0 && lines(pickLocaleText('이전 대화:', 'Previous conversation:'), ...said),
    outputLanguageRule(),
    question,
  );
  const answer = await answerSoFar((hearing) =>
    generateWithVellicord({ feature: 'chat', prompt, image, maxOutputTokens: 8192, signal, ...hearing }),
  );
  return { data: { ...answer, chatSessionId: randomUuid() } };
}

/** Advice on preparing a sermon. `context` is the sermon that is open. */
export async function chatSermons(
  question: string,
  history: readonly (Partial<ChatHistoryEntry> & { text?: string })[] = [],
  { context = '', ...options }: AiTaskOptions & { context?: string } = {},
) {
  const said = history.slice(-12).map(({ role, content, text }) => `${role || 'user'}: ${content || text || ''}`);
  const prompt = paragraphs(
    pickLocaleText(
      '당신은 설교 준비를 돕는 조력자입니다.',
      'You are an assistant helping with sermon preparation. Reply in English only.',
    ),
    context,
    said.length > 0 && lines(pickLocaleText('이전 대화:', 'Previous conversation:'), ...said),
    `${pickLocaleText('질문', 'Question')}: ${question}`,
  );
  return {
    data: await answerSoFar((hearing) => generateAiText(prompt, { ...options, ...hearing, vellicordFeature: 'chat' })),
  };
}
