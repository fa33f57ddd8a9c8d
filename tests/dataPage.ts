/*
 * Brings a page to the backup screen with its groups unfolded and fills in the NAS form there,
 * leaving it to the caller to connect.
 */
import type { Page } from 'playwright-core';
import { NAS_PASSWORD, NAS_USER } from './webDavServers';

/** By the cloud button of the top bar, with both places in sight. */
export async function openDataPage(page: Page): Promise<void> {
  const button = page.getByRole('banner').getByRole('button', { name: /^(보관·불러오기|Backup & restore)$/ });
  // Pressed only when the screen is not already open, so calling this twice does no harm.
  if (!(await page.locator('#backup-group-advanced').isVisible())) await button.click();
  for (const group of ['advanced', 'drive', 'nas']) {
    const fold = page.locator(`#backup-group-${group}`);
    await fold.waitFor();
    // An open `details` has an empty `open` attribute and a closed one has `null`. A click on an
    // open one would fold it up.
    if ((await fold.getAttribute('open')) === null) await fold.locator('> summary').click();
  }
  await page.getByRole('region', { name: 'Google Drive' }).waitFor();
}

/**
 * Only the port is required; server and password fall back to those of the local test server.
 */
export interface NasLogin {
  port: number;
  server?: string;
  password?: string;
  folderPath?: string;
}

/** Fills in the form, in either language. */
export async function typeNasLogin(
  page: Page,
  { port, server = '127.0.0.1', password = NAS_PASSWORD, folderPath }: NasLogin,
): Promise<void> {
  // The five steps above it may ask for the same.
  const form = page.locator('#backup-group-nas');
  await form.getByLabel(/^HTTPS (서버 주소|server address)/).fill(server);
  await form.getByLabel(/^HTTPS (포트|port)/).fill(String(port));
  await form.getByLabel(/^WebDAV (사용자 이름|username)/).fill(NAS_USER);
  await form.getByLabel(/^WebDAV (비밀번호|password)/).fill(password);
  // Left out, the folder stays as it is; an empty string is still filled in and clears it.
  if (folderPath === undefined) return;
  const field = form.getByRole('textbox', { name: /^WebDAV (폴더 경로|folder path)/ });
  if (!(await field.isVisible())) await form.getByText(/^(직접 입력\(고급\)|Enter manually)/).click();
  await field.fill(folderPath);
}
