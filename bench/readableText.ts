/*
 * Checks that the time to make a text readable grows in step with its length, by setting 20,000
 * characters against 5,000. Work in step with the length gives a ratio near 4, quadratic work one
 * near 16, so a limit of 6 tells them apart.
 */
import { formatReadableBody } from '../src/documents/cleanup';
import { millisecondsOf, type Speed, timesLonger } from './speed';

const ROUNDS = 15;

const PROSE =
  '하나님이 세상을 이처럼 사랑하사 독생자를 주셨으니 (요 3:16) 이는 그를 믿는 자마다 멸망하지 않고 영생을 얻게 하려 하심이라. ' +
  'For God so loved the world, that he gave his only begotten Son (John 3:16). ';

/** Each text is new, or the answer would be remembered. */
let texts = 0;
const format = (text: string, length: number) => () => {
  // PROSE has 150 characters, so a length of 20,000 takes 134 copies, and the 20,100 characters
  // and the counter are cut back to it.
  const long = `${++texts} ${text.repeat(Math.ceil(length / text.length))}`.slice(0, length);
  return millisecondsOf(() => formatReadableBody(long));
};
const fourTimes = (text: string) => timesLonger(ROUNDS, format(text, 20_000), format(text, 5_000));

export async function speeds(): Promise<Speed[]> {
  return [
    { what: 'four times the prose made readable', ratio: await fourTimes(PROSE), atMost: 6 },
    { what: 'four times a list of references made readable', ratio: await fourTimes('1:1, 1:1; '), atMost: 6 },
    { what: 'four times a run of quotation marks made readable', ratio: await fourTimes('"'), atMost: 6 },
    { what: 'four times the empty bars of a table made readable', ratio: await fourTimes('|'), atMost: 6 },
  ];
}
