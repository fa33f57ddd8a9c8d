import { BLACK, bestContrastInk, contrastRatio, strongestInk, WHITE } from '../scene/colors';
import type { Frame } from './frame';

const firstReaching = (ratio: number, ground: string, candidates: readonly string[]) => candidates.find((ink) => contrastRatio(ink, ground) >= ratio);

export const firstReadableInk = (ground: string, ...candidates: string[]): string => firstReaching(4.5, ground, candidates) ?? strongestInk(ground, candidates);

export const strongInk = (ground: string, ...candidates: string[]): string => firstReaching(7, ground, candidates) ?? strongestInk(ground, candidates);

/** The preferred colour if it reads on this ground, else the nearest of the theme's that does. */
export const readableInk = ({ c }: Frame, preferred: string, ground: string): string => firstReadableInk(ground, preferred, c.primary, c.heading, WHITE, BLACK);

/** For icons and numerals on a strong colour. */
export const inkOnDeep = ({ c }: Frame, ground: string): string => bestContrastInk(ground, [WHITE, c.heading]);

export const readablePointInk = (f: Frame, index: number): string => firstReaching(4.5, f.c.background, [f.point(index).deep, f.c.primary]) ?? f.c.heading;
