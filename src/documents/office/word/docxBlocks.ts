// The looks of a Word file that a manuscript can have too: headings, quotes, lists, tables, bold and the like.
import { escapeHtml } from '../../../platform';
import { readXmlAttribute, tagsNamed } from '../markup';
import { normalizeExactText } from '../pages';

/** They stand in the text for what is none, and are no characters of any language. */
const LOOK = '\uFDD0';
const LOOK_END = '\uFDD1';
export const RUN = '\uFDD2';
export const CELL = '\uFDD3';
const TAB = '\uFDD4';
export const BREAK = '\uFDD5';
/** Two line breaks may be the end of a row and an empty paragraph, or of a paragraph in its cell. */
export const ROW_END = '\uFDD6';
export const PARAGRAPH = '\uFDD7';
/** Stands for the empty paragraphs above a block. */
const EMPTY = '<p></p>';

/** Stands before the text of a paragraph. A list's item has its number or bullet, and how deep it lies. */
export const paragraphLook = (tag: string, depth: number, mark: string): string =>
  `${LOOK}${tag} ${depth} ${mark}${LOOK_END}`;
/** Stands before words in these tags. */
export const wordsLook = (tags: readonly string[]): string => `${LOOK}${tags.join(' ')}${LOOK_END}`;

/** What the reader of the text writes at the start of these elements when the looks are wanted. */
export const LOOK_SIGNS: readonly [string, string][] = [
  ['w:p', PARAGRAPH],
  ['w:r', RUN],
  // With a blank: its first word begins a line, and isn't part of the word before.
  ['w:tc', `${CELL} `],
  ['w:tab', TAB],
  ['w:br', BREAK],
  ['w:cr', BREAK],
];

const settingIn = (properties: string, name: string) =>
  readXmlAttribute(tagsNamed(properties, name)[0] ?? '', 'w:val') ?? '';

const STYLE_TAGS = [
  [/^title$/i, () => 'h1'],
  [/^heading ([1-6])$/i, (level: string) => `h${level}`],
  [/^(?:intense )?quote$/i, () => 'blockquote'],
] as const;

/** The HTML tag of each paragraph style, also of one that is based on another. The names are English in every language. */
function tagsOfStyles(stylesXml: string): (id: string) => string {
  const styles = new Map(
    [...stylesXml.matchAll(/(<w:style\s[^<>]*>)(.*?)<\/w:style>/gs)].map(([, tag = '', inner = '']) => [
      readXmlAttribute(tag, 'w:styleId') ?? '',
      { name: settingIn(inner, 'name'), base: settingIn(inner, 'basedon') },
    ]),
  );
  return (id) => {
    const seen = new Set<string>();
    for (let at = id; !seen.has(at); at = styles.get(at)?.base ?? '') {
      seen.add(at);
      const { name = '' } = styles.get(at) ?? {};
      for (const [pattern, tagOf] of STYLE_TAGS) {
        const found = pattern.exec(name);
        if (found) return tagOf(found[1] ?? '');
      }
    }
    return 'p';
  };
}

const RUN_TAGS = { b: 'strong', i: 'em', u: 'u', strike: 's' } as const;

/** What stands before the text of a paragraph or a run, from the element with its properties. */
export function docxLookOf(stylesXml: string, markOf: (properties: string) => string) {
  const tagOf = tagsOfStyles(stylesXml);
  return (properties: string, element: string): string => {
    if (element === 'w:ppr') {
      const depth = Number(settingIn(properties, 'ilvl')) || 0;
      return paragraphLook(tagOf(settingIn(properties, 'pstyle')), depth, markOf(properties));
    }
    const isOn = (name: string) => {
      const [tag] = tagsNamed(properties, name);
      return tag !== undefined && !/^(?:0|false|off|none)$/.test(readXmlAttribute(tag, 'w:val') ?? '');
    };
    const tags = Object.entries(RUN_TAGS).flatMap(([name, tag]) => (isOn(name) ? tag : []));
    const raised = /^su[bp]/.exec(settingIn(properties, 'vertalign'))?.[0];
    return wordsLook([...tags, ...(raised ? [raised] : [])]);
  };
}

interface Paragraph {
  tag: string;
  html: string;
  /** In a list: how deep it lies, and its number or bullet. */
  depth: number;
  mark: string;
}

const PARAGRAPH_LOOK = new RegExp(`^${LOOK}(\\w+) (\\d+) ([^${LOOK_END}]*)${LOOK_END} ?`);
const RUN_LOOK = new RegExp(`^${LOOK}([^${LOOK_END}]*)${LOOK_END}`);
const ANY_LOOK = new RegExp(`${LOOK}[^${LOOK_END}]*${LOOK_END}`, 'g');

