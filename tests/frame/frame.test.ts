import { afterEach, expect, test } from 'vitest';
import { type OpenedApp, openApp } from '../app';

declare global {
  interface Window {
    pressBack?: () => void;
    turnScreenOff?: () => void;
    /** The first words that the user could read, frame by frame. */
    shown?: Set<string>;
  }
}

let app: OpenedApp;
afterEach(() => app.close());

const rail = () => app.page.getByRole('navigation', { name: /주요 메뉴|Main navigation/ });
const button = (name: string) => app.page.getByRole('button', { name, exact: true });
const palette = () => app.page.getByRole('dialog', { name: /메뉴 찾기|Find a screen/ });

async function find(words: string) {
  await app.page.keyboard.press('Control+k');
  await palette().getByRole('combobox').fill(words);
  await app.page.keyboard.press('Enter');
  await palette().waitFor({ state: 'hidden' });
}

test('every screen is reached by the rail, and by its name in the palette', async () => {
  app = await openApp();
  await rail().waitFor();
  const names = await rail().locator('.hv-rail__item:not([aria-expanded]):not(:has(kbd))').allInnerTexts();
  expect(names.length).toBeGreaterThan(9);
  for (const name of names.map((text) => text.trim())) {
    await rail().getByRole('button', { name, exact: true }).click();
    // A screen that isn't there yet says so; none is ever empty.
    await app.page.waitForFunction(() => (document.querySelector('main')?.textContent.trim().length ?? 0) > 10);
  }
  // This theme always names the screen above it.
  await app.page.evaluate(() => localStorage.setItem('halvenmoor.ui.theme', 'quiet'));
  await app.page.reload();
  await rail().waitFor();
  await app.page.keyboard.press('Control+k');
  await palette().waitFor();
  const screens = await palette().getByRole('option').locator('.hvi-row__title').allInnerTexts();
  expect(screens.length).toBeGreaterThan(names.length);
  await app.page.keyboard.press('Escape');
  // The saved sermons are a part of the sermon workspace.
  const byName = screens.filter((name) => name !== '설교 자료').map((name) => [name, name] as const);
  for (const [words, name] of [['calendar', '일정 관리'], ['ㅅㄹㅈ', '시리즈'], ...byName] as const) {
    await find(words);
    // These two are windows over the screens.
    if (['설정', '보관·불러오기'].includes(name)) {
      await app.page.getByRole('dialog', { name }).waitFor();
      await app.page.keyboard.press('Escape');
      continue;
    }
    await app.page.getByRole('banner').getByText(name, { exact: true }).waitFor();
  }
  // The classic chrome has no palette: its side menu lists them all.
  await app.page.goto(`${app.origin}/?ui=classic`);
  const sideMenu = app.page.getByRole('navigation', { name: '주 메뉴' });
  await sideMenu.getByRole('button', { name: '보안 잠금' }).click();
  await button('지금 잠그기').waitFor();
  expect(await sideMenu.locator('[aria-current="page"]').allInnerTexts()).toEqual(['보안 잠금']);
  await sideMenu.getByText(/^v\d+\.\d+/).waitFor();
  expect(app.errors).toEqual([]);
});

test('a screen that could not be loaded leaves the others usable, and opens when it is tried again', async () => {
  app = await openApp();
  await rail().waitFor();
  const screen = /\/RegisteredResources-[^/]*\.js/;
  await app.context.route(screen, (route) => route.abort());
  await find('등록된 자료');
  await app.page.getByText('이 화면을 표시하지 못했습니다.').waitFor();
  await find('보안 잠금');
  await button('지금 잠그기').waitFor();
  await find('등록된 자료');
  await app.context.unroute(screen);
  await button('다시 시도').click();
  await app.page.getByText('이 화면을 표시하지 못했습니다.').waitFor({ state: 'hidden' });
});

test('the lock hides the whole app, also after a restart, until the right password is typed', async () => {
  app = await openApp();
  await rail().waitFor();
  await find('보안 잠금');
  const main = app.page.getByRole('main');
  await main.getByRole('listitem').filter({ hasText: '비밀번호' }).getByRole('button', { name: '설정' }).click();
  for (const field of ['비밀번호', '확인']) await main.getByLabel(field, { exact: true }).fill('은혜와 진리');
  await main.getByRole('button', { name: '확인' }).click();
  await button('지금 잠그기').click();

  const lock = () => app.page.getByRole('dialog', { name: 'Halvenmoor 잠금' });
  const expectOnlyTheLock = async () => {
    await lock().waitFor();
    await app.page.evaluate(() =>
      window.dispatchEvent(new CustomEvent('halvenmoor-notify', { detail: { title: '주일 설교' } })),
    );
    await app.page.keyboard.press('Control+k');
    expect((await app.page.locator('body').innerText()).trim()).toMatch(/^Halvenmoor 잠금/);
    expect(await app.page.getByRole('button').allInnerTexts()).toEqual(['확인']);
  };
  await expectOnlyTheLock();
  await app.restart();
  await expectOnlyTheLock();

  for (const [password, answer] of [
    ['은혜', lock().getByText('비밀번호가 맞지 않습니다.')],
    ['은혜와 진리', rail()],
  ] as const) {
    // The field has the focus.
    await app.page.keyboard.type(password);
    await app.page.keyboard.press('Enter');
    await answer.waitFor();
  }
  expect(await palette().count()).toBe(0);
});

