/*
 * Shows a button that opens a menu to move the picked element in front of or behind the others in
 * its scene. The entries come from ARRANGE_OPS, each disabled while canArrange finds no such move
 * for the element, and a chosen one goes to arrangeElement.
 */
import { ArrowDownToLine, ArrowUpToLine, ChevronDown, ChevronUp, Layers } from 'lucide-react';
import { useRef, useState } from 'react';
import { studioTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { IconTool } from '../controls';
import { ARRANGE_OPS, canArrange } from '../edit/layering';
import { arrangeElement, type Picked } from '../session/elementCommands';
import { useDeck, useOpenDeck } from '../session/useDeck';
import { PopoverMenu } from './Popover';

/**
 * The keys must match the operations in ARRANGE_OPS, since each entry looks up its icon by op.
 */
const ICONS = { front: ArrowUpToLine, forward: ChevronUp, backward: ChevronDown, back: ArrowDownToLine };

/** The one on the stage also opens by a long press on the element. */
export function ArrangeMenu({ selection: { scene, node }, onStage }: { selection: Picked; onStage: boolean }) {
  const w = useTexts(studioTexts);
  const open = useOpenDeck();
  const button = useRef<HTMLButtonElement>(null);
  const [openHere, setOpenHere] = useState(false);
  // On the stage the flag lives in the deck's shared state, so code outside this component can
  // open the menu. Elsewhere it is local, so opening one menu doesn't open the other.
  const isOpen = useDeck(({ arrangeOpen }) => (onStage ? arrangeOpen : openHere));
  const setIsOpen = (arrangeOpen: boolean) => (onStage ? open.setState({ arrangeOpen }) : setOpenHere(arrangeOpen));
  return (
    <>
      <IconTool
        ref={button}
        icon={Layers}
        label={w.arrange}
        title={w.arrangeTitle}
        captioned={!onStage}
        data-testid="ppt-tool-arrange"
        aria-haspopup="menu"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      />
      {isOpen && (
        <PopoverMenu
          label={w.arrange}
          at={button}
          movable
          testId="ppt-arrange-menu"
          onClose={() => setIsOpen(false)}
          items={ARRANGE_OPS.map(({ op, label, keys }) => ({
            label: w[label],
            icon: ICONS[op],
            keys,
            testId: `ppt-arrange-${op}`,
            disabled: !canArrange(scene.nodes, node.key, op),
            // Only the open deck and the operation are passed on, not the node of this render.
            run: () => arrangeElement(open, op),
          }))}
        />
      )}
    </>
  );
}
