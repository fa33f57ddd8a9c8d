import { CircleAlert, CircleCheck } from 'lucide-react';
import { analysisReportTexts, sermonAnalysisTexts } from '../../i18n';
import { containsNormalizedText, type Fields, useI18n, useTexts } from '../../platform';
import { Button, Fold } from '../../platform/ui';
import { useAiJob } from '../drafting/aiJob';
import { applyActionItem, applyRevisionStep } from '../drafting/manuscriptTools';
import { readText, readTexts } from '../records/readReport';
import { analysisReportLabels, type ReportLabels } from './reportLabels';
import { type ReportBlock, type ReportEntry, reportSections } from './reportSections';

/** "본문 관찰 (Text)": the part in brackets is only a gloss. */
function BilingualLabel({ label }: { label: string }) {
  const at = label.indexOf(' (');
  return at < 0 ? (
    label
  ) : (
    <>
      {label.slice(0, at + 1)}
      <small>{label.slice(at + 1)}</small>
    </>
  );
}

const MARKS = { good: CircleCheck, bad: CircleAlert };

function Items({ items, mark }: Extract<ReportBlock, { kind: 'list' }>) {
  if (mark === 'point' || mark === 'number') {
    const List = mark === 'number' ? 'ol' : 'ul';
    return (
      <List>
        {items.map((item) => (
          <li key={item}>{item}</li>
        ))}
      </List>
    );
  }
  const Mark = MARKS[mark];
  return (
    <ul className="hv-report__marked" data-mark={mark}>
      {items.map((item) => (
        <li key={item}>
          <Mark size={14} aria-hidden />
          {item}
        </li>
      ))}
    </ul>
  );
}

interface EntryProps {
  entry: ReportEntry;
  labels: ReportLabels;
  manuscript: string;
}

/** What stands on the screen only, to find the place in the manuscript. */
function ActionEvidence({ entry: { item }, labels: { export: t }, manuscript }: EntryProps) {
  const excerpt = readText(item.manuscript_excerpt);
  const notes = [
    [t.scripture, item.scripture_reference],
    [t.evidence, item.evidence_note],
    [t.targetSection, item.target_section],
  ] as const;
  return (
    <>
      {containsNormalizedText(manuscript, excerpt) && <blockquote>{excerpt}</blockquote>}
      {notes.map(
        ([label, value]) =>
          readText(value) && (
            <p key={label}>
              <em>{label}</em> {readText(value)}
            </p>
          ),
      )}
    </>
  );
}

function Entries({
  block: { layout, entries },
  ...rest
}: { block: Extract<ReportBlock, { kind: 'entries' }> } & Omit<EntryProps, 'entry'>) {
  const t = useTexts(sermonAnalysisTexts).report;
  const isBusy = useAiJob(({ job }) => job !== null);
  const { labels } = rest;
  const canApply = layout === 'actions' || layout === 'revisions';
  return (
    <ol className="hv-report__entries">
      {entries.map((entry, index) => (
        <li key={`${index} ${entry.head}`}>
          <div className="hv-line">
            <b>
              {entry.head}
              {layout === 'actions' && entry.aside && <small>{entry.aside}</small>}
            </b>
            {canApply && (
              <Button
                variant="secondary"
                size="sm"
                className="hv-end"
                disabled={isBusy || !rest.manuscript}
                onClick={() => (layout === 'actions' ? applyActionItem(index) : applyRevisionStep(entry.item))}
              >
                {layout === 'actions' ? t.applyItem : t.applyStep}
              </Button>
            )}
          </div>
          {layout !== 'actions' && entry.aside && <p>{entry.aside}</p>}
          {layout === 'actions' && <ActionEvidence entry={entry} {...rest} />}
          {entry.details.map(({ label, text }) => (
            <p key={label}>
              <em>{labels.export[label]}</em> {text}
            </p>
          ))}
          {layout === 'revisions' && (
            <ul>
              {readTexts(entry.item.checklist).map((item) => (
                <li key={item}>{item}</li>
              ))}
            </ul>
          )}
        </li>
      ))}
    </ol>
  );
}

function Block({ block, ...rest }: { block: ReportBlock } & Omit<EntryProps, 'entry'>) {
  const { labels } = rest;
  switch (block.kind) {
    case 'guide':
      return <p className="hv-report__guide">{block.text}</p>;
    case 'list':
      return <Items {...block} />;
    case 'criteria':
      return (
        <dl>
          {block.items.map(({ key, text }) => (
            <div key={key}>
              <dt>
                <BilingualLabel label={labels.labelCriteriaKey(key)} />
              </dt>
              <dd>{text}</dd>
            </div>
          ))}
        </dl>
      );
    case 'subject':
      return (
        <p>
          {block.subject && (
            <>
              <em>Subject:</em> {block.subject}
            </>
          )}{' '}
          {block.complement && (
            <>
              <em>Complement:</em> {block.complement}
            </>
          )}
        </p>
      );
    case 'entries':
      return <Entries block={block} {...rest} />;
    default:
      return <p>{block.label === 'recommendedForm' ? restructureLabel(labels, block.text) : block.text}</p>;
  }
}

const restructureLabel = ({ restructure }: ReportLabels, form: string): string =>
  (restructure as Readonly<Record<string, string>>)[form] ?? form;

/** The parts whose only list has the part's own name. */
const isNamedByItsSection = (label: string) =>
  ['revisionWorkflow', 'priorityActions', 'practiceExercises', 'learningRec', 'summary'].includes(label);

export function AnalysisReportView({ report, manuscript }: { report: Fields; manuscript: string }) {
  const { locale } = useI18n();
  const { scoreUnit } = useTexts(analysisReportTexts).export;
  const { cut } = useTexts(sermonAnalysisTexts).report;
  const labels = analysisReportLabels(locale);
  const [opening, summary, structure] = [
    report.friendly_opening,
    report.overall_summary,
    report.detected_structure_guess,
  ].map(readText);
  return (
    <div className="hv-report">
      {report.is_cut === true && <p className="hvi-note hvi-note--warn">{cut}</p>}
      {opening && <p className="hv-report__opening">{opening}</p>}
      {(summary || structure) && (
        <section>
          <h3>
            {labels.export.overallSummaryShort}
            {structure && <small>{labels.labelStructureGuess(structure)}</small>}
          </h3>
          <p>{summary}</p>
        </section>
      )}
      {reportSections(report)
        .filter(({ blocks, score }) => blocks.length || score !== null)
        .map(({ title, score, blocks }) => (
          <Fold
            key={title}
            open
            title={
              <>
                <h3>{labels.plain(title)}</h3>
                {score !== null && (
                  <b className="hv-report__score">
                    {score}
                    {scoreUnit}
                  </b>
                )}
              </>
            }
          >
            {blocks.map((block) => (
              <div key={`${block.label} ${block.kind}`}>
                {!isNamedByItsSection(block.label) && block.kind !== 'subject' && <h4>{labels.plain(block.short)}</h4>}
                <Block {...{ block, labels, manuscript }} />
              </div>
            ))}
          </Fold>
        ))}
    </div>
  );
}
