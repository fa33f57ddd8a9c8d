import { backupTexts, sermonListTexts, storageReportTexts } from '../../../i18n';
import { type Both, both, named } from './both';
import { CONTROLS, SCREENS } from './names';

const { advanced, saveBackup, restoreBackup, restoreAny, confirmRestore, recoveryKey } = CONTROLS;

export const AUTO_BACKUP_GUIDE = {
  title: both('백업하고 불러오기', 'Backup and restore'),
  intro: both(
    `위쪽 구름 단추로 「${SCREENS.backup.ko}」 창을 엽니다. 암호화한 백업은 복구 키나 계정 비밀번호로만 열리니, 복구 용지를 백업과 다른 곳에 두세요.`,
    `The cloud button at the top opens “${SCREENS.backup.en}”. An encrypted backup opens only with its recovery key or your account’s password, so keep the recovery sheet apart from the backup.`,
  ),
  triggers: [
    {
      label: both('자동 백업', 'Automatic backups'),
      desc: both(
        '로그인해 있는 동안 6시간, 12시간, 24시간, 3일, 7일 가운데 고른 간격마다, 고친 지 30분 뒤에, 그리고 창을 닫을 때 백업합니다.',
        'While you are signed in: every 6, 12 or 24 hours, or every 3 or 7 days, as you choose; 30 minutes after a change; and when the window closes.',
      ),
    },
    {
      label: both('파일로 백업', 'A backup file'),
      desc: both(
        `「${advanced.ko}」의 「${saveBackup.ko}」 단추로 .hvbak 파일을 만듭니다. 복구 키가 없으면 누구나 열 수 있는 ZIP 파일이 됩니다.`,
        `“${saveBackup.en}” under “${advanced.en}” writes a .hvbak file. Without a recovery key it is a ZIP file that anyone can open.`,
      ),
    },
    {
      label: both('NAS와 Google Drive', 'NAS and Google Drive'),
      desc: both(
        '이 기기에서 잠근 백업이 내 저장소로 바로 갑니다. Google Drive에는 내 이름으로 만든 Google 클라이언트가 필요합니다.',
        'Locked on this device, backups go straight to your own storage. Google Drive needs a Google client of your own.',
      ),
    },
    {
      label: both('불러오기', 'Restore'),
      desc: both(
        '백업을 고르면 이 기기의 자료가 그 백업으로 바뀝니다. 그 전에 지금 자료의 사본을 먼저 만듭니다.',
        'The backup that you choose replaces the data on this device. A copy of your present data is made first.',
      ),
    },
  ],
  includes: [
    both('설교와 분석, 연구, 예화, 아이디어 기록', 'Sermons and analyses, studies, illustrations and ideas'),
    both('분류, 시리즈, 일정, 할 일, 슬라이드, 설정', 'Categories, series, schedule, to-dos, slides and settings'),
    both(
      '빠지는 것: 고르지 않은 가져온 자료와 PDF 책, 폴더에서 읽은 책, 비밀번호와 키',
      'Left out: imported materials and PDF books unless you include them, books read from folders, passwords and keys',
    ),
  ],
  storage: {
    place: both(
      '파일은 저장할 때 고른 곳에, 나머지는 고른 NAS 폴더나 Google Drive의 숨은 폴더에 놓입니다.',
      'A file lies where you save it; other backups lie in your folder on the NAS or in a hidden folder of Google Drive.',
    ),
    pattern: both('.hvbak (암호화) 또는 ZIP', '.hvbak (encrypted) or ZIP'),
    retention: both(
      '자동 백업은 최근 것 여러 개와 함께 14일 동안 하루에 하나, 8주 동안 한 주에 하나를 남깁니다.',
      'Of the automatic backups the latest are kept, besides one a day for 14 days and one a week for 8 weeks.',
    ),
  },
  restore: both(
    `「${advanced.ko}」의 「${restoreBackup.ko}」 단추로 파일을 고르고 「${confirmRestore.ko}」을(를) 누릅니다. 새 컴퓨터에서는 맨 위의 「${restoreAny.ko}」(으)로 NAS나 Google Drive의 백업도 되찾습니다. NAS의 비밀번호는 이 기기에, 그리고 다섯 단계로 준비한 계정에 암호화해 둡니다.`,
    `Choose the file with “${restoreBackup.en}” under “${advanced.en}” and press “${confirmRestore.en}”. On a new computer, “${restoreAny.en}” at the top also finds backups on a NAS or in Google Drive. The password of your NAS is kept on this device and, encrypted, in an account that was set up in the five steps.`,
  ),
  safety: both(
    `「${recoveryKey.ko}」을(를) 잃고 계정 비밀번호도 모르면 암호화한 백업은 아무도 열 수 없습니다.`,
    `Without the ${recoveryKey.en.toLowerCase()} and the account’s password, nobody can open an encrypted backup.`,
  ),
};

