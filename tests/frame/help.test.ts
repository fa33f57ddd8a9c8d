import { readFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import type { AxeResults } from 'axe-core';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openApp } from '../app';

/** Runs in the page. */
const inEnglish = () => localStorage.setItem('halvenmoor_app_locale', 'en');

/** A control that the user sees under this name: by its words, which a hint may follow, or by what it is called. */
function control(page: Page, text: string) {
  const name = new RegExp(`^${text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')}(?![\\p{L}\\p{N}])`, 'u');
  return page
    .getByRole('button', { name })
    .or(page.getByRole('tab', { name }))
    .or(page.getByRole('menuitem', { name }))
    .or(page.getByRole('switch', { name }))
    .or(page.getByText(text, { exact: true }))
    .filter({ visible: true });
}

/** What the open help says of each question: the controls that lead there. */
async function readPaths(page: Page, tab: string): Promise<{ question: string; path: string[] }[]> {
  await page.getByRole('tab', { name: tab }).click();
  const questions = page.locator('.hv-help__faq');
  await questions.first().waitFor();
  const paths = [];
  for (const item of await questions.all()) {
    await item.getByRole('button').first().click();
    const question = await item.locator('b').first().innerText();
    paths.push({ question, path: await item.locator('.hv-help__path .hvi-badge').allInnerTexts() });
  }
  return paths;
}

