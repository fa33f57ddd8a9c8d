/**
 * Splits a run of letters at the words that `wordAt` finds in it. A single letter that is left over goes to the word
 * before it, unless it `standsAlone`.
 */
export function splitRun(
  run: string,
  wordAt: (run: string, at: number) => string | undefined,
  standsAlone = '',
): string {
  const pieces: string[] = [];
  let leftover = '';
  const closeLeftover = () => {
    const last = pieces.at(-1);
    if (last && leftover.length === 1 && !standsAlone.includes(leftover)) pieces[pieces.length - 1] = last + leftover;
    else if (leftover) pieces.push(leftover);
    leftover = '';
  };
  for (let at = 0; at < run.length; ) {
    const word = wordAt(run, at);
    if (word) {
      closeLeftover();
      pieces.push(word);
    } else leftover += run.charAt(at);
    at += word?.length ?? 1;
  }
  closeLeftover();
  return pieces.join(' ');
}