const emptyTrash = named(sermonListTexts, (t) => t.emptyTrash);

export const TRASH_GUIDE = {
  title: both('휴지통', 'The trash'),
  intro: both(
    '지운 설교, 메모, 책, 자료는 바로 사라지지 않고 그 화면의 휴지통으로 갑니다. 휴지통은 직접 비울 때까지 모두 간직합니다.',
    'Deleted sermons, notes, books and materials aren’t gone: they move to the trash of their screen, which keeps them until you empty it.',
  ),
  softDelete: {
    title: both('지우면 휴지통으로', 'Deleting moves to the trash'),
    items: [
      both('목록에서 숨길 뿐 내용은 그대로 남습니다.', 'The item is hidden from its list, and stays whole.'),
      both(
        `지운 설교는 목록 위의 「${CONTROLS.undoDelete.ko}」 단추로 되살립니다.`,
        `“${CONTROLS.undoDelete.en}” above the list of sermons brings them back.`,
      ),
      both('휴지통에 있는 것도 백업에 들어갑니다.', 'What lies in the trash is backed up too.'),
      both(
        '일정, 할 일, 시리즈, 빅아이디어·단락 연구, 기록 속의 그림에는 휴지통이 없습니다. 지우면 되돌릴 수 없습니다.',
        'Events, to-dos, series, big idea and pericope studies and the pictures in a record have no trash: once deleted, they are gone.',
      ),
    ],
  },
  emptyTrash: {
    title: emptyTrash,
    desc: both('휴지통을 비우면 되돌릴 수 없습니다.', 'Emptying the trash cannot be undone.'),
    targets: [
      both(
        `${SCREENS.sermons.ko}의 「${emptyTrash.ko}」은(는) 설교뿐 아니라 분석한 설교, 연구 기록, AI 대화, 예화, 생성 이미지의 휴지통도 비웁니다.`,
        `“${emptyTrash.en}” in ${SCREENS.sermons.en} empties the trash of sermons, and also of analyzed sermons, research records, AI chats, illustrations and generated images.`,
      ),
      both(
        '다른 화면의 휴지통은 그 화면의 것만 비웁니다.',
        'On other screens it empties the trash of that screen alone.',
      ),
    ],
    vacuumNote: both(
      '책 폴더를 연결했다면, 책을 완전히 삭제할 때 PDF 파일도 지워집니다. 그 전에 묻습니다.',
      'If you have connected folders of books, deleting a book forever also removes its PDF file. You are asked first.',
    ),
    locations: [
      {
        place: SCREENS.sermons,
        detail: both('목록의 ⋯ 메뉴에 있습니다.', 'In the ⋯ menu of the list.'),
      },
      {
        place: both(
          `${SCREENS.library.ko} · ${SCREENS.ideas.ko} · ${SCREENS.illustrations.ko} · ${SCREENS.installed.ko}`,
          `${SCREENS.library.en} · ${SCREENS.ideas.en} · ${SCREENS.illustrations.en} · ${SCREENS.installed.en}`,
        ),
        detail: both('목록에서 휴지통을 고르면 나옵니다.', 'Choose the trash above the list.'),
      },
    ],
  },
  autoPurge: {
    title: both('저절로 지우지 않습니다', 'Nothing is purged'),
    desc: both('휴지통에는 기한이 없습니다.', 'The trash has no time limit.'),
    schedule: both('오래된 것도 직접 비울 때까지 남아 있습니다.', 'Old items stay too, until you empty it.'),
    days: 0,
  },
  settingsOption: {
    title: both('따로 켜고 끌 것이 없습니다', 'Nothing to switch on or off'),
    desc: both('휴지통에 관한 설정은 없습니다.', 'There is no setting for the trash.'),
    note: both('자리가 모자라면 휴지통을 비우세요.', 'If you run short of space, empty it.'),
    defaultEnabled: false,
  },
  notIncluded: [
    both('백업 파일: 휴지통을 비워도 그대로 남습니다.', 'Backups: they stay when you empty the trash.'),
    both('지운 적이 없는 자료', 'Whatever you never deleted'),
  ],
};

