import { fireEvent, render, screen, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { I18nProvider } from '../platform/ui';
import { resolveRecognitionLanguage } from './dictation/dictationSettings';
import { voiceKeyForLanguage } from './passageTtsSettings';
import SpeechSettings from './SpeechSettings';

test('what is chosen here is what reads and listens from then on', async () => {
  const voice = (name: string) => ({ lang: 'ko-KR', name, voiceURI: name, localService: true });
  vi.stubGlobal(
    'speechSynthesis',
    Object.assign(new EventTarget(), { getVoices: () => [voice('Yuna'), voice('Sora')] }),
  );
  const { container } = render(<SpeechSettings />, { wrapper: I18nProvider });
  const fold = container.querySelector('details') as HTMLDetailsElement;
  fold.open = true;
  fireEvent(fold, new Event('toggle'));

  const select = (name: string) => screen.getByRole<HTMLSelectElement>('combobox', { name });
  // Browsers tell their voices late.
  await within(select('한국어 목소리')).findByRole('option', { name: '자동 (Yuna)' }, { timeout: 8000 });
  fireEvent.change(select('한국어 목소리'), { target: { value: 'Sora::Sora' } });
  expect([voiceKeyForLanguage('ko'), select('한국어 목소리').value]).toEqual(['Sora::Sora', 'Sora::Sora']);
  expect((await screen.findAllByText('이 기기에 없습니다', {}, { timeout: 8000 })).length).toBe(3);

  for (const tag of ['es-ES', 'auto']) {
    fireEvent.change(select('받아쓰기 언어'), { target: { value: tag } });
    expect([resolveRecognitionLanguage(), select('받아쓰기 언어').value]).toEqual([tag, tag]);
  }
});
