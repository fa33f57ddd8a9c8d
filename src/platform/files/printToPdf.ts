import { removeExportWaitOverlay, showExportWaitOverlay } from '../dialogs/waitOverlays';
import { pickLocaleText } from '../language/appLocale';
import { savedPlace } from '../phone/phoneFiles';
import { requirePhonePlugin } from '../phone/phoneShell';
import { isPhoneShellApp } from '../runtime/runtime';
import { suspendAppRelock } from '../settings/appLock';
import { type SaveResult, saveUnlessCanceled } from './saveOutcome';

/** Prints a page into a PDF file, which only the phone does by itself. */
export async function saveHtmlAsPdf(html: string, fileName: string): Promise<SaveResult> {
  if (!isPhoneShellApp())
    throw new Error(
      pickLocaleText(
        'PDF 인쇄 저장은 앱에서만 사용할 수 있습니다.',
        'Saving as PDF through print is available only in the app.',
      ),
    );
  const allowRelock = suspendAppRelock();
  showExportWaitOverlay('pdf');
  try {
    return await saveUnlessCanceled(fileName, async () => {
      const phone = requirePhonePlugin('SaveDownload');
      const pdf = await phone.renderHtmlPdf({ html, fileName });
      if (!pdf.cachePath)
        throw new Error(pickLocaleText('PDF 파일을 만들지 못했습니다.', 'Could not create the PDF file.'));
      // It would cover the save dialog.
      removeExportWaitOverlay();
      const answer = await phone.saveBytes({
        fileName: pdf.fileName || fileName,
        mimeType: 'application/pdf',
        base64: '',
        byteLength: pdf.byteLength || pdf.size || 0,
        cachePath: pdf.cachePath,
      });
      return { saved: true, ...savedPlace(answer, fileName) };
    });
  } finally {
    removeExportWaitOverlay();
    allowRelock();
  }
}
