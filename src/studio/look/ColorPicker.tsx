/*
 * Draws a colour button that opens a popover with theme swatches, recent colours, the system's
 * chooser and a hex field. Choices go through pick, which reports them to the caller, and closing
 * hands the last one to the recent colours. The caller owns the current value, while the component
 * keeps just the text being typed. The value has no leading #, so one is added wherever CSS or the
 * chooser needs it.
 */
import type { LucideIcon } from 'lucide-react';
import { type CSSProperties, useRef, useState } from 'react';
import { normalizeHexColor } from '../../deck';
import { studioTexts } from '../../i18n';
import { fillTextPlaceholders as fill, useTexts } from '../../platform';
import { Hint, IconTool, Note, Tool } from '../controls';
import { contextOf } from '../session/scenes';
import { useOpenDeck } from '../session/useDeck';
import { type ContrastReport, rememberColor, themeSwatches, useRecentColors } from './colors';
import { Popover } from './Popover';

interface ColorPickerProps {
  label: string;
  icon: LucideIcon;
  value: string;
  report?: ContrastReport;
  captioned?: boolean;
  /** `live` while the colour is being dragged in the system's chooser. */
  onPick(color: string, live: boolean): void;
}

/**
 * With a report, the popover ends in a warning and a button that picks report.fixed, or, when
 * fixed is not set, in a plain hint.
 */
export function ColorPicker({ label, icon, value, report, captioned, onPick }: ColorPickerProps) {
  const w = useTexts(studioTexts);
  const open = useOpenDeck();
  const { recent } = useRecentColors();
  const button = useRef<HTMLButtonElement>(null);
  // A ref rather than state, because a swatch calls pick and close in the same click and close
  // must read what pick has just written.
  const picked = useRef('');
  // Doubles as the open flag: null means closed, a string means open with that text in the hex
  // field. Tests compare with null, so clearing the field does not close the popover.
  const [typed, setTyped] = useState<string | null>(null);
  // Falsy while the text is not a usable colour. That disables the apply button, and the chooser
  // then shows the current value instead.
  const typedColor = normalizeHexColor(typed);

  // Also writes the colour into the hex field, so swatches, chooser and field stay in step.
  function pick(color: string, live = false) {
    picked.current = color;
    setTyped(color);
    onPick(color, live);
  }
  // Dragging through many colours remembers just the last one, since nothing is stored before
  // closing.
  function close() {
    if (picked.current) rememberColor(picked.current);
    picked.current = '';
    setTyped(null);
  }
  // The pressed state is an exact string match, so value must be written in the same form as the
  // swatch colours.
  const swatch = (hex: string, name: string) => (
    <button
      key={hex}
      type="button"
      className="hv-pw-swatch"
      style={{ background: `#${hex}` }}
      aria-label={name}
      title={name}
      aria-pressed={hex === value}
      onClick={() => {
        // Must come before close: pick sets the typed text, so in the other order the popover
        // would stay open.
        pick(hex);
        close();
      }}
    />
  );
  return (
    <>
      <IconTool
        ref={button}
        icon={icon}
        label={label}
        captioned={captioned}
        className="hv-pw-ink"
        style={{ '--c': `#${value}` } as CSSProperties}
        data-low={!!report?.fixed || undefined}
        data-testid="ppt-color-btn"
        aria-haspopup="dialog"
        aria-expanded={typed !== null}
        onClick={() => (typed === null ? setTyped(value) : close())}
      />
      {typed !== null && (
        <Popover label={label} at={button} movable testId="ppt-color-pop" onClose={close}>
          <Hint>{w.colorTemplate}</Hint>
          <div className="hv-line">
            {themeSwatches(contextOf(open.getState()).theme.colors).map(({ hex, role }) =>
              swatch(hex, `${w.colorRoles[role]} #${hex}`),
            )}
          </div>
          {recent.length > 0 && <Hint>{w.colorRecent}</Hint>}
          {recent.length > 0 && <div className="hv-line">{recent.map((hex) => swatch(hex, `#${hex}`))}</div>}
          <Hint>{w.colorCustom}</Hint>
          <form
            className="hv-line"
            onSubmit={(event) => {
              // Without this the browser would submit the form and load a page.
              event.preventDefault();
              // Unlike a swatch, this leaves the popover open.
              if (typedColor) pick(typedColor);
            }}
          >
            <input
              type="color"
              aria-label={w.colorCustom}
              value={`#${typedColor ?? value}`}
              onChange={({ target }) => pick(normalizeHexColor(target.value) ?? value, true)}
            />
            <input
              size={8}
              maxLength={7}
              placeholder="1D4ED8"
              aria-label={w.colorHex}
              aria-invalid={!typedColor}
              data-testid="ppt-color-hex"
              value={typed}
              onChange={({ target }) => setTyped(target.value)}
            />
            <Tool type="submit" variant="secondary" disabled={!typedColor}>
              {w.colorApply}
            </Tool>
          </form>
          {report?.fixed && (
            <Note tone="warn" role="alert" data-testid="ppt-contrast-warn">
              {fill(w.contrastWarn, { ...report })}
              <Tool variant="secondary" data-testid="ppt-contrast-fix" onClick={() => pick(report.fixed!)}>
                {w.contrastFix}
              </Tool>
            </Note>
          )}
          {report && !report.fixed && <Hint>{fill(w.contrastOk, { ...report })}</Hint>}
        </Popover>
      )}
    </>
  );
}
