import { CodedError, pickLocaleText } from '../platform';

/** Files become modules on the user's own device; no server is ever asked to do it. */
export function refuseServerCreateMaterialsImport(): never {
  throw new CodedError(
    'server-import-disabled',
    pickLocaleText(
      '서버로는 자료를 넣을 수 없습니다. ‘자료 가져오기’에서 파일을 넣어 주세요.',
      'Resources are not imported by a server. Add the file with “Import resources”.',
    ),
  );
}
