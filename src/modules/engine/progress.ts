import { yieldToPage } from '../../platform';

export const USER_IMPORT_STAGE_LABELS = {
  read: { ko: '파일 읽는 중…', en: 'Reading file…' },
  detect: { ko: '형식 감지 중…', en: 'Detecting format…' },
  parse: { ko: '내용 변환 중…', en: 'Converting content…' },
  save: { ko: 'DB에 저장 중…', en: 'Saving on this device…' },
  index: { ko: '검색 인덱스 생성 중…', en: 'Building search index…' },
  finalize: { ko: '가져오기 마무리 중…', en: 'Finishing import…' },
  done: { ko: '완료', en: 'Complete' },
} as const;
const OTHER_STAGE = { ko: '자료 저장 중…', en: 'Saving resource…' };

export interface UserImportProgress {
  stage: keyof typeof USER_IMPORT_STAGE_LABELS;
  percent: number;
  detail?: string;
}

export function importProgressLabel({ stage, detail }: UserImportProgress, korean: boolean): string {
  const label = (USER_IMPORT_STAGE_LABELS[stage] ?? OTHER_STAGE)[korean ? 'ko' : 'en'];
  return detail ? `${label} ${detail}` : label;
}

/** Not an animation frame: a hidden window gets none, and its import would stand still. */
export const yieldImportProgressUi = yieldToPage;

/** @public */
export async function emitImportProgress(
  onProgress: ((progress: UserImportProgress) => unknown) | undefined,
  progress: UserImportProgress,
): Promise<void> {
  onProgress?.(progress);
  await yieldImportProgressUi();
}

export const IMPORT_BATCH_SIZE = 500;

export async function writeRowsInBatches<Row>(rows: readonly Row[], write: (batch: Row[]) => unknown): Promise<void> {
  for (let at = 0; at < rows.length; at += IMPORT_BATCH_SIZE) {
    await write(rows.slice(at, at + IMPORT_BATCH_SIZE));
    await yieldImportProgressUi();
  }
}
