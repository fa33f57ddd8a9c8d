/*
 * Edits all texts of one kind at once, on the selected slides or, without a selection, throughout
 * the deck. The state of the deck yields a map from each kind of text to its elements. The chosen
 * kind decides which values the controls show, and each control sends a change through edit, which
 * collects the elements again and applies it to the slides. One text picked on the stage narrows
 * all of this to itself.
 */
import {
  AlignCenter,
  AlignJustify,
  AlignLeft,
  AlignRight,
  ChevronDown,
  Minus,
  MoveHorizontal,
  Plus,
  RotateCcw,
  Type,
} from 'lucide-react';
import { useState } from 'react';
import { BLACK, isStartAligned } from '../../deck';
import { studioTexts } from '../../i18n';
import { fillTextPlaceholders as fill, useTexts } from '../../platform';
import { IconTool, optionsOf, Select, Tool } from '../controls';
import {
  applyBulkEdit,
  type BulkEdit,
  type BulkTerm,
  bulkElements,
  commonAlign,
  commonFontSize,
  commonHangIndent,
} from '../edit/bulkEdit';
import { SIZE_MAX_PT, SIZE_MIN_PT, type StylePatch, toHalves } from '../edit/elementStyles';
import { NumberField } from '../motion/NumberField';
import { pickElement } from '../session/elementCommands';
import { changeDeck } from '../session/openDeck';
import { viewOf } from '../session/scenes';
import type { DeckState } from '../session/studioState';
import { useDeck, useDeckView, useOpenDeck } from '../session/useDeck';
import { ColorPicker } from './ColorPicker';
import { DeckFontsPanel } from './DeckFontsPanel';
import { HangIndentStepper } from './HangIndentStepper';
import { Toolbar } from './Toolbar';

/**
 * The keys must cover those of the align texts, because the buttons are built from these and look
 * up their icon here.
 */
const ALIGN_ICONS = {
  left: AlignLeft,
  center: AlignCenter,
  right: AlignRight,
  justify: AlignJustify,
  distribute: MoveHorizontal,
};

/** A text that is selected on the stage is meant alone, unless several slides are selected. */
function chosenIn({ multi, slideId, elementKey }: DeckState) {
  // With two slides selected, a picked text is ignored and both slides are meant. With none
  // selected and a text picked, the result is that text's slide and its key. With neither, the
  // list is empty and the key null, which the bar labels as the whole deck.
  const isOne = !multi.length && !!elementKey;
  return { slideIds: isOne && slideId ? [slideId] : multi, key: isOne ? elementKey : null };
}

/**
 * Works on a state passed in, so that rendering and editing can each use the one that is current
 * for them.
 */
const termsOf = (state: DeckState) => bulkElements(state.deck.slides, viewOf(state).scenes, chosenIn(state));

