// Every node and mark keeps its own tag and attributes, so that a manuscript is stored as it was read.
import { type Mark, type MarkSpec, type Node, type NodeSpec, Schema } from 'prosemirror-model';

export type Attributes = Readonly<Record<string, string>>;

/** Stands for the two comments around the passage while the manuscript is in the editor. */
export const PASSAGE_ATTRIBUTE = 'data-passage';
/** A paragraph that the HTML doesn't have: the words stand right in their cell, item or box. */
export const BARE_ATTRIBUTE = 'data-bare';

const KEPT = new Set([
  'class',
  'style',
  'data-halvenmoor-block',
  'data-halvenmoor-sum',
  BARE_ATTRIBUTE,
  'href',
  'src',
  'alt',
  'width',
  'height',
  'colspan',
  'rowspan',
  'start',
]);

const keptAttributes = (element: Element): Attributes =>
  Object.fromEntries(
    [...element.attributes].filter(({ name }) => KEPT.has(name)).map(({ name, value }) => [name, value]),
  );

/** Built by hand: the library would set `style` in a way that rewrites its colours. */
function elementOf({ attrs }: Node | Mark): HTMLElement {
  const element = document.createElement(attrs.tag);
  for (const [name, value] of Object.entries<string>(attrs.html)) element.setAttribute(name, value);
  return element;
}

function keeping(tags: string, { isLeaf = false } = {}) {
  const names = tags.split(' ');
  return {
    attrs: { tag: { default: names[0] }, html: { default: {} } },
    parseDOM: names.map((tag) => ({
      tag,
      getAttrs: (element: HTMLElement) => ({ tag, html: keptAttributes(element) }),
    })),
    toDOM(source: Node | Mark) {
      const dom = elementOf(source);
      return isLeaf ? dom : { dom, contentDOM: dom };
    },
  };
}

const nodes = {
  doc: { content: 'block+' },
  paragraph: { ...keeping('p'), group: 'block', content: 'inline*' },
  heading: { ...keeping('h2 h1 h3 h4 h5 h6'), group: 'block', content: 'inline*', defining: true },
  passage: {
    group: 'block',
    content: 'block+',
    isolating: true,
    parseDOM: [{ tag: `div[${PASSAGE_ATTRIBUTE}]`, priority: 60 }],
    toDOM: () => ['div', { [PASSAGE_ATTRIBUTE]: '' }, 0],
  },
  box: { ...keeping('div section blockquote'), group: 'block', content: 'block+' },
  list: { ...keeping('ul ol'), group: 'block', content: 'item+' },
  item: { ...keeping('li'), content: 'block+', defining: true },
  table: { ...keeping('table'), group: 'block', content: 'rows+', isolating: true },
  rows: { ...keeping('tbody thead tfoot'), content: 'row+' },
  row: { ...keeping('tr'), content: 'cell*' },
  cell: { ...keeping('td th'), content: 'block+', isolating: true },
  rule: { ...keeping('hr', { isLeaf: true }), group: 'block' },
  image: { ...keeping('img', { isLeaf: true }), group: 'inline', inline: true, draggable: true },
  break: { ...keeping('br', { isLeaf: true }), group: 'inline', inline: true, selectable: false, leafText: () => '\n' },
  text: { group: 'inline' },
} satisfies Record<string, NodeSpec>;

const marks = {
  span: { ...keeping('span'), excludes: '' },
  link: { ...keeping('a'), inclusive: false },
  bold: keeping('strong b'),
  italic: keeping('em i'),
  underline: keeping('u'),
  strike: keeping('s strike del'),
  sup: keeping('sup'),
  sub: keeping('sub'),
} satisfies Record<string, MarkSpec>;

export const schema = new Schema({ nodes, marks });
