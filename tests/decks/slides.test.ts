import { existsSync, readFileSync } from 'node:fs';
import { strToU8, unzipSync, zipSync } from 'fflate';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Look } from '../../dev/slides/look';
import { openSheet } from '../../dev/slides/openSheet';

const ONE_OF_EACH_FAMILY = ['classic', 'worship', 'lent', 'youth', 'journey', 'typeset', 'magazine'];
const SAMPLES = '../shared/samples/pptx';
const LONG = 300_000;

let sheet: Awaited<ReturnType<typeof openSheet>>;
beforeAll(async () => {
  sheet = await openSheet();
}, LONG);
afterAll(async () => {
  await sheet?.close();
  expect(sheet.errors).toEqual([]);
});

const show = (look: Partial<Look>) => sheet.page.evaluate((shown) => window.sheet.show(shown), look);
const inBothLanguages = (looks: Partial<Look>[]) =>
  looks.flatMap((look) => (['ko', 'en'] as const).map((locale) => ({ ...look, locale })));

test('the colour of a logo is that of what is drawn on a transparent ground', async () => {
  const inks = await sheet.page.evaluate(() => {
    const picture = (ground: string) =>
      `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" width="90" height="30">${ground}<path d="M9 9h50v12H9z" fill="#1d3557"/></svg>`)}`;
    const pictures = ['', '<path d="M0 0h90v30H0z" fill="#fff"/>'].map(picture);
    return Promise.all([...pictures, 'data:image/png;base64,AA'].map(window.sheet.deck.inkOfPicture));
  });
  expect(inks).toEqual(['1D3557', undefined, undefined]);
});

test(
  'the sermon has no hard warning in any look, and every builder of a family draws a slide of it',
  async () => {
    const all = await sheet.page.evaluate(() =>
      Object.values(window.sheet.deck.SLIDE_TEMPLATES).flatMap(({ id, fixedTheme }) =>
        (fixedTheme ? [fixedTheme] : (['light', 'dark'] as const)).map((variant) => ({ template: id, variant })),
      ),
    );
    const hardships: Partial<Look>[] = [
      { logo: 'top-left' },
      { picture: 'background' },
      { picture: 'right' },
      { fontScale: 'large' },
      { brand: 'gold', variant: 'dark' },
      { brand: 'black' },
      { brand: 'paleBlue' },
    ];
    const looks = inBothLanguages([
      ...all,
      ...ONE_OF_EACH_FAMILY.flatMap((template) => hardships.map((hardship) => ({ template, ...hardship }))),
    ]);
    const faults = await sheet.page.evaluate((each) => {
      const { deck, scenesFor } = window.sheet;
      return each.flatMap((look) =>
        scenesFor(look)
          .filter(({ warnings }) => deck.countHardWarnings(warnings))
          .map((scene) => `${Object.values(look)} ${scene.slideId}: ${deck.summarizeWarnings(scene.warnings, 'en')}`),
      );
    }, looks);
    expect(all).toHaveLength(99);
    expect(faults).toEqual([]);

    const ownLayouts = await sheet.page.evaluate((templates) => {
      const { scenesFor, sampleSermon } = window.sheet;
      const specs = sampleSermon('ko');
      return templates.map(
        (template) =>
          new Set(scenesFor({ template }).flatMap(({ drawnBy }, i) => (drawnBy === 'family' ? specs[i]!.layout : [])))
            .size,
      );
    }, ONE_OF_EACH_FAMILY);
    expect(ownLayouts).toEqual([9, 10, 10, 9, 10, 10, 10]);
  },
  LONG,
);

test(
  'as the browser draws them, lines stay in their boxes and inks stand out, also in a page that runs from right to left',
  async () => {
    const { page } = sheet;
    const style = await page.addStyleTag({
      content: 'figure { direction: rtl; letter-spacing: 0.3px } [data-key] :is(text, svg) { opacity: 0 }',
    });
    const looks: Partial<Look>[] = [
      ...ONE_OF_EACH_FAMILY.flatMap((template): Partial<Look>[] => [
        { template, locale: 'en' },
        { template, variant: 'dark' },
      ]),
      { template: 'darkglass' },
      { template: 'hanjimuk' },
      { template: 'paperminimal', picture: 'background' },
    ];
    const faults: string[] = [];
    for (const look of looks) {
      await show(look);
      const screenshot = (await page.screenshot({ fullPage: true })).toString('base64');
      const found = await page.evaluate(
        async ([shown, png]) => {
          const scenes = window.sheet.scenesFor(shown);
          return [...window.sheet.linesOutsideTheirBox(scenes), ...(await window.sheet.faintInks(scenes, png))];
        },
        [look, screenshot] as const,
      );
      faults.push(...found.map((fault) => `${Object.values(look)} ${fault}`));
    }
    await style.evaluate((element) => element.parentNode?.removeChild(element));
    expect(faults).toEqual([]);
  },
  LONG,
);

test(
  'the longest verses of the Bible fit a slide whole; ten of them at once are reported, not cut',
  async () => {
    const { books }: { books: Record<string, { verses: { verse: number; text: string }[] }[]> } = JSON.parse(
      readFileSync('public/bible/krv/bible.json', 'utf8'),
    );
    const verses = Object.values(books)
      .flat()
      .flatMap((chapter) => chapter.verses.map(({ verse, text }) => `${verse} ${text.trim().replace(/\s+/g, ' ')}`));
    const longest = verses.sort((a, b) => b.length - a.length).slice(0, 100);
    const texts = [...longest, longest.slice(0, 10).join(' ')];
    for (const template of ONE_OF_EACH_FAMILY) {
      const set = await sheet.page.evaluate(
        ([look, each]) => {
          const { deck, contextFor, sampleSermon } = window.sheet;
          const spec = sampleSermon('ko').find(({ id }) => id === 'verseQuote-1')!;
          const specs = each.map((text) => ({ ...spec, content: { ...spec.content, items: [{ label: '', text }] } }));
          return deck
            .composeDeckScenes(specs, { ...contextFor(look), slideSize: 'wide' })
            .map(({ nodes, warnings }) => {
              const body = nodes.find((node) => node.key === 'scripture.body');
              return {
                codes: warnings.map(({ code }) => code).filter((code) => code !== 'sparse'),
                text: body?.kind === 'text' && body.fontSize >= 19 ? body.lines.join(' ') : '',
              };
            });
        },
        [{ template }, texts] as const,
      );
      // Some families set the verse's number apart.
      const withoutNumber = (text: string) => text.replace(/^\d+ /, '');
      expect(set.map(({ text }) => withoutNumber(text))).toEqual(texts.map(withoutNumber));
      expect(set.map(({ codes }) => codes)).toEqual([...longest.map(() => []), ['overflow']]);
    }
  },
  LONG,
);

test(
  'without a network, Korean and English are drawn in our own two faces',
  async ({ skip }) => {
    const { page } = sheet;
    skip(
      await page.evaluate(() =>
        ['Batang', '바탕'].some((face) =>
          window.sheet.deck.isFaceInstalled(window.sheet.deck.createMeasuringContext()!, face),
        ),
      ),
      'Batang is installed and goes first',
    );
    const session = await page.context().newCDPSession(page);
    for (const locale of ['ko', 'en'] as const) {
      await show({ template: 'worship', locale });
      const { root } = await session.send('DOM.getDocument');
      await session.send('CSS.enable');
      const facesOf = async (key: string) => {
        const { nodeId } = await session.send('DOM.querySelector', {
          nodeId: root.nodeId,
          selector: `[data-key="${key}"] tspan`,
        });
        const { fonts } = await session.send('CSS.getPlatformFontsForNode', { nodeId });
        return [
          ...new Set(
            fonts.map(
              ({ familyName, isCustomFont }) => isCustomFont && /Pretendard|Noto Serif KR/.exec(familyName)?.[0],
            ),
          ),
        ];
      };
      expect([await facesOf('heading'), await facesOf('subheading')]).toEqual([['Noto Serif KR'], ['Pretendard']]);
    }
  },
  LONG,
);

async function drop(name: string, bytes: Uint8Array): Promise<string> {
  const { page } = sheet;
  const dataTransfer = await page.evaluateHandle(
    ([fileName, base64]) => {
      const carried = new DataTransfer();
      carried.items.add(new File([Uint8Array.from(atob(base64), (char) => char.charCodeAt(0))], fileName));
      return carried;
    },
    [name, Buffer.from(bytes).toString('base64')] as const,
  );
  await page.getByRole('main').dispatchEvent('drop', { dataTransfer });
  return page.getByRole('status').filter({ hasText: name }).innerText();
}

test(
  'a dropped PowerPoint file gives its look; a damaged one its code, and the sheet stays',
  async ({ skip }) => {
    skip(!existsSync(SAMPLES), 'the sample files are missing');
    const { page } = sheet;
    await show({});
    for (const [name, report, picture] of [
      ['two-masters.potx', 'primary D76C23, accent 881620; applied primary accent font backgroundColor;', undefined],
      [
        'background-picture.pptx',
        'primary BBE0E3, accent 990033; applied primary accent backgroundImage;',
        '[data-key="background.image"] [href^="data:image/jpeg"]',
      ],
      [
        'logo.pptx',
        'primary null, accent null; applied font backgroundColor logoCandidate;',
        '[data-key="chrome.logo"] [href^="data:image/png"]',
      ],
    ] as const) {
      expect(await drop(name, readFileSync(`${SAMPLES}/${name}`))).toContain(report);
      if (picture) await page.locator(picture).first().waitFor();
      for (const variant of ['light', 'dark']) {
        await page.locator('select[name=variant]').selectOption(variant);
        expect(await page.locator('.hard').count()).toBe(0);
      }
    }

    const whole = readFileSync(`${SAMPLES}/logo.pptx`);
    const withPart = (name: string, data: Uint8Array) => zipSync({ ...unzipSync(whole), [name]: data }, { level: 1 });
    const before = await page.locator('figure').first().innerHTML();
    for (const [code, bytes] of Object.entries({
      not_zip: whole.subarray(0, whole.length / 2),
      macro: withPart('ppt/vbaProject.bin', strToU8('x')),
      dtd_forbidden: withPart('ppt/theme/theme1.xml', strToU8('<!DOCTYPE a><a/>')),
      entry_too_large: withPart('ppt/theme/theme1.xml', new Uint8Array(100_000_000)),
    }))
      expect(await drop(`${code}.pptx`, bytes)).toContain(`refused: ${code}`);
    expect(await page.locator('figure').first().innerHTML()).toBe(before);
  },
  LONG,
);
