import type { AiServerChoice } from '../cloud/ai/aiServer';
import { cloudService } from '../cloud/service';
import { keepSources, STANDARD_LOOKUPS } from '../cloud/sources';
import { inBackground } from '../src/platform/async';
import { downloadsFolder } from './commands/downloadsFolder';
import { APP_PORT, type RunningHost, startHost } from './host';
import { OPTIONS_HELP, type StartOptions, startOptions } from './options';
import { keepService, sharedOrOwn } from './sharedService';
import { startProblem } from './startProblem';
import { callRunningHost } from './window/secondStart';

/** Another program on our port may never answer. */
const ANSWER_MS = 5000;

/** The host that answers now; null when another start already has the port. */
async function startOnce(
  { data, browserArgs, books }: StartOptions,
  ai: AiServerChoice,
  built: Promise<unknown>,
): Promise<RunningHost | null> {
  const openBooks = async () => (await import('./books')).openBookLibrary({ data, ai });
  try {
    const cloud = sharedOrOwn(data, cloudService({ data, ai, lookups: STANDARD_LOOKUPS }));
    return await startHost({
      data,
      downloads: await downloadsFolder(),
      cloud,
      browserArgs,
      built,
      openBooks: books ? openBooks : undefined,
    });
  } catch (error) {
    if (error instanceof Error && 'code' in error && error.code === 'EADDRINUSE') return null;
    throw error;
  }
}

const showAddress = (address: string) =>
  console.log(`1분 안에 브라우저에서 여세요. / Open this in a browser within a minute:\n${address}`);

async function showRunningHost({ data }: StartOptions): Promise<void> {
  const origin = `http://127.0.0.1:${APP_PORT}`;
  // One that starts at this moment answers as soon as its folder tells of it.
  const isOurs = await fetch(`${origin}/__kv/app-feed`, { signal: AbortSignal.timeout(ANSWER_MS) }).then(
    ({ ok }) => ok,
    () => false,
  );
  const running = isOurs ? await callRunningHost(origin, data) : null;
  if (running?.address) showAddress(running.address);
  if (running) return;
  throw new Error(
    isOurs
      ? 'Halvenmoor가 이 컴퓨터의 다른 사용자에게, 또는 다른 자료 폴더로 열려 있습니다. 그 창을 닫은 뒤 다시 시작해 주세요. / Halvenmoor is open for another user of this computer, or with another data folder. Close it there and start again.'
      : `다른 프로그램이 포트 ${APP_PORT}을 쓰고 있습니다. 그 프로그램을 끝내거나 컴퓨터를 다시 시작해 주세요. / Another program uses port ${APP_PORT}. End it or restart the computer.`,
  );
}

async function run(options: StartOptions, built: Promise<unknown>): Promise<void> {
  await keepService(options.data, options.service);
  const ai = await keepSources(options.data, options.sources);
  const host = await startOnce(options, ai, built);
  if (!host) return showRunningHost(options);
  // Closing the black window of Windows is such a signal too. A second one ends the program at once.
  for (const signal of ['SIGINT', 'SIGHUP', 'SIGBREAK'] as const)
    process.once(signal, () => inBackground('end', host.leave));
  const { browser, browserArgs: args } = options;
  const complaint = browser === 'none' ? null : await host.openWindow({ browser, args });
  if (complaint) console.log(`창을 열지 못했습니다. / The window did not open: ${complaint}`);
  if (complaint || browser === 'none') showAddress(host.newAddress());
  else
    console.log(
      'Halvenmoor가 열렸습니다. 쓰는 동안 이 창을 그대로 두고, 끝낼 때는 앱의 창을 닫으세요. / Halvenmoor is open. Leave this window as it is, and close that of the app to end.',
    );
  await host.ended;
}

/** Runs the program to its end. Its window opens while the app itself is still being built. */
export async function start(build: () => Promise<unknown>): Promise<void> {
  try {
    const options = startOptions(process.argv.slice(2));
    if (options === 'help') return console.log(OPTIONS_HELP);
    const built = build();
    // Whichever fails ends the program at once.
    await Promise.all([run(options, built), built]);
    process.exit();
  } catch (error) {
    console.error(startProblem(error));
    // The server may listen already, and would keep the port without a window.
    process.exit(1);
  }
}
