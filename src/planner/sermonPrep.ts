import type { AppLocale, BadgeTone, StepState } from '../platform';
import { formatIsoDate, parseIsoDate } from '../platform/days';

export interface PrepStep {
  key: 'bible' | 'research' | 'manuscript' | 'ppt' | 'review';
  state: Exclude<StepState, 'warn'>;
  /** False where the app has no record of a step; screens say so. */
  known: boolean;
}

/** The five steps from the passage to the pulpit, as far as the sermon's stage and its work tell. */
export function buildSermonPrepChecklist(
  status: string | null | undefined,
  hasPassage: boolean,
  { hasResearch = false, hasSlides = false } = {},
): PrepStep[] {
  const stage = status?.toLowerCase();
  const isPreached = stage === 'preached';
  const isWritten = stage === 'ready' || isPreached;
  return [
    { key: 'bible', state: hasPassage ? 'done' : 'todo', known: true },
    { key: 'research', state: hasResearch ? 'done' : 'todo', known: hasResearch },
    { key: 'manuscript', state: isWritten ? 'done' : stage === 'preparing' ? 'current' : 'todo', known: true },
    { key: 'ppt', state: hasSlides ? 'done' : 'todo', known: hasSlides },
    { key: 'review', state: isPreached ? 'done' : stage === 'ready' ? 'current' : 'todo', known: true },
  ];
}

/** What the badge beside the checklist says. */
export function prepChecklistSummary(
  steps: readonly PrepStep[],
  locale: AppLocale,
): { text: string; tone?: BadgeTone } {
  const current = steps.findIndex((step) => step.state === 'current') + 1;
  if (current) return { text: locale === 'en' ? `Step ${current} of 5` : `5단계 중 ${current}단계`, tone: 'wait' };
  const done = steps.filter((step) => step.state === 'done').length;
  return { text: locale === 'en' ? `${done} of 5 done` : `5단계 중 ${done} 완료` };
}

/** Noon of the day that a stored date names, so that it stays that day; null for a day that doesn't exist. */
export function parseSermonDate(value: unknown): { date: Date; iso: string } | null {
  const date = parseIsoDate(value);
  return date && { date, iso: formatIsoDate(date) };
}

const SERVICE_TYPES = ['sunday', 'wednesday', 'dawn', 'friday', 'special', 'other'] as const;
export type ServiceType = (typeof SERVICE_TYPES)[number];

/** The fields of a sermon record that the list of the coming days reads. */
export interface DatedSermon {
  id: string;
  title: string;
  sermon_date?: unknown;
  service_type?: unknown;
  bible_text?: unknown;
}

export interface UpcomingSermon {
  id: string;
  title: string;
  /** YYYY-MM-DD */
  date: string;
  serviceType: ServiceType | null;
  passage: string | null;
}

function upcomingSermon({ id, title, service_type, bible_text }: DatedSermon, date: string): UpcomingSermon {
  const passage = typeof bible_text === 'string' ? bible_text.trim() : '';
  const serviceType = SERVICE_TYPES.find((type) => type === service_type) ?? null;
  return { id, title, date, serviceType, passage: passage || null };
}

/** The sermons of the coming days; when there are none, the first one after them. @public */
export function pickUpcomingSermons(
  sermons: readonly DatedSermon[],
  now: number,
  { days = 7, limit = 3 } = {},
): { rows: UpcomingSermon[]; later: UpcomingSermon | null } {
  const start = new Date(now);
  start.setHours(0, 0, 0, 0);
  const end = new Date(start);
  end.setDate(end.getDate() + days);

  const coming = sermons
    .flatMap((sermon) => {
      const day = parseSermonDate(sermon.sermon_date);
      return day && day.date >= start ? [{ date: day.date, sermon: upcomingSermon(sermon, day.iso) }] : [];
    })
    .sort((a, b) => a.date.getTime() - b.date.getTime());
  const rows = coming.filter(({ date }) => date < end).slice(0, limit);
  return {
    rows: rows.map(({ sermon }) => sermon),
    later: rows.length ? null : (coming[0]?.sermon ?? null),
  };
}
