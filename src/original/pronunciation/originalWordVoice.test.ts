import { expect, test, vi } from 'vitest';
import { speakPassageTtsSnippet, speakWithAiVoice } from '../../speech';
import { speakOriginalWordWithAiVoice, speakOriginalWordWithDeviceVoice } from './originalWordVoice';

// A device with an English voice alone, and no server that speaks.
vi.mock('../../speech', () => ({
  forceStopPassageTts() {},
  stopAiVoice() {},
  isPassageTtsSupported: () => true,
  listVoiceCandidates: async (code: string) => (code === 'en' ? [{}] : []),
  speakWithAiVoice: vi.fn(async () => ({ ok: false, errorCode: 'SPEECH_UNSUPPORTED', message: 'no server' })),
  speakPassageTtsSnippet: vi.fn(async () => ({ ok: true })),
}));

test('without a Hebrew voice the device is offered for the transliteration, and says that it read that', async () => {
  expect(await speakOriginalWordWithAiVoice('חֶסֶד', 'hebrew')).toMatchObject({ deviceFallbackAvailable: false });
  expect(await speakOriginalWordWithAiVoice('חֶסֶד, חסד', 'hebrew', 'chesed')).toMatchObject({
    message: 'no server',
    deviceFallbackAvailable: true,
  });
  expect(speakWithAiVoice).toHaveBeenLastCalledWith({ text: 'חֶסֶד', language: 'hbo', purpose: 'word', hint: 'chesed' });
  expect((await speakOriginalWordWithDeviceVoice('חֶסֶד', 'hebrew', 'chesed')).message).toContain('음역으로 읽었습니다');
  expect(speakPassageTtsSnippet).toHaveBeenCalledExactlyOnceWith('chesed', 'en');
});
