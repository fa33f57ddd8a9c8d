import { textTable } from '../textTable';

/** Installing and managing modules; the rest of the manager's texts is `bibleTexts.importPanel`. */
export const moduleManagerTexts = textTable({
  download: ['받기', 'Download'],
  export: ['파일로 내보내기', 'Export to a file'],
  update: ['업데이트', 'Update'],
  updated: ['「{title}」을(를) 새 버전으로 바꿨습니다.', 'Updated "{title}" to the new version.'],
  cancel: ['취소', 'Cancel'],
  installing: ['설치 중…', 'Installing…'],
  about: ['안내', 'About'],
  slots: { ko: ['한국어', 'Korean'], en: ['영어', 'English'] },
  notInUk: [' — 영국에서는 무료로 제공하지 않습니다', ' — not available as a free bundled text in the UK'],
  sermonBibleNotSaved: [
    '설교용 역본을 바꾸지 못했습니다. 저장 공간을 확인해 주세요.',
    'Could not change the Bible for sermons. Check your storage space.',
  ],
  freeBibles: ['설치할 수 있는 공개 역본', 'Free translations to install'],
  needsConnection: ['인터넷에서 받습니다', 'Downloaded from the internet'],
  removeWork: [
    '이 자료를 이 기기에서 지울까요? 나중에 다시 받을 수 있습니다.',
    'Remove this work from this device? You can get it again later.',
  ],
  removed: ['「{title}」을(를) 삭제했습니다.', 'Deleted "{title}".'],
  movedFewer: [
    '선택한 {selected}개 중 {moved}개만 휴지통으로 이동했습니다. 목록을 새로고침한 뒤 다시 시도해 주세요.',
    'Only {moved} of the {selected selected item was|selected items were} moved to Trash. Refresh the list and try again.',
  ],
  restoredFewer: [
    '선택한 {selected}개 중 {moved}개만 복원했습니다. 목록을 새로고침한 뒤 다시 시도해 주세요.',
    'Only {moved} of the {selected selected item was|selected items were} restored. Refresh the list and try again.',
  ],
  emptyGuide: {
    title: ['아직 등록한 자료가 없습니다', 'No resources registered yet'],
    steps: [
      ['‘자료 가져오기’에서 파일을 넣으세요', '넣은 자료는 바로 쓸 수 있고, 여기서 이름을 바꾸거나 지웁니다'],
      ['Add files in “Import resources”', 'They can be used at once; rename or delete them here'],
    ],
  },
  consent: {
    title: ['성경 역본 등록 및 저작권 이용 안내', 'Bible translation registration and copyright notice'],
    paragraphs: [
      [
        '이 프로그램에는 개역한글과 KJV, 히브리어·헬라어 원문이 들어 있습니다. 공개 역본은 ‘등록된 자료’에서 설치하고, 그 밖의 역본은 사용자가 가진 파일을 등록해서 씁니다.',
        '사용자는 적법하게 확보하고 이용 권한을 가진 성경 데이터만 등록하여야 합니다.',
        '등록된 성경 데이터에 대한 저작권은 해당 저작권자에게 있으며, 본 프로그램의 사용은 성경 역본에 대한 별도의 이용허락을 의미하지 않습니다.',
        '사용자는 성경 데이터의 복제, 배포, 공유, 공개 및 인용에 관한 관련 법령과 해당 저작권자의 이용 조건을 준수하여야 합니다.',
      ],
      [
        'This program comes with the Korean Revised Version, the KJV, and the Hebrew and Greek texts. Public translations can be installed under “Registered resources”; others come from files that you have and register.',
        'You must register only Bible data that you have obtained lawfully and have the right to use.',
        'Copyright in registered Bible data belongs to its copyright holder. Using this program does not mean you have a separate license to use any Bible translation.',
        'You must comply with applicable laws on copying, distributing, sharing, publishing, and quoting Bible data, and with the terms of use set by the copyright holder.',
      ],
    ],
    check: [
      '위 내용을 확인하였으며, 등록하는 성경 데이터에 대한 적법한 이용 권한을 가지고 있습니다.',
      'I have read the above and have the lawful right to use the Bible data I register.',
    ],
    notSaved: [
      '확인 상태를 저장하지 못했습니다. 저장 공간을 확인한 뒤 다시 체크해 주세요.',
      'Could not save the confirmation. Check your storage space and check the box again.',
    ],
  },
});
