import { randomBytes } from 'node:crypto';
import { strToU8, zipSync } from 'fflate';
import { openSheet } from '../dev/slides/openSheet';
import { type Speed, timesLonger } from './speed';

/** Runs in the page: a new deck with a new measurer. */
function composeNewDeck(): number {
  const specs = window.sheet.sampleSermon('ko').slice(0, 60);
  const start = performance.now();
  window.sheet.deck.composeDeckScenes(specs, window.sheet.contextFor({}));
  return performance.now() - start;
}

/** Runs in the page: the browser finds the size of each text of that deck by halving. */
function shrinkByLayout(): number {
  const { deck, sampleSermon, contextFor } = window.sheet;
  const scenes = deck.composeDeckScenes(sampleSermon('ko').slice(0, 60), { ...contextFor({}), slideSize: 'wide' });
  const box = document.body.appendChild(document.createElement('div'));
  const start = performance.now();
  for (const node of scenes.flatMap(({ nodes }) => nodes)) {
    if (node.kind !== 'text') continue;
    box.style.cssText = `position: fixed; contain: strict; white-space: pre-line; word-break: keep-all; width: ${node.box.w}in; height: ${node.box.h}in;
      font: ${node.bold ? 700 : 400} 1pt / ${node.lineSpacing} Pretendard`;
    box.textContent = node.paragraphs.join('\n');
    for (let low = 12, high = Math.max(28, node.fontSize); low <= high; ) {
      const pt = Math.floor((low + high) / 2);
      box.style.fontSize = `${pt}pt`;
      if (box.scrollHeight <= box.clientHeight && box.scrollWidth <= box.clientWidth) low = pt + 1;
      else high = pt - 1;
    }
  }
  box.remove();
  return performance.now() - start;
}

/** Runs in the page: 200 edits of one heading, since one alone is below the clock's step. */
function editHeading(slides: number): number {
  const { deck, sampleSermon, contextFor } = window.sheet;
  const [specs, context] = [sampleSermon('ko').slice(0, slides), contextFor({})];
  const edited = specs[5]!;
  deck.composeDeckScenes(specs, context);
  const start = performance.now();
  for (let edit = 0; edit < 200; edit++)
    deck.composeDeckScenes(
      specs.with(5, { ...edited, content: { ...edited.content, heading: `주제 ${edit}` } }),
      context,
    );
  return performance.now() - start;
}

function template(pictures: number): string {
  const media = Array.from({ length: pictures }, (_, i) => [
    `ppt/media/image${i}.jpg`,
    [randomBytes(2_000_000), { level: 0 }],
  ]);
  const theme = `<theme><clrScheme><accent1><srgbClr val="1D4ED8"/></accent1></clrScheme></theme>`;
  return Buffer.from(
    zipSync({
      'ppt/theme/theme1.xml': strToU8(theme),
      'ppt/slideMasters/slideMaster1.xml': strToU8('<sldMaster/>'),
      ...Object.fromEntries(media),
    }),
  ).toString('base64');
}

export async function speeds(): Promise<Speed[]> {
  const { page, close } = await openSheet();
  // The sheet's own slides would slow down every layout that the browser is asked for.
  await page.evaluate(() => document.body.replaceChildren());
  const importing = async (pictures: number) => {
    const file = await page.evaluateHandle(
      (base64) => Uint8Array.from(atob(base64), (char) => char.charCodeAt(0)),
      template(pictures),
    );
    return () =>
      file.evaluate(async (bytes) => {
        const start = performance.now();
        for (let round = 0; round < 5; round++) await window.sheet.deck.importPotxTheme(bytes, 'church.potx');
        return performance.now() - start;
      });
  };
  try {
    return [
      {
        what: 'compose and check 60 new slides, against the browser shrinking their texts',
        ratio: await timesLonger(
          7,
          () => page.evaluate(composeNewDeck),
          () => page.evaluate(shrinkByLayout),
        ),
        atMost: 1,
      },
      {
        what: 'compose after one heading changed, in 60 slides against 6',
        ratio: await timesLonger(
          9,
          () => page.evaluate(editHeading, 60),
          () => page.evaluate(editHeading, 6),
        ),
        atMost: 2,
      },
      {
        what: 'import a template with 20 MB of pictures, against one without',
        ratio: await timesLonger(9, await importing(10), await importing(0)),
        atMost: 2,
      },
    ];
  } finally {
    await close();
  }
}
