/*
 * Shows a button that opens a searchable grid of slide icons, with a choice that hands the icon
 * back to automatic. Picking closes the popover and reports the name to the caller, who owns the
 * current icon.
 */
import { Shapes } from 'lucide-react';
import { useRef, useState } from 'react';
import { iconDataUri, SLIDE_ICON_NAMES } from '../../deck';
import { studioTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Hint, Tool } from '../controls';
import { Popover } from './Popover';

export function IconPicker({
  current,
  disabled,
  onPick,
}: {
  /**
   * Undefined marks the automatic choice as pressed.
   */
  current?: string;
  disabled: boolean;
  /**
   * Called without a name for the automatic choice.
   */
  onPick(name?: string): void;
}) {
  const w = useTexts(studioTexts);
  // Passed to the popover as its anchor. A press on it therefore does not count as a press
  // elsewhere, which would close the popover just before the click toggled it open again.
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  // Lives outside the popover, so the filter text is still there when it is reopened.
  const [filter, setFilter] = useState('');
  // Spaces around the filter and its capitals are ignored: " Arrow " finds names that contain
  // "arrow". A blank filter matches every name.
  const names = SLIDE_ICON_NAMES.filter((name) => name.includes(filter.trim().toLowerCase()));
  function pick(name?: string) {
    setIsOpen(false);
    onPick(name);
  }
  return (
    <>
      <Tool
        ref={button}
        icon={Shapes}
        data-testid="ppt-icon-btn"
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        disabled={disabled}
        onClick={() => setIsOpen(!isOpen)}
      >
        {w.otherIcon}
      </Tool>
      {isOpen && (
        <Popover label={w.otherIcon} at={button} movable onClose={() => setIsOpen(false)}>
          <div className="hv-line">
            <input
              placeholder={w.iconFilter}
              aria-label={w.iconFilter}
              value={filter}
              onChange={({ target }) => setFilter(target.value)}
            />
            <Tool aria-pressed={!current} onClick={() => pick()}>
              {w.iconAuto}
            </Tool>
          </div>
          <div className="hv-pw-icons">
            {names.map((name) => (
              <button
                key={name}
                type="button"
                className="hv-pw-swatch"
                title={name}
                aria-pressed={name === current}
                onClick={() => pick(name)}
              >
                <img src={iconDataUri(name, '334155')} alt={name} width={22} height={22} />
              </button>
            ))}
          </div>
          {!names.length && <Hint>{w.iconNone}</Hint>}
        </Popover>
      )}
    </>
  );
}
