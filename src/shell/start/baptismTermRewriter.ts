import { applyBaptismTerm, type BaptismView, getBaptismView, onAppEvent } from '../../platform';

/** What the user writes, what a script reads, and panels that must show both words stay as they are. */
const KEPT = [
  'input',
  'textarea',
  'script',
  'style',
  '[contenteditable]:not([contenteditable="false"])',
  '[role="textbox"]',
  // The text of such an option is also its value.
  'option:not([value])',
  '.settings-modal-body',
  '[data-baptism-preserve="true"]',
].join();

const isKept = (node: Text) => !node.parentElement || node.parentElement.closest(KEPT) !== null;

/** What each text said before it was reworded: from it the other wording can be made, too. */
const sources = new WeakMap<Text, string>();

export function rewriteTextNode(node: Text, view: BaptismView, shown: BaptismView): void {
  const text = node.data;
  const remembered = sources.get(node);
  const isOurs = remembered !== undefined && text === applyBaptismTerm(remembered, shown);
  const source = isOurs ? remembered : text;
  const worded = applyBaptismTerm(source, view);
  if (worded === text || isKept(node)) return;
  sources.set(node, source);
  node.data = worded;
}

export function rewriteSubtree(node: Node, view: BaptismView, shown: BaptismView): void {
  if (node instanceof Text) {
    rewriteTextNode(node, view, shown);
    return;
  }
  const texts = document.createTreeWalker(node, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) rewriteTextNode(texts.currentNode as Text, view, shown);
}

/** Words baptism over the whole page as the user's church does, also in texts that appear or change later. */
export function BaptismTermRewriter(): () => void {
  let view = getBaptismView();
  rewriteSubtree(document.body, view, view);

  const observer = new MutationObserver((changes) => {
    for (const { type, target, addedNodes } of changes) {
      if (type === 'characterData') rewriteSubtree(target, view, view);
      else for (const node of addedNodes) rewriteSubtree(node, view, view);
    }
  });
  observer.observe(document.body, { childList: true, characterData: true, subtree: true });

  const stopListening = onAppEvent('baptism-view-changed', (chosen) => {
    const shown = view;
    view = chosen === 'paedo' || chosen === 'credo' ? chosen : getBaptismView();
    rewriteSubtree(document.body, view, shown);
  });
  return () => {
    observer.disconnect();
    stopListening();
  };
}
