import { textTable } from '../textTable';

/** Module files that come from other devices, and the copies that go there. */
export const importExchangeTexts = textTable({
  heading: ['다른 컴퓨터와 자료 주고받기', 'Exchange resources with another computer'],
  pick: ['다른 기기에서 가져오기', 'Import from another device'],
  pickHelp: [
    '다른 기기에서 내보낸 .kvmodule 파일 또는 이를 담은 ZIP 파일 선택',
    'Choose a .kvmodule file or a ZIP containing exported modules',
  ],
  about: ['자료 주고받기는 무엇인가요?', 'What does exchanging resources mean?'],
  aboutWhat: [
    '이 기기에 등록한 성경·사전·주석을 자료 파일(.kvmodule)로 저장해 다른 컴퓨터로 옮기고, 다른 컴퓨터에서 저장한 자료 파일을 여기에 넣습니다. 자료 파일이 든 ZIP은 풀지 않고 그대로 골라도 됩니다.',
    'Save the Bibles, dictionaries and commentaries registered here as resource files (.kvmodule) for another computer, and add the files that were saved there. A ZIP with such files need not be unpacked first.',
  ],
  aboutHow: [
    '저장하기: 아래 ‘등록된 자료’에서 「다른 컴퓨터로 옮길 파일로 저장」을 누릅니다. 넣기: 「다른 기기에서 가져오기」로 자료 파일이나 ZIP을 고르고 「등록하기」를 누릅니다.',
    'To save one, press “Save as a file for another computer” on a resource below. To add one, choose the file or ZIP with “Import from another device” and press “Register”.',
  ],
  register: ['등록하기', 'Register'],
  progress: ['자료 가져오기 진행률', 'Import progress'],
  working: [
    '표시된 단계와 경과 시간 동안 작업 중입니다. 큰 파일은 등록까지 시간이 더 걸릴 수 있습니다.',
    'The current stage and elapsed time show that work is continuing. Large files may take longer to register.',
  ],
  none: ['가져올 .kvmodule 또는 ZIP 파일을 선택해 주세요.', 'Choose a .kvmodule or ZIP file to import.'],
  preparing: ['자료 {position}/{total} 준비 중 · {name}', 'Preparing {position}/{total} · {name}'],
  stages: {
    reading: ['파일 읽는 중', 'Reading file'],
    decrypting: ['자료 파일을 열어 확인하는 중', 'Opening and checking the file'],
    'saving-db': ['이 기기에 저장하는 중', 'Saving on this device'],
    'saving-metadata': ['등록 정보 저장 중', 'Saving registration details'],
    finalizing: ['등록 마무리 중', 'Finalizing registration'],
  },
  archive: {
    opening: ['ZIP 압축 구조 읽는 중 · {fileName}', 'Reading ZIP archive · {fileName}'],
    scanning: ['ZIP 확인 완료 · 내부 자료 {moduleCount}개', 'ZIP scanned · {moduleCount module|modules}'],
    extracting: [
      '압축 해제 중 {moduleIndex}/{moduleCount} · {fileName} · {percent}%',
      'Unpacking {moduleIndex}/{moduleCount} · {fileName} · {percent}%',
    ],
  },
  stalled: [
    'ZIP 처리 진행이 10분 동안 감지되지 않아 중단했습니다. 파일을 다시 확인하고 더 작은 ZIP으로 나누어 주세요.',
    'ZIP processing made no progress for 10 minutes, so it was stopped. Check the file and split it into smaller ZIP files.',
  ],
  noWorker: [
    '이 환경에서는 ZIP 백그라운드 처리를 사용할 수 없습니다. 앱을 업데이트한 뒤 다시 시도해 주세요.',
    'ZIP background processing is not available in this environment. Update the app and try again.',
  ],
  importedOne: [
    '「{title}」을(를) {label} 자료로 자동 인식해 불러왔습니다{format}.',
    'Imported "{title}" as {label}{format}.',
  ],
  importedMany: ['자료 파일 {count}개를 불러왔습니다.', 'Imported {count resource file|resource files}.'],
  failed: ['{count}개 파일을 불러오지 못했습니다: {failures}', 'Failed to import {count file|files}: {failures}'],
  duplicates: [
    '중복 자료 {count}개를 건너뛰었습니다. 기존 등록 자료는 유지됩니다{names}.',
    'Skipped {count duplicate file|duplicate files}. Existing registrations were kept{names}.',
  ],
  copies: {
    location: ['저장 위치', 'Output location'],
    downloads: ['다운로드 폴더', 'Downloads folder'],
    dialog: ['브라우저 저장 창에서 위치 선택', 'Choose location in browser save dialog'],
    choose: ['저장 폴더 지정', 'Choose output folder'],
    chosen: ['변환 파일 저장 폴더: {folder}', 'Conversion folder: {folder}'],
    needsFolder: ['변환 파일 저장 폴더를 지정해 주세요.', 'Choose a conversion output folder.'],
    findingFolder: ['기본 저장 폴더 준비 중…', 'Preparing default folder…'],
    fileName: ['파일명', 'Filename'],
    fileNameLabel: ['변환 파일명', 'Converted filename'],
    fileNamePlaceholder: ['자동: 자료 코드', 'Automatic: the resource code'],
    creating: ['.kvmodule 생성 중: {code}', 'Creating .kvmodule: {code}'],
    saved: ['.kvmodule 저장 완료: {filename}', '.kvmodule saved: {filename}'],
    failed: [
      '넣었지만, 다른 컴퓨터로 옮길 파일은 저장하지 못했습니다',
      'Added, but the file for another computer could not be saved',
    ],
    failedOf: [
      '「{code}」 자료는 넣었지만, 다른 컴퓨터로 옮길 파일은 저장하지 못했습니다',
      '"{code}" was added, but the file for another computer could not be saved',
    ],
  },
  exportStages: {
    preparing: ['준비 중', 'Preparing'],
    encoding: ['변환 중', 'Encoding'],
    writing: ['파일 저장 중', 'Writing file'],
    complete: ['저장 완료', 'Saved'],
  },
});
