/*
 * Shows the passage, type and structure of the open sermon and hands changes of the first two to
 * `pickPassage` and `switchSermonType`. Nothing is stored here: the sermon comes from the hooks, a
 * running passage load from its own store, and the folding of the steps from the desk layout.
 * `SermonTypeSwitch` leaves the storing to its caller, so the AI draft form can use it for a
 * sermon that doesn't exist yet.
 */
import { ChevronDown, ChevronUp } from 'lucide-react';
import { sermonTexts } from '../../i18n';
import { fillTextPlaceholders, useTexts } from '../../platform';
import { Switch } from '../../platform/ui';
import { BiblePassageSelector } from '../../reader/ui';
import { detectSermonType, SERMON_TYPES, type SermonType } from '../documents';
import { ResearchButtons } from '../methods/ResearchButtons';
import { passageTextOf, pickablePassage } from '../open/displayForm';
import { switchSermonType } from '../open/sermonType';
import { useSermonFields } from '../open/useOpenSermon';
import { PassageTools } from '../passage/PassageTools';
import { pickPassage, usePassageLoad } from '../passage/passageLoad';
import { useDeskLayout } from './deskLayout';

const HELP_IDS = { 'one-point': 'sermon.onePoint', 'multi-point': 'sermon.multiPoint' } as const;
/**
 * How many steps show while folded. The button beside them names the full number, not the hidden
 * rest.
 */
const STEPS_AT_FIRST = 3;

export function SermonTypeSwitch({
  value,
  disabled,
  onChange,
}: {
  /**
   * Null when no type has been recognized; then no option is marked.
   */
  value: SermonType | null;
  disabled?: boolean;
  onChange(type: SermonType): void;
}) {
  const { sermonTypes, setup } = useTexts(sermonTexts);
  const options = SERMON_TYPES.map((type) => ({
    value: type,
    label: sermonTypes[type].name,
    tooltip: sermonTypes[type].tooltip,
    helpId: HELP_IDS[type],
    disabled,
  }));
  return <Switch label={setup.type} {...{ value, options, onChange }} />;
}

/** The open sermon's passage, type and structure. */
export function SermonSetup() {
  const { setup: t, sermonTypes } = useTexts(sermonTexts);
  const sermon = useSermonFields();
  // A load counts only if it runs for this very sermon. Otherwise, after a switch of sermons, the
  // passage and the spinner of the former one would show up here.
  const loading = usePassageLoad(({ running }) => (running?.sermonId === sermon?.id ? running?.passage : undefined));
  const isExpanded = useDeskLayout(({ isStructureExpanded }) => isStructureExpanded);
  if (!sermon) return null;
  // The passage being loaded goes first, so the selector shows the new pick at once instead of
  // falling back to what the sermon's text still says.
  const passage = loading ?? pickablePassage(passageTextOf(sermon));
  const type = detectSermonType(sermon);
  // Without a type there are no steps, and the structure and the research buttons are left out
  // altogether. The step texts serve as React keys, so they must differ within a type.
  const steps = type ? sermonTypes[type].structure : [];
  const Chevron = isExpanded ? ChevronUp : ChevronDown;
  return (
    <dl className="hv-setup">
      <dt>{t.passage}</dt>
      <dd className="hv-line">
        <BiblePassageSelector passage={passage} onChange={pickPassage} />
        {loading && <span className="hvi-spinner" role="status" aria-label={t.loadingBible} />}
      </dd>
      <dt>{t.type}</dt>
      <dd className="hv-line">
        <SermonTypeSwitch value={type} onChange={switchSermonType} />
        <PassageTools passage={passage} withVerseTools />
      </dd>
      {type && (
        <>
          <dt>{t.structure}</dt>
          <dd className="hv-line sermon-manual-structure-card">
            <ol>
              {steps.slice(0, isExpanded ? undefined : STEPS_AT_FIRST).map((step) => (
                <li key={step}>{step}</li>
              ))}
            </ol>
            <button
              type="button"
              className="hv-pick hv-end"
              aria-expanded={isExpanded}
              onClick={() => useDeskLayout.setState({ isStructureExpanded: !isExpanded })}
            >
              {isExpanded ? t.collapse : fillTextPlaceholders(t.showAllSteps, { n: steps.length })}
              <Chevron size={14} aria-hidden />
            </button>
          </dd>
          <dd className="hv-line hv-setup__research">
            <ResearchButtons type={type} />
          </dd>
        </>
      )}
    </dl>
  );
}
