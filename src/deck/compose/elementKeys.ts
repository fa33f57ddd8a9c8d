/*
 * Gives slide elements readable keys such as `items.1.body`, to which styles can be tied.
 * `assignLayoutElementKeys` first reserves the keys that nodes bring along, then has a namer
 * propose one for each remaining node, and the allocator makes repeats unique. The namer remembers
 * what it has named so far, so nodes must reach it in build order.
 */
import type { SceneNode, TextNode } from '../scene/sceneNode';

const SCRIPTURE_LAYOUTS = ['verseQuote', 'verseExplainSplit'];

/** Hands out each key of a slide once: a repeat gets ".2", ".3". */
export class ElementKeyAllocator {
  private readonly used = new Set<string>();

  take(wanted: string): string {
    // Different wishes can become equal here: `a b` and `a_b` both turn into `a_b`, and the later
    // one gets `a_b.2`.
    const base = wanted.replace(/[^A-Za-z0-9._!-]/g, '_');
    let key = base;
    for (let count = 2; this.used.has(key); count++) key = `${base}.${count}`;
    this.used.add(key);
    return key;
  }
}

/** Reads a layout's elements in build order and tells from their roles where one item ends and the next begins. */
class ElementNamer {
  private item = 0;
  /**
   * Holds the parts of the current item and is emptied when the next begins, whereas `given` lasts
   * for the whole slide.
   */
  private readonly parts = new Set<string>();
  private readonly given = new Set<string>();
  private readonly counts = { deco: 0, image: 0 };
  private sawText = false;

  constructor(private readonly isScripture: boolean) {}

  name(node: SceneNode, next: SceneNode | undefined): string {
    if (node.kind === 'text') {
      const key = this.nameText(node, next);
      this.given.add(key);
      this.sawText = true;
      return key;
    }
    if (node.kind === 'icon') return this.awaitsScripture() ? 'scripture.mark' : this.open('icon');
    if (node.kind === 'image') return `layout.image.${this.counts.image++}`;
    if (!this.sawText) return `layout.deco.${this.counts.deco++}`;
    if (node.kind === 'line') return `items.${this.item}.line`;
    // A container begins a new item once the current one holds something other than a card, so
    // containers in a row stay together.
    if (node.role === 'container')
      return this.open(
        'card',
        [...this.parts].some((part) => part !== 'card'),
      );
    const isRule = node.role === 'decor' && Math.min(node.box.w, node.box.h) <= 0.1;
    return isRule && this.given.has('heading') && this.isBeforeItems() ? 'heading.rule' : `items.${this.item}.deco`;
  }

  private nameText({ role, fontRole }: TextNode, next: SceneNode | undefined): string {
    const { given } = this;
    if (role === 'heading' && !given.has('heading')) return 'heading';
    // The node after it decides: a label counts as the slide's own only as the first text,
    // directly before the heading.
    if (role === 'label' && !this.sawText && next?.kind === 'text' && next.role === 'heading') return 'label';
    if (role === 'subheading' && this.isBeforeItems()) return 'subheading';
    if (role === 'body' && this.awaitsScripture()) return 'scripture.body';
    if (role === 'body' && fontRole === 'heading' && !given.has('statement.main')) return 'statement.main';
    if (role === 'caption')
      return given.has('scripture.body') && !given.has('scripture.ref')
        ? 'scripture.ref'
        : `items.${this.item}.caption`;
    if (role === 'chrome') return 'chrome.text';
    return this.open(role === 'number' || role === 'body' ? role : 'title');
  }

  private awaitsScripture = () => this.isScripture && !this.given.has('scripture.body');
  private isBeforeItems = () => this.item === 0 && !this.parts.size;

  /**
   * A second part of the same kind, or anything opened after a body, starts the next item. Number,
   * title, body, number gives 0, 0, 0 and then 1.
   */
  private open(part: string, beginsItem = this.parts.has('body') || this.parts.has(part)): string {
    if (beginsItem) {
      this.item++;
      this.parts.clear();
    }
    this.parts.add(part);
    return `items.${this.item}.${part}`;
  }
}

/** Gives each element a key that is unique in the slide. The keys that builders chose themselves go first. */
export function assignLayoutElementKeys(
  nodes: readonly SceneNode[],
  keys = new ElementKeyAllocator(),
  layoutId = '',
): SceneNode[] {
  // A full pass of its own, so that a proposed name can't take a key that a later node brings
  // along.
  const own = nodes.map(({ key }) => key && keys.take(key));
  const namer = new ElementNamer(SCRIPTURE_LAYOUTS.includes(layoutId));
  return nodes.map((node, i) => ({ ...node, key: own[i] || keys.take(namer.name(node, nodes[i + 1])) }));
}
