import type { Page } from 'playwright-core';
import { buildSheet } from '../dev/slides/buildSheet';
import { openOnTwoScreens } from '../tests/decks/twoScreens';
import { type Speed, timesLonger } from './speed';

/** Runs in the page: 60 slides with notes and motion, so many of them with one of so many photos of about 1 MB. */
async function prepare([withPhoto, photoCount]: [number, number]) {
  const { deck, SAMPLE_DECKS, stagedDeck } = window.sheet;
  const photos = Array.from({ length: photoCount }, () => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 1400, height: 800 });
    const noise = new ImageData(
      Uint8ClampedArray.from({ length: 1400 * 800 * 4 }, (_, i) => (i % 4 === 3 ? 255 : 255 * Math.random())),
      1400,
    );
    canvas.getContext('2d')!.putImageData(noise, 0, 0);
    return canvas.toDataURL('image/jpeg', 0.9);
  });
  const sample = await SAMPLE_DECKS.korean();
  const slides = [...sample.slides, ...sample.slides, ...sample.slides].map((slide, i) => ({
    ...slide,
    id: `s${i}`,
    imageId: i < withPhoto ? String(i % photoCount) : null,
    imagePlacement: 'background' as const,
  }));
  await deck.saveDeck('sample-korean', { ...sample, slides });
  return {
    ...stagedDeck({ ...sample, slides }, { logo: 'none' }),
    resolveImageUrl: (id: string) => photos[Number(id)],
  };
}

async function sizes(page: Page, withPhoto: number) {
  return (await page.evaluateHandle(prepare, [withPhoto, 1] as [number, number])).evaluate(async (staged) => {
    const { buildDeckPptx, inlineSceneImages } = window.sheet.deck;
    const pictures = await inlineSceneImages(staged.scenes, staged.resolveImageUrl);
    return {
      file: (await buildDeckPptx(staged)).size,
      show: JSON.stringify([staged.scenes, staged.motion, pictures]).length,
    };
  });
}

/** From something in the console's window to the audience's next frame after it has heard of it, and so drawn it. */
async function toAudienceFrame(page: Page, audience: Page, send: () => Promise<unknown>): Promise<number> {
  await page.evaluate(() => new Promise((rested) => setTimeout(rested, 300)));
  const [sent, painted] = await Promise.all([
    page.evaluateHandle(() => ({
      at: new Promise<number>((done) =>
        addEventListener('keydown', ({ timeStamp }) => done(performance.timeOrigin + timeStamp), {
          capture: true,
          once: true,
        }),
      ),
    })),
    audience.evaluateHandle(() => ({
      at: new Promise((heard) => addEventListener('hv-show-sync', heard, { once: true }))
        .then(() => new Promise((frame) => requestAnimationFrame(() => setTimeout(frame))))
        .then(() => performance.timeOrigin + performance.now()),
    })),
  ]);
  await send();
  return (await painted.evaluate(({ at }) => at)) - (await sent.evaluate(({ at }) => at));
}

export async function speeds(): Promise<Speed[]> {
  const { pages, remove } = await buildSheet();
  const { page, audienceAfter, close } = await openOnTwoScreens(pages);
  try {
    await page.getByLabel('spec').waitFor();
    const [many, one] = [await sizes(page, 20), await sizes(page, 1)];
    const deck = await page.evaluateHandle(prepare, [3, 3] as [number, number]);
    const writing = (isWhole: boolean) => () =>
      deck.evaluate(async (staged, isWhole) => {
        const { writeScenes, writeDeck } = await window.sheet.loadWriter();
        const start = performance.now();
        await (isWhole ? writeDeck(staged) : writeScenes(staged, 'Pretendard', () => {}));
        return performance.now() - start;
      }, isWhole);
    const exporting = await timesLonger(3, writing(true), writing(false));

    await page.reload();
    await page.locator('[name=s49]').click();
    const audience = await audienceAfter('presenter');
    await page.evaluate(() =>
      addEventListener(
        'keydown',
        ({ key }) => key === 'x' && window.__KV_HOST__?.invoke('slideshow_sync', { target: 'audience', json: '{}' }),
      ),
    );
    const nextFromSlide50 = async () => {
      for (const key of ['5', '1', 'Enter', 'p', 'p']) await page.keyboard.press(key);
      return toAudienceFrame(page, audience, () => page.keyboard.press('n'));
    };
    const bareMessage = async () => {
      await page.keyboard.press('End');
      return toAudienceFrame(page, audience, () => page.keyboard.press('x'));
    };
    return [
      { what: 'export 60 slides, against the writer library alone', ratio: exporting, atMost: 3 },
      { what: 'size of the file with a photo on 20 slides, against on one', ratio: many.file / one.file, atMost: 1.2 },
      {
        what: 'size of the show package with a photo on 20 slides, against on one',
        ratio: many.show / one.show,
        atMost: 1.2,
      },
      {
        what: "a key on slide 50 to the audience's next frame, against a bare message",
        ratio: await timesLonger(9, nextFromSlide50, bareMessage),
        // The wish is 3: on a busy machine it takes up to 4.5.
        atMost: 5,
      },
    ];
  } finally {
    await close();
    await remove();
  }
}
