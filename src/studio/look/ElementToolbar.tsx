/*
 * Shows the editing controls for the selected slide element, either floating on the stage or in an
 * inspector tab. ElementToolbar looks up the control names for the node's kind and renders them in
 * that order; a text node gets TextControls in front. Changes to one element go out through the
 * element commands, and changes to the slide's image through editSlide. Nothing is stored here, so
 * what the controls show comes from the selection and the deck's state on each render.
 */
import {
  AArrowDown,
  AArrowUp,
  Bold,
  ImageMinus,
  Images,
  PaintBucket,
  Palette,
  PencilLine,
  RotateCcw,
  Square,
  Type,
  Wand,
} from 'lucide-react';
import { Fragment, type ReactNode } from 'react';
import { DECK_FONTS, isStartAligned, type SceneNode, type SlideSpec, type TextNode, WHITE } from '../../deck';
import { studioTexts } from '../../i18n';
import { fillTextPlaceholders as fill, useI18n, useTexts } from '../../platform';
import { Hint, IconTool, Note, optionsOf, PaneRow, Select, Tool } from '../controls';
import { iconSlotForKey } from '../edit/elementStyles';
import { resolveTextSlot } from '../edit/textSlots';
import {
  clearStyle,
  editTextInPlace,
  type Picked,
  setIcon,
  sizeChoices,
  styleElement,
  toggleBold,
} from '../session/elementCommands';
import { editSlide } from '../session/openDeck';
import { type InspectorTab, setStudio } from '../session/studioState';
import { useOpenDeck } from '../session/useDeck';
import { ArrangeMenu } from './ArrangeMenu';
import { ColorPicker } from './ColorPicker';
import { textContrastReport } from './colors';
import { HangIndentStepper } from './HangIndentStepper';
import { IconPicker } from './IconPicker';

/**
 * An image node qualifies just when it shows the slide's own image; any other image gets a hint
 * instead of controls. Nodes of other kinds pass.
 */
export const toolbarFitsOnStage = (node: SceneNode, slide: SlideSpec): boolean =>
  node.kind !== 'image' || node.imageId === slide.imageId;

/** "bar" floats on the stage; "tab" has the same controls with captions and notes. */
interface ToolbarProps {
  variant: 'bar' | 'tab';
  selection: Picked;
}

/**
 * The same controls serve both variants. The tab adds row labels, the current size and the notes
 * at the end, which would not fit the compact bar.
 */
