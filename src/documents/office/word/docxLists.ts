import { ListCounter, type ListLevel } from '../listNumbers';
import { decodeEntities, readXmlAttribute, scanMarkup } from '../markup';

interface List {
  levels: (ListLevel | undefined)[];
  /** The style that holds the levels in place of this list. */
  styleLink?: string;
  /** The paragraph style that each level belongs to. */
  styles: Map<string, number>;
}

/** A use of a list that may change some of its levels. */
interface ListUse {
  list: string;
  starts: Map<number, number>;
  levels: (ListLevel | undefined)[];
}

interface Numbering {
  list?: string;
  level?: number;
  style?: string;
}

const valueIn = (source: string): string => decodeEntities(readXmlAttribute(source, 'w:val') ?? '');

function readNumberingPart(xml: string) {
  const lists = new Map<string, List>();
  const uses = new Map<string, ListUse>();
  let list: List = { levels: [], styles: new Map() };
  let use: ListUse | undefined;
  let at = 0;
  let level: ListLevel = { start: 1, format: 'decimal', text: '' };
  scanMarkup(xml, {
    tag({ name, kind, source }) {
      if (kind === 'close') return;
      const value = valueIn(source);
      if (name === 'w:abstractnum') {
        list = { levels: [], styles: new Map() };
        lists.set(readXmlAttribute(source, 'w:abstractNumId') ?? '', list);
      } else if (name === 'w:num') {
        use = { list: '', starts: new Map(), levels: [] };
        uses.set(readXmlAttribute(source, 'w:numId') ?? '', use);
      } else if (name === 'w:lvl' || name === 'w:lvloverride') {
        at = Math.min(8, Math.max(0, Number(readXmlAttribute(source, 'w:ilvl')) || 0));
        if (name === 'w:lvloverride') return;
        level = { start: 1, format: 'decimal', text: '' };
        (use ?? list).levels[at] = level;
      } else if (name === 'w:abstractnumid' && use) use.list = value;
      else if (name === 'w:startoverride') use?.starts.set(at, Number(value) || 0);
      else if (name === 'w:numstylelink') list.styleLink = value;
      else if (name === 'w:pstyle' && !use) list.styles.set(value, at);
      else if (name === 'w:start') level.start = Number(value) || 0;
      else if (name === 'w:numfmt') level.format = value;
      else if (name === 'w:lvltext') level.text = value;
      else if (name === 'w:lvlrestart') level.restartsBelow = Number(value) || 0;
      else if (name === 'w:islgl') level.isLegal = !/^(?:0|false|off)$/.test(value);
    },
  });
  return { lists, uses };
}

/** What the properties of a paragraph or a style say about its list. */
function numberingOf(properties: string): Numbering {
  const found: Numbering = {};
  scanMarkup(properties, {
    tag({ name, source }) {
      // Behind it stand the properties from before a tracked change.
      if (name === 'w:pprchange') return properties.length;
      if (name === 'w:numid') found.list = valueIn(source);
      else if (name === 'w:ilvl') found.level = Number(valueIn(source)) || 0;
      else if (name === 'w:pstyle' || name === 'w:basedon') found.style = valueIn(source);
      return undefined;
    },
  });
  return found;
}

function readStyles(xml: string): Map<string, Numbering> {
  const styles = new Map<string, Numbering>();
  let opened: { id: string; from: number } | undefined;
  scanMarkup(xml, {
    tag({ name, kind, source, end }) {
      if (name !== 'w:style') return;
      if (kind === 'open') opened = { id: readXmlAttribute(source, 'w:styleId') ?? '', from: end };
      else if (opened) styles.set(opened.id, numberingOf(xml.slice(opened.from, end)));
    },
  });
  return styles;
}

/** Gives the number of each paragraph from its properties; to be asked once for each, in their order. */
export function docxListMarks(numberingXml: string, stylesXml: string): (properties: string) => string {
  const { lists, uses } = readNumberingPart(numberingXml);
  const styles = readStyles(stylesXml);
  const counter = new ListCounter();
  const begun = new Set<string>();

  /** Own words come before those of the style and of the styles that it is based on. */
  function inherited(own: Numbering): Numbering & { from?: string } {
    const seen = new Set<string>();
    for (let { style } = own; style && !seen.has(style); style = styles.get(style)?.style) {
      seen.add(style);
      const { list, level } = styles.get(style) ?? {};
      if (list) return { list, level: own.level ?? level, from: style };
    }
    return {};
  }

  function listOf(id: string): { id: string; list?: List } {
    const list = lists.get(id);
    const linked = list?.styleLink && uses.get(styles.get(list.styleLink)?.list ?? '')?.list;
    return linked ? { id: linked, list: lists.get(linked) } : { id, list };
  }

  return (properties) => {
    // The mark of a deleted paragraph.
    if (/<w:rPr>(?:(?!<\/w:rPr>).)*<w:del[\s>/]/s.test(properties)) return '';
    const own = numberingOf(properties);
    const { list: useId = '', level: given, from } = own.list ? { ...own, from: undefined } : inherited(own);
    const use = uses.get(useId);
    if (!use) return '';
    const { id, list } = listOf(use.list);
    if (!list) return '';
    const ofStyle =
      from && own.level === undefined ? (list.styles.get(own.style ?? '') ?? list.styles.get(from)) : undefined;
    const level = ofStyle ?? given ?? 0;
    if (!begun.has(useId)) for (const changed of use.starts.keys()) counter.restart(id, changed);
    begun.add(useId);
    const levels = Array.from({ length: 9 }, (_, at) => {
      const found = use.levels[at] ?? list.levels[at];
      return found && { ...found, start: use.starts.get(at) ?? found.start };
    });
    return counter.next(id, levels, level);
  };
}
