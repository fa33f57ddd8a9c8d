import { storeVoiceClip } from '../../src/speech/aiVoiceClips';

const clip = (key: string) => ({ key, audio: new ArrayBuffer(50_000), mime: 'audio/mpeg' });

const voiceClips = {
  async fill(megabytes: number): Promise<void> {
    for (let index = 0; index < megabytes * 20; index++) await storeVoiceClip(clip(`kept ${index}`));
  },
  /** The milliseconds that each of some new clips takes. */
  async store(name: string): Promise<number[]> {
    const times: number[] = [];
    for (let index = 0; index < 21; index++) {
      const start = performance.now();
      await storeVoiceClip(clip(`${name} ${index}`));
      times.push(performance.now() - start);
    }
    return times;
  },
};

declare global {
  interface Window {
    voiceClips: typeof voiceClips;
  }
}
window.voiceClips = voiceClips;
