import { pickLocaleText } from '../../../platform';
import { readingsOf } from './bibles/lineReadings';
import { headingAt } from './comments/commentaryHeadings';
import { SEPARATORS } from './lists/partedList';

const isKnown = (line: string): boolean =>
  readingsOf(line).length > 0 || headingAt(line) !== null || SEPARATORS.some((separator) => separator.test(line));

const LONGEST = 60;

/** The first line that names no verse and parts no term from a text, for whoever asks why the file can't be read. */
export function unreadLine(text: string): string {
  const line = text.split('\n').find((line) => line.trim() && !isKnown(line.trim())) ?? '';
  const words = line.replace(/\s+/g, ' ').trim();
  const shown = words.length > LONGEST ? `${words.slice(0, LONGEST - 1)}…` : words;
  return shown && `\n${pickLocaleText(`이해하지 못한 줄: “${shown}”`, `This line is not understood: “${shown}”`)}`;
}
