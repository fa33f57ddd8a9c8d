// What a manuscript is made of. Whoever opens, prints, exports, summarises or counts one reads this list, and nothing
// else looks for its tags. Words are never changed here, and each stands in exactly one block.
import { collapseSpaces, endsSentence, type Fields, HTML_TAG, isPlainObject, listOf, textOf } from '../../platform';
import { parseVerseLines, readNumberedLine, VERSE_LINE_CLASS } from '../../scripture';
import { MOST_VERSES, parseSingleReference, readTypedReference } from '../../scripture/references';
import { headingKindOf, VERSE_NUMBER } from './headings';
import { isHymnLine, isHymnNumber } from './hymns';
import { endsInAmen } from './paragraphs';
import { decodeBasicEntities, hasMarkup, UNSHOWN } from './plainText';
import { sermonReferenceOf } from './researchFields';
import { isIllustrationMarker, type SectionName, sectionOpenedBy } from './tags';

export type ManuscriptBlockKind =
  /** The heading of a section: "[설교전문]". */
  | 'section'
  /** The passage and the title that a manuscript names under their tags, or above its verses. */
  | 'reference'
  | 'title'
  | 'verse'
  | 'hymn'
  /** The line "[예화]". The story follows it. */
  | 'illustration'
  | 'heading'
  | 'item'
  | 'paragraph';

export interface ManuscriptBlock {
  kind: ManuscriptBlockKind;
  /** The part of the service in which it stands, also where no tag names that. The verses of the passage are 본문. */
  section: SectionName;
  /** As it was written; a line break inside the block is "\n". */
  text: string;
  /** Of a heading: 1 for "서론", 2 for a point such as "I. …", 3 for what stands within a point. */
  level?: 1 | 2 | 3;
  /** An empty line stands above it. */
  isApart: boolean;
  /** Where the block stands in the stored manuscript, with its own tags. */
  start: number;
  end: number;
}

interface Span {
  start: number;
  end: number;
}

/** A piece of text between two block elements, or a line of plain text. */
interface Leaf extends Span {
  text: string;
  isApart: boolean;
  /** The tag that opens its element; empty in plain text. */
  tag: string;
  /** The paragraph with which a line of a list begins: the editor writes one into each. */
  isItem?: boolean;
}

const LONGEST_SONG_TITLE = 60;
const MOST_LINES_ABOVE = 3;
const HYMN_ROW = 'sermon-hymn-row';
/** A longer line is prose, however it begins. */
const LONGEST_HEADING = 240;

const BLOCK =
  /^(?:p|div|h[1-6]|ul|ol|li|table|thead|tbody|tfoot|tr|t[dh]|blockquote|section|article|header|footer|main|aside|figure|figcaption|caption|center|pre|hr|d[ltd])$/i;
/** Stands for a letter that isn't shown, so that all others keep their place. */
const HIDDEN = '\uFDD0';

function leavesOfHtml(html: string): Leaf[] {
  const shown = html.replace(UNSHOWN, (found) => HIDDEN.repeat(found.length));
  const leaves: Leaf[] = [];
  let opened: { name: string; tag: string; start: number; isItem: boolean } | undefined;
  let text = '';
  let isApart = false;
  let start = 0;
  let at = 0;
  const read = (end: number) => {
    const words = shown.slice(at, end).replaceAll(HIDDEN, '');
    text += opened?.name === 'pre' ? words : words.replace(/\s*\n\s*/g, ' ');
  };
  const close = (end: number, from = start) => {
    const words = decodeBasicEntities(text).trim();
    if (words) leaves.push({ text: words, isApart, tag: opened?.tag ?? '', isItem: opened?.isItem, start: from, end });
    isApart = !words && (isApart || opened?.name === 'p');
    text = '';
  };
  for (const { 0: tag, 1: name = '', index } of shown.matchAll(HTML_TAG)) {
    read(index);
    at = index + tag.length;
    if (BLOCK.test(name)) {
      const isItem = opened?.name === 'li' && /^p$/i.test(name) && !text.trim();
      const isWhole = tag.startsWith('</') && opened?.name === name.toLowerCase();
      if (isWhole) close(at, opened?.start);
      else close(index);
      opened = tag.startsWith('</') ? undefined : { name: name.toLowerCase(), tag, start: index, isItem };
      start = at;
    } else if (/^br$/i.test(name) || (text.trim() && tag.includes('sermon-hymn-row__reason'))) text += '\n';
  }
  read(shown.length);
  close(shown.length);
  return leaves;
}

