import { textTable } from '../textTable';

export const syncErrorTexts = textTable({
  other: ['작업을 완료하지 못했습니다. 다시 시도해 주세요.', 'That did not work. Try again.'],
  byCode: {
    SYNC_DECRYPT_FAILED: [
      '암호를 풀지 못했습니다. 복구 키가 맞는지 확인하세요.',
      'The data could not be decrypted. Check that the recovery key is correct.',
    ],
    SYNC_MANIFEST_DIGEST_MISMATCH: [
      '서버 판 정보가 맞지 않습니다. 이전 판을 유지하고 받지 않았습니다.',
      'The server version information does not match. The previous version was kept and nothing was received.',
    ],
    SYNC_MANIFEST_INVALID: [
      '판 정보가 올바르지 않습니다. 이전 판을 유지합니다.',
      'The version information is invalid. The previous version is kept.',
    ],
    SYNC_OBJECT_MISSING: [
      'NAS에 필요한 파일이 없습니다. NAS 폴더를 확인하세요.',
      'A required file is missing from the NAS. Check the NAS folder.',
    ],
    SYNC_OBJECT_CORRUPT: [
      '받은 파일이 손상되었습니다. 이 기기 자료는 바꾸지 않았습니다.',
      "A received file is damaged. This device's data was not changed.",
    ],
    SYNC_ENTRY_INVALID: [
      '받은 자료 검사에 실패했습니다. 이 기기 자료는 바꾸지 않았습니다.',
      "The received data failed validation. This device's data was not changed.",
    ],
    SYNC_TOO_LARGE: [
      '자료가 너무 커서 기기끼리 맞출 수 없습니다. 휴지통을 비워 보세요.',
      'The data is too large to sync. Try emptying the trash.',
    ],
    SYNC_APP_UPDATE_REQUIRED: [
      '앱을 최신 버전으로 업데이트한 뒤 다시 시도하세요.',
      'Update the app to the latest version and try again.',
    ],
    SYNC_SPACE_MISMATCH: [
      '이 계정은 다른 동기화 공간을 씁니다. ‘기기 맞추기’에서 ‘다시 참여’를 눌러 주세요.',
      'The account uses another sync space. Press “Join again” under “Device sync”.',
    ],
    SYNC_WRONG_KEY: [
      '복구 키가 이 공간과 맞지 않습니다. 키를 다시 확인하세요.',
      'The recovery key does not match this space. Check the key again.',
    ],
    SYNC_PROVIDER_AUTH: [
      'WebDAV 인증에 실패했습니다. 연결 정보와 암호를 확인하세요.',
      'WebDAV sign-in failed. Check the connection settings and password.',
    ],
    SYNC_PROVIDER_UNAVAILABLE: [
      'WebDAV 서버에 연결하지 못했거나 서버가 지금은 요청을 받지 않습니다. 잠시 후 다시 시도합니다.',
      'The WebDAV server could not be reached, or takes no requests right now. It will retry later.',
    ],
    SYNC_PROVIDER_CERTIFICATE: [
      'NAS의 보안 인증서를 믿을 수 없습니다. NAS 연결 정보에서 “연결”을 눌러 확인하세요.',
      'The certificate of the NAS was rejected. Press “Connect” under “NAS (WebDAV) connection” to see what to do.',
    ],
    SYNC_FOLDER_MISSING: [
      'NAS에 동기화 폴더가 없습니다. 폴더를 되돌려 놓거나, NAS 연결 정보에서 “연결”을 누른 뒤 다시 고르세요.',
      'The sync folder is not on the NAS. Put it back, or press “Connect” under “NAS (WebDAV) connection” and choose it again.',
    ],
    SYNC_SERVICE_UNAVAILABLE: [
      '계정 서비스에 연결하지 못했습니다. 잠시 후 다시 시도합니다.',
      'Could not reach the account service. It will retry later.',
    ],
    SERVER_NO_SYNC: [
      '계정 서비스가 기기 맞추기를 지원하지 않습니다. 새 버전으로 바꾼 뒤 다시 시도하세요.',
      'The account service has no device sync. Update it, then try again.',
    ],
    SYNC_LEASE_LOST: [
      '편집권을 다른 기기가 가져갔습니다. 이 기기에서 고친 내용은 편집권을 가져오면 올라갑니다.',
      'Another device took the edit right. Changes made here are uploaded once you take it back.',
    ],
    SYNC_GENERATION_MISMATCH: [
      '다른 판이 먼저 저장되었습니다. 최신 판을 받습니다.',
      'Another version was saved first. The latest version will be received.',
    ],
    SYNC_SERVER_BEHIND: [
      '서버의 판이 이 기기보다 오래되었습니다. 올리기를 멈췄습니다. 서버 상태를 확인한 뒤 ‘지금 동기화’를 눌러 주세요.',
      'The server copy is older than this device. Uploading has stopped. Check the server, then press “Sync now”.',
    ],
    SYNC_APPLY_FAILED: [
      '받은 판을 적용하지 못했습니다. 보관본으로 되돌릴 수 있습니다.',
      'The received version could not be applied. You can restore a kept copy.',
    ],
    SYNC_STORAGE_FULL: [
      '이 기기의 저장 공간이 부족해 기기 맞추기를 미뤘습니다. 공간을 비워 주세요.',
      'Device sync was postponed because this device is low on storage. Please free some space.',
    ],
    SYNC_FOLDER_CHANGED: [
      '동기화 폴더가 바뀌었습니다. 원래 폴더로 되돌리거나, 새 폴더에서 다시 참여해 주세요.',
      'The sync folder has changed. Switch back to the original folder, or join again in the new folder.',
    ],
    SYNC_PROVIDER_FULL: [
      '백업 장소의 저장 공간이 가득 찼습니다. 공간을 비우세요.',
      'The place that keeps your data is full. Make room there.',
    ],
    SYNC_KEY_INVALID: [
      '복구 키 형식이 올바르지 않습니다. 64자리 16진수를 입력하세요.',
      'The recovery key format is invalid. Enter 64 hexadecimal characters.',
    ],
    SYNC_KEY_UNSUPPORTED: [
      '이 환경에서는 복구 키를 만들 수 없습니다.',
      'A recovery key cannot be created in this environment.',
    ],
    SYNC_KEY_STORAGE_UNAVAILABLE: [
      '이 기기에서는 복구 키를 보안 저장소에 보관할 수 없습니다.',
      'This device cannot store the recovery key in secure storage.',
    ],
    SYNC_KEY_STORAGE_FAILED: [
      '복구 키를 이 기기의 보안 저장소에 저장하지 못했습니다.',
      "The recovery key could not be saved to this device's secure storage.",
    ],
  },
});

