import { afterEach, test } from 'vitest';
import { type OpenedApp, openApp } from './app';

declare global {
  interface Window {
    pressBack?: () => void;
  }
}

let app: OpenedApp;
afterEach(() => app.close());

const rail = () => app.page.getByRole('navigation', { name: /주요 메뉴|Main navigation/ });
const palette = () => app.page.getByRole('dialog', { name: /메뉴 찾기|Find a screen/ });

test("the phone's back button closes what is open, then returns to the screen before", async () => {
  app = await openApp({
    width: 390,
    height: 844,
    before: () => {
      window.Capacitor = {
        isNativePlatform: () => true,
        getPlatform: () => 'android',
        Plugins: {
          App: {
            addListener: (event: string, listener: unknown) => {
              if (event === 'backButton') window.pressBack = listener as () => void;
              return { remove: () => {} };
            },
            exitApp: async () => {},
          },
        },
      };
    },
  });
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

test('leaving asks first, and the user may stay', async () => {
  app = await openApp();
  await app.page.getByTitle('프로그램 종료 (Safe Exit)').click();
  const question = app.page.getByRole('dialog', { name: '프로그램을 종료하시겠습니까?' });
  await question.getByRole('button', { name: '취소' }).click();
  await question.waitFor({ state: 'hidden' });
  await rail().getByRole('button', { name: '일정 관리' }).click();
});
