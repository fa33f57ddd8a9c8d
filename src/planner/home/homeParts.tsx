import { ChevronDown, ChevronRight } from 'lucide-react';
import { type ReactNode, useId, useState } from 'react';
import { dashboardTexts } from '../../i18n';
import { classNames, trimmedTextOf, useTexts } from '../../platform';
import { navigate, openScheduleOn } from '../../shell';
import { openSermon, type WorkspaceSermon } from '../workspaceSermons';
import type { DashboardData } from './useDashboardData';

interface HomeCardProps {
  title: string;
  guide?: string | false;
  /** Stands at the end of the head. */
  end?: ReactNode;
  className?: string;
  children: ReactNode;
}

export function HomeCard({ title, guide, end, className, children }: HomeCardProps) {
  const id = useId();
  return (
    <section className={classNames('hv-card', className)} aria-labelledby={id}>
      <div className="hv-head">
        <h2 className="hv-head__title" id={id}>
          {title}
        </h2>
        <span className="hv-head__guide" title={guide || undefined}>
          {guide}
        </span>
        {end}
      </div>
      {children}
    </section>
  );
}

export const ViewLink = ({ view, children }: { view: string; children: ReactNode }) => (
  <button type="button" className="hvi-link" onClick={() => navigate(view)}>
    {children}
  </button>
);

export const ScheduleLink = ({ day, children }: { day: string; children: ReactNode }) => (
  <button type="button" className="hvi-link" onClick={() => openScheduleOn(day)}>
    {children}
  </button>
);

export function SermonRow({
  sermon,
  start,
  sub,
  children,
}: {
  sermon: WorkspaceSermon;
  start?: ReactNode;
  sub?: string;
  children?: ReactNode;
}) {
  const { untitled } = useTexts(dashboardTexts);
  return (
    <li className="hvi-row">
      {start}
      <span className="hvi-row__text">
        <button type="button" className="hvi-link hvi-row__title" onClick={() => openSermon(sermon)}>
          {trimmedTextOf(sermon.title) || untitled}
        </button>
        {sub && <span className="hvi-row__sub">{sub}</span>}
      </span>
      {children}
    </li>
  );
}

export function HomeFold({ title, hint, children }: { title: string; hint?: string | false; children: ReactNode }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <button
        type="button"
        className="hv-card hv-fold hv-span-12"
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        {isOpen ? <ChevronDown size={16} aria-hidden /> : <ChevronRight className="hvi-flip" size={16} aria-hidden />}
        <b>{title}</b>
        <span>{hint}</span>
      </button>
      {isOpen && children}
    </>
  );
}

/** Loading is said to screen readers only: a line that comes and goes would move the page. */
export function LoadState({ data }: { data: DashboardData }) {
  const t = useTexts(dashboardTexts);
  return (
    <>
      <p className="hvi-sr" role="status">
        {data.loading && t.loading}
      </p>
      {data.error && (
        <p className="hvi-note hvi-note--bad" role="alert">
          {t.errorText}
        </p>
      )}
    </>
  );
}
