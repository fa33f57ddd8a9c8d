import sqlWasmUrl from '@sqlite.org/sqlite-wasm/sqlite3.wasm?url';
import { runOnce } from '../../platform';
import type { Engine } from './engine';

export { sqlWasmUrl };

type InitSqlJs = (options?: { locateFile(file: string): string }) => Promise<Engine>;

/** The engine's initialisation function; its script is loaded at the first use. */
export async function getInitSqlJs(): Promise<InitSqlJs> {
  const { default: init } = await import('@sqlite.org/sqlite-wasm');
  return init as unknown as InitSqlJs;
}

// In Node, where tests run, the package finds its own code file.
const inNode = typeof process !== 'undefined' && Boolean(process.versions?.node);

/** The engine that the whole page shares. */
export const getSqlJsModule = runOnce(async () => {
  const init = await getInitSqlJs();
  return init(inNode ? undefined : { locateFile: () => sqlWasmUrl });
});
