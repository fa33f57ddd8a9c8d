/*
 * Tells the user what has become of the copy, through lasting notices that are each known by a
 * fixed id. What was brought back and how many records were joined is put into stored values first
 * and shown from there, so a later start can call the same function and show it again. Closing
 * such a notice removes its stored value. The notices on a failing copy and on work not yet joined
 * store nothing here, and depend on their caller to show them again.
 */
import { getAppLocale, pickLocaleText } from '../language/appLocale';
import { showLastingNotice, withdrawNotice } from '../lastingNotices';
import { jsonReader, storedValue } from '../settings/storedValue';
import { isPlainObject } from '../values';

/** Kept until the user has closed the notice, also over a restart. */
export const broughtBack = storedValue<{ time: number; isWhole: boolean } | null>({
  key: 'halvenmoor.work-copy.brought-back',
  read: jsonReader((value) =>
    isPlainObject(value) ? { time: Number(value.time), isWhole: value.isWhole === true } : undefined,
  ),
  write: JSON.stringify,
  fallback: null,
});

/** Set while a database is missing that no copy has given back; kept as above. */
export const hasLostData = storedValue<boolean>({
  key: 'halvenmoor.database-stored.lost',
  // Only the exact text “true” counts as a loss; any other text reads as false.
  read: (text) => text === 'true',
  fallback: false,
});

/**
 * Takes no argument: whoever restores must set `broughtBack` before this is called. With nothing
 * stored it shows nothing.
 */
export function tellWhatWasBroughtBack(): void {
  const found = broughtBack.get();
  if (!found) return;
  const time = new Date(found.time).toLocaleString(getAppLocale(), { dateStyle: 'long', timeStyle: 'medium' });
  const whole = {
    title: pickLocaleText('사본에서 작업을 되살렸습니다', 'Your work was brought back'),
    message: pickLocaleText(
      `브라우저에 저장된 자료가 없거나 손상되었거나 오래되어, 이 컴퓨터에 보관한 사본(${time})에서 가져왔습니다. 그 뒤에 고친 내용이 있다면 확인해 주세요.`,
      `What the browser had stored was missing, damaged or out of date, so it was taken from the copy on this computer (${time}). Please check anything that you changed after that.`,
    ),
  };
  const damaged = {
    title: pickLocaleText('작업을 다 되살리지 못했습니다', 'Some work is missing'),
    message: pickLocaleText(
      '브라우저에 저장된 자료와 이 컴퓨터의 사본이 모두 손상되어, 읽을 수 있는 것만 되살렸습니다. 저장 장치를 점검하고, ‘보관·불러오기’에서 백업을 불러와 주세요.',
      'Both the browser’s store and the copy on this computer were damaged. What could be read is back. Have the disk checked, and restore a backup.',
    ),
  };
  // A stored value without `isWhole: true` reads as not whole, so doubt leads to the error and not
  // to the milder warning.
  const notice = found.isWhole ? ({ type: 'warning', ...whole } as const) : ({ type: 'error', ...damaged } as const);
  // The value goes only when the notice is closed. Until then a restart finds it and shows the
  // notice again.
  showLastingNotice('brought back', { ...notice, onClose: broughtBack.remove });
}

/** How many records of this browser were joined to those of another one; kept as above. */
const joinedWork = storedValue({ key: 'halvenmoor.work-copy.joined', read: Number, fallback: 0 });

/**
 * Called without a number, it only repeats what an earlier start left unread. With 3 still stored
 * and 2 newly joined, it stores and shows 5.
 */
export function tellWhatWasJoined(joined = 0): void {
  // Added up before the notice appears, so the count isn't lost if the app ends before the user
  // has seen it.
  if (joined) joinedWork.set(joinedWork.get() + joined);
  const count = joinedWork.get();
  if (!count) return;
  showLastingNotice('joined', {
    type: 'info',
    title: pickLocaleText('두 브라우저의 작업을 합쳤습니다', 'The work of two browsers was brought together'),
    message: pickLocaleText(
      `다른 브라우저에서도 작업하셔서, 이 브라우저에만 있던 ${count}건을 그 작업에 더했습니다. 양쪽에서 고친 것은 둘 다 있으며, 하나는 제목에 ‘(다른 브라우저)’가 붙어 있습니다.`,
      `You also worked in another browser, so what only this one had (${count}) was added to that work. What was changed in both is there twice; one has “(other browser)” in its title.`,
    ),
    onClose: joinedWork.remove,
  });
}

export const tellNotJoined = (folder: string): void =>
  showLastingNotice('not joined', {
    type: 'warning',
    title: pickLocaleText('이 브라우저의 작업을 아직 합치지 못했습니다', 'Some work is not brought together yet'),
    message: pickLocaleText(
      `다른 브라우저에서도 작업하셨습니다. 이 브라우저에만 있던 작업은 데이터 폴더의 ‘${folder}’에 그대로 있고, 다음에 시작할 때 다시 합칩니다.`,
      `You also worked in another browser. What only this one had is safe in the folder “${folder}” of the program’s data, and the next start tries again.`,
    ),
    // Nothing to forget here: the folder stays whether or not the notice is closed.
    onClose() {},
  });

export const tellCopyFails = (): void =>
  showLastingNotice('no copy', {
    type: 'warning',
    title: pickLocaleText('안전 사본을 쓸 수 없습니다', 'No safety copy right now'),
    message: pickLocaleText(
      '최근 작업이 이 컴퓨터의 사본에 아직 없습니다. 저장 공간이 모자라면 먼저 비우세요. 공간이 넉넉한데도 계속되면 프로그램을 다시 시작해 주세요.',
      'Your latest work is not yet in the copy on this computer. If the disk is full, make room first. If this stays although there is room, start the program again.',
    ),
    onClose() {},
  });

/**
 * The id must stay the same as in `tellCopyFails`, or the warning would remain after the copy
 * works again.
 */
export const tellCopyWorks = (): void => withdrawNotice('no copy');
