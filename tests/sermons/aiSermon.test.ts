/*
 * Writes a sermon in one page against a scripted model, once for each entry of the fault table,
 * then cancels a request and sends a picture. One model and one page serve all these steps, and
 * each sets `model.faults` before it calls the page, so a step would inherit the faults of the one
 * before if its own line were dropped.
 */
import { expect, test } from 'vitest';
import { png } from '../ai/media';
import { strong } from '../ai/models';
import { type Faults, ScriptedModel } from '../ai/scriptedModel';
import { withTaskPage, writeSermon } from '../ai/taskPage';

const FAULTS: Faults[] = [
  { fence: true, prose: true },
  { thinking: true },
  { cutAfter: 4000 },
  { dropAfter: 5000 },
  { refuses: 'response_format' },
  { wrongTypes: true },
  // One of three sermons in a row loses its first request.
  ...Array(3).fill({ status: 429, every: 3 }),
];

test('sermons come whole from models of every quality, and a cancelled one leaves nothing running', () => {
  const model = new ScriptedModel(strong);
  return withTaskPage(model, async ({ page }) => {
    const ids = new Set<string>();
    for (const faults of FAULTS) {
      model.faults = faults;
      const { id, introduction, conclusion, body } = await page.evaluate(writeSermon);
      const texts = [
        introduction,
        conclusion,
        ...body.flatMap((point) => point.sub_points.map((it) => it.section_content)),
      ];
      // Introduction, conclusion and six sub points make the eight texts. Comparing whole arrays
      // fails on a missing or surplus text as well as on one below 768 characters, and the message
      // names the faults of that round.
      expect(
        texts.map((text) => text.length >= 768),
        JSON.stringify(faults),
      ).toEqual(Array(8).fill(true));
      ids.add(id);
    }
    expect(ids.size).toBe(FAULTS.length);

    model.faults = { silence: true };
    // The promise is wrapped in an object because evaluateHandle would wait for a bare one, and
    // this one ends only after the abort. Its catch is attached at once, so the abort never counts
    // as an unhandled rejection.
    const run = await page.evaluateHandle(() => {
      const cancel = new AbortController();
      return {
        cancel,
        ending: window.api.api.generateSermon('사랑', { signal: cancel.signal }).catch(({ name }) => name),
      };
    });
    // Cancelling earlier could stop the call before the model has anything running, and the count
    // of 0 below would then prove nothing.
    await expect.poll(() => model.running).toBe(1);
    await run.evaluate(({ cancel }) => cancel.abort());
    expect(await run.evaluate(({ ending }) => ending)).toBe('AbortError');
    await expect.poll(() => model.running).toBe(0);

    // A picture of a type that servers don't take is drawn anew, and smaller.
    model.faults = {};
    const fileData = { mimeType: 'image/webp', data: png(0, 3000).toString('base64') };
    await page.evaluate((fileData) => window.api.api.generateAI('사진', '', { fileData }), fileData);
    const [photo = ''] = model.photos;
    const width = await page.evaluate(
      async (url) => (await createImageBitmap(await (await fetch(url)).blob())).width,
      photo,
    );
    expect([photo.slice(0, 15), width]).toEqual(['data:image/jpeg', 2048]);
  });
}, 180_000);