export const RAG_FLOW = {
  title: both('찾기는 이 기기에서 합니다', 'Searching happens on this device'),
  intro: both(
    '사전, 백과, PDF 책에서 낱말이 맞는 곳과 뜻이 가까운 곳을 함께 찾습니다. AI에는 물을 때만 보냅니다.',
    'In dictionaries, encyclopedias and PDF books, exact words and similar texts are found together. The AI gets something only when you ask it.',
  ),
  steps: [
    {
      num: '01',
      title: both('질문 살피기', 'Reading the question'),
      desc: both('조사를 떼고 낱말, 성경 구절, 주제를 가려냅니다.', 'Words, passages and topics are picked out.'),
    },
    {
      num: '02',
      title: both('낱말 찾기', 'Finding the words'),
      desc: both(
        '그 낱말이 든 항목과 쪽을 찾습니다. 이름과 용어에 가장 정확합니다.',
        'Finds the entries and pages that hold the words. Best for names and terms.',
      ),
    },
    {
      num: '03',
      title: both('비슷한 글 찾기', 'Similar texts'),
      desc: both(
        '글자 묶음이 얼마나 닮았는지 이 기기에서 견줍니다. 표기가 조금 달라도 찾습니다.',
        'Compares groups of letters, on this device. So it finds what is spelled a little differently.',
      ),
    },
    {
      num: '04',
      title: both('순위 매기기', 'Ranking'),
      desc: both('두 결과를 합쳐 가장 알맞은 것을 위에 놓습니다.', 'Both results are joined, the best on top.'),
    },
    {
      num: '05',
      title: both('원하면 AI에 묻기', 'Ask the AI, if you like'),
      desc: both(
        '질문과 필요한 본문만 내가 정한 AI 서버로 갑니다. AI는 틀릴 수 있으니 출처를 확인하세요.',
        'Your question and the text that it needs go to your AI server. An AI can be wrong: check its sources.',
      ),
    },
  ],
  settingsNote: both(
    '켜고 끌 것도, 색인을 다시 만들 것도 없습니다. 새 자료는 등록하면 바로 찾을 수 있습니다.',
    'There is nothing to switch on and no index to rebuild. New material can be found as soon as it is registered.',
  ),
};

export const RAG_COMPARE: readonly { label: Both; fts: string; vector: string; when: Both }[] = [
  {
    label: both('낱말만', 'Words only'),
    fts: '●●●●●',
    vector: '—',
    when: both('성경에서 낱말 찾기', 'Finding words in the Bible'),
  },
  {
    label: both('낱말과 비슷한 글', 'Words and similar texts'),
    fts: '●●●●',
    vector: '●●●●',
    when: both('사전, 백과, PDF 책', 'Dictionaries, encyclopedias and PDF books'),
  },
];

/** The stores by the names that the storage window gives them. */
const store = (file: string, name: (t: ReturnType<typeof storageReportTexts>) => string, ...items: Both[]) => ({
  file,
  name: named(storageReportTexts, name),
  items,
});

