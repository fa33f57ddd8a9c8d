import { expect, test } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { type OpenedApp, openApp } from '../app';
import { LONG, press, says, storeKey } from '../backup/backupSteps';
import { goTo, manuscriptOf, whenSaved } from '../sermonDesk';
import { startWebDavServer } from '../webDavServers';
import { connectNas } from './computers';
import { readFirstSermon } from './wizardSteps';

const verse = ({ page }: OpenedApp) => page.getByRole('region', { name: '개역한글' }).locator('[data-verse="16"]');

async function readJohn({ page }: OpenedApp): Promise<void> {
  const field = page.getByRole('textbox', { name: '본문 입력' });
  await field.fill('요 3:16-17');
  await field.press('Enter');
}

test.skipIf(lacks('rclone', 'openssl'))(
  'a corrected verse and a sermon go to the other computer by hand',
  async () => {
    const nas = await startWebDavServer('rclone');
    await nas.rclone('mkdir', ':webdav:설교');
    const study = await openApp();
    const laptop = await openApp();
    try {
      await readJohn(study);
      await verse(study).click({ button: 'right' });
      const text = study.page.getByLabel('고친 본문');
      await text.fill((await text.inputValue()).replace('독생자를', '독생 자를'));
      await press(study, '저장');
      await verse(study).getByRole('img', { name: '띄어쓰기 고침' }).waitFor();
      await goTo(study.page, '직접 작성');
      await manuscriptOf(study.page).fill('서재에서 쓴 문장');
      await whenSaved(study.page);

      await storeKey(study);
      await connectNas(study, nas.port, '설교');
      await press(study, '지금 보내기(수동)');
      await says(study, /전송 완료 1건.*\s*성경 본문 고침: 보냄 \(1절/);

      await storeKey(laptop);
      await connectNas(laptop, nas.port, '설교');
      await press(laptop, '지금 받기(수동)');
      await laptop.page.getByRole('alertdialog', { name: '성경 본문 고침 받기' }).waitFor(LONG);
      await press(laptop, '합치기');
      await says(laptop, /변경 적용 1건.*\s*성경 본문 고침: 적용 1절/);
      await laptop.page.keyboard.press('Escape');
      await readJohn(laptop);
      await expect.poll(() => verse(laptop).innerText()).toContain('독생 자를');
      expect(await readFirstSermon(laptop)).toContain('서재에서 쓴 문장');
    } finally {
      for (const running of [study, laptop, nas]) await running.close();
    }
  },
  600_000,
);
