import { fileExchangeTexts } from '../../i18n';
import type { ExchangeDirection } from '../../places';
import { errorMessage, fillTextPlaceholders, pickTexts, showConfirmDialog } from '../../platform';
import { countWaitingBibleEdits } from '../../reader';
import {
  downloadBibleEdits,
  isBibleEditFirstReceiveDone,
  markBibleEditFirstReceiveDone,
  uploadBibleEdits,
} from './bibleEditSync';
import type { ChangeFolder } from './changeFolder';

interface BibleEditExchange {
  direction: ExchangeDirection;
  folder: ChangeFolder;
  /** The one to send with comes first; what is received may need an older one. */
  keys: readonly [string, ...string[]];
  signal?: AbortSignal;
}

async function exchange({ direction, folder, keys, signal }: BibleEditExchange): Promise<string> {
  const t = pickTexts(fileExchangeTexts).edits;
  if (direction === 'send') {
    const sent = await uploadBibleEdits(folder, keys[0], { signal });
    const waiting = await countWaitingBibleEdits();
    const told = sent.status === 'unchanged' ? t.unchanged : fillTextPlaceholders(t.sent, { ...sent });
    return waiting ? told + fillTextPlaceholders(t.waiting, { waiting }) : told;
  }
  const { provider } = folder;
  if (!isBibleEditFirstReceiveDone(provider)) {
    if (!(await showConfirmDialog({ title: t.title, message: t.question, confirmLabel: t.merge }))) return t.skipped;
    markBibleEditFirstReceiveDone(provider);
  }
  const received = await downloadBibleEdits(folder, keys, { signal });
  const refused = received.rejectedDevices - received.futureRejected;
  return [
    fillTextPlaceholders(t.received, { ...received }),
    refused > 0 && fillTextPlaceholders(t.refused, { refused }),
    received.futureRejected > 0 && fillTextPlaceholders(t.clockAhead, { ...received }),
  ]
    .filter(Boolean)
    .join('');
}

/** Sends or receives the edits of Bible texts, and tells in a line how it went. Only a cancellation is thrown. */
export async function runBibleEditSync(order: BibleEditExchange): Promise<string> {
  try {
    return await exchange(order);
  } catch (error) {
    order.signal?.throwIfAborted();
    return fillTextPlaceholders(pickTexts(fileExchangeTexts).edits.failed, { message: errorMessage(error) });
  }
}
