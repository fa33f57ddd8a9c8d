import { CircleAlert, Info, OctagonAlert, TriangleAlert } from 'lucide-react';
import { methodStudyTexts } from '../../i18n';
import { fillTextPlaceholders, listOf, useTexts } from '../../platform';
import type { ProjectItem } from '../outline';
import { read } from './ResearchParts';

const LEVELS = ['critical', 'important', 'caution', 'info'] as const;
const ORDER: readonly string[] = LEVELS;
const ICONS = { critical: OctagonAlert, important: CircleAlert, caution: TriangleAlert, info: Info };

/** What the fidelity check warns of, by how much it matters. */
const FROM_CHECK = {
  reductionWarnings: 'caution',
  expansionWarnings: 'important',
  eisegesisWarnings: 'critical',
} as const;

interface WarningsProps {
  warnings?: readonly ProjectItem[];
  validation?: ProjectItem;
  emptyMessage?: string;
}

/** The warnings of the research and of the check, the gravest first. */
export function MethodWarningsView({ warnings = [], validation = {}, emptyMessage }: WarningsProps) {
  const { warnings: t } = useTexts(methodStudyTexts);
  const found = Object.entries(FROM_CHECK).flatMap(([name, level]) =>
    listOf(validation[name]).map((message): ProjectItem => ({ level, message })),
  );
  const place = ({ level }: ProjectItem) => ORDER.indexOf(read(level)) + 1 || ORDER.length + 1;
  const all = [...warnings, ...found].sort((a, b) => place(a) - place(b));
  const critical = all.filter(({ level }) => level === 'critical').length;
  if (!all.length) return <p className="hvi-note hvi-note--ok">{emptyMessage || t.empty}</p>;
  return (
    <>
      {critical > 0 && (
        <p className="hvi-note hvi-note--bad" role="alert">
          {fillTextPlaceholders(t.criticalBanner, { n: critical })}
        </p>
      )}
      <ul className="hv-warnings">
        {all.map((warning, index) => {
          const level = LEVELS.find((each) => each === warning.level) ?? 'info';
          const Icon = ICONS[level];
          return (
            <li key={index} data-level={level}>
              <Icon size={16} aria-hidden />
              <p>
                <b>{t.levels[level]}</b> {read(warning.ref) && <span className="hv-cap">{read(warning.ref)}</span>}
                <br />
                {read(warning.message)}
              </p>
            </li>
          );
        })}
      </ul>
    </>
  );
}
