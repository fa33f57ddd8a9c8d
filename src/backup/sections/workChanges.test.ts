import { expect, test, vi } from 'vitest';
import { unsavedCopies } from '../../platform';
import { watchLocalChanges } from './workChanges';

test('typed words count as a change before they are saved, and clearing their copy is none', async () => {
  const heard = vi.fn();
  const stop = watchLocalChanges(heard);
  const copies = unsavedCopies<{ id: string }>('unsaved');
  await copies.keep({ id: 'sermon' });
  await copies.forget('sermon');
  expect(heard).toHaveBeenCalledTimes(1);
  stop();
});