/** What keeps a user out of one of the six pages, by light and in the dark. */
async function findBarriers(page: Page): Promise<string[]> {
  await page.evaluate(await readFile(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8'));
  const found: string[] = [];
  const tabs = page.getByRole('tab');
  await tabs.nth(5).waitFor();
  for (const tab of await tabs.all()) {
    await tab.click();
    for (const _ of ['as it starts', 'the other way']) {
      await page.evaluate(() => document.documentElement.classList.toggle('dark'));
      const { violations }: AxeResults = await page.evaluate("axe.run('.hv-help')");
      const name = await tab.innerText();
      found.push(...violations.map(({ id, nodes }) => `${name}: ${id} ${nodes[0]?.html}`));
    }
  }
  return found;
}

const LANGUAGES = [
  { locale: 'ko', help: '도움말', questions: '궁금해요' },
  { locale: 'en', help: 'Help', questions: 'FAQ' },
];

test.each(LANGUAGES)('every question of the help leads to the controls that it names ($locale)', async (names) => {
  const app = await openApp({ atHome: true, before: names.locale === 'en' ? inEnglish : undefined });
  try {
    const { page } = app;
    await page.getByRole('button', { name: names.help, exact: true }).first().click();
    expect(await findBarriers(page)).toEqual([]);
    const entries = await readPaths(page, names.questions);
    expect(entries).toHaveLength(25);
    const lost: string[] = [];
    for (const { question, path } of entries) {
      for (const [index, name] of path.entries()) {
        const found = control(page, name).first();
        try {
          await found.waitFor({ timeout: 60_000 });
          if (index < path.length - 1) await found.click({ timeout: 60_000 });
        } catch {
          lost.push(`${question}: ${name}`);
          break;
        }
      }
      // Closes a menu, and the window that it stands in.
      for (let press = 0; press < 2; press++) await page.keyboard.press('Escape');
    }
    expect(lost).toEqual([]);
    expect(app.errors).toEqual([]);
  } finally {
    await app.close();
  }
});

/** What is pressed on a screen, one after the other, to see all that its guide names. */
const PRESSED: Partial<Record<string, readonly string[]>> = {
  '설교 작업실': ['직접 작성', 'AI 작성'],
  '아이디어 뱅크': ['자료함 더 보기'],
  '말씀 탐구': ['요한복음 3:16'],
  PPT: ['만들기', '다듬기', '발표·내보내기'],
};
/** The guide to settings, backup and account is about four screens. */
const SCREENS_OF: Partial<Record<string, readonly string[]>> = {
  '화면 기본': ['홈'],
  설정: ['설정', '보관·불러오기', '보안 잠금'],
};
const NO_CONTROLS = [
  ...['화면 이름', '설교 찾기 칸', '다섯 단계', '소제목', '표와 그림'],
  'npm start -- --ai-url=<주소> --ai-model=<모델>',
];
const ONLY_WITH_RESULTS = [
  ...['수정 단계 모두 적용', '원포인트로 재구성', '대지 설교로 재구성', '내보내기'],
  ...['시리즈', '시리즈 고치기', '시리즈 삭제', '묘사된 실사 이미지 생성하기', '설교에 쓰기'],
  ...['자료 보관함에 저장', '파일로 저장', '원고 반영', '즐겨찾기'],
];

/** Runs in the page: which of these names nothing bears that the user sees. */
function missingOnScreen(names: readonly string[]): string[] {
  const shown = [...document.querySelectorAll('body *')].filter((part) => part.checkVisibility());
  const texts = shown.flatMap((part) => [
    ...['aria-label', 'placeholder', 'title'].map((name) => part.getAttribute(name)),
    part.children.length < 6 ? part.textContent : '',
  ]);
  return names.filter((name) => !texts.some((text) => text?.trim().startsWith(name)));
}

test('the help scrolls below its tabs, and the window with them does not', async () => {
  const app = await openApp({ atHome: true });
  try {
    await app.page.getByRole('button', { name: '도움말', exact: true }).click();
    const page = app.page.getByRole('tabpanel', { name: '핵심 기능' });
    await page.waitFor();
    expect(await page.evaluate((shown) => shown.scrollHeight > shown.clientHeight)).toBe(true);
    expect(await app.page.evaluate(() => document.documentElement.scrollHeight - innerHeight)).toBe(0);
  } finally {
    await app.close();
  }
});

test('whoever follows the menu guides finds every control that they name', async () => {
  const app = await openApp({ atHome: true });
  try {
    const { page } = app;
    const named = (text: string) => {
      const name = new RegExp(`^${text}`);
      return page.getByRole('button', { name }).or(page.getByRole('tab', { name })).filter({ visible: true }).first();
    };
    const press = (text: string) => named(text).click();
    const goTo = async (name: string) => {
      while (await page.getByRole('dialog').count()) await page.keyboard.press('Escape');
      await page.keyboard.press('Control+k');
      await page.getByPlaceholder(/화면 이름 검색/).fill(name);
      await page.keyboard.press('Enter');
      await page.locator('.hv-palette').waitFor({ state: 'detached' });
    };

    await press('도움말');
    await page.getByRole('tab', { name: '메뉴 안내' }).click();
    const guides = new Map<string, string[]>();
    const menus = page.locator('.hv-help__menus button');
    await menus.first().waitFor();
    for (const menu of await menus.all()) {
      await menu.click();
      guides.set((await menu.innerText()).trim(), await page.locator('.hv-help__guide tbody th').allInnerTexts());
    }
    expect(guides.size).toBe(15);

    // There are slides only of a sermon.
    await goTo('설교 작업실');
    await press('직접 작성');
    await page.getByPlaceholder('설교 제목', { exact: true }).fill('이처럼 사랑하사');
    await press('저장');

    const lost: string[] = [];
    for (const [menu, names] of guides) {
      let missing = names.filter((name) => !NO_CONTROLS.includes(name) && !ONLY_WITH_RESULTS.includes(name));
      const look = async () => {
        missing = await page.evaluate(missingOnScreen, missing);
      };
      // What a screen lists may load after it: then the next round finds it.
      for (let round = 0; missing.length && round < 30; round++) {
        for (const screen of SCREENS_OF[menu] ?? [menu]) {
          await goTo(screen);
          // It loads after the palette has gone, and would open over the next one.
          if (screen === '설정') await page.getByRole('dialog').waitFor();
          const advanced = page.locator('#backup-group-advanced:not([open]) > summary');
          if (screen === '보관·불러오기') await advanced.click();
          await look();
        }
        for (const name of PRESSED[menu] ?? []) {
          if (!missing.length) break;
          // An example is offered only until a passage is open.
          if (round && !(await named(name).isVisible())) continue;
          await press(name);
          await page.waitForTimeout(500);
          await look();
        }
      }
      lost.push(...missing.map((name) => `${menu}: ${name}`));
    }
    expect(lost).toEqual([]);
  } finally {
    await app.close();
  }
}, 400_000);
