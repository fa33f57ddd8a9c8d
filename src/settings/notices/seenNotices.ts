import { mobileUiTexts } from '../../i18n';
import { jsonReader, listOf, pickTexts, storedValue, textOf } from '../../platform';

/** A notice as the phone's sheet and the bell show it. */
export interface AppNotice {
  id: string;
  kind: string;
  title: string;
  body: string;
  createdAt?: string;
  /** Of what the notice tells about. */
  version?: string;
  downloadUrl?: string;
}

/** Whatever is neither an update nor maintenance is a plain notice. */
export function noticeKindText({ kind }: AppNotice): string {
  const t = pickTexts(mobileUiTexts);
  return kind === 'update' ? t.noticeKindUpdate : kind === 'maintenance' ? t.noticeKindMaintenance : t.noticeKindNotice;
}

const seenIds = storedValue<readonly string[]>({
  key: 'halvenmoor.seenNoticeIds',
  read: jsonReader((value) => listOf(value).map(textOf).filter(Boolean)),
  write: JSON.stringify,
  fallback: [],
});
/** When the newest notice that was read had been written. */
const seenAt = storedValue({
  key: 'halvenmoor.seenNoticeAt',
  read: (text) => Number(text) || undefined,
  fallback: 0,
});

const timeOf = ({ createdAt }: AppNotice) => Date.parse(createdAt ?? '') || 0;

export function markNoticesSeen(ids: readonly string[], createdAt = ''): void {
  const added = ids.map((id) => id.trim()).filter(Boolean);
  seenIds.set([...new Set([...seenIds.get(), ...added])]);
  seenAt.set(Math.max(seenAt.get(), Date.parse(createdAt) || Date.now()));
}

export const isNoticeSeen = (notice: AppNotice): boolean =>
  timeOf(notice) <= seenAt.get() && seenIds.get().includes(notice.id);

/** The first of those that are as new. */
const latestNotice = (notices: readonly AppNotice[]): AppNotice | null =>
  notices.reduce<AppNotice | null>((latest, each) => (latest && timeOf(latest) >= timeOf(each) ? latest : each), null);

export const latestNoticeAsList = (notices: readonly AppNotice[]): AppNotice[] => {
  const latest = latestNotice(notices);
  return latest ? [latest] : [];
};
export const latestUnseenNoticeAsList = (notices: readonly AppNotice[]): AppNotice[] =>
  latestNoticeAsList(notices).filter((notice) => !isNoticeSeen(notice));
