// The looks of a web page that a manuscript can have too, in the same form as those of a Word file. Every tag is written
// anew, so nothing else of the page comes along.
import { BLOCK, hiddenIn } from './html';
import { HtmlLists, sheetsIn } from './htmlLists';
import { decodeEntities, readXmlAttribute, scanMarkup, type Tag } from './markup';
import {
  BREAK,
  CELL,
  type LaidOutBlocks,
  layOut,
  PARAGRAPH,
  paragraphLook,
  ROW_END,
  RUN,
  wordsLook,
} from './word/docxBlocks';

const LOOKS = ['strong', 'em', 'u', 's', 'sup', 'sub'];
const OTHER_NAMES: Readonly<Partial<Record<string, string>>> = { b: 'strong', i: 'em', strike: 's' };

/** The looks of the words at one place of a page. */
class OpenLooks {
  private readonly open = new Map<string, string[]>();
  private readonly counts = new Map<string, number>();
  private readonly rules: ReadonlyMap<string, string>;

  constructor(css: string) {
    const rules = css.matchAll(/\.([\w-]+)\s*\{([^{}]*)/g);
    this.rules = new Map(Array.from(rules, ([, name = '', rule = '']) => [name, rule]));
  }

  private lookOf({ name, source }: Tag): string {
    const look = OTHER_NAMES[name] ?? name;
    if (look !== 'strong' && LOOKS.includes(look)) return look;
    const classes = (readXmlAttribute(source, 'class') ?? '').split(/\s+/);
    const css = [readXmlAttribute(source, 'style'), ...classes.map((each) => this.rules.get(each))].join(';');
    // Some programs write bold words into a <span>, and a whole text that isn't bold into a <b>.
    const [, weight = look === 'strong' ? 'bold' : ''] = /(?<![\w-])font-weight\s*:\s*(\w+)/i.exec(css) ?? [];
    return /^(?:bold|[6-9]00)/i.test(weight) ? 'strong' : '';
  }

  private count(look: string, change: number): void {
    this.counts.set(look, (this.counts.get(look) ?? 0) + change);
  }

  pass(tag: Tag): void {
    const open = this.open.get(tag.name) ?? [];
    this.open.set(tag.name, open);
    if (tag.kind === 'close') this.count(open.pop() ?? '', -1);
    else if (tag.kind === 'open') this.count(open[open.push(this.lookOf(tag)) - 1] ?? '', 1);
  }

  get now(): string {
    return wordsLook(LOOKS.filter((look) => this.counts.get(look)));
  }
}

/** Word has no tags for these styles. */
const WORD_STYLES: Readonly<Partial<Record<string, string>>> = {
  MsoTitle: 'h1',
  MsoQuote: 'blockquote',
  MsoIntenseQuote: 'blockquote',
};
/** Word writes the number or the bullet of an item as words, and this gap behind them. */
const GAP_BEHIND_MARK = /^<span\s+style=["']font:\s*7\.0pt "Times New Roman"/i;
const LONGEST_MARK = 8;

const EMPTY_LINE = `\n\n${PARAGRAPH}`;

interface Table {
  /** Where the signs of its rows and cells stand. */
  signs: number[];
  cells: number;
  isInRow: boolean;
  isFrame: boolean;
}

export function readHtmlBlocks(html: string): LaidOutBlocks {
  const endOfHidden = hiddenIn(html);
  const css = sheetsIn(html);
  const lists = new HtmlLists(css);
  const looks = new OpenLooks(css);
  const tables: Table[] = [];
  const pieces: string[] = [];
  let runs: { look: string; words: string }[] = [];
  let item = { mark: '', depth: 0 };
  let [heading, quotes] = ['', 0];
  /** The tag that began the line. */
  let line: Tag | undefined;
  let keepsLines = !/<[a-z]/i.test(html);

  const hasWords = () => runs.some(({ words }) => words !== BREAK && words.trim());

  function endLine(): void {
    if (hasWords()) {
      const style = WORD_STYLES[readXmlAttribute(line?.source ?? '', 'class') ?? ''];
      const tag = heading || style || (quotes && !item.mark ? 'blockquote' : 'p');
      const text = runs.map(({ look, words }) => RUN + look + words).join('');
      pieces.push(`\n\n${paragraphLook(tag, item.depth, item.mark)}${text}`);
      item = { mark: '', depth: 0 };
    }
    runs = [];
  }

  function write(words: string): void {
    const last = runs.at(-1)?.words ?? ' ';
    const isBroken = last === BREAK;
    const rest = isBroken || /\s$/.test(last) ? words.replace(/^ /, '') : words;
    if (!rest) return;
    // The break belongs to the words behind it.
    if (isBroken) runs.pop();
    runs.push({ look: looks.now, words: (isBroken ? BREAK : '') + rest });
  }

  /** Pages without paragraphs part them with breaks. */
  function breakLine(): void {
    const isInParagraph = /^(?:p|li|h[1-6])$/.test(line?.name ?? '') && runs.length > 0;
    const isBroken = runs.at(-1)?.words === BREAK;
    if (isInParagraph && !isBroken) {
      runs.push({ look: '', words: BREAK });
      return;
    }
    const isEmpty = isBroken || !hasWords();
    endLine();
    if (isEmpty) pieces.push(EMPTY_LINE);
  }

  function readMark(): void {
    const mark = runs
      .map(({ words }) => words)
      .join('')
      .trim();
    if (!mark || mark.length > LONGEST_MARK) return;
    const [, level = 1] = /\blevel(\d)/.exec(line?.source ?? '') ?? [];
    item = { mark: /^\P{N}$/u.test(mark) ? '•' : mark, depth: Number(level) - 1 };
    runs = [];
  }

  function sign(table: Table | undefined, text: string): void {
    if (table && !table.isFrame) table.signs.push(pieces.push(text) - 1);
  }

  /** Many pages are laid out in tables that are none to their readers. */
  function makeFrame(table: Table | undefined): void {
    for (const at of table?.signs ?? []) pieces[at] = '\n\n';
    if (table) Object.assign(table, { signs: [], isFrame: true });
  }

  function readTable({ name, kind }: Tag): void {
    const table = tables.at(-1);
    if (table?.isInRow && /^(?:tr|table)$/.test(name)) {
      sign(table, ROW_END);
      table.isInRow = false;
    }
    if (name === 'table' && kind === 'open') {
      makeFrame(table);
      pieces.push('\n\n');
      tables.push({ signs: [], cells: 0, isInRow: false, isFrame: false });
    } else if (name === 'table') {
      if (table && table.cells < 2) makeFrame(table);
      tables.pop();
    } else if (table && /^t[dh]$/.test(name) && kind === 'open') {
      sign(table, `${CELL} `);
      table.cells++;
      table.isInRow = true;
    }
  }

  function readBlock(tag: Tag): void {
    const { name, kind } = tag;
    if (name === 'p' && kind === 'close' && line?.name === 'p' && !hasWords()) pieces.push(EMPTY_LINE);
    endLine();
    line = kind === 'open' ? tag : undefined;
    if (/^h[1-6]$/.test(name)) {
      heading = line ? name : '';
      makeFrame(tables.at(-1));
    }
    if (name === 'blockquote') quotes = Math.max(0, quotes + (line ? 1 : -1));
    const mark = lists.markAt(tag);
    if (name === 'li') item = { mark, depth: lists.depth };
    readTable(tag);
  }

  scanMarkup(html, {
    text(text) {
      const lines = keepsLines ? text.split('\n') : [text.replace(/[ \t\r\n\f]+/g, ' ')];
      for (const [at, words] of lines.entries()) {
        if (at) breakLine();
        // A page mustn't write our own signs.
        write(decodeEntities(words).replace(/[\uFDD0-\uFDEF]/g, ''));
      }
    },
    tag(tag) {
      const { name, kind, source } = tag;
      if (name === 'pre') keepsLines = kind === 'open';
      if (name === 'br') breakLine();
      else if (BLOCK.test(name) || /^(?:hr|t[rdh])$/.test(name)) readBlock(tag);
      else looks.pass(tag);
      if (GAP_BEHIND_MARK.test(source)) readMark();
      return endOfHidden(tag);
    },
  });
  endLine();
  return layOut(pieces.join(''));
}
