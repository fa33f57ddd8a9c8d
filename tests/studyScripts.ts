import type { Page } from 'playwright-core';
import type { ScriptLine } from './ai/scriptedModel';

const thrice = (item: (number: number) => object) => [1, 2, 3].map(item);

/** What the model answers for a deep analysis. `hold` may keep the last answer back. */
export const analysisScript = (hold: () => unknown = () => {}): ScriptLine[] => [
  {
    when: '"historical_context"',
    answer: {
      historical_context: thrice((at) => ({
        title: `배경 ${at}`,
        content: `밤에 찾아온 니고데모의 ${at}번째 이야기입니다.`,
      })),
    },
  },
  {
    when: '"word_studies"',
    answer: {
      word_studies: thrice((at) => ({ word: `사랑 ${at}`, original: 'ἀγαπάω', meaning: '내어 주는 사랑입니다.' })),
    },
  },
  {
    when: '"core_verses"',
    answer: { core_verses: thrice((at) => ({ ref: `요 3:1${at}`, analysis: '들려야 하는 인자를 말합니다.' })) },
  },
  {
    when: '"redemptive_history"',
    async answer() {
      await hold();
      return {
        redemptive_history: '<천로역정>처럼 길을 여십니다.',
        pastoral_application: '받은 사랑을 나눕시다. [GENERATE_IMAGE: 새벽 등대]',
      };
    },
  },
];

/** From now on the store of the saved records refuses every write, or takes them again. */
export const refuseRecordWrites = (page: Page, isRefusing: boolean) =>
  page.evaluate((isRefusing) => {
    const stores: IDBObjectStore & { realPut?: IDBObjectStore['put'] } = IDBObjectStore.prototype;
    const put = stores.realPut ?? stores.put;
    stores.realPut = put;
    stores.put = function (this: IDBObjectStore, ...given) {
      if (isRefusing && this.transaction.db.name.endsWith('research_records'))
        throw new DOMException('No room', 'QuotaExceededError');
      return put.apply(this, given);
    };
  }, isRefusing);

export const showView = (page: Page, tab: string) =>
  page.evaluate((tab) => void dispatchEvent(new CustomEvent('halvenmoor-guide-nav', { detail: { tab } })), tab);
