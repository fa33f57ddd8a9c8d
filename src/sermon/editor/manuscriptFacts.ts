import type { Node } from 'prosemirror-model';
import { create } from 'zustand';
import { collapseSpaces } from '../../platform';
import { isPreachersOwn, WORDS_SUM } from '../documents';
import type { Workspace } from '../open/saveQueue';
import { useWorkspace } from '../open/useOpenSermon';
import { schema } from './schema';

export interface OutlineItem {
  level: number;
  text: string;
  bold: boolean;
  position: number;
}

const MOST_ITEMS = 30;
const LONGEST_BOLD_LINE = 60;

function outlineItem(block: Node, text: string, position: number): OutlineItem | null {
  const level = Number(/^h([1-3])$/.exec(block.attrs.tag)?.[1]);
  if (level) return { level, text, bold: false, position };
  const isBoldLine =
    text &&
    text.length <= LONGEST_BOLD_LINE &&
    block.type === schema.nodes.paragraph &&
    block.children.every(({ marks, text: words }) => schema.marks.bold.isInSet(marks) || !words?.trim());
  return isBoldLine ? { level: 3, text, bold: true, position } : null;
}

export function manuscriptFacts(doc: Node): { characters: number; outline: OutlineItem[] } {
  const outline: OutlineItem[] = [];
  let characters = -1;
  doc.descendants((node, position) => {
    if (node.type === schema.nodes.passage) return false;
    if (!node.isTextblock) return true;
    const text = collapseSpaces(node.textContent);
    const { class: classes, [WORDS_SUM]: sum } = node.attrs.html;
    if (isPreachersOwn({ text, isHeading: node.type === schema.nodes.heading, classes, sum }))
      characters += text.length + 1;
    const item = outline.length < MOST_ITEMS && outlineItem(node, text, position);
    if (item) outline.push(item);
    return false;
  });
  return { characters: Math.max(0, characters), outline };
}

const NO_MANUSCRIPT = {
  characters: 0,
  outline: [] as OutlineItem[],
  reveal(_position: number) {},
  /** Puts the cursor before the first words below the passage, and shows it unless the page stays where it is. */
  goToText(_staysInPlace = false) {},
};
type ShownFacts = typeof NO_MANUSCRIPT;

/** Of each workspace: the other's editor stays on its hidden screen. */
const useFacts = create<Record<Workspace, ShownFacts>>(() => ({ management: NO_MANUSCRIPT, analysis: NO_MANUSCRIPT }));

export const tellManuscriptFacts = (workspace: Workspace, facts: Partial<ShownFacts> = NO_MANUSCRIPT): void =>
  useFacts.setState((all) => ({ [workspace]: { ...all[workspace], ...facts } }));

export const goToText = (workspace: Workspace, staysInPlace?: boolean): void =>
  useFacts.getState()[workspace].goToText(staysInPlace);

/** What the bars show of the editor's document, shortly after each change. */
export function useManuscriptFacts<T>(select: (facts: ShownFacts) => T): T {
  const workspace = useWorkspace();
  return useFacts((all) => select(all[workspace]));
}
