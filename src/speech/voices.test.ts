import { expect, test, vi } from 'vitest';
import {
  rateForLanguage,
  readPassageTtsSettings,
  savePassageTtsSettings,
  saveSpeechRests,
  saveSpeechSpeed,
  speechRests,
  speechSpeed,
} from './passageTtsSettings';
import { listPassageTtsVoices, listVoiceCandidates } from './voices';

const voice = (lang: string, name: string, localService = true) => ({ lang, name, voiceURI: name, localService });
const installVoices = (voices: object[]) =>
  vi.stubGlobal('speechSynthesis', Object.assign(new EventTarget(), { getVoices: () => voices }));
const installHost = (voices: object[]) =>
  vi.stubGlobal('__KV_IPC_HOST__', { isIpcHost: true, passageTts: { listVoices: async () => ({ voices }) } });

test('settings out of bounds are mended when they are kept, and what is unknown stays', () => {
  localStorage.setItem('olvex_passage_tts_settings', JSON.stringify({ pauseMs: 260, rateHe: 'fast', later: 1 }));
  expect(savePassageTtsSettings({ rateKo: 2.7, rateEn: 1.03, sentencePauseMs: -5, koVoiceKey: 'Yuna' })).toBe(true);
  expect(readPassageTtsSettings()).toMatchObject({
    koVoiceKey: 'Yuna',
    rateKo: 2,
    rateEn: 1.05,
    rateHe: 1,
    pauseMs: 200,
    sentencePauseMs: 0,
    later: 1,
  });
  expect([rateForLanguage('ko'), rateForLanguage('ko', 0.12)]).toEqual([2, 0.5]);
  localStorage.setItem('kv_passage_tts_toolbar_rate', '1.5');
  expect([rateForLanguage('ko'), rateForLanguage('ko', 0.12)]).toEqual([1.5, 0.5]);
});

test('one speed holds for every language, also after a toolbar had its own', () => {
  localStorage.setItem('kv_passage_tts_toolbar_rate', '0.5');
  expect([speechSpeed(), speechRests()]).toEqual(['slow', 'normal']);
  expect(saveSpeechSpeed('fast') && saveSpeechRests('long')).toBe(true);
  expect([speechSpeed(), speechRests()]).toEqual(['fast', 'long']);
  expect([rateForLanguage('ko'), rateForLanguage('he')]).toEqual([1.2, 1.15]);
  expect(readPassageTtsSettings()).toMatchObject({ pauseMs: 600, sentencePauseMs: 540, clausePauseMs: 240 });
});

test('the best voice of a language leads, and never one that speaks another', async () => {
  installVoices([
    voice('en-US', 'Microsoft David Desktop'),
    voice('es-US', 'Paloma'),
    voice('en-US', 'Google US English', false),
    voice('en-GB', 'Microsoft Sonia Online (Natural)', false),
    voice('en-US', 'Hebrew Carmit'),
    voice('ko-KR', 'Yuna'),
  ]);
  const names = async (code: string) => (await listVoiceCandidates(code)).map(({ name }) => name);
  expect(await names('en')).toEqual([
    'Microsoft Sonia Online (Natural)',
    'Google US English',
    'Microsoft David Desktop',
    'Paloma',
  ]);
  expect(await names('es')).toEqual(['Paloma']);
  expect(await names('hbo')).toEqual(['Hebrew Carmit']);
  savePassageTtsSettings({ enVoiceKey: 'Paloma::Paloma' });
  const { ko, en, gr } = await listPassageTtsVoices();
  expect([ko?.name, en?.name, gr]).toEqual(['Yuna', 'Paloma', null]);
});

test("Windows' basic voices read only where nothing better does, or where the user wants them", async () => {
  installVoices([voice('ko-KR', 'Plain')]);
  installHost([{ key: 'sapi::Heami', name: 'Heami', lang: 'ko-KR' }]);
  expect((await listPassageTtsVoices()).ko?.name).toBe('Plain');
  savePassageTtsSettings({ backend: 'sapi' });
  expect((await listPassageTtsVoices()).ko?.name).toBe('Heami');
});
