import type { AiFile } from '../../api';
import { bytesFromBase64, CodedError, pickLocaleText } from '../../platform';

const MOST_BYTES = 4 * 1024 * 1024;
const LONGEST_SIDE = 2048;

export const isPicture = (mimeType: string): boolean => mimeType.startsWith('image/');

export const fileRefused = () =>
  new CodedError(
    'AI_FILE_UNSUPPORTED',
    pickLocaleText(
      'Vellicord AI는 현재 텍스트 대화를 지원합니다. 파일을 제거한 뒤 다시 시도해 주세요.',
      'Vellicord AI currently supports text chat only. Remove the file and try again.',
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

/** The data URL of a picture in a form and size that model servers take. Any other file is refused. */
export async function pictureForModel({ mimeType, data }: AiFile): Promise<string> {
  if (!isPicture(mimeType)) throw fileRefused();
  const fits = /^image\/(png|jpeg)$/.test(mimeType) && (data.length * 3) / 4 <= MOST_BYTES;
  return fits ? `data:${mimeType};base64,${data}` : drawnAsJpeg(new Blob([bytesFromBase64(data)], { type: mimeType }));
}
