import { textTable } from '../textTable';

/** Pieces of the plain-text summary after a desktop backup; leading blanks belong to the texts. */
export const backupReportTexts = textTable({
  complete: ['백업이 완료되었습니다.', 'Backup completed.'],
  picturesApart: [
    '가져온 자료가 자리를 차지해 그림이 다 들어가지 못했습니다. ‘가져온 자료 포함’을 끄고 한 번 더 저장하면 그림이 더 들어갑니다.',
    'The imported materials left no room for all pictures. Save once more without “Include imported materials”, and more of them fit in.',
  ],
  databases: ['[데이터베이스]', '[Databases]'],
  vaults: ['[도서 PDF 경로]', '[Book PDF paths]'],
  media: ['[미디어] media/:', '[Media] media/:'],
  included: ['포함', 'included'],
  missing: ['누락 (파일 없음)', 'missing (file not found)'],
  excluded: ['제외', 'excluded'],
  noVaults: ['  · (설정된 도서 경로 없음)', '  · (no configured book paths)'],
  fileCount: ['{count}개 파일', '{count file|files}'],
  warnings: ['⚠ 경고:', '⚠ Warnings:'],
  mediaNone: ['없음', 'none'],
  /** By the name in the report. */
  names: {
    sermons: ['설교', 'Sermons'],
    'idea-bank': ['아이디어 뱅크', 'Idea bank'],
    'research-records': ['연구 기록', 'Research'],
    illustrations: ['예화', 'Illustrations'],
    'generated-images': ['이미지', 'Pictures'],
    'ostrel-drafts': ['빅아이디어 연구 초안', 'Big idea research drafts'],
    'pellisand-drafts': ['단락 연구 초안', 'Pericope research drafts'],
    'bible-overrides': ['고친 성경 구절', 'Edited Bible verses'],
    'bible-text-edits': ['고친 성경 글자', 'Edited Bible wording'],
    'bible-edit-tombs': ['되돌린 성경 수정', 'Undone Bible edits'],
    'imported-modules': ['가져온 자료', 'Imported materials'],
    books: ['PDF 도서', 'PDF books'],
    'desktop-compat': ['다른 프로그램용 사본', 'Copy for other programs'],
    'sermons.db': ['다른 프로그램용 설교 사본', 'Copy of the sermons for other programs'],
    'sermon_analysis.db': ['다른 프로그램용 설교 분석 사본', 'Copy of the analyses for other programs'],
    'research.db': ['다른 프로그램용 연구 사본', 'Copy of the research for other programs'],
    'illustration.db': ['다른 프로그램용 예화 사본', 'Copy of the illustrations for other programs'],
  },
});
