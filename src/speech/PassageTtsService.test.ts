import { expect, test, vi } from 'vitest';
import { forceStopPassageTts, readAloud } from './PassageTtsService';
import { saveSpeechSpeed } from './passageTtsSettings';
import { buildProseSpeechMap } from './segments';
import type { SpeechRun } from './speechFrame';
import type { SpeechRequest } from './tts-worker-core';

const asked: SpeechRequest[] = [];
vi.mock('./speechEngines', () => ({
  speakSegments: (request: SpeechRequest, { signal, onSegment }: SpeechRun) =>
    new Promise((_, reject) => {
      asked.push(request);
      onSegment(0);
      signal.addEventListener('abort', () => reject(signal.reason));
    }),
}));

test('another speed holds at once: what is being said begins again', async () => {
  const voice = { key: 'Yuna', name: 'Yuna', lang: 'ko-KR', localService: true, isDefault: true, backend: 'webspeech' };
  const map = buildProseSpeechMap('태초에 하나님이 천지를 창조하시니라.', 'ko');
  const reading = readAloud(() => [{ map, lang: 'ko', voice, playbackKey: null, chapter: null }]);
  await vi.waitFor(() => expect(asked).toHaveLength(1));
  saveSpeechSpeed('slow');
  await vi.waitFor(() => expect(asked.map(({ rate }) => rate)).toEqual([0.95, 0.75]));
  expect(asked[1]?.segments).toEqual(asked[0]?.segments);
  forceStopPassageTts();
  expect(await reading).toBe(false);
});
