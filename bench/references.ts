/*
 * Measures parsing of Bible references, sorting of labels and making text readable, each against a
 * simpler or smaller task on the same machine. The limits are therefore ratios and not
 * milliseconds. The inputs are built before any clock starts, and the awaits inside the list run
 * the comparisons one after another, so none slows down its neighbour.
 */
import { formatReadableBody } from '../src/documents/cleanup';
import { compareLabels, languageDisplayName } from '../src/scripture';
import {
  BIBLE_BOOK_CODES,
  KOREAN_BOOKS,
  normalizeReferenceInput,
  parsePassageReference,
} from '../src/scripture/references';
import { millisecondsOf, type Speed, timesLonger } from './speed';

const ROUNDS = 15;

/** As people, notes and modules write them. */
const REFERENCES = Array.from({ length: 20_000 }, (_, index) => {
  // The remainder by 5 picks the way of writing, that by 66 the book. Index 7 gives the third
  // form, with the eighth book code and 8:3-5; index 4 gives "nothing 5:1", which names no book.
  // The whole list repeats after 660 entries.
  const place = 1 + (index % 20);
  return [
    `${KOREAN_BOOKS[index % 66]} ${place}:3`,
    `${KOREAN_BOOKS[index % 66]} ${place}장 3절-5절`,
    `${BIBLE_BOOK_CODES[index % 66]} ${place}:3-5`,
    `1 Cor. ${place}:4, 7`,
    `nothing ${place}:1`,
  ][index % 5] as string;
});

const PROSE =
  '하나님이 세상을 이처럼 사랑하사 독생자를 주셨으니 (요 3:16) 이는 그를 믿는 자마다 멸망하지 않고 영생을 얻게 하려 하심이라. ' +
  'For God so loved the world, that he gave his only begotten Son (John 3:16). ';

/** Each text is new, or the answer would be remembered. */
let texts = 0;
const format = (text: string, length: number) => () => {
  const long = `${++texts} ${text.repeat(Math.ceil(length / text.length))}`.slice(0, length);
  return millisecondsOf(() => formatReadableBody(long));
};
/**
 * Time in step with the length gives about 4, quadratic time about 16.
 */
const fourTimes = (text: string) => timesLonger(ROUNDS, format(text, 20_000), format(text, 5_000));

export async function speeds(): Promise<Speed[]> {
  const labels = REFERENCES.slice(0, 5_000).map((text) => `${text} ${languageDisplayName('eng', 'ko')}`);
  // Built once, outside the timing, so that the plain side pays for comparing alone. toSorted
  // leaves labels as they are, so each round sorts the same order.
  const collator = new Intl.Collator('ko', { sensitivity: 'base', numeric: true });
  // One text of 7,500 characters for all rounds, while the other side gets a new one of 8,000 each
  // time. The limit of 0.01 holds only if a repeated text is not worked through again.
  const remembered = PROSE.repeat(50);
  return [
    {
      what: '20,000 references, against tidying their text',
      ratio: await timesLonger(
        ROUNDS,
        () => millisecondsOf(() => REFERENCES.map((text) => parsePassageReference(text))),
        () => millisecondsOf(() => REFERENCES.map((text) => normalizeReferenceInput(text))),
      ),
      atMost: 25,
    },
    {
      what: 'sorting labels, against one collator',
      ratio: await timesLonger(
        ROUNDS,
        () => millisecondsOf(() => labels.toSorted((a, b) => compareLabels(a, b))),
        () => millisecondsOf(() => labels.toSorted(collator.compare)),
      ),
      atMost: 1.5,
    },
    { what: 'four times the prose made readable', ratio: await fourTimes(PROSE), atMost: 6 },
    { what: 'four times a list of references made readable', ratio: await fourTimes('1:1, 1:1; '), atMost: 6 },
    { what: 'four times a run of quotation marks made readable', ratio: await fourTimes('"'), atMost: 6 },
    { what: 'four times the empty bars of a table made readable', ratio: await fourTimes('|'), atMost: 6 },
    {
      what: 'the same text made readable again, against the first time',
      ratio: await timesLonger(
        ROUNDS,
        () => millisecondsOf(() => formatReadableBody(remembered)),
        format(PROSE, 8_000),
      ),
      atMost: 0.01,
    },
  ];
}
