import { AiServerChoice } from '../cloud/aiServer';
import { keepGoogleClient } from '../cloud/google';
import { keepLookupSources } from '../cloud/lookups';
import { cloudService } from '../cloud/service';
import { Secrets } from '../nodeKit/secrets';
import { errorMessage, hasErrorCode } from '../src/platform/codedError';
import { askSecret } from './askSecret';
import { downloadsFolder } from './commands/downloadsFolder';
import { APP_PORT, type RunningHost, startHost } from './host';
import { OPTIONS_HELP, type StartOptions, startOptions } from './options';
import { callRunningHost } from './window/secondStart';

const lookups = { places: 'https://photon.komoot.io/api', weather: 'https://api.open-meteo.com/v1/forecast' };

/** The host that answers now; null when another start already has the port. */
async function startOnce({ data, browserArgs }: StartOptions, ai: AiServerChoice): Promise<RunningHost | null> {
  try {
    const cloud = cloudService({ data, ai, lookups });
    return await startHost({ data, downloads: await downloadsFolder(), cloud, browserArgs });
  } catch (error) {
    if (error instanceof Error && 'code' in error && error.code === 'EADDRINUSE') return null;
    throw error;
  }
}

/** What is named at one start serves at all later ones, and at once in a program that runs already. */
async function nameAiServer({ askForKey, ...names }: StartOptions['ai'], ai: AiServerChoice): Promise<void> {
  if (!askForKey && Object.values(names).every((name) => name === undefined)) return;
  const key = askForKey ? await askSecret('AI 서버의 키 / Key of the AI server: ') : null;
  if (await ai.change({ ...names, key })) return;
  console.log(
    '이 컴퓨터에는 키를 안전하게 보관할 곳이 없어 이번 실행에만 씁니다. / This computer has no safe place for the key, so it only serves until the program ends.',
  );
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
  const ai = new AiServerChoice(options.data, new Secrets(options.data));
  await nameAiServer(options.ai, ai);
  if (options.googleClient) await keepGoogleClient(options.data, options.googleClient);
  await keepLookupSources(options.data, options.lookups);
  const host = await startOnce(options, ai);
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
  console.error(
    hasErrorCode(error, 'ENOSPC')
      ? '디스크가 가득 차서 시작하지 못했습니다. 공간을 비운 뒤 다시 시작해 주세요. / The disk is full. Free some space and start again.'
      : errorMessage(error),
  );
  // The server may listen already, and would keep the port without a window.
  process.exit(1);
}
