import { studioTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { ChangedDot } from '../controls';
import { elementListEntryLabel, elementsInOrder } from '../edit/targeting';
import { pickElement } from '../session/elementCommands';
import type { Selection } from '../session/scenes';
import { useOpenDeck } from '../session/useDeck';

export function ElementList({ selection: { slide, scene, plan, node: picked } }: { selection: Selection }) {
  const w = useTexts(studioTexts);
  const open = useOpenDeck();
  const elements = slide.included ? elementsInOrder(scene, plan) : [];
  if (!elements.length) return null;
  return (
    <div
      className="hv-pw-elements kv-scroll"
      role="group"
      aria-label={w.elementListLabel}
      data-testid="ppt-element-list"
    >
      {elements.map((node, at) => (
        <button
          key={node.key}
          type="button"
          className="hv-pw-plain"
          data-testid="ppt-element-item"
          data-key={node.key}
          aria-pressed={node === picked}
          onClick={() => pickElement(open, node.key)}
        >
          <span className="hv-cap hv-num">{at + 1}</span>
          {elementListEntryLabel(node)}
          <ChangedDot on={!!slide.styles?.[node.key]} label={w.elementEdited} />
        </button>
      ))}
    </div>
  );
}
