import type { AiFile } from '../../api';
import { base64FromBlob, bytesFromBase64, CodedError, pickLocaleText } from '../../platform';

const MOST_BYTES = 4 * 1024 * 1024;
const LONGEST_SIDE = 2048;

export const isPicture = (mimeType: string): boolean => mimeType.startsWith('image/');

export const fileRefused = (takesPictures = true) =>
  new CodedError(
    'AI_FILE_UNSUPPORTED',
    pickLocaleText(
      takesPictures
        ? '이 대화에서는 사진(PNG, JPEG)만 함께 보낼 수 있습니다. 파일을 제거한 뒤 다시 시도해 주세요.'
        : '이 대화에서는 글만 보낼 수 있습니다. 파일을 제거한 뒤 다시 시도해 주세요.',
      takesPictures
        ? 'This chat takes pictures (PNG, JPEG) but no other files. Remove the file and try again.'
        : 'This chat takes text only. Remove the file and try again.',
    ),
  );

async function drawnAsJpeg(file: Blob): Promise<string> {
  const picture = new Image();
  picture.src = URL.createObjectURL(file);
  try {
    await picture.decode();
  } catch {
    throw new CodedError(
      'AI_PICTURE_UNREADABLE',
      pickLocaleText(
        '이 사진을 열 수 없습니다. PNG나 JPEG 사진으로 다시 시도해 주세요.',
        'This picture cannot be opened. Try again with a PNG or JPEG.',
      ),
    );
  } finally {
    URL.revokeObjectURL(picture.src);
  }
  const scale = Math.min(1, LONGEST_SIDE / Math.max(picture.width, picture.height));
  const canvas = document.createElement('canvas');
  canvas.width = Math.max(1, Math.round(picture.width * scale));
  canvas.height = Math.max(1, Math.round(picture.height * scale));
  const pen = canvas.getContext('2d');
  if (pen) {
    // What is transparent would turn black, and black letters with it.
    pen.fillStyle = 'white';
    pen.fillRect(0, 0, canvas.width, canvas.height);
    pen.drawImage(picture, 0, 0, canvas.width, canvas.height);
  }
  return canvas.toDataURL('image/jpeg', 0.9);
}

/** The data URL of a picture in a form and size that model servers take. */
export const pictureForModel = async (file: Blob): Promise<string> =>
  /^image\/(png|jpeg)$/.test(file.type) && file.size <= MOST_BYTES
    ? `data:${file.type};base64,${await base64FromBlob(file)}`
    : drawnAsJpeg(file);

/** Any other file than a picture is refused. */
export function pictureOfFile({ mimeType, data }: AiFile): Promise<string> {
  if (!isPicture(mimeType)) throw fileRefused();
  return pictureForModel(new Blob([bytesFromBase64(data)], { type: mimeType }));
}
