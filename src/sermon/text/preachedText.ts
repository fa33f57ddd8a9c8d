import { manuscriptBlocks } from './manuscriptBlocks';
import type { LooseSermon } from './researchFields';

/** The sermon itself, as it is preached: without its passage, the prayers, the hymns and the tags. */
export const preachedText = (sermon: LooseSermon): string =>
  manuscriptBlocks(sermon)
    .filter(({ section, kind }) => section === '설교전문' && kind !== 'section')
    .map(({ text }) => text)
    .join('\n\n');