export function BulkEditBar() {
  const w = useTexts(studioTexts);
  const { bulk } = w;
  const open = useOpenDeck();
  const { shown } = useDeckView();
  // Going from one picked text to another changes neither chosenCount nor isOne, but it does
  // change the terms computed below. That is why slideId and elementKey are selected too, though
  // nothing reads them here.
  const { chosenCount, isOne } = useDeck((state) => ({
    chosenCount: state.multi.length,
    isOne: !!chosenIn(state).key,
    slideId: state.slideId,
    elementKey: state.elementKey,
  }));
  // Empty until the user chooses a kind of text. The choice is kept even while the current
  // selection has no such text, and holds again once it has.
  const [wanted, setWanted] = useState<BulkTerm | ''>('');
  // The last colour picked in this bar, not the colour of the chosen elements, which may differ
  // among themselves.
  const [color, setColor] = useState(BLACK);
  const [showsFonts, setShowsFonts] = useState(false);

  const terms = termsOf(open.getState());
  // Falls back to the first kind there is. With no text at all it is undefined, and the elements
  // are then an empty list.
  const term = wanted && terms.has(wanted) ? wanted : [...terms.keys()][0];
  const elements = (term && terms.get(term)) || [];
  // A size without a value stands for elements that differ, and the number field then shows its
  // placeholder for mixed sizes.
  const [size, align, disabled] = [commonFontSize(elements), commonAlign(elements), !term];

  // The targets are read from the state at the moment of the edit, not from the last render. The
  // key for coalescing holds the kind of text and the sort of run, so steps of size on one kind
  // never share a key with those on another or with colours. Edits without a run pass no key.
  function edit(change: BulkEdit, run?: 'size' | 'color') {
    const targets = (term && termsOf(open.getState()).get(term)) || [];
    changeDeck(open, (deck) => ({ ...deck, slides: applyBulkEdit(deck.slides, targets, change) }), {
      coalesce: run && `bulk:${term}:${run}`,
      drag: run === 'color',
    });
  }
  const patch = (style: StylePatch, run?: 'color') => edit({ kind: 'patch', patch: style }, run);
  // The lists for font role and weight are fixed to the empty value, so they rest on this entry
  // and work as commands: choosing a role applies it, choosing this entry changes nothing.
  const keep = ['', bulk.keep] as const;

  // The number field commits only a size within the limits that differs from the common one after
  // rounding by toHalves, so leaving the field as it was makes no edit. The stepper for the
  // hanging indent is also disabled when the common alignment isn't at the start, but stays usable
  // when the alignments are mixed.
  return (
    <>
      <Toolbar className="hv-pw-tools" aria-label={bulk.title}>
        <span className="hvi-badge hvi-badge--chosen" data-testid="ppt-bulk-target">
          {isOne ? bulk.one : fill(chosenCount ? bulk.selected : bulk.all, { n: chosenCount || shown.length })}
        </span>
        {isOne && <Tool onClick={() => pickElement(open, null)}>{bulk.toAll}</Tool>}
        <Select
          label={bulk.element}
          caption={bulk.element}
          data-testid="ppt-bulk-term"
          value={term ?? ''}
          disabled={disabled}
          onChange={setWanted}
          options={
            term
              ? [...terms].map(([each, { length }]) => [each, `${bulk.terms[each]} (${length})`] as const)
              : [['', bulk.noTerms]]
          }
        />
        <hr />
        <Select
          label={w.fontRole}
          caption={w.fontRole}
          data-testid="ppt-bulk-fontrole"
          value=""
          disabled={disabled}
          options={[keep, ...optionsOf(w.fontRoles)]}
          onChange={(fontRole) => fontRole && patch({ fontRole })}
        />
        <div className="hv-line" role="group" aria-label={w.size}>
          <IconTool
            icon={Minus}
            label={bulk.smaller}
            data-testid="ppt-bulk-size-down"
            disabled={disabled}
            onClick={() => edit({ kind: 'size', delta: -1 }, 'size')}
          />
          <NumberField
            label={bulk.fontSize}
            placeholder={bulk.mixed}
            data-testid="ppt-bulk-size"
            value={size ?? undefined}
            min={SIZE_MIN_PT}
            max={SIZE_MAX_PT}
            step={0.5}
            disabled={disabled}
            onCommit={(pt) =>
              pt !== undefined &&
              pt >= SIZE_MIN_PT &&
              pt <= SIZE_MAX_PT &&
              toHalves(pt) !== size &&
              edit({ kind: 'sizePt', pt }, 'size')
            }
          />
          <IconTool
            icon={Plus}
            label={bulk.larger}
            data-testid="ppt-bulk-size-up"
            disabled={disabled}
            onClick={() => edit({ kind: 'size', delta: 1 }, 'size')}
          />
        </div>
        <Select
          label={w.bold}
          caption={w.bold}
          data-testid="ppt-bulk-bold"
          value=""
          disabled={disabled}
          options={[keep, ['bold', w.bold], ['normal', bulk.normal]]}
          onChange={(weight) => weight && patch({ bold: weight === 'bold' })}
        />
        <ColorPicker
          label={w.textColor}
          icon={Type}
          value={color}
          onPick={(picked, live) => {
            // Set on live picks too, so the picker follows the pointer.
            setColor(picked);
            // While the colour is still being dragged the edits share one key and count as a drag.
            // The final pick is passed without a run, as an edit of its own.
            patch({ color: picked }, live ? 'color' : undefined);
          }}
        />
        <hr />
        {optionsOf(bulk.align).map(([each, label]) => (
          <IconTool
            key={each}
            icon={ALIGN_ICONS[each]}
            label={label}
            data-testid={`ppt-bulk-align-${each}`}
            disabled={disabled}
            onClick={() => patch({ align: each })}
          />
        ))}
        <hr />
        <span className="hv-cap">{w.hang.name}</span>
        <HangIndentStepper
          value={commonHangIndent(elements)}
          disabled={disabled || (!!align && !isStartAligned(align))}
          testIdPrefix="ppt-bulk"
          onChange={(hangIndent) => patch({ hangIndent })}
        />
        <IconTool
          icon={RotateCcw}
          label={w.autoBack}
          className="hv-end"
          data-testid="ppt-bulk-auto"
          disabled={disabled}
          onClick={() => edit({ kind: 'clear' })}
        />
        <Tool data-testid="ppt-bulk-fonts-toggle" aria-expanded={showsFonts} onClick={() => setShowsFonts(!showsFonts)}>
          {w.deckFonts.title}
          <ChevronDown size={14} aria-hidden />
        </Tool>
      </Toolbar>
      {showsFonts && <DeckFontsPanel />}
    </>
  );
}
