// From stored HTML to the editor's document and back.
import { DOMSerializer, DOMParser as DocumentParser, type Node } from 'prosemirror-model';
import { cleanManuscriptBody } from '../documents';
import { PASSAGE_END, PASSAGE_START } from '../text/manuscriptBlocks';
import { isClosedBlock } from './paragraphs';
import { BARE_ATTRIBUTE, PASSAGE_ATTRIBUTE, schema } from './schema';
import { translateTags } from './sectionTags';

const BLOCKS = 'p, div, section, blockquote, ul, ol, table, hr, h1, h2, h3, h4, h5, h6';

const isComment = (node: globalThis.Node, comment: string) =>
  node.nodeType === node.COMMENT_NODE && `<!--${node.nodeValue}-->` === comment;

/** A marker without its partner is dropped, never the text around it. */
function wrapPassages(body: HTMLElement): void {
  let inside: ChildNode[] | null = null;
  for (const node of [...body.childNodes]) {
    if (isComment(node, PASSAGE_START)) inside = [];
    else if (inside && isComment(node, PASSAGE_END)) {
      const passage = body.ownerDocument.createElement('div');
      passage.setAttribute(PASSAGE_ATTRIBUTE, '');
      passage.append(...inside);
      node.replaceWith(passage);
      inside = null;
    } else inside?.push(node);
  }
}

const holdsOnlyBreaks = (block: Element) => [...block.childNodes].every(({ nodeName }) => nodeName === 'BR');

/** Brings cleaned HTML into the shape that the schema reads without loss. */
export function prepareForSchema(body: HTMLElement): void {
  for (const holder of body.querySelectorAll('div, section, blockquote, li, td, th')) {
    if (holder.querySelector(BLOCKS)) continue;
    const paragraph = body.ownerDocument.createElement('p');
    paragraph.setAttribute(BARE_ATTRIBUTE, '');
    paragraph.append(...holder.childNodes);
    holder.append(paragraph);
  }
  for (const paragraph of body.querySelectorAll('p')) if (holdsOnlyBreaks(paragraph)) paragraph.lastChild?.remove();
  // The library would make spaces of their line breaks.
  for (const lines of body.querySelectorAll('pre'))
    lines.outerHTML = `<p>${lines.innerHTML.replaceAll('\n', '<br>')}</p>`;
}

export function readManuscript(html: string, locale = 'ko'): Node {
  const body = cleanManuscriptBody(html);
  if (locale === 'en') translateTags(body, 'en');
  prepareForSchema(body);
  wrapPassages(body);
  const doc = DocumentParser.fromSchema(schema).parse(body, { preserveWhitespace: true });
  // There must be a place to go on writing.
  return isClosedBlock(doc.lastChild) ? doc.copy(doc.content.addToEnd(schema.nodes.paragraph.create())) : doc;
}

function writeBlock(block: Node, locale: string): string {
  const holder = document.createElement('div');
  holder.append(DOMSerializer.fromSchema(schema).serializeNode(block));
  if (locale === 'en') translateTags(holder, 'ko');
  for (const paragraph of holder.querySelectorAll('p')) {
    const isBare =
      paragraph.hasAttribute(BARE_ATTRIBUTE) &&
      paragraph.parentElement !== holder &&
      paragraph.parentElement?.childNodes.length === 1;
    paragraph.removeAttribute(BARE_ATTRIBUTE);
    if (isBare) paragraph.replaceWith(...paragraph.childNodes);
    else if (holdsOnlyBreaks(paragraph)) paragraph.append(document.createElement('br'));
  }
  return block.type === schema.nodes.passage
    ? PASSAGE_START + holder.firstElementChild?.innerHTML + PASSAGE_END
    : holder.innerHTML;
}

/** Nodes never change, so only the block that was typed in is written anew. */
const written = new WeakMap<Node, string>();

/** In the stored form. */
export function writeManuscript(doc: Node, locale = 'ko'): string {
  if (doc.childCount === 1 && doc.firstChild?.isTextblock && !doc.firstChild.childCount) return '';
  return doc.children
    .map((block) => {
      const html = written.get(block) ?? writeBlock(block, locale);
      written.set(block, html);
      return html;
    })
    .join('');
}
