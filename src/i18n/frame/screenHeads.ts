import { textTable } from '../textTable';

/** What `ScreenHead` says of a screen that gives it no words of its own, by the id of its guide. */
export const screenHeadTexts = textTable({
  original: {
    title: ['원어 & 주석', 'Original & commentary'],
    description: [
      '히브리어·헬라어 원문과 스트롱 사전을 함께 보는 곳입니다',
      'Read the Hebrew and Greek text together with Strong’s dictionary.',
    ],
  },
  dictionary: {
    title: ['AI 사전', 'AI dictionary'],
    description: [
      '원어 단어와 본문 뜻을 찾아보는 곳입니다',
      'Look up original-language words and the meaning of a passage.',
    ],
  },
  books: {
    title: ['자료 보관함', 'Resource library'],
    description: ['가져온 책과 자료를 찾아보는 곳입니다', 'Browse the books and resources you imported.'],
  },
  'sermon-db': {
    title: ['설교 자료', 'My sermons'],
    description: ['저장된 설교를 찾아보고 열어서 편집하는 곳입니다', 'Browse saved sermons and open them to edit.'],
  },
  sermon: {
    title: ['설교 작업실', 'Sermon workspace'],
    description: ['설교를 쓰고, 찾고, 정리하는 곳입니다', 'Write, find and organize your sermons.'],
  },
  'sermon-analysis': {
    title: ['설교 분석', 'Sermon analysis'],
    description: [
      '내 설교 원고를 강해설교 기준으로 분석·평가하고 다시 짭니다',
      'Analyze and evaluate your sermon drafts by expository preaching standards, then rewrite them.',
    ],
  },
  'sermon-idea-bank': {
    title: ['아이디어 뱅크', 'Idea bank'],
    description: ['떠오른 아이디어를 모아 두는 곳입니다', 'A place to collect the ideas that come to you.'],
  },
  'settings-security': {
    title: ['보안 잠금', 'Security lock'],
    description: ['자리를 비울 때 프로그램 화면을 잠그는 곳입니다', 'Lock the program’s screens while you are away.'],
  },
  library: {
    title: ['자료 보관함', 'Resource library'],
    description: ['설교에 쓸 자료를 모으고 찾는 곳입니다', 'Collect and find material for sermons'],
  },
  'image-studio': {
    title: ['이미지', 'Image studio'],
    description: ['설교에 넣을 이미지를 만들고 저장하는 곳입니다', 'Create and save images for your sermon'],
  },
  illustrations: {
    title: ['예화', 'Illustrations'],
    description: ['설교에 쓸 예화와 이야기를 찾는 곳입니다', 'Find illustrations and stories for your sermon.'],
  },
  help: {
    title: ['도움말', 'Help'],
    description: ['사용 방법과 자주 묻는 질문을 볼 수 있습니다', 'See how-to guides and frequently asked questions.'],
  },
  'bible-import': {
    title: ['자료 가져오기', 'Import resources'],
    description: [
      '파일을 변환해서 이 프로그램에서 쓸 수 있는 자료로 만듭니다',
      'Convert your files into resources you can use here',
    ],
  },
  'bible-versions': {
    title: ['등록된 자료', 'Registered resources'],
    description: [
      '이 프로그램에 등록된 성경·주석·사전 자료를 관리합니다',
      'Manage the Bible, commentary and dictionary resources registered here',
    ],
  },
});