function TextControls({ variant, selection, node }: ToolbarProps & { node: TextNode }) {
  const w = useTexts(studioTexts);
  const { locale } = useI18n();
  const open = useOpenDeck();
  const captioned = variant === 'tab';
  // Style overrides are kept per node key and may be absent altogether. A default applies to
  // undefined alone, so a stored hangIndent of 0 stays 0 even when the node hangs. For the
  // caption, sizePt wins over sizeStep; a step of 2 reads 120%, a step of -1 reads 90%, and 0 or
  // none reads as the usual size.
  const {
    sizeStep,
    sizePt,
    hangIndent = node.hang ? 'auto' : 0,
    fontRole = '',
    font = '',
  } = selection.slide.styles?.[selection.node.key] ?? {};
  // The smaller and larger values are ready-made style changes that go straight to styleElement; a
  // missing one disables its button. A larger size that would not fit also disables the button,
  // and its title then says why.
  const { smaller, larger, largerFits, smallerFixes } = sizeChoices(open.getState(), selection);
  // Text can be edited in place just when it resolves to a slot in the slide's content.
  const isEditable = !!resolveTextSlot(node, selection.slide.content);
  const report = textContrastReport(selection.scene, node);
  // On the bar the label is dropped and the bare controls sit side by side.
  const row = (label: string, controls: ReactNode) =>
    captioned ? <PaneRow label={label}>{controls}</PaneRow> : controls;
  return (
    <>
      <IconTool
        icon={PencilLine}
        label={w.editText}
        title={isEditable ? w.editTextTitle : w.cantEditText}
        captioned={captioned}
        data-testid="ppt-tool-edit"
        disabled={!isEditable}
        onClick={() => editTextInPlace(open)}
      />
      {row(
        w.letters,
        <>
          <ColorPicker
            label={w.textColor}
            icon={Type}
            value={node.color}
            report={report}
            captioned={captioned}
            onPick={(color, live) => styleElement(open, { color }, live ? 'color' : undefined)}
          />
          <IconTool
            icon={Bold}
            label={w.bold}
            title={w.boldTitle}
            captioned={captioned}
            aria-pressed={node.bold}
            data-testid="ppt-tool-bold"
            onClick={() => toggleBold(open)}
          />
        </>,
      )}
      {row(
        w.size,
        <>
          <IconTool
            icon={AArrowDown}
            label={w.sizeDown}
            data-testid="ppt-tool-size-down"
            disabled={!smaller}
            onClick={() => smaller && styleElement(open, smaller)}
          />
          {captioned && (sizePt ? `${sizePt} pt` : sizeStep ? `${100 + 10 * sizeStep}%` : w.sizeUsual)}
          <IconTool
            icon={AArrowUp}
            label={w.sizeUp}
            title={largerFits ? w.sizeUp : w.sizeUpNoRoom}
            data-testid="ppt-tool-size-up"
            disabled={!larger || !largerFits}
            onClick={() => larger && styleElement(open, larger)}
          />
        </>,
      )}
      {row(
        w.hang.name,
        <HangIndentStepper
          value={hangIndent}
          disabled={!isStartAligned(node.align) || !!node.verse}
          testIdPrefix="ppt-tool"
          onChange={(value) => styleElement(open, { hangIndent: value })}
        />,
      )}
      <Select
        label={w.fontRole}
        caption={captioned ? undefined : w.lookRole}
        data-testid="ppt-tool-fontrole"
        value={fontRole}
        options={[['', w.roleAuto], ...optionsOf(w.fontRoles)]}
        onChange={(role) => styleElement(open, { fontRole: role || undefined })}
      />
      <Select
        label={w.fontPick}
        caption={captioned ? undefined : ''}
        data-testid="ppt-tool-font"
        value={font}
        options={[['', w.fontDefault], ...DECK_FONTS.map(({ id, name, css }) => [id, name[locale], css] as const)]}
        onChange={(id) => styleElement(open, { font: id || undefined })}
      />
      {captioned && (
        <>
          {!isEditable && <Hint>{w.cantEditText}</Hint>}
          {font && <Hint data-testid="ppt-font-warn">{w.fontWarn}</Hint>}
          {node.overflow && (
            <Note tone="warn" data-testid="ppt-overflow-note">
              {w.overflowNote}
            </Note>
          )}
          {smallerFixes && (
            <Note data-testid="ppt-size-fit-hint">
              {w.sizeFitHint}
              <Tool
                variant="secondary"
                data-testid="ppt-size-fit-apply"
                onClick={() => smaller && styleElement(open, smaller)}
              >
                {w.sizeFitApply}
              </Tool>
            </Note>
          )}
          {!node.overflow && !largerFits && <Hint data-testid="ppt-size-noroom">{w.sizeUpNoRoom}</Hint>}
          {report?.fixed && <Note tone="warn">{fill(w.contrastWarn, { ...report })}</Note>}
        </>
      )}
    </>
  );
}

/**
 * Gives both the set and the order of the controls. Each name must be a key of the controls object
 * in ElementToolbar, and as const keeps the names literal so that they can index it. Text has no
 * colour entry because TextControls brings its own picker, and an image has no reset.
 */
const CONTROLS_BY_KIND = {
  text: ['arrange', 'effect', 'reset'],
  rect: ['fill', 'outline', 'arrange', 'effect', 'reset'],
  line: ['color', 'arrange', 'effect', 'reset'],
  icon: ['color', 'arrange', 'icon', 'effect', 'reset'],
  image: ['replace', 'placement', 'clearImage', 'arrange', 'effect'],
} as const;

