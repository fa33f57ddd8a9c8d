import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type OpenedApp, openApp } from '../app';

let data: string;
let app: OpenedApp;
const write = (file: string, content: unknown) => writeFile(join(data, file), JSON.stringify(content));
beforeAll(async () => {
  data = await mkdtemp(join(tmpdir(), 'halvenmoor-news-'));
  await write('release.json', { version: '9.0.0', notes: '<b>새 목록</b>', download_url: 'http://example.org/get' });
  app = await openApp({ data });
});
afterAll(async () => {
  await app.close();
  await rm(data, { recursive: true, maxRetries: 5 });
});

const button = (name: string) => app.page.getByRole('button', { name, exact: true });
const updateNotice = () => app.page.getByRole('dialog', { name: '업그레이드 공지' });

test('a new version is told once, and found again when the user asks', async () => {
  await updateNotice().getByText('<b>새 목록</b>').waitFor();
  await updateNotice().getByText('npm start').waitFor();
  // An address that others on the way could change gets no button.
  expect(await updateNotice().getByRole('button').allInnerTexts()).toEqual(['', '나중에']);
  await button('나중에').click();
  const answer = () => app.page.waitForResponse(/program-releases\/latest/);

  await Promise.all([answer(), app.page.reload()]);
  await app.page.getByRole('banner').getByRole('button', { name: '설정' }).click();
  await app.page.getByRole('tab', { name: '프로그램 업데이트' }).click();
  expect(await updateNotice().count()).toBe(0);
  await Promise.all([answer(), button('지금 확인').click()]);
  await app.page.getByText('새 버전 9.0.0').waitFor();
  await button('받기').click();
  await updateNotice().getByText('<b>새 목록</b>').waitFor();
  await button('나중에').click();

  const licence = async (name: string) => {
    const [page] = await Promise.all([app.context.waitForEvent('page'), app.page.getByRole('link', { name }).click()]);
    await page.waitForLoadState();
    const text = await page.locator('body').innerText();
    await page.close();
    return text;
  };
  await app.page.getByText('데이터 출처 및 라이선스 안내').click();
  expect(await licence('오픈 소스 라이선스 고지')).toMatch(/## react - .*noto-serif-kr.*SIL OPEN FONT LICENSE/s);
  expect(await licence('원어 자료 배포 라이선스 고지')).toContain('SBL Greek New Testament');
  await app.page.keyboard.press('Escape');
});

test('a notice lights the bell, is read for good in every width, and returns when it changes', async () => {
  const notice = {
    id: '0123abcd-0123-0123-0123-0123456789ab',
    version: 1,
    product_id: 'varrowin',
    locale: 'ko',
    title: '점검 <i>안내</i>',
    body: '오늘 <b>밤</b>',
    published_at: '2026-05-01T00:00:00Z',
    updated_at: '2026-05-01T00:00:00Z',
  };
  const publish = (version: number) => write('announcements.json', [{ ...notice, version }, { broken: true }]);
  const bell = () => app.page.getByRole('banner').getByRole('button', { name: '알림' });
  await publish(1);
  await app.page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await expect.poll(() => bell().innerText()).toBe('1');
  await bell().click();
  await app.page.getByText('오늘 <b>밤</b>').waitFor();
  await button('읽음으로 표시').click();
  await app.page.keyboard.press('Escape');
  await expect.poll(() => bell().innerText()).toBe('');

  const sheet = () => app.page.getByRole('dialog', { name: '공지와 업데이트' });
  const startOnPhone = async () => {
    await app.page.setViewportSize({ width: 390, height: 844 });
    await Promise.all([app.page.waitForResponse(/\/announcements/), app.page.reload()]);
    await button('더보기').waitFor();
  };
  await startOnPhone();
  await app.page.waitForTimeout(500);
  expect(await sheet().count()).toBe(0);
  await publish(2);
  await startOnPhone();
  await sheet().getByText('점검 <i>안내</i>').waitFor();
  await sheet().getByLabel('읽음').check();
  await sheet().getByRole('button', { name: '닫기' }).last().click();

  await app.page.setViewportSize({ width: 1440, height: 900 });
  await Promise.all([app.page.waitForResponse(/\/announcements/), app.page.reload()]);
  await bell().waitFor();
  expect(await bell().innerText()).toBe('');
  expect(app.errors).toEqual([]);
});
