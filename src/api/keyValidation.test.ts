import { expect, test } from 'vitest';
import { readValidateKeyResult } from './keyValidation';

test.each([
  // A page of a proxy is no word of the backend.
  [500, { error: '<!DOCTYPE html><p>Bad gateway' }, { transient: true, error: expect.stringContaining('연결할 수') }],
  [500, 'Internal error', { transient: true, error: expect.stringContaining('연결할 수') }],
  [503, { error: 'quota' }, { transient: true, error: expect.stringContaining('연결할 수') }],
  [500, { error: ' quota ' }, { transient: true, error: 'quota' }],
  [200, { transient: true, error: 'busy' }, { transient: true, error: 'busy' }],
  [401, {}, { transient: false, error: expect.stringContaining('API 키') }],
])('tells a key that was refused from one that nobody could check: %i %j', (status, data, result) =>
  expect(readValidateKeyResult({ status, data })).toEqual({ ok: false, ...result }),
);

test('lists the models of a good key', () => {
  const logicModels = [{ id: 'a', tier: 'fast' }, { id: 'b', tier: 'huge' }, 'c'];
  expect(
    readValidateKeyResult({ status: 200, data: { valid: true, logicModels, staleValidation: 'yes' } }),
  ).toMatchObject({
    ok: true,
    logicModels: [{ id: 'a', tier: 'fast' }, { id: 'b' }],
    visualModels: [],
    staleValidation: false,
  });
});
