/*
 * Gathers what a phone has to show: the newest notice and a possible upgrade. The announcements of
 * the API, two lists from the update server and the release lookup are fetched side by side, then
 * merged and narrowed to one notice. Raw server entries pass through one normalizer, so the later
 * steps work with a single shape.
 */
import { readVellicordAnnouncements } from '../../api';
import { getAppLocale, isPlainObject, listOf, trimmedTextOf } from '../../platform';
import { isAndroidShell, lookupMobileRelease, type MobileReleaseInfo } from '../updates/androidRelease';
import { fetchFirstAvailableJson, updateMirrorUrls, updateUrlVariants } from '../updates/updateServer';
import { type AppNotice, latestNoticeAsList, latestUnseenNoticeAsList } from './seenNotices';

const PRODUCT = 'halvenmoor';
const TITLE_LENGTH = 40;
const STANDARD_FILE = 'halvenmoor-notices-1.0.0.exe';

/**
 * Returns a list of one or none for flatMap. Anything that is no object is read as having no
 * fields and so falls out for lack of a title and a body.
 */
export function normalizeServerNotice(raw: unknown): AppNotice[] {
  const fields = isPlainObject(raw) ? raw : {};
  const text = (name: string) => trimmedTextOf(fields[name]);
  const [title, body, createdAt] = [text('title'), text('body'), text('createdAt')];
  if (!title && !body) return [];
  const kind = ['update', 'maintenance'].find((known) => known === text('kind')) ?? 'notice';
  // An entry without an id gets one from title and date: "Pause" and "2026-05-01" give
  // "Pause-2026-05-01". The same entry in both lists thus still merges into one.
  return [
    {
      id: text('id') || `${title}-${createdAt}`,
      kind,
      title: title || body.slice(0, TITLE_LENGTH),
      body,
      downloadUrl: updateUrlVariants(text('downloadUrl'))[0],
      version: text('version') || undefined,
      createdAt: createdAt || undefined,
    },
  ];
}

async function fetchAnnouncementList(): Promise<AppNotice[]> {
  const answer = await fetchFirstAvailableJson(updateMirrorUrls(`/v1/announcements?product=${PRODUCT}`));
  return listOf(answer.announcements).flatMap(normalizeServerNotice);
}

/**
 * Takes two steps: the feed names the file, with a standard name if it does not, and the file then
 * holds the items.
 */
async function fetchNoticeFile(): Promise<AppNotice[]> {
  const feed = await fetchFirstAvailableJson(updateMirrorUrls('/v1/releases/halvenmoor-notices/feed'));
  const file = encodeURIComponent(trimmedTextOf(feed.installerName) || STANDARD_FILE);
  const { items } = await fetchFirstAvailableJson(updateMirrorUrls(`/updates/halvenmoor-notices/${file}`));
  // An item without a productId counts as ours, and so does '*'; one that names another product is
  // left out.
  const isOurs = (item: unknown) =>
    ['*', PRODUCT].includes((isPlainObject(item) && trimmedTextOf(item.productId)) || PRODUCT);
  return listOf(items).filter(isOurs).flatMap(normalizeServerNotice);
}

/** A source that fails adds nothing. */
async function fetchServerNotices(): Promise<AppNotice[]> {
  // The catch sits on each source, so one failure does not cost the other its list. In the merge
  // below the first notice with an id wins, which favours the announcement list over the file.
  const lists = await Promise.all([fetchAnnouncementList, fetchNoticeFile].map((fetch) => fetch().catch(() => [])));
  const byId = new Map<string, AppNotice>();
  for (const notice of lists.flat()) if (!byId.has(notice.id)) byId.set(notice.id, notice);
  return [...byId.values()];
}

export interface MobileNoticeLoad {
  /** The newest one, or none. */
  notices: readonly AppNotice[];
  /**
   * Null away from the Android shell and also when the lookup fails.
   */
  upgrade: MobileReleaseInfo | null;
}

/**
 * A release that was found but is not newer is no reason to show anything.
 */
export const hasNoticeContent = ({ notices, upgrade }: MobileNoticeLoad): boolean =>
  notices.length > 0 || upgrade?.newer === true;

/** What the phone's sheet shows. */
export async function loadMobileNotices(version: string, { includeRead = false } = {}): Promise<MobileNoticeLoad> {
  const [cloud, server, upgrade] = await Promise.all([
    readVellicordAnnouncements(getAppLocale()),
    fetchServerNotices(),
    isAndroidShell() ? lookupMobileRelease(version).catch(() => null) : null,
  ]);
  // The card of the upgrade shows these notes already.
  const repeatsUpgrade = ({ id, body }: AppNotice) =>
    Boolean(upgrade?.newer && upgrade.announcementId) &&
    id.startsWith(`vl-notice:${upgrade?.announcementId}:`) &&
    body === upgrade?.releaseNotes;
  // The repeated notice has to go before the newest is picked; otherwise it could be picked and
  // hide the others. Those of the API stand first and so win a tie in time.
  const all = [...(cloud ?? []), ...server].filter((notice) => !repeatsUpgrade(notice));
  return { notices: includeRead ? latestNoticeAsList(all) : latestUnseenNoticeAsList(all), upgrade };
}
