/** What the builders of every family ask of a slide's content. Each gives it, or declines the slide. */
import { displayTitle, itemTexts, parsePointProgress, splitPointParts } from '../layouts/items';
import type { SlideContent, SlideItem } from '../model/slideContent';
import { decline, type Frame } from './frame';

export const severalItems = ({ items }: SlideContent, most = 5): SlideItem[] => (items.length >= 2 ? items.slice(0, most) : decline('needs two items'));

export function verseTexts(content: SlideContent): string[] {
  const verses = itemTexts(content);
  return verses.length ? verses : decline('no verse text');
}

/** The small line over a reading: the slide's title, unless that only names the passage, which stands large beside it. */
export function readingTitle(f: Frame, { heading, reference = '' }: SlideContent): string {
  const title = heading.trim();
  return title && reference.trim() && !reference.includes(title) ? title : f.t('본문 말씀', 'Scripture');
}

export function statementTexts(content: SlideContent): { statement: string; sub: string } {
  const [statement = decline('no statement'), sub = ''] = itemTexts(content);
  return { statement, sub };
}

/** A decision stands alone on its slide. */
export function decisionText(content: SlideContent): string {
  const { statement, sub } = statementTexts(content);
  return sub ? decline('a decision with a second text') : statement;
}

export const prayerText = (f: Frame, content: SlideContent): string =>
  f.ctx.intent === 'prayer' && content.items.length === 1 ? statementTexts(content).statement : decline('not a single prayer');

export function pointParts(content: SlideContent) {
  const parts = splitPointParts(content);
  return parts.key ? parts : decline('no key sentence');
}

export function dividerParts({ heading, items: [item] }: SlideContent) {
  const progress = parsePointProgress(item?.value);
  return progress && heading.trim() ? { ...progress, name: displayTitle(item), short: item?.short ?? '' } : decline('no progress or no heading');
}
