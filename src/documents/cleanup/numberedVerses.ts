import { joinHyphenatedLineBreaks } from './ocrDamage';
import { cleanVerseText } from './verseText';

const NUMBERED_LINE = /^(\d+(?::\d+)?)(\s*\.?\s*)(.*)$/;

/** Puts each numbered verse on one line, also when its number stands on a line of its own. */
export function reflowNumberedVerseText(text: string | null | undefined): string {
  const verses: string[] = [];
  for (const line of joinHyphenatedLineBreaks((text ?? '').replace(/\r\n/g, '\n')).split('\n')) {
    const numbered = NUMBERED_LINE.exec(line.trim());
    if (numbered) {
      const [, number = '', separator = '', rest = ''] = numbered;
      verses.push(number + ((rest && separator) || '. ') + cleanVerseText(rest));
    } else {
      const words = cleanVerseText(line);
      const verse = verses.pop();
      if (verse || words) verses.push(verse && words ? `${verse.trimEnd()} ${words}` : verse || words);
    }
  }
  return verses.join('\n');
}
