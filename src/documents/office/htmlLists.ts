import { formatListNumber } from './listNumbers';
import { readXmlAttribute, type Tag } from './markup';

const BULLETS = new Set(['disc', 'circle', 'square']);
/** What pages call the formats of numbers that word processors have too. */
const FORMATS: Readonly<Record<string, string>> = {
  1: 'decimal',
  a: 'lowerLetter',
  A: 'upperLetter',
  i: 'lowerRoman',
  I: 'upperRoman',
  decimal: 'decimal',
  'decimal-leading-zero': 'decimalZero',
  'lower-alpha': 'lowerLetter',
  'lower-latin': 'lowerLetter',
  'lower-roman': 'lowerRoman',
  'upper-alpha': 'upperLetter',
  'upper-latin': 'upperLetter',
  'upper-roman': 'upperRoman',
  hangul: 'ganada',
  'hangul-consonant': 'chosung',
  'korean-hangul-formal': 'koreanDigital',
  'cjk-ideographic': 'ideographDigital',
  'circled-decimal': 'decimalEnclosedCircle',
};

/** Some programs count by themselves, in the content before an item. */
const STYLE = /list-style(?:-type)?\s*:\s*([^;}]+)|counter\([^,()]+,([^()]+)\)/i;
const styleIn = (css: string): string | undefined =>
  STYLE.exec(css)
    ?.slice(1)
    .find(Boolean)
    ?.toLowerCase()
    .split(/\s+/)
    .find((word) => word in FORMATS || BULLETS.has(word) || word === 'none');

/** By class, or by tags within each other: "ol ol". */
function stylesInSheet(css: string): Map<string, string> {
  const styles = new Map<string, string>();
  for (const rule of css.split('}')) {
    const [rules = '', selectors = ''] = rule.split('{').reverse();
    const style = styleIn(rules);
    // Pages that draw the marks themselves take the browser's away.
    if (style && style !== 'none')
      for (const selector of selectors.toLowerCase().split(',')) {
        const name =
          /\.([\w-]+)(?:\s*>\s*li::?before)?\s*$/.exec(selector)?.[1] ?? selector.trim().replace(/\s*>\s*|\s+/g, ' ');
        styles.set(name, style);
      }
  }
  return styles;
}

/** The style sheets in a page itself. */
export const sheetsIn = (html: string): string =>
  html
    .split(/<\/style/i)
    .slice(0, -1)
    .map((part) => {
      const sheet = part.slice(part.toLowerCase().lastIndexOf('<style'));
      return sheet.slice(sheet.indexOf('>') + 1);
    })
    .join('\n');

interface OpenList {
  name: string;
  style: string;
  next: number;
  step: number;
}

/** Gives each item of a page's lists the mark that its readers see before it. */
export class HtmlLists {
  private readonly open: OpenList[] = [];
  private readonly styles: Map<string, string>;

  constructor(css: string) {
    this.styles = stylesInSheet(css);
  }

  /** How many lists lie around the one that is being read. */
  get depth(): number {
    return Math.max(0, this.open.length - 1);
  }

  private styleOf(name: string, source: string): string {
    const classes = (readXmlAttribute(source, 'class') ?? '').toLowerCase().split(/\s+/);
    const depth = this.open.filter((list) => list.name === name).length + 1;
    const byTags = Array.from({ length: depth }, (_, at) =>
      Array(depth - at)
        .fill(name)
        .join(' '),
    );
    return (
      styleIn(readXmlAttribute(source, 'style') ?? '') ??
      readXmlAttribute(source, 'type') ??
      [...classes, ...byTags].map((key) => this.styles.get(key)).find(Boolean) ??
      (name === 'ol' ? 'decimal' : 'disc')
    );
  }

  /** The mark of an item that begins; otherwise empty. */
  markAt({ name, kind, source }: Tag): string {
    if (name === 'ol' || name === 'ul') {
      if (kind === 'close') this.open.pop();
      else if (kind === 'open') {
        const start = Number.parseInt(readXmlAttribute(source, 'start') ?? '', 10);
        const step = /\sreversed[\s=>]/i.test(source) && start ? -1 : 1;
        this.open.push({ name, style: this.styleOf(name, source), next: Number.isNaN(start) ? 1 : start, step });
      }
      return '';
    }
    const list = this.open.at(-1);
    if (name !== 'li' || kind !== 'open' || !list) return '';
    const number = Number.parseInt(readXmlAttribute(source, 'value') ?? '', 10) || list.next;
    list.next = number + list.step;
    const style = styleIn(readXmlAttribute(source, 'style') ?? '') ?? list.style;
    if (style === 'none') return '';
    const format = FORMATS[style];
    return format ? `${formatListNumber(number, format)}.` : '•';
  }
}
