import { endsSentence } from '../../platform';
// For answers of an AI that started over. These rules drop text, so a preacher's own never passes them.
import { cutBeforeEmbeddedJson } from '../text/aiRepair';
import { breakNumberedParagraphs, joinParagraphs, longestText } from '../text/paragraphs';
import {
  buildOnePointManuscript,
  type HeadedText,
  hasOnePointOutline,
  ONE_POINT_SECTION_KEYS,
  type OnePointKey,
  type OnePointSections,
  scanOnePointHeadings,
  splitOnePointSections,
} from './onePointText';

const SHORTEST_LEAD = 40;
const TELLING_START = 80;

/** Takes the repeat of `lead` out of a text, as far as it goes word for word, and nothing else. */
export function removeRepeatedLead(lead: string, text: string): string {
  if (lead.trim().length < SHORTEST_LEAD) return text.trim();
  const wanted = lead.trim().toLowerCase().split(/\s+/);
  const words = [...text.matchAll(/\S+/g)];
  for (const [start, first] of words.entries()) {
    let count = 0;
    while (count < wanted.length && words[start + count]?.[0].toLowerCase() === wanted[count]) count++;
    const isWhole = count === wanted.length;
    if (!isWhole && wanted.slice(0, count).join(' ').length < TELLING_START) continue;
    // A sentence that goes on differently is a new one.
    while (!isWhole && count > 0 && !endsSentence(wanted[count - 1] ?? '')) count--;
    const last = words[start + count - 1];
    // A single sentence is said again on purpose, as the idea of the whole sermon is.
    const isCopy = (isWhole && start === 0) || wanted.slice(0, count).filter(endsSentence).length > 1;
    if (!last || !isCopy) continue;
    return joinParagraphs([text.slice(0, first.index).trim(), text.slice(last.index + last[0].length).trim()]);
  }
  return text.trim();
}

function longestOfEach(parts: readonly (readonly [key: string, text: string])[]): OnePointSections {
  const sections: OnePointSections = {};
  for (const [key, text] of parts as [OnePointKey, string][]) sections[key] = longestText(sections[key], text);
  return sections;
}

/** From its first section, or within one that broke off. A second story under the same heading begins otherwise. */
const startsOver = (parts: readonly HeadedText<OnePointKey>[]): boolean =>
  parts.filter(({ key }) => key === 'hook').length > 1 ||
  parts.some(({ key, body }, at) => {
    const before = parts[at - 1];
    return before?.key === key && body.startsWith(before.body.slice(0, SHORTEST_LEAD));
  });

/** Each section once, with the longest of its texts and without what it repeats of another. */
export function dedupeOnePointManuscript(manuscript: string): string {
  const text = cutBeforeEmbeddedJson(breakNumberedParagraphs(manuscript));
  if (!hasOnePointOutline(text)) return text;
  const parts = scanOnePointHeadings(text);
  const sections = startsOver(parts)
    ? longestOfEach(parts.map(({ key, body }) => [key, body]))
    : splitOnePointSections(text);
  for (const key of ONE_POINT_SECTION_KEYS) {
    let own = removeRepeatedLead(sections.intro ?? '', sections[key] ?? '');
    for (const other of ONE_POINT_SECTION_KEYS.filter((each) => each !== key).map((each) => sections[each] ?? '')) {
      if (other.length >= TELLING_START && other.length * 1.2 < own.length) own = removeRepeatedLead(other, own);
    }
    sections[key] = own;
  }
  return buildOnePointManuscript(sections) || text;
}

/** The longest text of each section. */
export function mergeOnePointManuscripts(...texts: string[]): string {
  const parts = texts.flatMap((text) => Object.entries(splitOnePointSections(dedupeOnePointManuscript(text))));
  return buildOnePointManuscript(longestOfEach(parts)) || longestText(...texts.map(breakNumberedParagraphs));
}
