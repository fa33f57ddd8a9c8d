import { answerBlob, bytesFromBase64, CodedError, pickLocaleText } from '../platform';
import { isLocalDictionaryImage, isRecordPicture, readDictionaryImageFile, readRecordPicture } from '../storage';
import { apiHttpClient } from './backend/client';

const IMAGE_DATA = /^data:(image\/[^;,]+)[^,]*;base64,/i;

/** The bytes of any picture that the app refers to: one of its files, a data or blob URL, a path of the backend, a web address. */
export async function fetchImageBlob(reference: string): Promise<Blob> {
  if (isLocalDictionaryImage(reference)) return readDictionaryImageFile(reference);
  if (isRecordPicture(reference)) return readRecordPicture(reference);
  const inText = IMAGE_DATA.exec(reference);
  if (inText) return new Blob([bytesFromBase64(reference.slice(inText[0].length))], { type: inText[1] });
  if (!/^(data|blob):/i.test(reference))
    return (await apiHttpClient<Blob>({ url: reference, responseType: 'blob' })).data;
  const response = await fetch(reference);
  if (response.ok) return answerBlob(response);
  const message = pickLocaleText('이미지를 읽지 못했습니다.', 'Could not read the image.');
  throw new CodedError('IMAGE_UNREADABLE', `${message} (${response.status})`);
}
