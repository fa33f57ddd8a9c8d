import { generatedImageList } from '../api';
import { listSermonsWithDeck } from '../deck';
import { madeOnceFor, parseDateValue, textOf } from '../platform';
import { addDays, formatIsoDate, parseIsoDate, shiftDay, shiftMonth } from '../platform/days';
import {
  categoriesForNaming,
  categoryDisplayName,
  parseRecurrenceRule,
  sermonOccurrencesInRange,
  sermonOnDate,
} from '../sermon';
import { getMobileSermonSeries, type IllustrationSearchRecord, mobileIllustrationStore, newestFirst } from '../storage';
import { loadBothWorkspaces, type WorkspaceSermon } from './workspaceSermons';

const MOST_LISTED = 8;

const localDay = (date: Date | null) => (date ? formatIsoDate(date) : '');
const preachingDay = (sermon: WorkspaceSermon) => localDay(parseIsoDate(sermon.sermon_date));
const creationDay = (record: { created_at?: unknown }) => localDay(parseDateValue(record.created_at));
const itemCount = (records: readonly IllustrationSearchRecord[]) =>
  records.reduce((sum, record) => sum + (Number(record.item_count) || 0), 0);
const withStatus = (records: readonly Readonly<Record<string, unknown>>[], status: string) =>
  records.filter((record) => record.status === status).length;

function stageOf({ completion_status, status }: WorkspaceSermon) {
  if (completion_status === 'ready') return 'review';
  if (completion_status === 'preached') return 'preached';
  return status === 'final' ? 'writing' : 'draft';
}

const repeats = (sermon: WorkspaceSermon) => parseRecurrenceRule(sermon.recurrence_rule) !== null;

/** A sermon once for each of its next dates. The coming seven days are never cut short: home counts them. */
function upcomingSermons(sermons: readonly WorkspaceSermon[], today: string): WorkspaceSermon[] {
  const midnight = new Date(`${today}T00:00:00`);
  const coming = sermons
    .flatMap((sermon) => {
      const own = preachingDay(sermon);
      if (!repeats(sermon)) return own >= today ? [sermon] : [];
      return sermonOccurrencesInRange(sermon, midnight, addDays(own > today ? new Date(own) : midnight, 367))
        .slice(0, MOST_LISTED)
        .map((date) => ({ ...sermonOnDate(sermon, date), sermon_date: date }));
    })
    .sort((a, b) => preachingDay(a).localeCompare(preachingDay(b)));
  const weekEnd = shiftDay(today, 7);
  return coming.filter((sermon, index) => index < MOST_LISTED || preachingDay(sermon) < weekEnd);
}

function frequentTopics(records: readonly IllustrationSearchRecord[]) {
  const byTopic = new Map<string, IllustrationSearchRecord[]>();
  for (const record of records) {
    const topic = textOf(record.topic).trim();
    if (topic) byTopic.set(topic, [...(byTopic.get(topic) ?? []), record]);
  }
  return [...byTopic]
    .map(([topic, own]) => ({ topic, searches: own.length, items: itemCount(own) }))
    .sort((a, b) => b.searches - a.searches)
    .slice(0, MOST_LISTED);
}

const countIn = (days: readonly string[], month: string) => days.filter((day) => day.startsWith(month)).length;

/** All that home shows of the sermons alone. */
const sermonFigures = madeOnceFor((sermons: readonly WorkspaceSermon[], year: number, today: string) => {
  const days = sermons.map((sermon) => preachingDay(sermon) || creationDay(sermon));
  const stages = { draft: 0, writing: 0, review: 0, preached: 0 };
  for (const sermon of sermons) stages[stageOf(sermon)]++;
  const monthsFrom = (first: string, length: number) =>
    Array.from({ length }, (_, index) => {
      const ym = shiftMonth(first, index).slice(0, 7);
      return { month: Number(ym.slice(5)), ym, sermons: countIn(days, ym), views: 0 };
    });
  return {
    kpi: {
      total: sermons.length,
      thisMonth: countIn(days, today.slice(0, 7)),
      inProgress: sermons.length - stages.preached,
      ...stages,
    },
    monthly: monthsFrom(`${year}-01-01`, 12),
    lastSixMonths: monthsFrom(shiftMonth(today, -5), 6),
    coming: upcomingSermons(sermons, today),
    recent: sermons
      .map((sermon) => ({ sermon, at: sermon.updated_at || sermon.created_at }))
      .sort(newestFirst('at'))
      .slice(0, MOST_LISTED)
      .map(({ sermon }) => sermon),
    // Its months go on over New Year, so it has every year's sermons.
    calendar: sermons.filter((sermon) => preachingDay(sermon) || repeats(sermon)),
  };
});

/** The year in figures. A sermon's date is a day of the local calendar, and today is still upcoming. */
export async function getDashboardSummary(year = new Date().getFullYear()) {
  const [sermons, withSlides, pictures, { data: illustrations }, { data: series }] = await Promise.all([
    loadBothWorkspaces(),
    listSermonsWithDeck(),
    generatedImageList.look(),
    mobileIllustrationStore.getIllustrationRecords(),
    getMobileSermonSeries(),
  ]);
  const images = pictures.filter(({ deleted_at }) => !deleted_at);
  const today = formatIsoDate(new Date());
  const thisMonth = (records: readonly { created_at?: unknown }[]) =>
    countIn(records.map(creationDay), today.slice(0, 7));
  const { kpi, coming, recent, ...figures } = sermonFigures(sermons, year, today);
  const categories = await categoriesForNaming(coming.map(({ category }) => category));
  const withWork = (sermon: WorkspaceSermon): WorkspaceSermon => ({
    ...sermon,
    // A look at the studio makes slides of any sermon, also of one that is only planned.
    has_slides: withSlides.has(String(sermon.id)) && textOf(sermon.content_preview).trim() !== '',
  });
  const upcoming = coming.map(
    (sermon): WorkspaceSermon => ({
      ...withWork(sermon),
      category: categoryDisplayName(sermon.category, categories) || null,
      series_title: series.find(({ id }) => id === sermon.series_id)?.title,
    }),
  );
  return {
    data: {
      ...{ year, ...figures, upcoming, recent: recent.map(withWork), topics: frequentTopics(illustrations) },
      kpi: {
        sermons: kpi,
        series: {
          total: series.length,
          active: withStatus(series, 'active'),
          planned: withStatus(series, 'planned'),
        },
        illustrations: {
          records: illustrations.length,
          items: itemCount(illustrations),
          thisMonth: thisMonth(illustrations),
        },
        images: { total: images.length, thisMonth: thisMonth(images) },
      },
    },
  };
}

export type DashboardSummary = Awaited<ReturnType<typeof getDashboardSummary>>['data'];
