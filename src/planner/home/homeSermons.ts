import { dashboardTexts } from '../../i18n';
import { type AppLocale, listOf, textOf } from '../../platform';
import { formatIsoDate, shiftDay } from '../../platform/days';
import {
  displayReference,
  manuscriptTextLength,
  normalizeCompletionStatus,
  type SermonCompletionStatus,
} from '../../sermon';
import type { DashboardSummary } from '../dashboardSummary';
import { buildSermonPrepChecklist } from '../sermonPrep';
import { sermonKey, type WorkspaceSermon } from '../workspaceSermons';

/** What the desk and the calendar say too; empty while not a word is written. */
export function shownStatusOf(sermon: WorkspaceSermon | undefined): SermonCompletionStatus | '' {
  const stage = normalizeCompletionStatus(sermon?.completion_status);
  return stage === 'preparing' && !manuscriptTextLength(sermon?.content_preview) ? '' : stage;
}
export const passageOf = (sermon: WorkspaceSermon, locale: AppLocale): string => displayReference(sermon, locale);
export const dayOf = (sermon: WorkspaceSermon): string => textOf(sermon.sermon_date).slice(0, 10);

/** A repeating sermon is listed once for each date. */
export const occurrenceKey = (sermon: WorkspaceSermon): string => `${sermonKey(sermon)}:${dayOf(sermon)}`;

export const joinDots = (...parts: unknown[]): string => parts.filter(Boolean).join(' · ');

/** All sermons of the seven days from today on, and the next one, however far off. */
export function comingSermons({ upcoming }: DashboardSummary, now: Date) {
  const today = formatIsoDate(now);
  const coming = upcoming.filter((sermon) => dayOf(sermon) >= today);
  return { week: coming.filter((sermon) => dayOf(sermon) < shiftDay(today, 7)), next: coming[0] };
}

/** Where home opens the calendar: on the next sermon, else on today. */
export const dayToOpen = (summary: DashboardSummary, now: Date): string => {
  const { next } = comingSermons(summary, now);
  return next ? dayOf(next) : formatIsoDate(now);
};

export function prepSteps(sermon: WorkspaceSermon, locale: AppLocale) {
  const t = dashboardTexts(locale);
  const hasPassage = Boolean(passageOf(sermon, locale) || sermon.bible_text);
  const hasResearch = [sermon.historical_context, sermon.word_studies].some((list) => listOf(list).length > 0);
  const work = { hasResearch, hasSlides: sermon.has_slides === true };
  return buildSermonPrepChecklist(shownStatusOf(sermon), hasPassage, work).map((step, at) => ({
    ...step,
    id: step.key,
    title: t.steps[at] ?? '',
    hint: step.known ? undefined : t.noRecord,
  }));
}

/** A backend gives only the months of the year. */
export const lastMonths = ({ lastSixMonths, monthly }: DashboardSummary, now: Date) =>
  lastSixMonths.length ? lastSixMonths : monthly.filter(({ ym }) => ym <= formatIsoDate(now)).slice(-6);

export const topTopics = ({ topics }: DashboardSummary): string =>
  joinDots(...topics.slice(0, 3).map(({ topic }) => topic));
