/** How the analysis of a file stands, as the backend last told it. */
export interface BookTaskStatus {
  status?: string;
  /** Free text, often with a page counter. */
  progress?: string;
  /** "ai" while an AI works on the file. */
  engine?: string;
  aiModel?: string;
  /** The time of day when the news came. */
  lastUpdate?: string;
}

/** By file name. */
export type BookTaskMap = Readonly<Record<string, BookTaskStatus>>;

export interface BookBatchProgress {
  total: number;
  processed: number;
  remaining: number;
  activeFiles: readonly string[];
  currentFile: string | null;
}

/** The page counter in the text, such as "(12/300 pages)". */
export function parsePageCounter(text = ''): { current: number; total: number } | null {
  const found = /\((\d+)\s*\/\s*(\d+)\s*(?:페이지|pages?)\)/i.exec(text);
  const [current, total] = [Number(found?.[1]), Number(found?.[2])];
  return total > 0 && Number.isFinite(current) ? { current: Math.min(current, total), total } : null;
}

const STAGES: readonly [RegExp, number][] = [
  [/완료|complete|done/i, 100],
  [/메타데이터|metadata/i, 88],
  [/Gemini|File API|ai /i, 75],
  [/로컬 인덱싱|local index/i, 65],
  [/OCR/i, 40],
  [/텍스트 추출|extract/i, 25],
  [/요청|request/i, 15],
];
const LEAST = 5;
const UNKNOWN_STAGE = 12;

export function parseProgressPercent(text = ''): number {
  if (!text) return LEAST;
  const counter = parsePageCounter(text);
  if (counter) return Math.min(98, Math.max(8, Math.round((100 * counter.current) / counter.total)));
  return STAGES.find(([words]) => words.test(text))?.[1] ?? UNKNOWN_STAGE;
}

export const percentOf = (processed: number, total: number): number =>
  total > 0 ? Math.min(100, Math.round((100 * processed) / total)) : 0;

/** The preferred file's task, else the one that is furthest, else the one last heard of. */
export function pickCurrentTask(map: BookTaskMap, preferredFile?: string | null): [string, BookTaskStatus] | null {
  const preferred = preferredFile ? map[preferredFile] : undefined;
  if (preferredFile && preferred) return [preferredFile, preferred];
  const byProgress = Object.entries(map).sort(
    ([, a], [, b]) =>
      parseProgressPercent(b.progress) - parseProgressPercent(a.progress) ||
      (b.lastUpdate ?? '').localeCompare(a.lastUpdate ?? ''),
  );
  return byProgress[0] ?? null;
}