function leavesOfText(text: string): Leaf[] {
  const leaves: Leaf[] = [];
  let isApart = false;
  let lineStart = 0;
  for (const line of text.split('\n')) {
    const words = line.trim();
    const start = lineStart + line.indexOf(words);
    if (words) leaves.push({ text: words, isApart, tag: '', start, end: start + words.length });
    isApart = !words;
    lineStart += line.length + 1;
  }
  return leaves;
}

export const PASSAGE_START = '<!-- halvenmoor-bible-passage:start -->';
export const PASSAGE_END = '<!-- halvenmoor-bible-passage:end -->';
const MARKER = /<!--\s*halvenmoor-bible-passage:(start|end)\s*-->/gi;
const OLDER_BOX =
  /<h2\b(?:(?!<\/?h2).)*<\/h2>\s*(?=<div\b[^<>]*border-left:\s*4px solid (?:#4f46e5|#10b981|rgb\(79, 70, 229\)|rgb\(16, 185, 129\)))/gis;

/** From the last start before an end: where an end is lost, the preacher's text after it is no passage. */
export function markedPassages(content: string): Span[] {
  const markers = [...content.matchAll(MARKER)];
  return markers.flatMap((marker, at) => {
    const next = markers[at + 1];
    const isPair = marker[1]?.toLowerCase() === 'start' && next?.[1]?.toLowerCase() === 'end';
    return isPair ? { start: marker.index, end: next.index + next[0].length } : [];
  });
}

function olderPassages(content: string): Span[] {
  return [...content.matchAll(OLDER_BOX)].flatMap(({ 0: heading, index: start }) => {
    const from = start + heading.length;
    let depth = 0;
    for (const tag of content.slice(from).matchAll(/<(\/?)div\b[^<>]*>/gi)) {
      depth += tag[1] ? -1 : 1;
      if (depth === 0) return { start, end: from + tag.index + tag[0].length };
    }
    return [];
  });
}

/** The boxes that hold a passage by their markup: those that the app writes today, and those of its first releases. */
export function passageBoxes(content: string): Span[] {
  const marked = markedPassages(content);
  const isInside = (box: Span) => marked.some(({ start, end }) => box.start < end && start < box.end);
  return [...marked, ...olderPassages(content).filter((box) => !isInside(box))].sort((a, b) => a.start - b.start);
}

/** Takes these stretches out, and leaves all others letter for letter. */
export const cutOut = (content: string, spans: readonly Span[]): string =>
  spans.reduceRight((rest, { start, end }) => rest.slice(0, start) + rest.slice(end), content);

export const withoutPassageBoxes = (content: string): string => cutOut(content, passageBoxes(content));

export const isReferenceLine = (line: string): boolean =>
  line.length <= 120 &&
  !/\d\s*[가-힣]{6}/.test(line) &&
  (/^[가-힣A-Za-z ]+ \d+:\d+(?:-\d+)?$/.test(line) || (line.length <= 40 && parseSingleReference(line) !== null));

const passagesIn = (line: string) => line.split(/;|,(?=\s*\p{L})/u).map((passage) => passage.trim());
/** Also "마태복음 5:1-2; 누가복음 6:20". */
export const namesPassages = (line: string): boolean => passagesIn(line).every(isReferenceLine);

/** A stored passage text may begin with its reference, after "[본문]" or "본문:" or alone. */
export function splitBibleText(text: string, knownReference?: string): { reference: string; verses: string } {
  const [line = ''] = text.trim().split('\n', 1);
  const named = line.replace(/^(?:\[본문\]|본문:)\s*/, '').trim();
  const isNamed = line === knownReference || isReferenceLine(named);
  return {
    reference: isNamed ? named : '',
    verses: text
      .trim()
      .slice(isNamed ? line.length : 0)
      .trim(),
  };
}

/** What is known of a sermon's passage, against which its lines are held. */
export function knownPassage(sermon: Fields, lines: readonly string[] = []) {
  const text = textOf(sermon.bible_text);
  // Each as "16 하나님이 …", and with its chapter, as a passage over several has it.
  const verses = new Set(parseVerseLines(text).map(({ verseNum, text }) => `${verseNum} ${collapseSpaces(text)}`));
  for (const verse of listOf(sermon.bible_verses).filter(isPlainObject)) {
    const [label = '', number = ''] = /\d+:(\d+)(?=\s*$)/.exec(textOf(verse.ref)) ?? [];
    for (const name of [label, number]) verses.add(`${name} ${collapseSpaces(textOf(verse.text))}`);
  }
  const storedLines = new Set([text, ...text.split('\n')].map(collapseSpaces).filter(Boolean));

  const named = [sermonReferenceOf(sermon), ...lines.slice(0, 4)].find(namesPassages) ?? '';
  const references = passagesIn(named).flatMap((passage) => parseSingleReference(passage) ?? []);
  const ranges = references.flatMap(({ startVerse, endVerse, endChapter, verseRanges }) => {
    // A whole chapter, or several.
    if (!startVerse || endChapter) return { startVerse, endVerse: MOST_VERSES };
    return verseRanges ?? { startVerse, endVerse };
  });
  return {
    /** The numbers from a first verse on, as far as they are named, the longest first: two passages may begin alike. */
    rangesFrom: (first: number) =>
      ranges.filter((range) => range.startVerse === first).sort((a, b) => b.endVerse - a.endVerse),
    /** Its numbers begin anew with each chapter. */
    isOverChapters: references.some(({ endChapter }) => endChapter !== undefined),
    /** "16 하나님이 …" and "16하나님이 …" as they stand there, or a line without a number, such as a psalm's title. */
    hasLine(line: string): boolean {
      const [, number = '', words = ''] = /^\(?0*((?:\d{1,3}:)?\d{1,3})\)?\.?\s*(\S.*)$/s.exec(line) ?? [];
      return (
        storedLines.has(collapseSpaces(line)) || (words !== '' && verses.has(`${number} ${collapseSpaces(words)}`))
      );
    },
  };
}

/** Of a line that could be a verse. "3. 믿음" is the third of a list. */
const numberOf = ({ kind, text }: ManuscriptBlock): number | undefined =>
  kind === 'paragraph' ? readNumberedLine(text)?.verseNum : undefined;

/**
 * "2 주 전에 …" is a sentence. Numbers alone make verses only where they count through the passage from its start, or
 * where a passage of one verse is named right above.
 */
function markVerses(blocks: readonly ManuscriptBlock[], sermon: Fields): void {
  const passage = knownPassage(
    sermon,
    blocks.map(({ text }) => text),
  );
  const hasMarkedVerses = blocks.some(({ kind }) => kind === 'verse');
  for (const [at, block] of blocks.entries()) {
    if (block.kind !== 'section' && passage.hasLine(block.text)) block.kind = 'verse';
    const first = numberOf(block);
    const ranges = first && !hasMarkedVerses ? passage.rangesFrom(first) : [];
    const [longest] = ranges;
    if (!first || !longest) continue;
    let [end, last] = [at + 1, first];
    for (; last < longest.endVerse; end++) {
      const below = blocks[end];
      const next = below && numberOf(below);
      if (next !== last + 1 && !(next === 1 && passage.isOverChapters)) break;
      last = next;
    }
    // The title may stand between the two.
    const isBelowTitle = sectionOpenedBy(blocks[at - 2]?.text ?? '') === '제목';
    const isOnlyVerse =
      ranges.at(-1)?.endVerse === first &&
      (blocks[at - 1]?.kind === 'verse' || namesPassages(blocks[at - (isBelowTitle ? 3 : 1)]?.text ?? ''));
    if (end > at + 1 || isOnlyVerse) for (const verse of blocks.slice(at, end)) verse.kind = 'verse';
  }
}

const LEVELS = { section: 1, point: 2, numberedPoint: 2, subheading: 3 } as const;

const ON_VERSE = new RegExp(`^${VERSE_NUMBER}`);

/** By its own markup, or as a line of its own. */
function kindOf({ text, tag }: Leaf): Pick<ManuscriptBlock, 'kind' | 'level'> {
  if (tag.includes(VERSE_LINE_CLASS)) return { kind: 'verse' };
  if (tag.includes(HYMN_ROW)) return { kind: 'hymn' };
  if (sectionOpenedBy(text)) return { kind: 'section' };
  if (isIllustrationMarker(text)) return { kind: 'illustration' };
  const told = text.length <= LONGEST_HEADING && !ON_VERSE.test(text) ? headingKindOf(text) : undefined;
  if (told === 'item' || /^<li\b/i.test(tag)) return { kind: 'item' };
  if (told) return { kind: 'heading', level: LEVELS[told] };
  const size = Number(/^<h([1-6])/i.exec(tag)?.[1]);
  return size ? { kind: 'heading', level: size < 3 ? 1 : size === 3 ? 2 : 3 } : { kind: 'paragraph' };
}

const countWhile = (
  blocks: readonly ManuscriptBlock[],
  holds: (block: ManuscriptBlock, at: number, all: readonly ManuscriptBlock[]) => boolean,
) => {
  const end = blocks.findIndex((...block) => !holds(...block));
  return end < 0 ? blocks.length : end;
};

/** A song may be named by its title alone, right below the tag or below its number. Above a passage it is the sermon's. */
const isHymn = ({ kind, text }: ManuscriptBlock, at: number, blocks: readonly ManuscriptBlock[]) =>
  kind === 'hymn' ||
  isHymnLine(text) ||
  ((at === 0 || isHymnNumber(blocks[at - 1]?.text ?? '')) &&
    kind === 'paragraph' &&
    !isReferenceLine(blocks[at + 1]?.text ?? '') &&
    text.length <= LONGEST_SONG_TITLE &&
    !endsSentence(text));

/** A Korean hymn is written without full stops. */
const isSung = ({ kind, text }: ManuscriptBlock) =>
  kind === 'hymn' ||
  ((kind === 'paragraph' || kind === 'item') &&
    text.length <= LONGEST_HEADING &&
    !/[다까요][.?!]["'”’」』]?$/.test(text));

/** "In Jesus' name.", "예수님의 이름으로 기도합니다.": many stop there. */
const PRAYED_IN_NAME = /(?:이름[^.!?]*기도[^.!?]*|\bin [^.,!?]*\bname(?: we pray)?)\P{L}*$/iu;

/**
 * How many of the blocks are the opening prayer, where the sermon below has no tag of its own: up to its amen, else up to
 * the next heading, else one paragraph. An amen in the very last line is the sermon's.
 */
function countPrayer(blocks: readonly ManuscriptBlock[], storedPrayer: string): number {
  const heading = blocks.findIndex(({ kind }) => kind === 'heading');
  const prayer = blocks.slice(0, heading < 0 ? undefined : heading);
  const amen = prayer.findIndex(({ text }, at) => {
    const next = blocks[at + 1];
    if (storedPrayer.endsWith(collapseSpaces(text))) return true;
    return next && (endsInAmen(text) || (PRAYED_IN_NAME.test(text) && !endsInAmen(next.text)));
  });
  if (amen >= 0 || heading >= 0) return amen < 0 ? heading : amen + 1;
  // In plain text a line may go on in the next one.
  return blocks.findIndex(({ text, end }, at) => endsSentence(text) || blocks[at + 1]?.start !== end + 1) + 1;
}

/** How many of the blocks below a tag belong to it. */
function countBelow(
  tag: SectionName,
  blocks: readonly ManuscriptBlock[],
  next?: SectionName,
  storedPrayer = '',
): number {
  if (tag === '찬송가') return countWhile(blocks, isHymn);
  return tag === '시작기도' && next !== '설교전문' ? countPrayer(blocks, storedPrayer) : blocks.length;
}

/** A date, the church or "[찬송가] 305장" may stand above the first tag. */
function isSermonBegun(above: readonly ManuscriptBlock[]): boolean {
  const lines = above.filter(({ section }) => section === '설교전문');
  return lines.length > MOST_LINES_ABOVE || lines.some(({ text }) => endsSentence(text));
}

/** The passage with its reference and the title. `tag` is absent at the start of a manuscript. */
function placeHead(tag: '본문' | '제목' | undefined, blocks: readonly ManuscriptBlock[], next?: SectionName): void {
  const isClosed = next === '제목' || next === '시작기도' || next === '설교전문';
  const [first] = blocks;
  // The stored text may begin with the passage's name, which makes no verse of it here.
  const isVerseText = first?.kind === 'verse' && !readTypedReference(first.text);
  const isNamed = tag && first && !isVerseText && (tag === '제목' || isClosed || namesPassages(first.text));
  if (isNamed) Object.assign(first, { section: tag, kind: tag === '제목' ? 'title' : 'reference' });
  const below = blocks.slice(isNamed ? 1 : 0);
  const isVerse = ({ kind }: ManuscriptBlock) => kind === 'verse';
  // Between the verses of a passage that a tag ends, notes may stand.
  const isPassage = isClosed && (tag !== undefined || first?.kind === 'verse');
  // Each of several passages may have its name above it.
  const isOfPassage = (block: ManuscriptBlock, at: number) =>
    isVerse(block) || (below[at + 1]?.kind === 'verse' && isReferenceLine(block.text));
  const count = isPassage ? below.findLastIndex(isVerse) + 1 : countWhile(below, isOfPassage);
  for (const block of below.slice(0, count)) block.section = '본문';
}

/** The blocks of a sermon's `content`, HTML or text. Its other fields only help to know the passage and the prayer. */
export function manuscriptBlocks(sermon: Fields): ManuscriptBlock[] {
  const content = textOf(sermon.content);
  if (hasMarkup(content)) return placed(leavesOfHtml(content), passageBoxes(content), sermon);
  // An earlier editor gave a single line without any tag, but with entities.
  const leaves = leavesOfText(content).map((leaf) => ({ ...leaf, text: decodeBasicEntities(leaf.text) }));
  return placed(leaves, [], sermon);
}

/** For a text whose markup is off already: every "<" in it is a word of the preacher's. */
export const blocksOfText = (text: string, sermon: Fields = {}): ManuscriptBlock[] =>
  placed(leavesOfText(text), [], sermon);

/** With the empty lines that the manuscript has. */
export const blocksAsText = (blocks: readonly ManuscriptBlock[]): string =>
  blocks.map(({ text, isApart }, at) => (at ? (isApart ? '\n\n' : '\n') : '') + text).join('');

function placed(leaves: readonly Leaf[], boxes: readonly Span[], sermon: Fields): ManuscriptBlock[] {
  const blocks = leaves.map((leaf): ManuscriptBlock => {
    const { text, isApart, start, end } = leaf;
    const isBoxed = boxes.some((box) => box.start <= start && end <= box.end);
    const { kind, level } = kindOf(leaf);
    return {
      kind,
      section: isBoxed ? '본문' : kind === 'hymn' ? '찬송가' : '설교전문',
      text,
      level,
      isApart,
      start,
      end,
    };
  });

  const free = blocks.filter(({ section }) => section !== '본문');
  markVerses(free, sermon);
  const tags = free.flatMap((block, at) => (block.kind === 'section' ? { at, name: sectionOpenedBy(block.text) } : []));
  const storedPrayer = collapseSpaces(textOf(sermon.opening_prayer));
  for (const [index, { at, name }] of [{ at: -1, name: undefined }, ...tags].entries()) {
    const next = tags[index];
    const below = free.slice(at + 1, next?.at);
    if (name) Object.assign(free[at] ?? {}, { section: name });
    if (!name || name === '본문' || name === '제목') {
      // Once the sermon has begun, such a tag is a heading of its own.
      const hasBegun = isSermonBegun(free.slice(0, Math.max(0, at)));
      if (hasBegun) Object.assign(free[at] ?? {}, { section: '설교전문', kind: 'heading', level: 1 });
      else placeHead(name, below, next?.name);
    } else {
      for (const block of below.slice(0, countBelow(name, below, next?.name, storedPrayer)))
        Object.assign(block, { section: name, ...(name === '찬송가' && { kind: 'hymn' }) });
      // Right after the closing prayer the sermon is over: what follows the name of a hymn there are its words.
      if (name === '찬송가' && tags[index - 2]?.name === '마침기도' && below.every(isSung))
        for (const block of below) block.section = name;
    }
  }
  // Only now: verses and songs may stand in a list too.
  for (const [at, block] of blocks.entries()) if (leaves[at]?.isItem && block.kind === 'paragraph') block.kind = 'item';
  return blocks;
}