export function ElementToolbar({ variant, selection }: ToolbarProps) {
  const w = useTexts(studioTexts);
  const open = useOpenDeck();
  const { slide, node } = selection;
  // Comes after the hooks, which must run in the same order on every render.
  if (!toolbarFitsOnStage(node, slide)) return <Hint>{w.imageDecor}</Hint>;
  const captioned = variant === 'tab';
  const shape = node.kind === 'rect' ? node : undefined;
  // Null for other kinds and for an icon without a slot in the content; the icon picker is then
  // disabled.
  const iconSlot = node.kind === 'icon' ? iconSlotForKey(node.key, node.name, slide.content) : null;
  // Merges into the slide as it is when the edit runs, not into the one captured by this render,
  // so other changes made in between are kept.
  const set = (change: Partial<SlideSpec>) => editSlide(open, slide.id, (now) => ({ ...now, ...change }));
  // Builds the props that the colour pickers share. White stands in when the node has no such
  // colour.
  const colorOf = (field: 'fill' | 'line' | 'color', value = WHITE) => ({
    value,
    captioned,
    // The field name is passed as a third argument just while the colour is being dragged; a final
    // pick leaves it out.
    onPick: (color: string, live: boolean) => styleElement(open, { [field]: color }, live ? field : undefined),
  });
  // Opens an inspector tab and sets the sheet to half height. The scroll waits for the next
  // animation frame, because the picture group may not be rendered until the state change has
  // taken effect. If the group is still not there, nothing scrolls.
  function showTab(inspectorTab: InspectorTab) {
    setStudio({ inspectorTab });
    open.setState({ sheet: 'half' });
    if (inspectorTab === 'content')
      requestAnimationFrame(() =>
        document.querySelector('[data-testid="ppt-picture-group"]')?.scrollIntoView({ block: 'nearest' }),
      );
  }
  // Elements are created for every kind, but one that is not placed below never mounts, so this
  // costs little. The outline picker shows the line colour, then the fill colour if there is no
  // line, then white.
  const controls = {
    fill: <ColorPicker label={w.fillColor} icon={PaintBucket} {...colorOf('fill', shape?.fill?.color)} />,
    outline: (
      <ColorPicker label={w.lineColor} icon={Square} {...colorOf('line', (shape?.line ?? shape?.fill)?.color)} />
    ),
    color: (
      <ColorPicker
        label={w.plainColor}
        icon={Palette}
        {...colorOf('color', 'color' in node ? node.color : undefined)}
      />
    ),
    icon: <IconPicker current={iconSlot?.current} disabled={!iconSlot} onPick={(name) => setIcon(open, name)} />,
    replace: (
      <Tool
        icon={Images}
        title={w.imageReplaceTitle}
        data-testid="ppt-tool-image-replace"
        onClick={() => showTab('content')}
      >
        {w.imageReplace}
      </Tool>
    ),
    placement: (
      <Select
        label={w.placement}
        caption={captioned ? w.placement : ''}
        value={slide.imagePlacement}
        options={optionsOf(w.placements)}
        onChange={(imagePlacement) => set({ imagePlacement })}
      />
    ),
    clearImage: (
      <IconTool icon={ImageMinus} label={w.clearImage} captioned={captioned} onClick={() => set({ imageId: null })} />
    ),
    arrange: <ArrangeMenu selection={selection} onStage={!captioned} />,
    effect: (
      <IconTool
        icon={Wand}
        label={w.effect}
        title={w.effectTitle}
        captioned={captioned}
        data-testid="ppt-tool-effect"
        onClick={() => showTab('motion')}
      />
    ),
    reset: (
      <IconTool
        icon={RotateCcw}
        label={w.autoBack}
        title={w.autoBackTitle}
        captioned={captioned}
        data-testid="ppt-tool-auto"
        disabled={!slide.styles?.[node.key]}
        onClick={() => clearStyle(open)}
      />
    ),
  };
  // The key remounts the whole toolbar when another element is selected, so an open popover or
  // half-typed colour does not carry over to it.
  return (
    <Fragment key={node.key}>
      {node.kind === 'text' && <TextControls variant={variant} selection={selection} node={node} />}
      <div className={captioned ? 'hv-pw-wrap' : 'hv-line'}>
        {CONTROLS_BY_KIND[node.kind].map((name) => (
          <Fragment key={name}>{controls[name]}</Fragment>
        ))}
      </div>
    </Fragment>
  );
}
