// Where a line should not end: a word that belongs to the next one is read with it.

/** "모든 것이", "더 큰" */
const LEADS_ON =
  /^(?:이|그|저|모든|한|두|세|네|첫|새|각|온|여러|어떤|어느|무슨|다른|단|아무|수많은|더|먼|큰|긴|참|가장|매우|아주|안|못)$/;
const SMALL_WORD =
  /^(?:a|an|the|of|to|in|on|at|by|for|with|from|as|and|or|but|nor|our|your|my|his|her|its|their|this|that|these|those|no|not|is|are|was|be|St\.|Mr\.|Mrs\.|Dr\.)$/i;
/** "할 수 있다", "가는 것이", "보고 있는", "잊지 않는" */
const LEANS_BACK =
  /^(?:(?:수|것|때|줄|뿐|만큼|대로|듯|채|바|데|적)(?:[이은는을를도에만인과와]|으?로|입니다|이다|한|까지|부터|처럼|같이|보다|마다)?[.,!?]?$|있[어는다고으습지던]|없[어는다고이으습지던]|않[는다고으습은았]|싶[어은다습]|계[시신십]|말[라고아])/;
const CHAPTER_OR_VERSE = /^\d+(?:[장절편:]|$)/;

export const isInsidePhrase = (before: string, after: string): boolean =>
  LEADS_ON.test(before) || LEANS_BACK.test(after);

/** Beside the cost of an uneven line, which is the square of what it lacks. */
export function breakCost(before: string, after: string): number {
  if (isInsidePhrase(before, after)) return 0.3;
  if (/[.,!?;:…”’]$/.test(before)) return 0;
  return SMALL_WORD.test(before) || CHAPTER_OR_VERSE.test(after) || /[가-힣]의$/.test(before) ? 0.1 : 0.03;
}
