import { type Fields, textOf } from '../../platform';
import { manuscriptBlocks } from './manuscriptBlocks';
import { withoutReadings } from './readings';

/** The sermon itself, as it is preached: without its passage, the prayers, the hymns, a responsive reading and the tags. */
export const preachedText = (sermon: Fields): string =>
  manuscriptBlocks({ ...sermon, content: withoutReadings(textOf(sermon.content)) })
    .filter(({ section, kind }) => section === '설교전문' && kind !== 'section')
    .map(({ text }) => text)
    .join('\n\n');
