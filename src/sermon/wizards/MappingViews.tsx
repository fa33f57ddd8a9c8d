import type { ReactNode } from 'react';
import { bigIdeaTexts, methodStudyTexts, pericopeTexts } from '../../i18n';
import { fieldsOf, fillTextPlaceholders, listOf, useTexts } from '../../platform';
import { Badge } from '../../platform/ui';
import type { ProjectItem } from '../outline';
import { Paragraph, read } from './ResearchParts';

interface MappingProps {
  mappings?: readonly ProjectItem[];
  /** The verdict of the fidelity check. */
  validation?: ProjectItem;
}

/** The rows of the mapping, else those that the fidelity check went through. */
const rowsOf = ({ mappings = [], validation }: MappingProps): ProjectItem[] =>
  mappings.length ? [...mappings] : listOf(validation?.passageCoverage).map((row) => ({ ...fieldsOf(row) }));

interface MappingListProps extends MappingProps {
  title: string;
  idea?: string;
  rows: readonly ProjectItem[];
  empty: string;
  unclear?: string | false;
  role(row: ProjectItem): ReactNode;
}

function MappingList({ title, idea, rows, validation, empty, unclear, role }: MappingListProps) {
  const { mapping: t } = useTexts(methodStudyTexts);
  const verdict = validation?.overallPass;
  return (
    <div className="hv-mapping">
      {idea && (
        <blockquote className="hv-approval">
          <small>{title}</small>
          {idea}
        </blockquote>
      )}
      <p className="hv-line hv-mapping__facts">
        <Badge text={fillTextPlaceholders(t.mappedCount, { n: rows.length })} />
        {unclear && <Badge tone="bad" text={unclear} />}
        {typeof verdict === 'boolean' && (
          <Badge tone={verdict ? 'ok' : 'warn'} text={verdict ? t.pass : t.reviewNeeded} />
        )}
      </p>
      <Paragraph text={validation?.summary} />
      {rows.length ? (
        <ol className="hv-mapping__rows">
          {rows.map((row, index) => (
            <li key={index}>
              <b>{read(row.ref) || '—'}</b> {role(row)}
              <Paragraph text={row.note} />
            </li>
          ))}
        </ol>
      ) : (
        <p className="hvi-hint">{empty}</p>
      )}
    </div>
  );
}

/** How each verse carries the idea, with the fidelity verdict. */
export function VerseIdeaMappingView({ bigIdea, ...given }: MappingProps & { bigIdea?: string }) {
  const { mapping: t } = useTexts(bigIdeaTexts);
  const roles: Readonly<Record<string, string>> = t.roles;
  const rows = rowsOf(given).map((row): ProjectItem => ({ ...row, note: row.note ?? row.status }));
  const unclear = rows.filter(({ ref, role }) => !read(ref) || role === 'unclear' || role === 'unknown').length;
  const badge = (role: string) => (
    <span key={role} className="hvi-badge hv-verse-role" data-role={role in roles ? role : 'unknown'}>
      {roles[role] ?? role}
    </span>
  );
  return (
    <>
      <MappingList
        {...given}
        title={t.bigIdea}
        idea={bigIdea}
        rows={rows}
        empty={t.empty}
        unclear={unclear > 0 && fillTextPlaceholders(t.unclearCount, { n: unclear })}
        role={({ role }) => read(role) && badge(read(role))}
      />
      <p className="hv-line hv-mapping__legend">{Object.keys(roles).map(badge)}</p>
    </>
  );
}

/** How each verse carries the theology of its passage. */
export function TheologyMappingView({ theology, ...given }: MappingProps & { theology?: string }) {
  const { wizard, noMapping } = useTexts(pericopeTexts);
  return (
    <MappingList
      {...given}
      title={wizard.pericopalTheology}
      idea={theology}
      rows={rowsOf(given)}
      empty={noMapping}
      role={({ role }) => <span className="hv-cap">{read(role)}</span>}
    />
  );
}
