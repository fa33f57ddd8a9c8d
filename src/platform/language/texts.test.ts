import { expect, test } from 'vitest';
import { fillTextPlaceholders } from './texts';

test('a count brings its word along, in the singular for one alone', () => {
  const fill = (count: unknown) => fillTextPlaceholders('{count key verse|key verses} · {name}', { count });
  expect([1, '1', 0, 2, '1,501', undefined].map(fill)).toEqual([
    '1 key verse · {name}',
    '1 key verse · {name}',
    '0 key verses · {name}',
    '2 key verses · {name}',
    '1,501 key verses · {name}',
    '{count key verse|key verses} · {name}',
  ]);
});
