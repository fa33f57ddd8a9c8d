import { act, render, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { readAloud } from '../PassageTtsService';
import { useDictation } from './useDictation';

const track = () => ({ stop: vi.fn() });
let tracks: ReturnType<typeof track>[];
let starts: number;
let recogniser: { lang: string; onresult(event: object): void };
/** Lets the browser hand out the microphones that were asked for. */
let allow: () => void;

beforeEach(() => {
  tracks = [];
  starts = 0;
  let allowed = () => {};
  const permission = new Promise<void>((resolve) => {
    allowed = resolve;
  });
  allow = allowed;
  vi.stubGlobal('navigator', {
    userAgent: 'test',
    mediaDevices: {
      async getUserMedia() {
        await permission;
        const own = track();
        tracks.push(own);
        return { getTracks: () => [own] };
      },
    },
  });
  window.SpeechRecognition = class {
    start() {
      starts++;
      recogniser = this as never;
    }
    stop() {}
  } as never;
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  return () => {
    delete window.SpeechRecognition;
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  };
});

const choose = (settings: object) => localStorage.setItem('olvex_stt_settings', JSON.stringify(settings));

function Field({ name }: { name: string }) {
  const { listening, error, toggle } = useDictation(() => {});
  return (
    <>
      <button type="button" aria-pressed={listening} onClick={toggle}>
        {name}
      </button>
      {error && <p role="status">{error}</p>}
    </>
  );
}
const press = (name: string) => act(async () => screen.getByText(name).click());
const isListening = (name: string) => screen.getByText(name).getAttribute('aria-pressed') === 'true';
const letIn = () => act(async () => allow());
const openTracks = () => tracks.filter(({ stop }) => !stop.mock.calls.length).length;

test('a second field takes over from the first, and takes the microphone with it when it goes', async () => {
  const fields = (names: string[]) => names.map((name) => <Field key={name} name={name} />);
  const { rerender } = render(fields(['first', 'second']));
  await letIn();
  await press('first');
  await press('second');
  expect([isListening('first'), isListening('second')]).toEqual([false, true]);
  await vi.waitFor(() => expect([starts, openTracks()]).toEqual([2, 1]));

  await press('first');
  expect([isListening('first'), isListening('second')]).toEqual([true, false]);
  await vi.waitFor(() => expect([starts, openTracks()]).toEqual([3, 1]));
  rerender(fields(['second']));
  await vi.waitFor(() => expect(openTracks()).toBe(0));
});

test('reading aloud ends the dictation, which would write it down', async () => {
  render(<Field name="field" />);
  await letIn();
  await press('field');
  await vi.waitFor(() => expect(openTracks()).toBe(1));
  await act(() => readAloud(() => []));
  expect(isListening('field')).toBe(false);
  await vi.waitFor(() => expect(openTracks()).toBe(0));
});

test('a stop while the browser still asks for the microphone leaves it closed', async () => {
  render(<Field name="field" />);
  await press('field');
  await press('field');
  expect(isListening('field')).toBe(false);
  await letIn();
  await vi.waitFor(() => expect(tracks).toHaveLength(1));
  await vi.waitFor(() => expect(openTracks()).toBe(0));
  expect(starts).toBe(0);
});

test.each([
  [{ languageManual: true, recognitionLocale: 'en' }, 'en-US'],
  [{ languageManual: true, recognitionLocale: 'EN_gb' }, 'en-gb'],
  [{ languageManual: true, recognitionLocale: ' ', language: 'en' }, 'en-US'],
  // What was heard last in this window, when nothing was chosen.
  [{ languageManual: false, recognitionLocale: 'en-US' }, 'ja-JP'],
  [{ languageManual: true, recognitionLocale: 'Auto' }, 'ja-JP'],
])('listens for the language of the settings %j', async (settings, lang) => {
  sessionStorage.setItem('halvenmoor_stt_last_locale', 'ja');
  choose(settings);
  render(<Field name="field" />);
  await letIn();
  await press('field');
  await vi.waitFor(() => expect(recogniser.lang).toBe(lang));
});

test('remembers the language that it hears', async () => {
  render(<Field name="field" />);
  await letIn();
  await press('field');
  await vi.waitFor(() => expect(starts).toBe(1));
  await act(async () =>
    recogniser.onresult({ results: [Object.assign([{ transcript: '初めに神は' }], { isFinal: true })] }),
  );
  await press('field');
  await press('field');
  await vi.waitFor(() => expect(recogniser.lang).toBe('ja-JP'));
});

test.each([
  [0, true],
  [100, false],
])('with a sensitivity of %i a soft voice is too quiet: %j', async (micSensitivity, isTooQuiet) => {
  const frames: (() => void)[] = [];
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => frames.push(draw));
  const node = { connect: (next: object) => next, gain: {} };
  vi.stubGlobal(
    'AudioContext',
    class {
      state = 'running';
      createAnalyser = () => ({ fftSize: 4, getFloatTimeDomainData: (samples: Float32Array) => samples.fill(0.0002) });
      createGain = () => node;
      createMediaStreamSource = () => node;
      async close() {}
    },
  );
  choose({ micSensitivity });
  render(<Field name="field" />);
  await letIn();
  await press('field');
  await vi.waitFor(() => expect(frames).toHaveLength(1));
  await act(async () => {
    for (let moment = 0; moment < 200; moment++) frames[moment]?.();
  });
  expect(screen.queryByRole('status') !== null).toBe(isTooQuiet);
});
