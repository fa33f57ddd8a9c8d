import { expect, test, vi } from 'vitest';
import { copyTextToClipboard } from './clipboard';

test('only text is copied, and a refused copy is told', async () => {
  const writeText = vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValue(new Error('not allowed'));
  await copyTextToClipboard(' \n');
  expect(writeText).not.toHaveBeenCalled();
  await expect(copyTextToClipboard(' text ')).rejects.toThrow('not allowed');
  expect(writeText).toHaveBeenCalledWith('text');
});
