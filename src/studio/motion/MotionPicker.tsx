import { TriangleAlert } from 'lucide-react';
import { useRef, useState } from 'react';
import type { EffectClass } from '../../deck';
import { Dialog } from '../../platform/ui';
import { Hint, optionsOf, Tabs } from '../controls';
import { EFFECT_CLASSES, type MotionItem, searchMotionItems } from './catalogue';
import { useMotionTexts } from './motionTexts';

interface PickerProps<Item> {
  mode: 'effect' | 'transition';
  items: readonly Item[];
  current: Item | undefined;
  onPick(item: Item): void;
  onClose(): void;
}

export function MotionPicker<Item extends MotionItem>({ mode, items, current, onPick, onClose }: PickerProps<Item>) {
  const m = useMotionTexts();
  const [query, setQuery] = useState('');
  const [chosenClass, setChosenClass] = useState<EffectClass>(current?.cls ?? 'entr');
  const list = useRef<HTMLDivElement>(null);
  const found = searchMotionItems(items, query);
  const ofClass = (cls: EffectClass) => found.filter((item) => item.cls === cls);
  const shownClass = [chosenClass, ...EFFECT_CLASSES].find((cls) => ofClass(cls).length) ?? chosenClass;
  const shown = mode === 'effect' ? ofClass(shownClass) : found;
  const title = mode === 'effect' ? m.pickEffectTitle : m.pickTransitionTitle;
  return (
    <Dialog title={title} wide className="hv-pw-dialog" onClose={onClose}>
      <input
        type="search"
        data-autofocus
        placeholder={m.search}
        aria-label={m.search}
        value={query}
        onChange={({ target }) => setQuery(target.value)}
        onKeyDown={({ key }) => key === 'ArrowDown' && list.current?.querySelector('button')?.focus()}
      />
      {mode === 'effect' && (
        <Tabs
          label={title}
          idPrefix="hv-mo-class-"
          value={shownClass}
          options={EFFECT_CLASSES.map((cls) => [cls, `${m.classes[cls]} ${ofClass(cls).length}`])}
          onChange={setChosenClass}
        />
      )}
      <Hint>{shown.length ? m.fidelityLegend : m.noResults}</Hint>
      <div ref={list} id="hv-mo-class-panel" data-testid="ppt-motion-picker">
        {optionsOf(m.sections)
          .filter(([section]) => shown.some((item) => item.section === section))
          .map(([section, label]) => (
            <section key={section}>
              <h3>{label}</h3>
              <div className="hv-pw-motions">
                {shown
                  .filter((item) => item.section === section)
                  .map((item) => (
                    <button
                      key={item.id}
                      type="button"
                      className="hv-pw-plain"
                      aria-pressed={item === current}
                      onClick={() => {
                        onClose();
                        onPick(item);
                      }}
                    >
                      {m.nameOf(item)}
                      <small className="hv-cap">
                        {m.otherNameOf(item)} · {m.fidelity[item.fidelity]}
                      </small>
                      {item.flash && (
                        <span className="hvi-badge hvi-badge--warn" title={m.flashWarningLong}>
                          <TriangleAlert size={12} aria-hidden />
                          {m.flashWarning}
                        </span>
                      )}
                    </button>
                  ))}
              </div>
            </section>
          ))}
      </div>
    </Dialog>
  );
}