/** What the places that hold a sync space answer, each under its own name. */
export const syncPlaceTexts = textTable({
  webdav: {
    SYNC_PROVIDER_AUTH: [
      'WebDAV 인증에 실패했습니다. 사용자 이름과 비밀번호를 확인하세요.',
      'WebDAV sign-in failed. Check your username and password.',
    ],
    SYNC_PROVIDER_UNAVAILABLE: [
      'NAS에 연결하지 못했거나 NAS가 지금은 요청을 받지 않습니다. 주소와 네트워크를 확인하세요.',
      'The NAS could not be reached, or takes no requests right now. Check its address and the network.',
    ],
    SYNC_PROVIDER_FULL: ['NAS에 공간이 없습니다. 공간을 비우세요.', 'The NAS is full. Make room there.'],
  },
  gdrive: {
    SYNC_PROVIDER_AUTH: [
      'Google Drive가 이 기기의 접근을 받아 주지 않습니다. Google 계정을 다시 연결하세요.',
      'Google Drive no longer lets this device in. Connect your Google account again.',
    ],
    SYNC_PROVIDER_UNAVAILABLE: [
      'Google Drive나 계정 서비스에 연결하지 못했습니다. 인터넷 연결을 확인하고, 이상이 없으면 잠시 뒤 다시 시도하세요.',
      'Google Drive or the account service could not be reached. Check your internet connection; if it works, try again in a while.',
    ],
    SYNC_PROVIDER_FULL: [
      'Google Drive에 남은 공간이 없습니다. Google 계정의 저장 공간을 비우세요.',
      'Google Drive is full. Make room in your Google account.',
    ],
    SYNC_OBJECT_MISSING: [
      '기기 맞추기에 필요한 파일이 Google Drive에 없습니다. 다른 기기와 같은 Google 계정을 연결했는지 확인하세요.',
      'A file that device sync needs is not in Google Drive. Check that you connected the same Google account as on your other devices.',
    ],
  },
  otherManifest: [
    '저장된 목록이 서로 다릅니다. 잠시 뒤 다시 시도하세요.',
    'The stored lists differ. Try again in a while.',
  ],
});

/** Why a cloud drive's folder did not open. */
export const cloudCheckTexts = textTable({
  expired: [
    '{provider} 인증이 만료되었습니다. 계정을 다시 연결하세요.',
    '{provider} authorization has expired. Reconnect the account.',
  ],
  refused: [
    '{provider} 계정 인증 또는 앱 폴더 권한을 확인하세요. (HTTP {status})',
    'Check the {provider} account authorization or app folder permission. (HTTP {status})',
  ],
  failed: [
    '{provider} 연결 확인에 실패했습니다. (HTTP {status})',
    'Could not verify the {provider} connection. (HTTP {status})',
  ],
  invalid: ['{provider} 연결 응답 형식이 올바르지 않습니다.', 'The {provider} connection response format is invalid.'],
  wrongShape: {
    'Google Drive': [
      'Google Drive 앱 전용 폴더 응답을 확인할 수 없습니다.',
      'Could not verify the Google Drive app folder response.',
    ],
    OneDrive: ['OneDrive 앱 전용 폴더를 확인할 수 없습니다.', 'Could not verify the OneDrive app folder.'],
    Dropbox: [
      'Dropbox 저장 공간 목록 응답을 확인할 수 없습니다.',
      'Could not verify the Dropbox storage list response.',
    ],
  },
});
