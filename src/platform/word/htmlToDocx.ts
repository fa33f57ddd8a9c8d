import { Document, Packer } from 'docx';
import { DOCUMENT_WRITER } from '../files/fileNames';
import { getAppLocale } from '../language/appLocale';
import { cleanHtml } from '../widgets/safeHtml';
import { blocksOf, QUOTE } from './wordBlocks';
import { wordLists } from './wordLists';
import { PAGE, TEXT_WIDTH_PX } from './wordMeasures';

// The frame may fetch nothing: a manuscript from elsewhere could name any address.
const HEAD = `<!doctype html><meta charset="utf-8">
<meta http-equiv="Content-Security-Policy" content="default-src 'none'; style-src 'unsafe-inline'; img-src data:">
<style>body { margin: 0; font-size: 11pt } img { max-width: 100% }</style>`;

/** Lays the HTML out where no script runs, so that each element's look can be read whatever its class. */
function layOut(html: string): Promise<HTMLIFrameElement> {
  const frame = document.createElement('iframe');
  frame.setAttribute('sandbox', 'allow-same-origin');
  frame.style.cssText = `position:fixed;inset:0;visibility:hidden;border:0;inline-size:${TEXT_WIDTH_PX}px`;
  frame.srcdoc = HEAD + cleanHtml(html, { WHOLE_DOCUMENT: true });
  return new Promise((resolve) => {
    frame.addEventListener('load', () => resolve(frame));
    document.body.append(frame);
  });
}

/** A real Word file, A4, that looks like the HTML. */
export async function htmlToDocx(html: string): Promise<Blob> {
  const frame = await layOut(html);
  try {
    const page = frame.contentDocument;
    const lists = wordLists();
    const children = page ? await blocksOf(page.body, { lists, indent: 0 }) : [];
    const language = { value: getAppLocale() === 'en' ? 'en-US' : 'ko-KR', eastAsia: 'ko-KR', bidirectional: 'he-IL' };
    const font = { ascii: 'Malgun Gothic', hAnsi: 'Malgun Gothic', eastAsia: 'Malgun Gothic', cs: 'Times New Roman' };
    return await Packer.toBlob(
      new Document({
        title: page?.title,
        creator: DOCUMENT_WRITER,
        lastModifiedBy: DOCUMENT_WRITER,
        styles: {
          default: { document: { run: { font, language, size: 22 } } },
          paragraphStyles: [{ id: QUOTE, name: QUOTE, basedOn: 'Normal', quickFormat: true }],
        },
        // Word would stretch each line of a hymn over the page where its paragraph is justified.
        compatibility: { doNotExpandShiftReturn: true },
        numbering: { config: lists.config },
        sections: [{ properties: { page: PAGE }, children }],
      }),
    );
  } finally {
    frame.remove();
  }
}
