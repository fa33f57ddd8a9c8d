// npm run bench [-- reading …]: each file beside this one exports its `speeds`.
import { buildData } from '../scripts/setup.mjs';
import type { Speed } from './speed';

// The pages that benches build are like the app that users have.
process.env.NODE_ENV = 'production';

const benches = import.meta.glob<{ speeds(): Promise<Speed[]> }>(['./*.ts', '!./run.ts', '!./speed.ts']);
const names = Object.keys(benches).map((path) => path.slice(2, -3));

const wanted = process.argv.slice(2);
const unknown = wanted.filter((name) => !names.includes(name));
if (unknown.length) throw new Error(`There is no ${unknown.join(', ')}, only ${names.join(', ')}`);

await buildData();
console.log('  ratio  at most');
for (const name of wanted.length ? wanted : names) {
  try {
    const bench = await benches[`./${name}.ts`]?.();
    for (const { what, ratio, atMost } of (await bench?.speeds()) ?? []) {
      const over = ratio <= atMost ? '' : 'OVER';
      if (over) process.exitCode = 1;
      console.log(ratio.toPrecision(3).padStart(7), String(atMost).padStart(8), over.padEnd(5), `${name}: ${what}`);
    }
  } catch (error) {
    console.log(''.padStart(22), `${name} failed:`, error);
    process.exitCode = 1;
  }
}
process.exit();
