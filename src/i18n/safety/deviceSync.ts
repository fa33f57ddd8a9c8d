import { textTable } from '../textTable';

/** Why a step of setting up, applying or restoring can't be taken. */
export const syncSetupTexts = textTable({
  unsupported: ['이 플랫폼에서는 기기 맞추기를 쓸 수 없습니다.', 'Device matching is not available on this platform.'],
  noConnection: ['보관 장소 연결 정보를 먼저 확인하세요.', 'Check the storage connection details first.'],
  checkConnection: ['{place} 연결 설정을 확인하세요.', 'Check the {place} connection settings.'],
  noLease: ['편집권이 있는 기기에서 켜 주세요.', 'Turn this on from the device that holds the edit lease.'],
  spaceExists: [
    '이미 동기화 공간이 있습니다. 같은 키로 참여하세요.',
    'A sync space already exists. Join with the same key.',
  ],
  noSpace: ['서버에 동기화 공간이 아직 없습니다.', 'No sync space exists on the server yet.'],
  noSpaceFile: ['공간 파일이 없습니다.', 'The space file is missing.'],
  wrongKey: ['동기화 키가 이 공간과 맞지 않습니다.', 'The sync key does not match this space.'],
  applyFirst: [
    '적용 대기 중인 자료가 있습니다. 먼저 적용하세요.',
    'There is data waiting to be applied. Apply it first.',
  ],
  noCopy: ['보관본을 찾을 수 없습니다.', 'The saved copy could not be found.'],
});
