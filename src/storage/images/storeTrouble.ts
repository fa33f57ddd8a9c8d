import { announce, hasLostData, notify, pickLocaleText, showLastingNotice, withdrawNotice } from '../../platform';

const refused = new Set<string>();

const askBeforeClosing = (event: Event) => event.preventDefault();

/** So long after a refused save the user's open work is saved anew: the disk may get room while nobody types. */
export const TRY_AGAIN_MS = 4000;

/**
 * Call it when a store, or work that the user has open, could not be written. Until everything is stored again a warning
 * stays, and closing asks. It promises that nobody has to do anything, so whoever calls it tries again by itself.
 */
export function noteRefusedWrite(store: string, error: unknown): void {
  console.warn(`[storage] ${store} could not be written`, error);
  window.addEventListener('beforeunload', askBeforeClosing);
  showLastingNotice('unstored', {
    type: 'warning',
    title: pickLocaleText('지금은 저장할 수 없습니다', 'Changes can’t be saved right now'),
    message: pickLocaleText(
      '저장 공간이 가득 찼는지 확인해 주세요. 계속 작업하셔도 되며, 다시 저장할 수 있게 되면 모두 저장됩니다. 그때까지 이 창을 닫지 마세요.',
      'The disk may be full. You can go on working; everything is saved as soon as that is possible. Keep this window open until then.',
    ),
  });
  refused.add(store);
}

/** Call it when the disk has damaged a stored file and its copy took over. */
export function noteRepaired(store: string): void {
  console.warn(`[storage] ${store} was damaged on the disk; its copy took over`);
  notify({
    type: 'warning',
    title: pickLocaleText('손상된 파일을 되살렸습니다', 'A damaged file was mended'),
    message: pickLocaleText(
      '잃은 자료는 없습니다. 저장 장치에 문제가 있을 수 있으니, 중요한 자료는 다른 곳에도 복사해 두세요.',
      'Nothing was lost. The disk may have a fault, so keep a copy of what matters to you in another place too.',
    ),
  });
}

/** Call it when a database and its copy are damaged or gone, and an empty one has taken their place. */
export function noteLost(store: string, error: unknown): void {
  console.error(`[storage] ${store} is lost`, error);
  hasLostData.set(true);
  tellWhatIsLost();
}

export function tellWhatIsLost(): void {
  if (!hasLostData.get()) return;
  showLastingNotice('lost', {
    type: 'error',
    title: pickLocaleText('저장된 자료를 읽을 수 없습니다', 'Stored data can’t be read'),
    message: pickLocaleText(
      '저장된 자료가 없어졌거나 손상되어, 설교나 연구 기록, 자료 목록 가운데 일부가 빈 상태로 시작합니다. ‘보관·불러오기’에서 백업을 불러오거나 다른 기기의 자료를 받을 수 있습니다. 저장 장치도 점검해 주세요.',
      'Stored data is missing or damaged, so sermons, research notes or the list of your resources may start empty. Under “Backup & restore” you can restore a backup or take over what your other device has. Have the disk checked, too.',
    ),
    actionText: pickLocaleText('보관·불러오기 열기', 'Open Backup & restore'),
    onAction: () => announce('halvenmoor-quiet-navigate', { tab: 'settings-data' }),
    onClose: hasLostData.remove,
  });
}

/** Call it when the disk has damaged a module and there is no copy. */
export function noteDamagedModule(title: string): void {
  showLastingNotice(`damaged ${title}`, {
    onClose() {},
    type: 'error',
    title: pickLocaleText('자료 파일이 손상되었습니다', 'A resource is damaged'),
    message: pickLocaleText(
      `‘${title}’ 파일이 저장 장치에서 손상되어 읽을 수 없습니다. 이 자료를 다시 가져와 주세요.`,
      `The disk has damaged the file of “${title}”, so it can’t be read. Please import it again.`,
    ),
  });
}

function isLastRefused(store: string): boolean {
  if (!refused.delete(store) || refused.size > 0) return false;
  window.removeEventListener('beforeunload', askBeforeClosing);
  withdrawNotice('unstored');
  return true;
}

/** Call it when the user has given up what could not be written. */
export const noteGivenUp = (store: string): void => void isLastRefused(store);

/** Call it when everything in a store is written. */
export function noteStored(store: string): void {
  if (!isLastRefused(store)) return;
  notify({ type: 'success', message: pickLocaleText('모두 저장되었습니다.', 'Everything is saved now.') });
}
