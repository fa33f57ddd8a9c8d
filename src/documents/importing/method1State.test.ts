import { expect, test, vi } from 'vitest';
import { formFromMetadata } from '../catalogue/catalogue';
import { handleFileSelected, method1 } from './method1State';
import { PdfDraft } from './pdfDraft';

test('another file asks before it drops what was typed of a book', async () => {
  const draft = new PdfDraft(new File(['%PDF'], 'first.pdf'));
  draft.store.setState({ form: formFromMetadata({ authors: [], keywords: [], sources: {} }, 'first.pdf') });
  method1.setState({ draft });
  draft.editForm({ userNotes: '김 목사님께 빌린 책' });
  const confirm = vi.fn(() => false);
  vi.stubGlobal('confirm', confirm);
  await handleFileSelected(new File(['%PDF'], 'second.pdf'));
  expect(confirm).toHaveBeenCalledOnce();
  expect(method1.getState().draft).toBe(draft);
});
