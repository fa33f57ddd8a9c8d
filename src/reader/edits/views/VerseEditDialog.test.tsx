/*
 * Checks that the edit dialog leaves a stored letter edit alone when it opens on a newer text of
 * the verse and Save is pressed at once.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { I18nProvider } from '../../../platform/ui';
import { loadAllOverrideRecords, saveVerseEdit } from '../bibleTextOverrideStore';
import { letterEdit } from '../verseEditAction';
import { VerseEditDialog } from './VerseEditDialog';

test('a letter edit that an update of the translation hides outlives a Save without typing', async () => {
  const place = { versionCode: 'krv', book: '창세기', chapter: 1, verse: 1 };
  // Stored against the old text, while the dialog gets the new one as both original and current,
  // so its input shows no trace of the edit.
  await saveVerseEdit(place, '옛 본문', letterEdit(place, '옛 본문', '고친 본문'));
  const onClose = vi.fn();
  render(
    <I18nProvider>
      <VerseEditDialog
        place={place}
        originalText="새 본문"
        currentText="새 본문"
        initialMode="text"
        onClose={onClose}
      />
    </I18nProvider>,
  );
  fireEvent.click(await screen.findByRole('button', { name: '저장' }));
  // Closing marks the end of the save; the store is read only after it.
  await expect.poll(() => onClose).toHaveBeenCalled();
  expect(await loadAllOverrideRecords()).toMatchObject([{ kind: 'verseText', text: '고친 본문' }]);
});
