// The page names each text itself. Models often write its name above it once more.

/** The same for "closing_prayer", "Closing Prayer" and "closingprayer". */
export const plain = (name: string): string => name.toLowerCase().replace(/[\s_-]/g, '');

/** What stands in brackets, before a colon or on a line of its own, above more text. */
const LABEL = /^(?:[[(]([^[\]()\n]{2,60})[\])]:?|([^\n:[]{2,60})(?::|(?=\n)))\s+(?=\S)/;

/** "1. ", "C. ", "The ", and "II. 값을 치른 사랑 / " as our prompts name a section */
const BEFORE_NAME = /^(?:.* \/ )?(?:(?:[A-F]|[IVX]+|\d+)\. )?(?:(?:the|an?) )?/i;
/** "본문 (17절)", "Closing prayer – Home", "결론 및 결단" */
const BEHIND_NAME = /(?: ?\(.*\)| [–—-] .*| (?:및|and|&) .*)$/i;
/** "마침 기도문" is a "마침 기도", and a "설교 요약" a "요약". */
const SAYS_NOTHING = /설교 |sermon |문$/gi;

const bare = (name: string): string =>
  plain(name.trim().replace(BEFORE_NAME, '').replace(BEHIND_NAME, '').replace(SAYS_NOTHING, ''));

/** The text without its own name above it: "결론: …", "[마침 기도] …". */
export function withoutOwnName(text: string, names: readonly string[]): string {
  const [start = '', inBrackets, label = inBrackets ?? ''] = LABEL.exec(text) ?? [];
  const called = bare(label);
  return called && names.some((name) => bare(name) === called) ? text.slice(start.length) : text;
}
