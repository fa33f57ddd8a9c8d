import { readChapterForEdits } from '../../src/reader/edits/bibleRawVerse';
import { saveVerseEdit } from '../../src/reader/edits/bibleTextOverrideStore';
import { writeRawOverrideRecords } from '../../src/reader/edits/editRecords';
import { defaultSpacingRuleIds } from '../../src/reader/edits/koreanSpacing';
import { scanSpacing } from '../../src/reader/edits/spacingScan';
import { spacingEdit } from '../../src/reader/edits/verseEditAction';
import { buildSpacingPatch } from '../../src/scripture';
import { KOREAN_BOOKS } from '../../src/scripture/references';

const ORIGINAL = '태초에 하나님이 천지를 창조하시니라';
const patch = buildSpacingPatch(ORIGINAL, ORIGINAL.replace('천지', '천 지'));

function editOf(index: number) {
  if (!patch) throw new Error('The verse can no longer be respaced');
  const place = {
    versionCode: 'krv',
    book: KOREAN_BOOKS[index % 66] ?? '',
    chapter: 1 + (index % 50),
    verse: index + 1,
  };
  return spacingEdit(place, ORIGINAL, patch);
}

const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;

/** The milliseconds that saving a verse takes among so many others. */
async function saveAmong(count: number): Promise<number> {
  await writeRawOverrideRecords(Array.from({ length: count }, (_, index) => editOf(index)));
  const times: number[] = [];
  for (let index = count; index < count + 21; index++) {
    const edit = editOf(index);
    const start = performance.now();
    await saveVerseEdit(edit, ORIGINAL, edit);
    times.push(performance.now() - start);
  }
  return median(times);
}

/** The part of a scan of the whole Bible for which the page could do nothing else at a stretch. */
async function blockOfScan(): Promise<number> {
  const { port1, port2 } = new MessageChannel();
  let last = performance.now();
  let longest = 0;
  port1.onmessage = () => {
    const now = performance.now();
    longest = Math.max(longest, now - last);
    last = now;
    port2.postMessage(null);
  };
  port2.postMessage(null);
  const start = performance.now();
  await scanSpacing({ versionCode: 'krv', books: KOREAN_BOOKS, rules: defaultSpacingRuleIds(), onBook: () => {} });
  const whole = performance.now() - start;
  port1.close();
  return longest / whole;
}

/**
 * What the scan itself blocks, it blocks each time. In some scans the browser also clears up or another program takes
 * the processor, so the calmest one counts.
 */
async function longestBlockOfScan(): Promise<number> {
  await readChapterForEdits('krv', '창세기', 1);
  await writeRawOverrideRecords([]);
  const blocks: number[] = [];
  while (blocks.length < 7) blocks.push(await blockOfScan());
  return Math.min(...blocks);
}

const measures = { saveAmong, longestBlockOfScan };
declare global {
  interface Window {
    edits: typeof measures;
  }
}
window.edits = measures;
