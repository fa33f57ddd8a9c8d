import { api, type SermonListItem } from '../api';
import { parseDateValue, textOf } from '../platform';
import { categoryDisplayName, formatIsoDate, parseIsoDate } from '../sermon';
import { getMobileSermonSeries, type IllustrationSearchRecord, mobileIllustrationStore, newestFirst } from '../storage';

const MOST_LISTED = 8;

const localDay = (date: Date | null) => (date ? formatIsoDate(date) : '');
const preachingDay = (sermon: SermonListItem) => localDay(parseIsoDate(sermon.sermon_date));
const creationDay = (record: { created_at?: unknown }) => localDay(parseDateValue(record.created_at));
const itemCount = (records: readonly IllustrationSearchRecord[]) =>
  records.reduce((sum, record) => sum + (Number(record.item_count) || 0), 0);
const withStatus = (records: readonly Readonly<Record<string, unknown>>[], status: string) =>
  records.filter((record) => record.status === status).length;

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

/** The year in figures. A sermon's date is a day of the local calendar, and today is still upcoming. */
export async function getDashboardSummary(year = new Date().getFullYear()) {
  const [own, analysed, categories, { data: images }, { data: illustrations }, { data: series }] = await Promise.all([
    api.getSermons(),
    api.getAnalysisSermons(),
    api.getSermonCategories(),
    api.getGeneratedImages(),
    mobileIllustrationStore.getIllustrationRecords(),
    getMobileSermonSeries(),
  ]);
  const sermons = [...own.data, ...analysed.data];
  const today = formatIsoDate(new Date());
  const countIn = (days: readonly string[], month = today.slice(0, 7)) =>
    days.filter((day) => day.startsWith(month)).length;
  const sermonDays = sermons.map((sermon) => preachingDay(sermon) || creationDay(sermon));
  const [writing, review] = [withStatus(sermons, 'writing'), withStatus(sermons, 'review')];

  const kpi = {
    sermons: {
      total: sermons.length,
      thisMonth: countIn(sermonDays),
      inProgress: writing + review,
      draft: withStatus(sermons, 'draft'),
      writing,
      review,
      preached: withStatus(sermons, 'preached'),
    },
    series: { total: series.length, active: withStatus(series, 'active'), planned: withStatus(series, 'planned') },
    illustrations: {
      records: illustrations.length,
      items: itemCount(illustrations),
      thisMonth: countIn(illustrations.map(creationDay)),
    },
    images: { total: images.length, thisMonth: countIn(images.map(creationDay)) },
  };
  const monthly = Array.from({ length: 12 }, (_, index) => {
    const ym = `${year}-${String(index + 1).padStart(2, '0')}`;
    return { month: index + 1, ym, sermons: countIn(sermonDays, ym), views: 0 };
  });
  const upcoming = sermons
    .filter((sermon) => preachingDay(sermon) >= today)
    .sort((a, b) => preachingDay(a).localeCompare(preachingDay(b)))
    .slice(0, MOST_LISTED)
    .map(
      (sermon): SermonListItem => ({
        ...sermon,
        category: categoryDisplayName(sermon.category, categories.data) || null,
      }),
    );
  const lastChange = (sermon: SermonListItem) => ({ at: sermon.updated_at || sermon.created_at });
  const recent = [...sermons].sort((a, b) => newestFirst('at')(lastChange(a), lastChange(b))).slice(0, MOST_LISTED);
  const calendar = sermons.filter((sermon) => preachingDay(sermon).startsWith(`${year}-`));
  return { data: { year, kpi, monthly, upcoming, recent, calendar, topics: frequentTopics(illustrations) } };
}

export type DashboardSummary = Awaited<ReturnType<typeof getDashboardSummary>>['data'];
