import { createParser, type EventSourceMessage } from 'eventsource-parser';
import {
  asPlainObject,
  pickLocaleText,
  pickNonNegativeNumber,
  type TokenUsage,
  toNonNegativeInt,
} from '../../../platform';
import { vellicordErrorText } from '../serverMessages';
import { clientError, VellicordApiError } from '../vellicordError';

export interface AiAnswerListener {
  signal: AbortSignal;
  onText(part: string): void;
  onTokenUsage(usage: TokenUsage, model: unknown): void;
  onTruncated?(): void;
}

/** How a stream came to its end: as announced, without a word, or because the connection broke. */
export type StreamEnd = 'succeeded' | 'silent' | 'broken';

export function readTokenUsage(value: unknown): TokenUsage | null {
  const usage = asPlainObject(value);
  const input = usage && pickNonNegativeNumber(usage, ['input_tokens', 'inputTokens']);
  const output = usage && pickNonNegativeNumber(usage, ['output_tokens', 'outputTokens']);
  if (input == null || output == null || input + output === 0) return null;
  const [inputTokens, outputTokens] = [toNonNegativeInt(input), toNonNegativeInt(output)];
  return {
    inputTokens,
    outputTokens,
    totalTokens: inputTokens + outputTokens,
    source: usage?.is_estimated === true ? 'estimated' : 'provider',
    requests: 1,
  };
}

const invalidFrame = () =>
  clientError(
    'AI_STREAM_INVALID_FRAME',
    'AI의 답을 읽지 못했습니다. 다시 시도해 주세요.',
    'The AI’s answer could not be read. Try again.',
  );

function readData(text: string): Record<string, unknown> {
  try {
    return asPlainObject(JSON.parse(text)) ?? {};
  } catch {
    throw invalidFrame();
  }
}

function frameError({ code, message, retryable, retry_after }: Record<string, unknown>): VellicordApiError {
  const known = typeof code === 'string' ? code : 'AI_STREAM_ERROR';
  const fallback = pickLocaleText(
    'Vellicord AI 요청을 처리하지 못했습니다. 다시 시도해 주세요.',
    'Could not process the Vellicord AI request. Try again.',
  );
  const text = vellicordErrorText(known, typeof message === 'string' ? message : known);
  const error = new VellicordApiError(text === known ? fallback : text, known, 0, retryable === true);
  if (typeof retry_after === 'number') error.retryAfterSeconds = retry_after;
  return error;
}

/** Hands on the text as it is written. Fails when the service says that something went wrong. */
export async function readAiStream(body: ReadableStream<Uint8Array>, listener: AiAnswerListener): Promise<StreamEnd> {
  let isDone = false;
  function onEvent({ event, data: text }: EventSourceMessage) {
    if (isDone) return;
    const data = readData(text);
    if (event === 'delta') {
      if (typeof data.text !== 'string') throw invalidFrame();
      listener.onText(data.text);
    } else if (event === 'usage') {
      const usage = readTokenUsage(data);
      if (usage) listener.onTokenUsage(usage, data.model);
    } else if (event === 'error') {
      throw frameError(data);
    } else if (event === 'done') {
      if (data.status !== 'succeeded')
        throw clientError(
          'AI_STREAM_INCOMPLETE',
          'AI가 답을 끝까지 쓰지 못했습니다. 다시 시도해 주세요.',
          'The AI did not finish its answer. Try again.',
        );
      if (data.truncated === true) listener.onTruncated?.();
      isDone = true;
    }
  }
  const parser = createParser({ onEvent });
  const reader = body.getReader();
  // A letter may be cut in two by the network.
  const decoder = new TextDecoder();
  try {
    while (!isDone) {
      const chunk = await reader.read().catch(() => null);
      listener.signal.throwIfAborted();
      if (!chunk) return 'broken';
      parser.feed(decoder.decode(chunk.value, { stream: !chunk.done }));
      if (!chunk.done) continue;
      // The last block may lack its blank line.
      parser.feed('\n\n');
      return isDone ? 'succeeded' : 'silent';
    }
    return 'succeeded';
  } finally {
    reader.cancel().catch(() => {});
  }
}
