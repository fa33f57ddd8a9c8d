import { create } from 'zustand';
import type { NotifyDetail } from './events';
import { type Words, wordsNow } from './language/words';

export interface LastingNotice extends Pick<NotifyDetail, 'type' | 'title' | 'actionText' | 'onAction'> {
  message?: Words;
  /** With this the user can close it; without, only put it away: a mark in the top bar stays until it is withdrawn. */
  onClose?(): void;
  isPutAway?: boolean;
}

/** Notices that don't go by themselves, by name. They wait for the first screen. */
export const useLastingNotices = create<Readonly<Record<string, LastingNotice>>>()(() => ({}));

/** One that was put away stays so until it says something else. */
export const showLastingNotice = (name: string, notice: LastingNotice): void =>
  useLastingNotices.setState(({ [name]: before }) => ({
    [name]: { ...notice, isPutAway: wordsNow(before?.message) === wordsNow(notice.message) && before?.isPutAway },
  }));

export const putNoticeAway = (name: string, isPutAway: boolean): void =>
  useLastingNotices.setState((shown) => (shown[name] ? { [name]: { ...shown[name], isPutAway } } : {}));

export function withdrawNotice(name: string): void {
  const { [name]: shown, ...others } = useLastingNotices.getState();
  if (shown) useLastingNotices.setState(others, true);
}
