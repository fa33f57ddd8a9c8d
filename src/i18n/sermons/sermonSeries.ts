import { textTable } from '../textTable';

/** Sermons that are preached in a row. */
export const sermonSeriesTexts = textTable({
  title: ['시리즈', 'Series'],
  subtitle: ['여러 편을 묶어 한 흐름으로 준비하는 곳입니다', 'Group several sermons into one series'],
  figures: { all: ['전체 시리즈', 'All series'] },
  add: ['새 시리즈 만들기', 'Create a series'],
  edit: ['시리즈 고치기', 'Edit the series'],
  delete: ['시리즈 삭제', 'Delete the series'],
  name: ['제목', 'Title'],
  description: ['설명', 'Description'],
  status: ['상태', 'Status'],
  statuses: { active: ['진행 중', 'In progress'], planned: ['계획', 'Planned'], done: ['마침', 'Finished'] },
  plannedCount: ['계획 편수', 'Planned sermons'],
  startDate: ['시작일', 'Start date'],
  endDate: ['종료일', 'End date'],
  sermonCount: ['연결된 설교 {count}편', 'Linked sermons: {count}'],
  noSermons: [
    '아직 연결된 설교가 없습니다. 설교를 열고 ‘설교 정보’에서 이 시리즈를 고르세요.',
    'No sermons yet. Open a sermon and choose this series under “Sermon details”.',
  ],
  untitled: ['제목 없는 설교', 'Untitled sermon'],
  progress: ['{planned}편 가운데 {done}편', '{done} of {planned}'],
  emptyTitle: ['아직 만든 시리즈가 없습니다', 'No series yet'],
  emptySteps: [
    ['‘새 시리즈 만들기’를 누르세요', '제목·기간·계획 편수를 넣고 저장하세요'],
    ['Press “Create a series”', 'Enter a title, dates and planned count, then save'],
  ],
  deleteConfirm: [
    '이 시리즈를 삭제할까요? 설교 원고는 그대로 남습니다.',
    'Delete this series? Its sermons stay as they are.',
  ],
  deleted: ['‘{title}’ 시리즈를 삭제했습니다.', 'Deleted the series “{title}”.'],
  undo: ['되돌리기', 'Undo'],
  titleRequired: ['시리즈 제목을 입력하세요.', 'Enter a title for the series.'],
  datesReversed: [
    '종료일이 시작일보다 빠릅니다. 날짜를 확인하세요.',
    'The end date is before the start date. Check them.',
  ],
  loadFailed: [
    '시리즈를 불러오지 못했습니다. 프로그램을 다시 시작해 주세요.',
    'Could not load the series. Start the program again.',
  ],
  saveFailed: ['시리즈를 저장하지 못했습니다. 다시 시도해 주세요.', 'Could not save the series. Try again.'],
  deleteFailed: ['시리즈를 삭제하지 못했습니다. 다시 시도해 주세요.', 'Could not delete the series. Try again.'],
  help: {
    open: ['설교 시리즈 사용 안내', 'Sermon series guide'],
    short: ['사용 안내', 'How to use'],
    purposeTitle: ['시리즈는 언제 쓰나요?', 'What is a series for?'],
    purpose: [
      '여러 주에 걸쳐 이어지는 설교를 계획하고, 어디까지 왔는지 봅니다.',
      'Plan sermons that follow one another over several weeks, and see how far you have come.',
    ],
    steps: [
      [
        '시리즈 만들기|이 화면에서 ‘새 시리즈 만들기’를 누릅니다.',
        '계획 넣기|제목, 설명, 상태, 계획 편수, 시작일과 종료일을 적습니다.',
        '원고 연결하기|‘설교 작업실’에서 원고를 열고 ‘설교 정보’에서 시리즈를 고릅니다.',
        '순서 정하기|시리즈 순서에 번호를 넣고 원고를 저장합니다.',
        '진행 보기|연결된 원고가 계획 편수 가운데 몇 편인지 카드에 나옵니다.',
      ],
      [
        'Create a series|Press “Create a series” on this screen.',
        'Enter the plan|Title, description, status, planned count, start and end dates.',
        'Link each manuscript|Open it in the “Sermon workspace” and choose the series under “Sermon details”.',
        'Give it its place|Enter its number in the series and save the manuscript.',
        'Follow the progress|Each card shows the linked manuscripts against the planned count.',
      ],
    ],
    exampleTitle: ['입력 예', 'Example'],
    example: [
      ['제목|요한복음 강해', '설명|요한복음을 처음부터 끝까지', '계획 편수|12편', '기간|3월 첫 주 – 5월 마지막 주'],
      [
        'Title|The Gospel of John',
        'Description|John from beginning to end',
        'Planned sermons|12',
        'Dates|First week of March to last week of May',
      ],
    ],
    notesTitle: ['알아 두세요', 'Good to know'],
    notes: [
      [
        '이 화면은 시리즈 정보와 원고 수, 진행을 보여 줍니다.',
        '원고를 연결하고 순서를 정하는 일은 ‘설교 작업실’에서 합니다.',
        '시리즈를 삭제해도 원고는 남습니다.',
        '시작일과 종료일은 일정에 등록되지 않습니다.',
      ],
      [
        'This screen shows the series, its manuscript count and its progress.',
        'Linking and ordering happen in the “Sermon workspace”.',
        'Deleting a series leaves its manuscripts.',
        'Start and end dates create no schedule entries.',
      ],
    ],
  },
});
