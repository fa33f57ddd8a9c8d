import { onTestFinished, vi } from 'vitest';
import * as gateway from '../../src/api/cloud/ai/aiText';
import { VellicordApiError } from '../../src/api/cloud/vellicordError';
import * as tagged from '../../src/original/tagged/taggedBibleService';
import * as async from '../../src/platform/async';
import { ScriptedModel, type ScriptLine } from './scriptedModel';

/** As our service words the refusals of a model server. */
const REFUSALS = {
  404: () => new VellicordApiError('no such model', 'AI_MODEL_UNAVAILABLE', 424),
  429: () =>
    Object.assign(new VellicordApiError('too many', 'AI_PROVIDER_RATE_LIMITED', 429, true), { retryAfterSeconds: 1 }),
  503: () => new VellicordApiError('unreachable', 'AI_PROVIDER_UNAVAILABLE', 502, true),
};

const cancelled = (signal?: AbortSignal) =>
  new Promise<never>((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason)));

async function answer(model: ScriptedModel, request: gateway.AiGenerateRequest): Promise<string> {
  const { prompt, systemInstruction = '', image, signal } = request;
  const heard = `${systemInstruction}\n${prompt}`;
  if (image) model.photos.push(image);
  const faults = model.hear(heard);
  if (faults.status) throw REFUSALS[faults.status]();
  const { text, ending } = await (faults.silence ? cancelled(signal) : model.reply(heard, faults));
  request.onStreamChars?.(text.length);
  request.onStreamText?.(text);
  if (ending === 'dropped')
    throw Object.assign(new VellicordApiError('dropped', 'AI_STREAM_INTERRUPTED', 0, true), { receivedText: text });
  request.onTokenUsage?.({ inputTokens: 10, outputTokens: 5, totalTokens: 15, source: 'provider', requests: 1 });
  if (ending === 'length') request.onTruncated?.();
  if (!text.trim()) throw new VellicordApiError('empty', 'AI_EMPTY_RESPONSE');
  return text;
}

/** Until this unit test ends, the script answers in place of `generateWithVellicord`, and waits take no time. */
export function scriptGateway(script: readonly ScriptLine[]) {
  const model = new ScriptedModel(script);
  const requests: gateway.AiGenerateRequest[] = [];
  const waits: number[] = [];
  const { wait } = async;
  const word = { word: 'ἠγάπησεν', strong: 'G0025', morph: 'V-AAI-3S', gloss: 'loved' };
  const spies = [
    // A unit test has no server with the Greek text.
    vi.spyOn(tagged, 'getTaggedVersesForPassage').mockResolvedValue([{ verse: 16, words: [word] }]),
    vi.spyOn(gateway, 'generateWithVellicord').mockImplementation(async (request) => {
      request.signal?.throwIfAborted();
      requests.push(request);
      return Promise.race([cancelled(request.signal), answer(model, request)]);
    }),
    vi.spyOn(async, 'wait').mockImplementation((ms, options) => {
      waits.push(ms);
      return wait(0, options);
    }),
  ];
  onTestFinished(() => {
    for (const spy of spies) spy.mockRestore();
    model.check();
  });
  return Object.assign(model, { requests, waits });
}
