import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).map((path) => path.replaceAll('\\', '/'));

// The page does the work itself where a worker doesn't start, so a wrong name would only show as a page that stands still.
test('each name of a worker leads to a script, and no script is left over', () => {
  const named = files
    .filter((file) => /\.tsx?$/.test(file) && !file.includes('.test.'))
    .flatMap((file) => [...readFileSync(`src/${file}`, 'utf8').matchAll(/startWorker\('([^']+)'\)/g)])
    .map(([, name]) => `${name}.worker.ts`);
  expect([...new Set(named)].sort()).toEqual(files.filter((file) => file.endsWith('.worker.ts')).sort());
});
