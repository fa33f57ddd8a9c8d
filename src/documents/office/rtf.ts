import type { AsideKind, ReaderOptions } from './asides';
import { decodeBytes, hasMark, UTF8_MARK } from './bytes';
import { officeError } from './officeErrors';
import { asPartOfDamaged, tidyExtractedText, withNotes } from './pages';

const WITHOUT_TEXT = new Set(
  `colortbl stylesheet info pict object themedata colorschememapping latentstyles datastore xmlnstbl listtable
  listoverridetable rsidtbl generator fldinst shprslt`.split(/\s+/),
);
const MARGIN = /^(?:header|footer)[lrf]?$/;

/** A font's character set, and the code page that it stands for. */
const CODE_PAGES: Readonly<Record<number, number>> = {
  0: 1252,
  128: 932,
  129: 949,
  134: 936,
  136: 950,
  161: 1253,
  162: 1254,
  163: 1258,
  177: 1255,
  178: 1256,
  186: 1257,
  204: 1251,
  222: 874,
  238: 1250,
};
const ENCODINGS: Readonly<Record<number, string>> = { 932: 'shift_jis', 936: 'gbk', 949: 'euc-kr', 950: 'big5' };

const WORD_TEXTS = new Map(
  Object.entries({
    emdash: '—',
    endash: '–',
    bullet: '•',
    lquote: '‘',
    rquote: '’',
    ldblquote: '“',
    rdblquote: '”',
    emspace: ' ',
    enspace: ' ',
    tab: '\t',
    cell: '\t',
    line: '\n',
    row: '\n',
    par: '\n\n',
    sect: '\n\n',
    page: '\n\n',
  }),
);
const SYMBOL_BYTES: Readonly<Record<string, string>> = { '\\': '\\', '{': '{', '}': '}', '~': ' ', _: '-' };

/** Drawings, today's and those of Word 95. What `shprslt` repeats of one for old readers stays out. */
const DRAWINGS = new Set(['shpinst', 'do']);
const TEXT_BOXES = new Set(['shptxt', 'dptxbxtext']);

interface Group {
  /** Where its text goes: the body, a footnote, or nowhere. */
  story: string[] | null;
  /** Inside a drawing: where the text around it goes, and so that of its text boxes. */
  around?: string[] | null;
  isTextBox?: boolean;
  inFontTable: boolean;
  isListMark?: boolean;
  /** Under tracked changes. */
  isDeleted?: boolean;
  font: number;
  /** How many characters follow a Unicode escape for readers that don't know it. */
  fallbacks: number;
}

class RtfReader {
  readonly body: string[] = [];
  readonly notes: string[][] = [];
  readonly asides = new Map<string[], AsideKind>();
  private group: Group = { story: this.body, inFontTable: false, font: 0, fallbacks: 1 };
  private readonly outer: Group[] = [];
  private readonly fontPages = new Map<number, number | undefined>();
  private codePage = 1252;
  private atStart = false;
  private fallbacksLeft = 0;
  /** One character may take several bytes, so they are decoded together. */
  private pending: number[] = [];

  /** Some files go on behind their last brace, with an old end-of-file mark for one. */
  get isClosed(): boolean {
    return !this.outer.length;
  }

  flush(): void {
    if (!this.pending.length) return;
    const page = this.fontPages.get(this.group.font) ?? this.codePage;
    this.group.story?.push(decodeBytes(Uint8Array.from(this.pending), ENCODINGS[page] ?? `windows-${page}`));
    this.pending = [];
  }

  private emit(text: string): void {
    this.flush();
    if (!this.group.isDeleted) this.group.story?.push(text);
  }

  byte(value: number): void {
    this.atStart = false;
    if (this.fallbacksLeft > 0) this.fallbacksLeft--;
    else if (this.group.story && !this.group.isDeleted) this.pending.push(value);
  }

  brace(opens: boolean): void {
    this.flush();
    this.fallbacksLeft = 0;
    this.atStart = opens;
    if (opens) {
      this.outer.push({ ...this.group });
      this.group.isTextBox = false;
    } else {
      if (this.group.isTextBox) this.group.story?.push('\n\n');
      this.group = this.outer.pop() ?? this.group;
    }
  }

  symbol(symbol: string): void {
    const { atStart } = this;
    this.atStart = false;
    const stands = SYMBOL_BYTES[symbol];
    if (stands) this.byte(stands.charCodeAt(0));
    else if (symbol === '\r' || symbol === '\n') this.emit('\n\n');
    // Inside a group it means nothing, and the text behind it counts.
    else if (symbol === '*' && atStart) {
      this.flush();
      this.group.story = null;
    }
  }

