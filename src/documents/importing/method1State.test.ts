import { expect, test, vi } from 'vitest';
import { formFromMetadata } from '../catalogue/catalogue';
import { handleFileSelected, method1 } from './method1State';
import { PdfDraft } from './pdfDraft';

test('neither another file nor a reload drops what was typed of a book without a question', async () => {
  const reloads = () => dispatchEvent(new Event('beforeunload', { cancelable: true }));
  const draft = new PdfDraft(new File(['%PDF'], 'first.pdf'));
  draft.store.setState({ form: formFromMetadata({ authors: [], keywords: [], sources: {} }, 'first.pdf') });
  method1.setState({ draft });
  expect(reloads()).toBe(true);
  draft.editForm({ userNotes: '김 목사님께 빌린 책' });
  expect(reloads()).toBe(false);
  const confirm = vi.fn(() => false);
  vi.stubGlobal('confirm', confirm);
  await handleFileSelected(new File(['%PDF'], 'second.pdf'));
  expect(confirm).toHaveBeenCalledOnce();
  expect(method1.getState().draft).toBe(draft);
  draft.close();
  expect(reloads()).toBe(true);
});
