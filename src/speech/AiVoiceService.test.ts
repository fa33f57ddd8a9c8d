import { beforeEach, expect, test, vi } from 'vitest';
import { synthesizeSpeechWithVellicord } from '../api';
import { extractOriginalScriptRun, speakWithAiVoice, stopAiVoice } from './AiVoiceService';

vi.mock('../api', async (importOriginal) => ({
  ...(await importOriginal<object>()),
  synthesizeSpeechWithVellicord: vi.fn(),
}));
const synthesize = vi.mocked(synthesizeSpeechWithVellicord);
const made = { audioBase64: btoa('sound'), mimeType: 'audio/wav', cache: 'miss' };

let plays: number;
let speed: number;
beforeEach(() => {
  plays = 0;
  synthesize.mockReset().mockResolvedValue(made as never);
  class Player extends EventTarget {
    src = '';
    playbackRate = 1;
    async play() {
      plays++;
      speed = this.playbackRate;
      setTimeout(() => this.dispatchEvent(new Event('ended')));
    }
    pause() {}
  }
  vi.stubGlobal('Audio', Player);
});

test('a word heard once is said again without asking the cloud, also offline', async () => {
  const word = { text: 'בְּרֵאשִׁ֖ית, in the beginning', language: 'hbo', hint: 'bereshit' };
  expect(await speakWithAiVoice(word)).toEqual({ ok: true, source: 'ai-generated' });
  expect(synthesize.mock.calls[0]?.[0]).toMatchObject({ text: 'בְּרֵאשִׁית'.normalize('NFC'), hint: 'bereshit' });

  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  await vi.waitFor(async () =>
    expect(await speakWithAiVoice({ ...word, text: 'בְּרֵאשִׁית' })).toEqual({ ok: true, source: 'ai-local-cache' }),
  );
  expect(await speakWithAiVoice({ text: 'λόγος', language: 'grc' })).toMatchObject({ errorCode: 'OFFLINE_NOT_CACHED' });
  expect(synthesize).toHaveBeenCalledTimes(1);
  vi.restoreAllMocks();
});

test('a stop while the voice is being made is a stop', async () => {
  let finish = (_: unknown) => {};
  synthesize.mockReturnValue(
    new Promise((resolve) => {
      finish = resolve;
    }) as never,
  );
  const spoken = speakWithAiVoice({ text: 'ἀγάπη', language: 'grc' });
  await vi.waitFor(() => expect(synthesize).toHaveBeenCalled());
  stopAiVoice();
  finish(made);
  expect(await spoken).toMatchObject({ ok: false, errorCode: 'ABORTED', message: '' });
  expect(plays).toBe(0);
});

test('a passage is made anew each time, with all its words, and as fast as asked for', async () => {
  const passage = { text: ' ἐν ἀρχῇ,  ἦν \n ὁ λόγος', language: 'grc', purpose: 'passage', hint: 'en archē' } as const;
  await speakWithAiVoice(passage, { playbackRate: 9 });
  expect(speed).toBe(1.5);
  expect(await speakWithAiVoice(passage)).toEqual({ ok: true, source: 'ai-generated' });
  expect(synthesize.mock.calls.map(([{ text, hint }]) => [text, hint])).toEqual(
    Array(2).fill(['ἐν ἀρχῇ, ἦν \n ὁ λόγος'.normalize('NFC'), undefined]),
  );
  expect(await speakWithAiVoice(passage, { signal: AbortSignal.abort() })).toMatchObject({ errorCode: 'ABORTED' });
});

test.each([
  ['בֵּית־אֵל', 'בֵּית אֵל'],
  ['בֵּית-לֶחֶם', 'בֵּית לֶחֶם'],
])('a name of two words is found whole, and spoken as both: %s', async (name, spoken) => {
  expect(extractOriginalScriptRun(`${name} (이름)`)).toBe(name);
  await speakWithAiVoice({ text: name, language: 'hbo' });
  expect(synthesize.mock.lastCall?.[0]).toMatchObject({ text: spoken.normalize('NFC') });
});
