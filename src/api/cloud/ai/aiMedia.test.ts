import { expect, test, vi } from 'vitest';
import { onAppEvent } from '../../../platform';
import { signInAs, startServer } from '../../testing/service';
import { generateImageWithVellicord, synthesizeSpeechWithVellicord } from './aiMedia';
import {
  analyzeSermonWithVellicord,
  generateSlideImageWithVellicord,
  planSlidesWithVellicord,
  type SlidesRequestInput,
  shortenSlideTextWithVellicord,
} from './aiSlides';

const picture = { mime_type: 'image/webp', image_base64: 'AAAA' };
const sermon: SlidesRequestInput = { locale: 'ko', paragraphs: ['태초에'] };

async function service(answer: unknown) {
  const reply = () => answer;
  const received = await startServer({
    'POST /v1/ai/image': reply,
    'POST /v1/ai/tts': reply,
    'POST /v1/ai/slides': reply,
    'POST /v1/ai/slide-image': reply,
  });
  signInAs('token');
  return received;
}

test('a picture is shown as being made until it is there or has failed', async () => {
  const progress = vi.fn();
  const stop = onAppEvent('halvenmoor-image-progress', progress);
  const received = await service(picture);
  expect(await generateImageWithVellicord('바다', { aspectRatio: '16:9' })).toBe('data:image/webp;base64,AAAA');
  await service({ mime_type: 'image/svg+xml', image_base64: 'AAAA' });
  await expect(generateImageWithVellicord('바다')).rejects.toMatchObject({ code: 'AI_INVALID_IMAGE' });
  stop();
  expect(received[0]?.body).toMatchObject({ prompt: '바다', aspect_ratio: '16:9' });
  expect(progress.mock.calls.map(([{ active }]) => active)).toEqual([true, false, true, false]);
});

test('a voice is taken as sound only', async () => {
  const request = { text: 'λόγος', language: 'grc', purpose: 'word', voice: 'default' };
  await service({ mime_type: 'audio/wav', audio_base64: 'AAAA', cache: 'warm' });
  expect(await synthesizeSpeechWithVellicord(request)).toEqual({
    audioBase64: 'AAAA',
    mimeType: 'audio/wav',
    durationMs: 0,
    cache: 'miss',
    cacheVersion: '',
  });
  await service({ mime_type: 'text/html', audio_base64: 'AAAA' });
  await expect(synthesizeSpeechWithVellicord(request)).rejects.toMatchObject({ code: 'AI_INVALID_AUDIO' });
});

test.each([
  [{}, { max_slides: 12, max_backgrounds: 3, verse_refs: [], outline: [] }],
  [{ sermonType: 'multi-point', sermonTitle: '' }, { max_slides: 16 }],
  [
    { maxSlides: 5, maxBackgrounds: 0, structureHint: ['A'] },
    { max_slides: 5, max_backgrounds: 0, structure_hint: ['A'] },
  ],
])('slides for %j are asked for with %j', async (input, fields) => {
  const received = await service({ plan: { slides: [] }, model: 'm' });
  expect(await planSlidesWithVellicord({ ...sermon, ...input })).toEqual({ plan: { slides: [] }, model: 'm' });
  expect(received[0]?.body).toMatchObject({ mode: 'plan', consent_version: 1, paragraphs: ['태초에'], ...fields });
  expect(received[0]?.body).not.toHaveProperty('sermon_title');
});

test('slide answers are read as far as they make sense, and refused otherwise', async () => {
  const shorten = () =>
    shortenSlideTextWithVellicord({ locale: 'ko', items: [{ path: 'a', text: '길다', maxChars: 1 }] });
  await service({
    analysis: { points: [] },
    analysis_flags: ['short', 3],
    shortened: [{ path: 'a', text: '긺' }, {}],
    ...picture,
  });
  expect(await analyzeSermonWithVellicord(sermon)).toEqual({
    analysis: { points: [] },
    analysisFlags: ['short'],
    model: '',
  });
  expect(await shorten()).toEqual({ shortened: [{ path: 'a', text: '긺' }], model: '' });
  expect(await generateSlideImageWithVellicord('바다')).toEqual({
    dataUrl: 'data:image/webp;base64,AAAA',
    mimeType: 'image/webp',
  });

  await service({ plan: null, analysis: [] });
  const refused = { code: 'AI_OUTPUT_INVALID', status: 200 };
  await expect(planSlidesWithVellicord(sermon)).rejects.toMatchObject(refused);
  await expect(analyzeSermonWithVellicord(sermon)).rejects.toMatchObject(refused);
  await expect(shorten()).rejects.toMatchObject(refused);
  await expect(generateSlideImageWithVellicord('바다')).rejects.toMatchObject({
    code: 'AI_INVALID_IMAGE',
    status: 200,
  });
});
