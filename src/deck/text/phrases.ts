// Where a line should not end: a word that belongs to the next one is read with it.

/** "모든 것이", and each word of one syllable: "빈 그물", "왜 그 길을", "나 여호와를" */
const LEADS_ON = /^(?:[가-힣]|모든|여러|어떤|어느|무슨|다른|아무|수많은|가장|매우|아주|아니)$/;
/** "먼저 온 사랑" isn't "온 사랑". */
const QUALIFIES_NEXT = /^(?:먼저|이미|아직|다시|더욱|가장|매우|아주)$/;
const SMALL_WORD =
  /^(?:a|an|the|of|to|in|on|at|by|for|with|from|as|and|or|but|nor|our|your|my|his|her|its|their|this|that|these|those|no|not|is|are|was|be|St\.|Mr\.|Mrs\.|Dr\.)$/i;
/** "할 수 있다", "가는 것이", "믿는 자마다", "보고 있는", "잊지 않는" */
const LEANS_BACK =
  /^(?:(?:수|것|때|줄|뿐|만큼|대로|듯|채|바|데|적|리|자|분)(?:에[도는]|[이가은는을를도에만인과와라요]|으?로|입니다|이다|인즉|한|까지|부터|처럼|같이|보다|마다)?[.,!?]?$|같이[.,]?$|있[어는다고으습지던]|없[어는다고이으습지던]|않[는다고으습은았]|싶[어은다습]|계[시신십]|말[라고아]|아니(?!$)|못[하한할했합])/;
const CHAPTER_OR_VERSE = /^\d+(?:[장절편:]|$)/;

/** "가르쳐 준", "들게 하십니다" */
const HELPED = /[어아여쳐려해워켜겨져혀]$/;
const HELPS = /^(?:준|주[는시신십었]|본|둔|낸)/;
const IS_MADE = /^(?:하[는시신십여였]|한$|합니다|했)/;

export const isInsidePhrase = (before: string, after: string): boolean =>
  LEADS_ON.test(before) ||
  QUALIFIES_NEXT.test(before) ||
  /^not$/i.test(after) ||
  /^not$/i.test(before) ||
  LEANS_BACK.test(after) ||
  (HELPED.test(before) && HELPS.test(after)) ||
  (/[가-힣]게$/.test(before) && IS_MADE.test(after));

/** Beside the cost of an uneven line, which is the square of what it lacks. */
export function breakCost(before: string, after: string): number {
  if (QUALIFIES_NEXT.test(before)) return 1;
  if (isInsidePhrase(before, after)) return 0.3;
  if (/[.,!?;:…”’]$/.test(before)) return 0;
  return SMALL_WORD.test(before) || CHAPTER_OR_VERSE.test(after) || /[가-힣]의$/.test(before) ? 0.1 : 0.03;
}