export const DB_TRIPLE = [
  store(
    'sermons.db',
    (t) => t.sermons,
    both('설교 원고와 분류', 'Sermons and their categories'),
    both('분석하고 다시 짠 설교', 'Analyzed and rebuilt sermons'),
  ),
  store('idea-bank.db', (t) => t['idea-bank'], both('메모와 사진, 녹음', 'Notes with pictures and recordings')),
  store('library.db', (t) => t.library, both('비어 있음', 'Empty')),
  store('catalog.db', (t) => t.catalog, both('비어 있음', 'Empty')),
  store(
    'book.db',
    (t) => t.book,
    both('PDF와 문서에서 읽은 본문', 'Text read from PDFs and documents'),
    both('등록된 성경·주석·사전의 목록', 'The list of installed Bibles and other modules'),
    both('성경·사전 찾기와 검색 기록', 'Search in Bibles and dictionaries, and its history'),
  ),
  store('ai.db', (t) => t.ai, both('AI로 연구한 항목', 'Items studied with AI')),
  store(
    'records',
    (t) => t.records,
    both('본문 연구, 사전, 대화 기록', 'Passage studies, dictionary entries and chats'),
  ),
  store('illustrations', (t) => t.illustrations, both('예화 검색 결과', 'Illustrations that were found')),
  store('images', (t) => t.images, both('보관한 그림', 'Pictures that you kept')),
  store('decks', (t) => t.decks, both('설교마다의 슬라이드', 'The slides of each sermon')),
  store('pdf-originals', (t) => t.pdfOriginals, both('가져온 PDF 파일', 'The PDF files that you imported')),
];

export const STORES_NOTE = both(
  '이 저장소들은 데이터 폴더에 두 번 놓입니다: 브라우저의 profile 폴더와, 확인한 사본인 work 폴더입니다. 데이터 폴더를 지우면 내 자료도 지워집니다.',
  'These stores lie in the data folder twice: in the browser’s folder “profile”, and as a checked copy in “work”. Deleting the data folder deletes your work.',
);

export const DATA_FOLDERS = [
  { system: 'Windows', path: '%LOCALAPPDATA%\\Halvenmoor' },
  { system: 'macOS', path: '~/Library/Application Support/Halvenmoor' },
  { system: 'Linux', path: '~/.local/share/Halvenmoor' },
];

export const BOOK_ANALYSIS = {
  title: both('PDF를 가져오면 저장되는 것', 'What importing a PDF stores'),
  bullets: [
    both('쪽마다의 본문: 읽고 다듬은 글', 'The text of each page, read and tidied'),
    both('제목, 저자, 출판사, 분류처럼 내가 적은 정보', 'What you enter: title, author, publisher, category'),
    both('이 기기에서 만든 찾기용 색인', 'An index for searching, made on this device'),
    both('원본 PDF 파일', 'The PDF file itself'),
    both(
      `백업에는 「${backupTexts('ko').includeImported}」을(를) 골랐을 때만 들어갑니다.`,
      `Backups hold it only if you tick “${backupTexts('en').includeImported}”.`,
    ),
  ],
};

export const SERMON_PIPELINE = {
  title: both('설교 한 편의 흐름', 'The way of a sermon'),
  bullets: [
    both(
      `${SCREENS.sermon.ko}에서 「${CONTROLS.write.ko}」(이)나 「${CONTROLS.writeWithAi.ko}」을(를) 고릅니다.`,
      `In ${SCREENS.sermon.en}, choose “${CONTROLS.write.en}” or “${CONTROLS.writeWithAi.en}”.`,
    ),
    both('성경 본문과 설교 형식을 고르면 그 형식의 단계가 나옵니다.', 'Choose a passage and a type; its steps appear.'),
    both('왼쪽에서 핵심 구절, 배경, 원어를 연구합니다.', 'Study key verses, background and words on the left.'),
    both('오른쪽에 원고를 씁니다. 쓰는 동안 저절로 저장됩니다.', 'Write on the right. It is saved as you type.'),
    both(`「${CONTROLS.save.ko}」 단추로 언제든 바로 저장합니다.`, `“${CONTROLS.save.en}” saves at once, at any time.`),
    both(`저장한 설교는 ${SCREENS.sermons.ko}에서 다시 엽니다.`, `Open saved sermons again in ${SCREENS.sermons.en}.`),
    both('모아 둔 예화를 골라 초안에 넣습니다.', 'Pick illustrations that go into the draft.'),
    both('인쇄하거나 Word, PDF, TXT로 저장합니다.', 'Print it, or save it as Word, PDF or TXT.'),
  ],
};