  word(word: string, value: number | undefined): void {
    const { group, atStart } = this;
    this.atStart = false;
    if (word !== 'u') this.fallbacksLeft = 0;
    if (atStart && word === 'fonttbl') group.inFontTable = true;
    if (word === 'listtext' || word === 'pntext') group.isListMark = true;
    if (atStart && (group.inFontTable || WITHOUT_TEXT.has(word))) group.story = null;
    const around = this.outer.at(-1)?.story;
    const aside = word === 'annotation' ? 'comments' : atStart && MARGIN.test(word) ? 'margins' : undefined;
    if (around && aside) {
      this.flush();
      group.story = [];
      this.asides.set(group.story, aside);
      // With a star before it too, unless it lies in something that gives no text.
    } else if (word === 'footnote' && around && !this.asides.has(around)) {
      this.flush();
      group.story = [];
      this.notes.push(group.story);
    } else if (DRAWINGS.has(word)) group.around = around ?? group.around;
    else if (TEXT_BOXES.has(word) && group.around) {
      group.story = group.around;
      group.isTextBox = true;
      this.emit('\n');
    } else if (word === 'deleted' || word === 'plain') group.isDeleted = word === 'deleted' && value !== 0;
    else if (word === 'uc') group.fallbacks = value ?? 1;
    else if (WORD_TEXTS.has(word)) this.emit(WORD_TEXTS.get(word) ?? '');
    else if (value !== undefined) this.setting(word, value);
  }

  private setting(word: string, value: number): void {
    const { group } = this;
    if (word === 'f' || word === 'ansicpg') this.flush();
    if (word === 'f') group.font = value;
    else if (word === 'ansicpg') this.codePage = value;
    else if (word === 'fcharset' && group.inFontTable) this.fontPages.set(group.font, CODE_PAGES[value]);
    else if (word === 'cpg' && group.inFontTable) this.fontPages.set(group.font, value);
    else if (word === 'u') {
      const sign = String.fromCharCode(value);
      // A bullet out of a symbol font, which no other font has.
      this.emit(group.isListMark && /\p{Co}/u.test(sign) ? '•' : sign);
      this.fallbacksLeft = group.fallbacks;
    }
  }
}

function startOfRtf(bytes: Uint8Array): number {
  let at = 0;
  while (!hasMark(bytes, '{\\rtf', at)) {
    if (hasMark(bytes, UTF8_MARK, at)) at += UTF8_MARK.length;
    else if ([9, 10, 13, 32].includes(bytes[at] ?? 0)) at++;
    else throw officeError('not-rtf');
  }
  return at;
}

/** Some programs fill up the last block of a file. */
const LONGEST_END = 4096;

export function extractRtfText(bytes: Uint8Array, { onAside }: ReaderOptions = {}): string {
  // One character for each byte; only the markup is read from it.
  const rtf = decodeBytes(bytes, 'windows-1252');
  const control = /\\(?:([a-z]+)(?:(-?\d+)|-)?[ \r\n]?|'([\da-f]{2})|(.|$))/isy;
  const reader = new RtfReader();
  for (let at = startOfRtf(bytes); at < rtf.length; ) {
    const character = rtf[at];
    if (character !== '\\') {
      if (character === '{' || character === '}') reader.brace(character === '{');
      else if (character === '\t' || (character ?? '') >= ' ') reader.byte(bytes[at] ?? 0);
      at++;
      continue;
    }
    control.lastIndex = at;
    const [whole = character, word, digits, hex, symbol = ''] = control.exec(rtf) ?? [];
    at += whole.length;
    if (word === 'bin') at += Math.max(0, Number(digits ?? 0));
    else if (word) reader.word(word, digits ? Number(digits) : undefined);
    else if (hex) reader.byte(Number.parseInt(hex, 16));
    else reader.symbol(symbol);
  }
  reader.flush();
  const textOf = (story: string[]) => tidyExtractedText(story.join(''));
  for (const [aside, kind] of reader.asides) onAside?.(kind, textOf(aside));
  const text = withNotes(textOf(reader.body), reader.notes.map(textOf).filter(Boolean), '\n\n');
  const isWhole = reader.isClosed || /\}[\s\0]*$/.test(rtf.slice(-LONGEST_END));
  return isWhole || !text ? text : asPartOfDamaged(text);
}
