// Saves contact sheets of the slides: npm run slides -- [templates] [light|dark] [locale=en logo=top-left slide=prayer …]
import { openSheet } from '../dev/slides/openSheet';

const words = process.argv.slice(2);
const settings = words.filter((word) => word.includes('='));
const variants = ['light', 'dark'] as const;
const askedVariants = variants.filter((variant) => words.includes(variant));
const names = words.filter((word) => !settings.includes(word) && word !== 'light' && word !== 'dark');
const look = Object.fromEntries(settings.map((setting) => setting.split('=')));

const { page, close } = await openSheet();
try {
  const templates = await page.evaluate(() =>
    Object.values(window.sheet.deck.SLIDE_TEMPLATES).map(({ id, fixedTheme }) => ({ id, fixedTheme })),
  );
  const unknown = names.filter((name) => !templates.some(({ id }) => id === name));
  if (unknown.length)
    throw new Error(`There is no template "${unknown[0]}". These exist: ${templates.map(({ id }) => id).join(', ')}`);
  const wanted = look.slide
    ? [{ id: 'all', fixedTheme: undefined }]
    : templates.filter(({ id }) => !names.length || names.includes(id));
  for (const { id, fixedTheme } of wanted)
    for (const variant of fixedTheme ? [fixedTheme] : askedVariants.length ? askedVariants : variants) {
      const path = `.cache/slides/${[id, variant, ...Object.values(look)].join('-')}.png`;
      await page.evaluate((shown) => window.sheet.show(shown), { ...look, template: id, variant });
      await page.screenshot({ path, fullPage: true });
      console.log(path);
    }
} finally {
  await close();
}
