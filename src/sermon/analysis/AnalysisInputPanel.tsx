import { FileInput, ListChecks, WandSparkles } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import type { SermonRecord } from '../../api';
import { sermonAnalysisTexts } from '../../i18n';
import { type Fields, fillTextPlaceholders, useTexts } from '../../platform';
import { Badge, Button, Switch } from '../../platform/ui';
import { BiblePassageSelector } from '../../reader/ui';
import { formatReferenceParts, type PassageReference } from '../../scripture/references';
import { SERMON_TYPES } from '../documents';
import { useAiJob } from '../drafting/aiJob';
import {
  analysedSource,
  analyzeManuscript,
  applyRevisionWorkflow,
  convertManuscript,
  useAnalysisInput,
} from '../drafting/manuscriptTools';
import { SermonDurationSlider } from '../drafting/SermonDurationSlider';
import { useChoices } from '../open/choices';
import { pickablePassage } from '../open/displayForm';
import { changeSermon } from '../open/openSermon';
import { inOrderOf, readItems, readText } from '../records/readReport';
import { AnalysisProgress } from './AnalysisProgress';

interface AnalysisInputPanelProps {
  sermon: SermonRecord | null;
  hasManuscript: boolean;
  report: Fields | null;
  onImport(): void;
}

const Part = ({
  id,
  title,
  state,
  children,
}: {
  id: string;
  title: string;
  state?: ReactNode;
  children: ReactNode;
}) => (
  <section className="hv-analysis__part" data-part={id} aria-label={title}>
    <header className="hv-line">
      <h2>{title}</h2>
      <span className="hv-end">{state}</span>
    </header>
    {children}
  </section>
);

function PassageOfManuscript({ sermon, disabled }: { sermon: SermonRecord | null; disabled: boolean }) {
  const { passage: label } = useTexts(sermonAnalysisTexts).source;
  // Read anew whenever the user picks one or types.
  useAnalysisInput();
  const passage = pickablePassage(analysedSource(sermon).bibleReference ?? '');
  const pick = (chosen: PassageReference) =>
    sermon
      ? void changeSermon(sermon.id, { bible_reference: formatReferenceParts(chosen) })
      : useAnalysisInput.setState({ passage: chosen });
  return (
    <dl className="hv-setup">
      <dt>{label}</dt>
      <dd className="hv-line">
        <BiblePassageSelector {...{ passage, disabled }} onChange={pick} />
      </dd>
    </dl>
  );
}

interface RebuildProps {
  report: Fields;
  /** The places of the items that the preacher has left out. */
  left: ReadonlySet<number>;
  onLeave(left: ReadonlySet<number>): void;
}

function Rebuild({ report, left, onLeave }: RebuildProps) {
  const t = useTexts(sermonAnalysisTexts).rebuild;
  const { targetMinutes } = useChoices();
  const actions = inOrderOf('priority', readItems(report.priority_action_plan));
  const toggle = (index: number) =>
    onLeave(new Set(left.has(index) ? [...left].filter((n) => n !== index) : [...left, index]));
  const chosen = actions.map((_, index) => index).filter((index) => !left.has(index));
  return (
    <>
      <p className="hvi-hint">{t.guide}</p>
      {actions.length > 0 && (
        <fieldset>
          <legend>{t.items}</legend>
          {actions.map((action, index) => (
            <label key={`${index} ${readText(action.action)}`} className="hv-line">
              <input type="checkbox" checked={!left.has(index)} onChange={() => toggle(index)} />
              {readText(action.action) || fillTextPlaceholders(t.item, { n: index + 1 })}
            </label>
          ))}
        </fieldset>
      )}
      <SermonDurationSlider
        value={targetMinutes}
        onChange={(minutes) => useChoices.setState({ targetMinutes: minutes })}
      />
      <div className="hv-line hv-analysis__buttons">
        {SERMON_TYPES.map((type) => (
          <Button key={type} variant="secondary" onClick={() => convertManuscript(type, chosen)}>
            <WandSparkles size={15} aria-hidden />
            {t[type]}
          </Button>
        ))}
      </div>
    </>
  );
}

/** The way from a manuscript to its analysis and to a new draft. */
export function AnalysisInputPanel({ sermon, hasManuscript, report, onImport }: AnalysisInputPanelProps) {
  const t = useTexts(sermonAnalysisTexts);
  const lens = useAnalysisInput((input) => input.lens);
  const isBusy = useAiJob(({ job }) => job !== null);
  const disabled = isBusy || !hasManuscript;
  /** Outlives a rebuild that failed; every new report starts with all its items. */
  const [choice, setChoice] = useState({ report, left: new Set() as ReadonlySet<number> });
  const left = choice.report === report ? choice.left : new Set<number>();
  const { lenses } = t.analyze;
  return (
    <>
      <Part
        id="source"
        title={t.source.title}
        state={<Badge text={hasManuscript ? t.source.added : t.source.none} tone={hasManuscript ? 'ok' : undefined} />}
      >
        <div className="hv-line">
          <Button variant="secondary" disabled={isBusy} title={t.source.guide} onClick={onImport}>
            <FileInput size={15} aria-hidden />
            {t.source.import}
          </Button>
        </div>
        <PassageOfManuscript sermon={sermon} disabled={isBusy} />
      </Part>
      <Part id="analyze" title={t.analyze.title} state={report && <Badge text={t.analyze.ready} tone="ok" />}>
        {isBusy ? (
          <AnalysisProgress />
        ) : (
          <>
            <Switch
              label={t.analyze.lens}
              value={lens}
              options={(['dual', ...SERMON_TYPES] as const).map((value) => ({
                value,
                label: lenses[value].label,
                tooltip: lenses[value].hint,
                disabled,
              }))}
              onChange={(chosen) => useAnalysisInput.setState({ lens: chosen })}
            />
            <p className="hvi-hint">{hasManuscript ? lenses[lens].hint : t.analyze.waiting}</p>
            <div className="hv-line hv-analysis__buttons">
              <Button
                variant={hasManuscript && !report ? 'primary' : 'secondary'}
                disabled={disabled}
                onClick={analyzeManuscript}
              >
                <ListChecks size={15} aria-hidden />
                {report ? t.analyze.again : t.analyze.run}
              </Button>
              {report && readItems(report.revision_workflow).length > 0 && (
                <Button variant="secondary" disabled={disabled} onClick={applyRevisionWorkflow}>
                  {t.analyze.applyAll}
                </Button>
              )}
            </div>
          </>
        )}
      </Part>
      {report && !isBusy && (
        <Part id="reformat" title={t.rebuild.title}>
          <Rebuild {...{ report, left }} onLeave={(chosen) => setChoice({ report, left: chosen })} />
        </Part>
      )}
    </>
  );
}
