import { act, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '../../api';
import { I18nProvider } from '../../platform/ui';
import { SMALL_LEXICON, serveBibleFiles } from '../testing/bibleFiles';
import { OriginalScriptCameraPanel } from './OriginalScriptCameraPanel';
import { readOriginalScript } from './scriptReading';

const PHOTO = 'data:image/png;base64,AAAA';
const answers = (content: string) => vi.spyOn(api, 'generateAI').mockResolvedValue({ data: { content } } as never);

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('the words of a reading are found in the lexicon; an answer without a text is no reading', async () => {
  const tagged = { verse: 1, words: [{ word: 'λόγῳ', strong: 'G3056' }] };
  serveBibleFiles({
    ...SMALL_LEXICON,
    'sblgnt/bible.json': { books: { 요한복음: [{ chapter: 1, verses: [{ verse: 1, text: 'ἐν λόγῳ' }] }] } },
    'bethlehem-greek-tagged/chapters/요한복음/1.json': { verses: [tagged] },
  });
  const words = [
    { original: 'λόγῳ', transliteration: 'logos' },
    { original: 'σάρκα', transliteration: 'sar' },
    { original: ' ' },
    { original: 'ἀγάπη', strong: 'g26' },
    { original: 'ἀγάπη', strong: 'H935' },
    { original: 'ἀγάπη', strong: 'G9999' },
  ];
  answers(`Here {it} is:\n\`\`\`JSON\n${JSON.stringify({ rawText: 'λόγῳ', words })}\n\`\`\``);
  expect((await readOriginalScript(PHOTO)).words).toMatchObject([
    { strong: 'G3056' },
    { strong: '' },
    { strong: 'G26', entry: { gloss: 'love' } },
    { strong: 'G0026', entry: { gloss: 'love' } },
    { strong: 'G0026', entry: { gloss: 'love' } },
  ]);
  answers('{"원문":"ἀγάπη","tokens":[{"word":"ἀγάπη","strong_number":"G26","meaning":"사랑"}]}');
  expect(await readOriginalScript(PHOTO)).toMatchObject({
    rawText: 'ἀγάπη',
    words: [{ original: 'ἀγάπη', strong: 'G26', translation: '사랑' }],
  });
  answers('{"result":{"raw_text":"ἀγάπη"}}');
  expect(await readOriginalScript(PHOTO)).toMatchObject({ rawText: 'ἀγάπη', words: [] });
  for (const answer of ['{"text":"ὁ θεὸς ἀγάπη","transl', 'The text reads ὁ θεὸς ἀγάπη']) {
    answers(answer);
    expect(await readOriginalScript(PHOTO)).toMatchObject({ rawText: 'ὁ θεὸς ἀγάπη' });
  }
  answers('{"rawText":""}');
  await expect(readOriginalScript(PHOTO)).rejects.toThrow('원어를 찾지 못했습니다');
  answers('이런 사진은 읽지 않습니다.');
  await expect(readOriginalScript(PHOTO)).rejects.toMatchObject({ code: 'AI_ANSWER_REFUSED' });
});

test('the live camera stops at the first refusal, whose message stays', async () => {
  vi.useFakeTimers();
  const stop = vi.fn();
  vi.stubGlobal('navigator', {
    ...navigator,
    mediaDevices: { getUserMedia: async () => ({ getTracks: () => [{ stop }] }) },
  });
  vi.spyOn(HTMLCanvasElement.prototype, 'toDataURL').mockReturnValue(PHOTO);
  const asked = vi.spyOn(api, 'generateAI').mockRejectedValue(new Error('cannot see'));
  const { container } = render(<OriginalScriptCameraPanel />, { wrapper: I18nProvider });
  fireEvent.click(screen.getByRole('button', { name: '실시간 촬영' }));
  Object.defineProperties(container.querySelector('video'), {
    srcObject: { writable: true },
    readyState: { value: 4 },
    offsetParent: { value: container },
  });
  for (let frame = 0; frame < 3; frame++) await act(() => vi.advanceTimersByTimeAsync(2800));
  expect(asked).toHaveBeenCalledOnce();
  expect(stop).toHaveBeenCalled();
  expect(screen.getByRole('alert').textContent).toBe('cannot see');
});
