/*
 * Merges the announcements of the service with those of the desktop feed, works out which are
 * unread and which are new, and publishes the result as one snapshot. A refresh runs at the start,
 * on a timer and on window focus, and reads both sources at once. Stored acknowledgements decide
 * what is unread, while the module's own variables remember the feed's mark, the ids already
 * offered and the newest run.
 */
import { createStore } from 'zustand';
import { readVellicordAnnouncements } from '../../api';
import { getAppLocale, getIpcRenderer, isPlainObject, listOf, storedValue, textOf } from '../../platform';
import { type AppNotice, markNoticesSeen } from './seenNotices';

export interface AnnouncementSnapshot {
  /** Those of the service, then those of the desktop's own feed. */
  announcements: readonly AppNotice[];
  /**
   * Those among the announcements without a valid acknowledgement. The ids in newArrivals are
   * always among these.
   */
  pending: readonly AppNotice[];
  /** They light the bell. */
  newArrivals: readonly AppNotice[];
}

const EVERY_MS = 60_000;
/**
 * Tells the two sources apart by id alone. Acknowledging and keeping old feed notices both depend
 * on it.
 */
const CLOUD_PREFIX = 'vl-notice:';
const isOfCloud = ({ id }: Pick<AppNotice, 'id'>) => id.startsWith(CLOUD_PREFIX);

export const announcementStore = createStore<AnnouncementSnapshot>()(() => ({
  announcements: [],
  pending: [],
  newArrivals: [],
}));
const { getState, setState } = announcementStore;

const storedText = (key: string) => storedValue({ key, read: (text) => text, fallback: '' });
const acknowledgement = (id: string) => storedText(`halvenmoor:announcement-ack:${id}`);
const deliveredMarker = storedText('halvenmoor:announcement-feed:delivered');

/** What was offered as new under this marker. */
let shown = { marker: '', ids: new Set<string>() };
/** Feed notices are read until the feed publishes a new mark; those of the service have a new id for each version. */
let feedMark = '';
let newestRefresh = 0;

const expectedAck = (notice: Pick<AppNotice, 'id'>) => (isOfCloud(notice) ? '1' : feedMark || '1');
/**
 * An acknowledgement holds '1' or the mark it was given under. A feed notice read under mark m1
 * becomes unread again when the mark turns to m2, since m1 is then neither value. A notice without
 * an id is never pending.
 */
const isPending = (notice: AppNotice) =>
  notice.id !== '' && !['1', expectedAck(notice)].includes(acknowledgement(notice.id).get());

/**
 * Gives a list of one or none, so that flatMap drops items that have neither title nor body.
 */
function readFeedItem(item: unknown): AppNotice[] {
  if (!isPlainObject(item)) return [];
  const { id, kind, title, body, downloadUrl, createdAt } = item;
  if (!textOf(title) && !textOf(body)) return [];
  return [
    {
      id: textOf(id),
      kind: textOf(kind),
      title: textOf(title),
      body: textOf(body),
      downloadUrl: textOf(downloadUrl) || undefined,
      createdAt: textOf(createdAt) || undefined,
    },
  ];
}

/**
 * Null means that no usable answer came, which the refresh treats differently from a feed with no
 * items.
 */
async function readFeed() {
  const answer = await getIpcRenderer()
    ?.invoke('app-notifications:get-feed')
    .catch(() => null);
  return isPlainObject(answer)
    ? { items: listOf(answer.announcements).flatMap(readFeedItem), mark: textOf(answer.announcementsUpdatedAt) }
    : null;
}

/**
 * Offers unread notices once per marker. With a and b unread under a fresh marker m1 both are
 * returned and m1 is stored; the next call under m1 returns nothing, and a marker m2 starts with
 * an empty set again.
 */
function takeNewArrivals(pending: readonly AppNotice[], marker: string): AppNotice[] {
  if (!marker || !pending.length) return [];
  if (shown.marker !== marker) shown = { marker, ids: new Set() };
  const arrivals = deliveredMarker.get() === marker ? [] : pending.filter(({ id }) => !shown.ids.has(id));
  // Must follow the filter above, or each unread notice would already count as offered.
  for (const { id } of pending) shown.ids.add(id);
  if (arrivals.length) deliveredMarker.set(marker);
  return arrivals;
}

/** Forced, everything that is unread counts as new. An answer that a later refresh overtook is dropped. */
export async function refreshAnnouncements(forced = false): Promise<void> {
  const run = ++newestRefresh;
  const [feed, cloud] = await Promise.all([readFeed(), readVellicordAnnouncements(getAppLocale())]);
  // Checked before any shared state is touched. If both sources failed, the last snapshot stays as
  // it is.
  if (run !== newestRefresh || (!feed && !cloud)) return;

  const before = getState();
  // Has to be set before the pending filter runs, because expectedAck reads it.
  if (feed) feedMark = feed.mark;
  const announcements = [
    ...(cloud ?? []),
    ...(feed?.items ?? before.announcements.filter((notice) => !isOfCloud(notice))),
  ];
  const cloudTime =
    (cloud ?? [])
      .map(({ createdAt }) => createdAt)
      .sort()
      .at(-1) ?? '';
  // The later of the two times wins. A feed mark that is no date compares as false, so the
  // service's time is taken, or the mark itself if there is no such time.
  const marker = Date.parse(feedMark) > (Date.parse(cloudTime) || 0) ? feedMark : cloudTime || feedMark;
  const pending = announcements.filter(isPending);
  const arrivals = takeNewArrivals(pending, marker);
  const unread = new Set(pending.map(({ id }) => id));
  // Earlier arrivals stay lit until they are read, even when this run brings nothing new.
  const known = before.newArrivals.filter(({ id }) => unread.has(id));
  const added = arrivals.filter(({ id }) => !known.some((each) => each.id === id));
  setState({ announcements, pending, newArrivals: forced ? pending : [...known, ...added] });
}

let polling = false;

/** Every minute and whenever the user returns to the window. */
export function startAnnouncementPolling(): () => void {
  // A second caller gets an empty stop function and so cannot end the polling of the first.
  if (polling) return () => {};
  polling = true;
  const force = () => void refreshAnnouncements(true);
  force();
  const timer = setInterval(() => void refreshAnnouncements(), EVERY_MS);
  window.addEventListener('focus', force);
  return () => {
    polling = false;
    clearInterval(timer);
    window.removeEventListener('focus', force);
  };
}

/** Read in the bell is read in the phone's sheet too, and the other way round. */
export function acknowledgeAnnouncement(notice: AppNotice): void {
  acknowledgement(notice.id).set(expectedAck(notice));
  markNoticesSeen([notice.id], notice.createdAt);
  shown.ids.add(notice.id);
  const others = (list: readonly AppNotice[]) => list.filter(({ id }) => id !== notice.id);
  const { pending, newArrivals } = getState();
  setState({ pending: others(pending), newArrivals: others(newArrivals) });
}

export function clearNewArrivals(): void {
  // Skipping the empty case spares the subscribers an update, as a fresh empty array would count
  // as a change.
  if (getState().newArrivals.length) setState({ newArrivals: [] });
}
