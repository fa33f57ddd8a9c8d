import { type IParagraphOptions, Paragraph, Table, TableCell, TableRow } from 'docx';
import { yieldToPage } from '../async';
import { LIST_INDENT, type WordLists } from './wordLists';
import { isElement, pixels, shadingOf, styleOf, twips, wordColor } from './wordMeasures';
import { runsOf } from './wordRuns';

type Block = Paragraph | Table;

/** What the elements around a paragraph give it, since Word has no boxes inside boxes. */
interface Surroundings {
  lists: WordLists;
  indent: number;
  heading?: IParagraphOptions['heading'];
  isQuoted?: boolean;
  shading?: IParagraphOptions['shading'];
  bar?: ReturnType<typeof borderOf>;
  /** The list item's marker, until its first paragraph has taken it. */
  marker?: { numbering?: IParagraphOptions['numbering'] };
}

const HEADINGS: Readonly<Record<string, IParagraphOptions['heading']>> = {
  h1: 'Heading1',
  h2: 'Heading2',
  h3: 'Heading3',
  h4: 'Heading4',
  h5: 'Heading5',
  h6: 'Heading6',
};
/** Word's own name for its style of quotations. */
export const QUOTE = 'Quote';
const BLOCKS_BETWEEN_PAUSES = 40;

function borderOf(style: CSSStyleDeclaration, side: 'Left' | 'Bottom') {
  const width = pixels(style[`border${side}Width`]);
  const color = wordColor(style[`border${side}Color`]);
  if (!width || !color) return undefined;
  return { style: 'single', size: Math.min(96, Math.ceil(width * 6)), color, space: side === 'Left' ? 6 : 2 } as const;
}

function alignmentOf({ textAlign, direction }: CSSStyleDeclaration): IParagraphOptions['alignment'] {
  if (textAlign.includes('center')) return 'center';
  if (textAlign === 'justify') return 'both';
  // In a right-to-left paragraph Word's "right" is the end of the line as well.
  return textAlign === 'end' || textAlign.includes(direction === 'rtl' ? 'left' : 'right') ? 'right' : undefined;
}

function paragraphOf(nodes: readonly Node[], parent: Element, around: Surroundings): Paragraph[] {
  const children = runsOf(nodes);
  if (!children) return [];
  const style = styleOf(parent);
  const { heading, isQuoted, shading, bar, marker, indent } = around;
  const numbering = marker?.numbering;
  if (marker) marker.numbering = undefined;
  const bottom = parent.matches('td, th') ? undefined : borderOf(style, 'Bottom');
  const line = twips(pixels(style.lineHeight));
  return [
    new Paragraph({
      children,
      heading,
      style: isQuoted && !heading ? QUOTE : undefined,
      // A line below it makes it a title too.
      keepNext: Boolean(heading || bottom || style.breakAfter === 'avoid') || undefined,
      pageBreakBefore: style.breakBefore === 'page' || undefined,
      numbering,
      shading,
      border: bar || bottom ? { left: bar, bottom } : undefined,
      alignment: alignmentOf(style),
      bidirectional: style.direction === 'rtl' || undefined,
      indent: indent && !numbering ? { left: indent } : undefined,
      spacing: {
        before: twips(pixels(style.marginTop)),
        after: twips(pixels(style.marginBottom)),
        ...(line > 0 && { line, lineRule: 'atLeast' }),
      },
    }),
  ];
}

async function tableOf(table: HTMLTableElement, { lists }: Surroundings): Promise<Block[]> {
  const filled = [...table.rows].filter((row) => row.cells.length);
  const rows: TableRow[] = [];
  for (const [at, row] of filled.entries()) {
    const children: TableCell[] = [];
    for (const cell of row.cells) {
      const rowSpan = Math.min(cell.rowSpan, filled.length - at);
      children.push(
        new TableCell({
          children: await blocksOf(cell, { lists, indent: 0 }),
          columnSpan: cell.colSpan > 1 ? cell.colSpan : undefined,
          rowSpan: rowSpan > 1 ? rowSpan : undefined,
          shading: shadingOf(styleOf(cell)),
        }),
      );
    }
    rows.push(new TableRow({ children }));
  }
  const caption = table.caption ? await blocksOf(table.caption, { lists, indent: 0 }) : [];
  if (!rows.length) return caption;
  const margins = { top: 40, bottom: 40, left: 100, right: 100 };
  return [...caption, new Table({ rows, margins, width: { size: 100, type: 'pct' } })];
}

function inside(element: HTMLElement, around: Surroundings): Surroundings {
  const style = styleOf(element);
  const isItem = style.display === 'list-item' && style.listStyleType !== 'none';
  const ownIndent = element.matches('ul, ol')
    ? LIST_INDENT
    : twips(pixels(style.marginLeft) + pixels(style.paddingLeft));
  return {
    lists: around.lists,
    indent: around.indent + ownIndent,
    heading: HEADINGS[element.localName] ?? around.heading,
    isQuoted: element.matches('blockquote') || around.isQuoted,
    shading: shadingOf(style) ?? around.shading,
    bar: borderOf(style, 'Left') ?? around.bar,
    marker: isItem ? { numbering: around.lists.numberingOf(element) } : around.marker,
  };
}

/** Also an inline element that holds blocks, as the pasted text of some editors has it. */
const isBlock = (node: Node): node is HTMLElement =>
  isElement(node) &&
  !node.matches('img, br') &&
  (!/^(?:inline|none|ruby)/.test(styleOf(node).display) || [...node.children].some(isBlock));

/** The paragraphs and tables that an element holds. */
export async function blocksOf(parent: Element, around: Surroundings): Promise<Block[]> {
  const blocks: Block[] = [];
  const inline: Node[] = [];
  const closeParagraph = () => blocks.push(...paragraphOf(inline.splice(0), parent, around));
  for (const [at, node] of [...parent.childNodes].entries()) {
    if ((at + 1) % BLOCKS_BETWEEN_PAUSES === 0) await yieldToPage();
    if (!isBlock(node)) {
      inline.push(node);
      continue;
    }
    closeParagraph();
    if (styleOf(node).display === 'none') continue;
    if (node.localName === 'hr') blocks.push(new Paragraph({ thematicBreak: true }));
    else if (node.localName === 'table') blocks.push(...(await tableOf(node as HTMLTableElement, around)));
    else blocks.push(...(await blocksOf(node, inside(node, around))));
  }
  closeParagraph();
  return blocks;
}
