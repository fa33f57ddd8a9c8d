import { readChapterForEdits } from '../../src/reader/edits/bibleRawVerse';
import { writeRawOverrideRecords } from '../../src/reader/edits/editRecords';
import { defaultSpacingRuleIds } from '../../src/reader/edits/koreanSpacing';
import { scanSpacing } from '../../src/reader/edits/spacingScan';
import { spacingEdit } from '../../src/reader/edits/verseEditAction';
import { buildSpacingPatch } from '../../src/scripture';
import { KOREAN_BOOKS } from '../../src/scripture/references';
import { median } from '../speed';

const ORIGINAL = '태초에 하나님이 천지를 창조하시니라';
const patch = buildSpacingPatch(ORIGINAL, ORIGINAL.replace('천지', '천 지'));

function editOf(index: number) {
  if (!patch) throw new Error('The verse can no longer be respaced');
  const place = {
    versionCode: 'krv',
    book: KOREAN_BOOKS[index % 66] ?? '',
    chapter: 1 + (index % 50),
    // Beyond the end of every chapter that is timed.
    verse: index + 200,
  };
  return spacingEdit(place, ORIGINAL, patch);
}

const fill = (count: number) => writeRawOverrideRecords(Array.from({ length: count }, (_, index) => editOf(index)));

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

async function longestBlockOfScan(): Promise<number> {
  await readChapterForEdits('krv', '창세기', 1);
  await writeRawOverrideRecords([]);
  const blocks: number[] = [];
  while (blocks.length < 7) blocks.push(await blockOfScan());
  return median(blocks);
}

const measures = { fill, longestBlockOfScan };
declare global {
  interface Window {
    edits: typeof measures;
  }
}
// The Bibles lie beside the app, one folder up.
history.replaceState(null, '', '/');
window.edits = measures;
