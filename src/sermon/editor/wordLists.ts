/** What Word puts before an item of a list: one letter of a font of signs, such as "l" for ●, or its number as text. */
const isSign = (mark: string) => /^\P{N}$/u.test(mark);

function listBefore(paragraph: Element, lists: ReadonlySet<Element>): Element {
  const above = paragraph.previousElementSibling;
  if (above && lists.has(above)) return above;
  const list = paragraph.ownerDocument.createElement('ul');
  paragraph.before(list);
  return list;
}

function innerList(list: Element, level: number): Element {
  const item = list.lastElementChild;
  if (level < 2 || !item) return list;
  const last = item.lastElementChild;
  const inner = last?.matches('ul') ? last : item.ownerDocument.createElement('ul');
  item.append(inner);
  return innerList(inner, level - 1);
}

/** Word copies the items of its lists as paragraphs. Numbers stay words: they may be letters, or go on after a text. */
export function readWordLists(body: HTMLElement): void {
  const lists = new Set<Element>();
  for (const mark of body.querySelectorAll('[style*="mso-list:Ignore" i]')) {
    const words = mark.textContent.trim();
    const paragraph = mark.closest('p');
    if (!paragraph || !isSign(words)) {
      mark.textContent = `${words} `;
      continue;
    }
    mark.remove();
    const list = listBefore(paragraph, lists);
    lists.add(list);
    const item = body.ownerDocument.createElement('li');
    item.append(...paragraph.childNodes);
    innerList(list, Number(/\blevel(\d)/.exec(paragraph.getAttribute('style') ?? '')?.[1] ?? 1)).append(item);
    paragraph.remove();
  }
}
