import { ArrowDown, ArrowUp, Plus, X } from 'lucide-react';
import { useMemo } from 'react';
import { isSlideIconName, present, SLIDE_ICON_NAMES, type SlideContent, summarizeWarnings } from '../../deck';
import { studioTexts } from '../../i18n';
import { fillTextPlaceholders as fill, useTexts } from '../../platform';
import { IconTool, Note, PaneTextField, Select, Tool } from '../controls';
import { withItem } from '../edit/textSlots';
import { editSlide } from '../session/openDeck';
import { type Selection, shownFields } from '../session/scenes';
import { changeItems } from '../session/slideCommands';
import { useDeck, useOpenDeck } from '../session/useDeck';
import { SlideVerseFixButton } from './SlideVerseFixButton';

const ICON_OPTIONS = SLIDE_ICON_NAMES.map((name) => [name, name] as const);

export function InspectorContentPane({ selection }: { selection: Selection }) {
  const { slide, scene } = selection;
  const w = useTexts(studioTexts);
  const open = useOpenDeck();
  const { templateId } = useDeck(({ deck }) => deck.settings);
  const { layout, intent, imageId, imagePlacement } = slide;
  const circumstances = [templateId, layout, intent, imageId, imagePlacement, slide.content.items.length].join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: what is typed doesn't change which fields are shown
  const shows = useMemo(() => shownFields(open.getState(), selection), [circumstances]);
  const { id, content } = slide;
  const { items } = content;
  const write = (change: (content: SlideContent) => SlideContent, field?: string) =>
    editSlide(open, id, (now) => ({ ...now, content: change(now.content) }), { coalesce: field && `${id}:${field}` });
  const text = (field: 'heading' | 'subheading' | 'reference' | 'notes', whenEmpty?: '') => ({
    label: w[field],
    value: content[field] ?? '',
    onChange: (value: string) => write((now) => present({ ...now, [field]: value || whenEmpty }), field),
  });
  return (
    <>
      <PaneTextField {...text('heading', '')} />
      {shows.subheading && <PaneTextField {...text('subheading')} />}
      {shows.reference && <PaneTextField {...text('reference')} />}
      <SlideVerseFixButton slide={slide} />
      {scene.warnings.length > 0 && (
        <Note tone="warn">
          {summarizeWarnings(scene.warnings)}
          {slide.qa?.shorten && w.shortenSuffix}
        </Note>
      )}
      <h2>
        {w.items} ({items.length})
        <Tool
          icon={Plus}
          className="hv-end"
          onClick={() => changeItems(open, id, { kind: 'insert', at: items.length })}
        >
          {w.addItem}
        </Tool>
      </h2>
      {items.map((item, at) => {
        const name = fill(w.itemN, { n: at + 1 });
        const move = (to: number) => changeItems(open, id, { kind: 'move', from: at, to });
        return (
          <div key={at} className="hv-pw-item" role="group" aria-label={name} data-testid="ppt-item">
            <div className="hv-line">
              {name}
              <IconTool
                icon={ArrowUp}
                className="hv-end"
                label={`${name} ${w.moveUp}`}
                disabled={at === 0}
                onClick={() => move(at - 1)}
              />
              <IconTool
                icon={ArrowDown}
                label={`${name} ${w.moveDown}`}
                disabled={at === items.length - 1}
                onClick={() => move(at + 1)}
              />
              <IconTool
                icon={X}
                label={`${name} ${w.removeItem}`}
                onClick={() => changeItems(open, id, { kind: 'remove', at })}
              />
            </div>
            {shows.label && (
              <PaneTextField
                label={w.itemLabel}
                value={item.label}
                onChange={(label) => write((now) => withItem(now, at, { label }), `item.${at}.label`)}
              />
            )}
            {shows.icon && (
              <Select
                label={w.itemIcon}
                value={isSlideIconName(item.icon) ? item.icon : ''}
                options={[['', w.iconAuto], ...ICON_OPTIONS]}
                onChange={(icon) => write((now) => withItem(now, at, { icon: icon || undefined }))}
              />
            )}
            <PaneTextField
              label={w.itemText}
              rows={2}
              value={item.text}
              onChange={(text) => write((now) => withItem(now, at, { text }), `item.${at}.text`)}
            />
          </div>
        );
      })}
      <div className="hv-pw-notes">
        <PaneTextField rows={3} {...text('notes', '')} />
      </div>
    </>
  );
}
