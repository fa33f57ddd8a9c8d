import { textTable } from '../textTable';

/** Pieces of the plain-text summary after a desktop backup; leading blanks belong to the texts. */
export const backupReportTexts = textTable({
  complete: ['백업이 완료되었습니다.', 'Backup completed.'],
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
});