/** An Android phone with a lock that a finger opens. */
async function openLockedPhone() {
  app = await openApp({
    width: 390,
    height: 844,
    before: () => {
      const listening = { remove: () => {} };
      window.Capacitor = {
        isNativePlatform: () => true,
        getPlatform: () => 'android',
        Plugins: {
          App: {
            addListener: (event: string, listener: unknown) => {
              if (event === 'backButton') window.pressBack = listener as () => void;
              return listening;
            },
            exitApp: async () => {},
          },
          Preferences: {
            get: async ({ key }: { key: string }) => {
              // A phone that has just started takes its time.
              await new Promise((resolve) => setTimeout(resolve, 1000));
              const lock = { enabled: true, fingerprintEnabled: true };
              return { value: key === 'halvenmoor.sermon.security.lock' ? JSON.stringify(lock) : null };
            },
            set: async () => {},
            remove: async () => {},
          },
          SecurityBiometric: {
            status: async () => ({ face: true, fingerprint: true }),
            authenticate: async () => ({ success: true }),
            addListener: (_event: string, listener: unknown) => {
              window.turnScreenOff = listener as () => void;
              return listening;
            },
          },
        },
      };
      const shown = new Set<string>();
      window.shown = shown;
      const look = () => {
        // biome-ignore lint/performance/useDomNodeTextContent: only what can be seen counts.
        shown.add(document.body?.innerText.trim().split('\n')[0] ?? '');
        requestAnimationFrame(look);
      };
      look();
    },
  });
}
const unlock = () => button('지문 인식').click();

test("the phone's back button closes what is open, then returns to the screen before", async () => {
  await openLockedPhone();
  await unlock();
  const menu = app.page.getByRole('navigation', { name: '주 메뉴' });
  const current = (name: string) => menu.locator('[aria-current="page"]').filter({ hasText: name }).waitFor();
  const pressBack = () => app.page.evaluate(() => window.pressBack?.());
  await menu.getByRole('button', { name: '일정' }).click();
  await menu.getByRole('button', { name: '더보기' }).click();
  await current('더보기');
  await app.page.keyboard.press('Control+k');
  await palette().waitFor();
  await pressBack();
  await palette().waitFor({ state: 'hidden' });
  await current('더보기');
  await pressBack();
  await current('일정');
});

test('on a phone the lock comes before anything else, and over all that is open', async () => {
  await openLockedPhone();
  await unlock();
  const menu = app.page.getByRole('navigation', { name: '주 메뉴' });
  await menu.waitFor();
  const shown = await app.page.evaluate(() => [...(window.shown ?? [])]);
  expect(shown.slice(0, 2)).toEqual(['', 'Halvenmoor 잠금']);

  await menu.getByRole('button', { name: '더보기' }).click();
  await app.page.evaluate(() => {
    const dialog = document.createElement('dialog');
    dialog.append('화면 비율');
    document.body.append(dialog);
    dialog.showModal();
    window.turnScreenOff?.();
  });
  await app.page.getByRole('dialog', { name: 'Halvenmoor 잠금' }).waitFor();
  await app.page.keyboard.press('Escape');
  await app.page.keyboard.press('Escape');
  await app.page.evaluate(() => window.pressBack?.());
  expect(await app.page.locator('body').innerText()).toMatch(/^Halvenmoor 잠금/);
  await unlock();
  await app.page.getByText('화면 비율').waitFor();
  await menu.locator('[aria-current="page"]').filter({ hasText: '더보기' }).waitFor();
});

test('a press on the words of a notice closes it', async () => {
  app = await openApp();
  await rail().waitFor();
  await app.page.evaluate(() =>
    dispatchEvent(new CustomEvent('halvenmoor-notify', { detail: { title: 'Saved', message: 'In your downloads' } })),
  );
  const words = await app.page.getByText('In your downloads').boundingBox();
  await app.page.mouse.click(words?.x ?? 0, (words?.y ?? 0) + 5);
  expect(await app.page.getByText('In your downloads').count()).toBe(0);
});

test('leaving asks first, the user may stay, and nothing is shown any more to whoever has left', async () => {
  app = await openApp();
  await app.page.getByTitle('프로그램 종료').click();
  const question = app.page.getByRole('dialog', { name: '프로그램을 종료하시겠습니까?' });
  await question.getByRole('button', { name: '취소' }).click();
  await question.waitFor({ state: 'hidden' });
  await rail().getByRole('button', { name: '일정 관리' }).click();

  await app.page.getByTitle('프로그램 종료').click();
  await question.getByRole('button', { name: '종료' }).click();
  await app.page.getByText('이제 이 탭을 닫아도 됩니다').waitFor();
  // The app still answers in there.
  await app.page.keyboard.press('Control+K');
  const dialog = app.page.locator('[role=dialog]');
  await dialog.waitFor({ state: 'attached' });
  expect(await dialog.isVisible()).toBe(false);
});
