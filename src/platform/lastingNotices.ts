import { create } from 'zustand';
import type { NotifyDetail } from './events';

export interface LastingNotice extends Pick<NotifyDetail, 'type' | 'title' | 'message' | 'actionText' | 'onAction'> {
  /** With this the user can close it; without, only put it away: a mark in the top bar stays until it is withdrawn. */
  onClose?(): void;
  isPutAway?: boolean;
}

/** Notices that don't go by themselves, by name. They wait for the first screen. */
export const useLastingNotices = create<Readonly<Record<string, LastingNotice>>>()(() => ({}));

/** A copy whose getters still are some, so that they say their text in the language of the moment. */
const copyOf = (notice: LastingNotice, isPutAway = false): LastingNotice =>
  Object.defineProperties(
    { ...notice },
    { ...Object.getOwnPropertyDescriptors(notice), isPutAway: { value: isPutAway } },
  );

/** One that was put away stays so until it says something else. */
export const showLastingNotice = (name: string, notice: LastingNotice): void =>
  useLastingNotices.setState(({ [name]: before }) => ({
    [name]: copyOf(notice, before?.message === notice.message && before?.isPutAway),
  }));

export const putNoticeAway = (name: string, isPutAway: boolean): void =>
  useLastingNotices.setState((shown) => (shown[name] ? { [name]: copyOf(shown[name], isPutAway) } : {}));

export function withdrawNotice(name: string): void {
  const { [name]: shown, ...others } = useLastingNotices.getState();
  if (shown) useLastingNotices.setState(others, true);
}
