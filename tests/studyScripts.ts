import type { Page } from 'playwright-core';
import { strongAnswer } from './ai/models';
import type { ScriptLine } from './ai/scriptedModel';

/** A deep analysis by the model that obeys, with words to look for. `hold` may keep the last answer back. */
export const analysisScript = (hold: () => unknown = () => {}): ScriptLine[] => [
  {
    when: '"redemptive_history"',
    async answer(prompt) {
      await hold();
      const { historical_context, ...answer } = strongAnswer(prompt) as {
        historical_context: { content: string }[];
        redemptive_history: string;
        pastoral_application: string;
      };
      return {
        ...answer,
        historical_context: historical_context.map((item, at) => ({
          ...item,
          content: `밤에 찾아온 니고데모의 ${at + 1}번째 이야기입니다. ${item.content}`,
        })),
        redemptive_history: `<천로역정>처럼 길을 여십니다. ${answer.redemptive_history}`,
        pastoral_application: `${answer.pastoral_application} 받은 사랑을 나눕시다. [GENERATE_IMAGE: 새벽 등대]`,
      };
    },
  },
  { when: /"word_studies"|"core_verses"/, answer: strongAnswer },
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