function runsHtml(text: string, isHeading: boolean): string {
  const runs: { look: string; words: string }[] = [];
  for (const run of text.split(RUN)) {
    const look = isHeading ? '' : (RUN_LOOK.exec(run)?.[1] ?? '');
    const words = run.replace(ANY_LOOK, '').replaceAll(TAB, '\t').replaceAll(BREAK, '\n').replaceAll(CELL, '');
    const last = runs.at(-1);
    if (last && (last.look === look || !words.trim())) last.words += words;
    else if (last || words.trim()) runs.push({ look, words: last ? words : words.trimStart() });
  }
  const last = runs.at(-1);
  if (last) last.words = last.words.trimEnd();
  return runs
    .map(({ look, words }) =>
      look
        .split(' ')
        .filter(Boolean)
        .reduceRight((html, tag) => `<${tag}>${html}</${tag}>`, escapeHtml(words).replaceAll('\n', '<br>')),
    )
    .join('');
}

function readParagraph(text: string): Paragraph | undefined {
  const [look = '', tag = 'p', depth, mark = ''] = PARAGRAPH_LOOK.exec(text) ?? [];
  const html = runsHtml(text.slice(look.length), /^h\d/.test(tag));
  if (!html) return undefined;
  const isItem = tag === 'p' && /^(?:\d+[.)]|[^\p{L}\p{N}])$/u.test(mark);
  // "가." and "제1장" have no list in HTML.
  return isItem
    ? { tag: 'li', html, depth: Number(depth), mark }
    : { tag, html: (mark && `${escapeHtml(mark)} `) + html, depth: 0, mark: '' };
}

/** Each list in the item below which it stands. */
function listHtml(items: readonly Paragraph[]): string {
  const open: { tag: string; depth: number; next: number }[] = [];
  let html = '';
  const close = () => {
    html += `</li></${open.pop()?.tag}>`;
  };
  for (const { depth, mark, html: words } of items) {
    while ((open.at(-1)?.depth ?? 0) > depth && open.length > 1) close();
    const number = Number.parseInt(mark, 10) || 0;
    const list = open.at(-1);
    const isBeside = list && list.depth >= depth;
    if (isBeside && list.next === number) html += '</li>';
    else {
      if (isBeside) close();
      html += number ? (number > 1 ? `<ol start="${number}">` : '<ol>') : '<ul>';
      open.push({ tag: number ? 'ol' : 'ul', depth, next: number });
    }
    html += `<li>${words}`;
    const own = open.at(-1);
    if (own && number) own.next = number + 1;
  }
  while (open.length) close();
  return html;
}

function paragraphBlocks(text: string): string[] {
  const groups: Paragraph[][] = [];
  let isApart = false;
  for (const line of text.split(/\n+/)) {
    const paragraph = readParagraph(line.replaceAll(PARAGRAPH, '').trim());
    if (!paragraph) {
      isApart ||= line.includes(PARAGRAPH);
      continue;
    }
    const last = groups.at(-1);
    if (last?.[0]?.tag === paragraph.tag && /^(?:li|blockquote)$/.test(paragraph.tag)) last.push(paragraph);
    else groups.push(...(isApart ? [[]] : []), [paragraph]);
    isApart = false;
  }
  return groups.map((group) => {
    const [first] = group;
    if (!first) return EMPTY;
    const { tag, html } = first;
    if (tag === 'li') return listHtml(group);
    return `<${tag}>${tag === 'blockquote' ? group.map((each) => `<p>${each.html}</p>`).join('') : html}</${tag}>`;
  });
}

/** The row around a table in a cell ends right below it. */
const TABLES = new RegExp(`((?:${CELL}[^${ROW_END}]*(?:(?:${ROW_END}[ \\t]*(?:\\n[ \\t]*)?)+|$))+)`);

function tableHtml(text: string): string {
  const rows = text.split(ROW_END).filter((row) => row.includes(CELL));
  const cellHtml = (cell: string) => `<td>${paragraphBlocks(cell).join('').replaceAll(EMPTY, '')}</td>`;
  const rowHtml = (row: string) => `<tr>${row.split(CELL).slice(1).map(cellHtml).join('')}</tr>`;
  return `<table><tbody>${rows.map(rowHtml).join('')}</tbody></table>`;
}

const blocksWithLooks = (text: string): string[] =>
  text
    .split(TABLES)
    .flatMap((piece, at) => (at % 2 ? tableHtml(piece) : paragraphBlocks(piece.replaceAll(ROW_END, ''))));

export interface LaidOutBlocks {
  /** The HTML of each paragraph, list and table. */
  blocks: string[];
  /** The places of the blocks, but for tables, that stand below an empty paragraph. */
  apart?: number[];
}

/** The blocks of texts that were read with their looks. */
export function layOut(...texts: string[]): LaidOutBlocks {
  const written = texts.flatMap((text) => blocksWithLooks(normalizeExactText(text)));
  const apart = written.flatMap((block, at) => (block === EMPTY ? at : [])).map((at, before) => at - before);
  return { blocks: written.filter((block) => block !== EMPTY), ...(apart.length ? { apart } : {}) };
}
