import { downloadsFolder } from './downloadsFolder';
import { APP_PORT, type RunningHost, startHost } from './host';
import { OPTIONS_HELP, type StartOptions, startOptions } from './options';
import { callRunningHost } from './secondStart';

/** The host that answers now; null when another start already has the port. */
async function startOnce({ data }: StartOptions): Promise<RunningHost | null> {
  try {
    return await startHost({ data, downloads: await downloadsFolder() });
  } catch (error) {
    if (error instanceof Error && 'code' in error && error.code === 'EADDRINUSE') return null;
    throw error;
  }
}

const showAddress = (address: string) =>
  console.log(`1분 안에 브라우저에서 여세요. / Open this in a browser within a minute:\n${address}`);

async function showRunningHost({ data }: StartOptions): Promise<number> {
  const running = await callRunningHost(`http://127.0.0.1:${APP_PORT}`, data);
  if (running?.address) showAddress(running.address);
  if (running) return 0;
  console.error(`다른 프로그램이 포트 ${APP_PORT}을 쓰고 있습니다. / Another program uses port ${APP_PORT}.`);
  return 1;
}

async function run(options: StartOptions): Promise<number> {
  const host = await startOnce(options);
  if (!host) return showRunningHost(options);
  const { browser, browserArgs: args } = options;
  const complaint = browser === 'none' ? null : await host.openWindow({ browser, args });
  if (complaint) console.log(`창을 열지 못했습니다. / The window did not open: ${complaint}`);
  if (complaint || browser === 'none') showAddress(host.newAddress());
  await host.ended;
  return 0;
}

try {
  const options = startOptions(process.argv.slice(2));
  if (options === 'help') console.log(OPTIONS_HELP);
  else process.exit(await run(options));
} catch (error) {
  console.error(error instanceof Error ? error.message : error);
  process.exitCode = 1;
}
