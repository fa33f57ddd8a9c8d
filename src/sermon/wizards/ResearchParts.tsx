// What the views of a research are made of. Nothing is drawn for what the research left out.
import './research.css';
import { type ReactNode, useId, useState } from 'react';
import { flattenToText } from '../outline';

/**
 * The one way from a finding of unknown shape to text. The views test its result for truth, so a
 * value of mere spaces counts as missing, just like an empty one.
 */
export const read = (value: unknown): string => flattenToText(value).trim();

export const LabeledValue = ({ label, value }: { label: string; value: unknown }) =>
  read(value) ? (
    <div className="hv-finding">
      <dt>{label}</dt>
      <dd>{read(value)}</dd>
    </div>
  ) : null;

interface FindingsProps {
  items: readonly (readonly [label: string, value: unknown])[];
  /** Stands in place of a list without a value. */
  empty?: string;
}

/** Label and value pairs, as one list. */
export const FindingList = ({ items, empty }: FindingsProps) =>
  empty && !items.some(([, value]) => read(value)) ? (
    <p className="hvi-hint">{empty}</p>
  ) : (
    <dl className="hv-findings">
      {items.map(([label, value]) => (
        <LabeledValue key={label} label={label} value={value} />
      ))}
    </dl>
  );

/**
 * The heading goes with the list: without items neither is drawn. The default covers undefined but
 * not null.
 */
export const LabeledList = ({ label, items = [] }: { label: string; items?: readonly string[] }) =>
  items.length ? (
    <section>
      <h4>{label}</h4>
      <ul className="hv-bullets">
        {items.map((item, index) => (
          <li key={index}>{item}</li>
        ))}
      </ul>
    </section>
  ) : null;

interface FindingCardsProps<Item> {
  items?: readonly Item[];
  empty: string;
  /**
   * Gets the position too, so that a card without a name can be titled by its number.
   */
  title(item: Item, index: number): ReactNode;
  children(item: Item): ReactNode;
}

/**
 * The comma after Item keeps the parser from reading the type parameter as a JSX tag in a tsx
 * file.
 */
export const FindingCards = <Item,>({ items = [], empty, title, children }: FindingCardsProps<Item>) =>
  items.length ? (
    <ul className="hv-finding-cards">
      {items.map((item, index) => (
        <li key={index}>
          <h4>{title(item, index)}</h4>
          {children(item)}
        </li>
      ))}
    </ul>
  ) : (
    <p className="hvi-hint">{empty}</p>
  );

export const Paragraph = ({ text }: { text: unknown }) => (read(text) ? <p>{read(text)}</p> : null);

/**
 * Tab is inferred from the keys of tabs, so children receives one of exactly these names and a
 * badge can't be given to an unknown tab.
 */
interface TabsProps<Tab extends string> {
  label: string;
  tabs: Readonly<Record<Tab, string>>;
  /**
   * A badge of 0 is not shown, the same as a missing one.
   */
  badges?: Partial<Record<Tab, number>>;
  children(tab: Tab): ReactNode;
}

/** Tabs of a panel, the first one open. The arrow keys go from one to the next. */
export function PanelTabs<Tab extends string>({ label, tabs, badges = {}, children }: TabsProps<Tab>) {
  // The order of the keys is the order of the tabs and decides which one is open first.
  const names = Object.keys(tabs) as Tab[];
  const [shown, setShown] = useState(names[0]);
  const id = useId();
  // Just the open tab can be reached with the Tab key, the others with the arrows. The key on the
  // panel body builds it anew for each tab, so no state or scroll position passes from one to the
  // next.
  return (
    <div className="hv-panel-tabs">
      <div
        className="hvi-seg"
        role="tablist"
        aria-label={label}
        onKeyDown={(event) => {
          // Other keys give undefined here and fall through untouched, with their default action
          // kept.
          const step = { ArrowRight: 1, ArrowLeft: -1 }[event.key];
          // Wraps at both ends. With eight tabs, right from index 7 gives 8 % 8 = 0, the first;
          // left from index 0 gives -1 % 8 = -1, which at() reads as the last.
          const next = step && shown && names.at((names.indexOf(shown) + step) % names.length);
          if (!next) return;
          event.preventDefault();
          setShown(next);
          // The button is already in the document and can take the focus from code even while its
          // tabIndex is still -1. Without this, the focus would stay on a tab that is no longer
          // the open one.
          event.currentTarget.querySelector<HTMLElement>(`[data-tab="${next}"]`)?.focus();
        }}
      >
        {names.map((name) => (
          <button
            key={name}
            type="button"
            role="tab"
            data-tab={name}
            aria-selected={name === shown}
            aria-controls={id}
            tabIndex={name === shown ? 0 : -1}
            onClick={() => setShown(name)}
          >
            {tabs[name]}
            {badges[name] ? ` ${badges[name]}` : ''}
          </button>
        ))}
      </div>
      <div className="hv-panel-tabs__body" role="tabpanel" id={id} key={shown}>
        {shown && children(shown)}
      </div>
    </div>
  );
}
