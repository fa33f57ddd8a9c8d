import { CodedError, pickLocaleText } from '../platform';

/** Files become modules on the user's own device; no server is ever asked to do it. */
export function refuseServerCreateMaterialsImport(): never {
  throw new CodedError(
    'server-import-disabled',
    pickLocaleText(
      '서버 가져오기 API는 중단되었습니다. 말씀 탐구 → 자료 만들기에서 파일을 로컬로 변환해 주세요.',
      'Server import APIs are disabled. Convert files locally in Bible Study → Create Materials.',
    ),
  );
}
