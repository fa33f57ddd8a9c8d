// npm run service: the account service alone, for several computers of one user.
import { once } from 'node:events';
import { mkdir, readFile } from 'node:fs/promises';
import { createServer as createHttpServer, type RequestListener } from 'node:http';
import { createServer as createHttpsServer } from 'node:https';
import { resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { defaultDataFolder } from '../nodeKit/dataFolder';
import { typedPath } from '../nodeKit/typedPath';
import { hasErrorCode, ownErrorWords } from '../src/platform/codedError';
import { cloudService } from './service';
import { keepSources, SOURCE_OPTIONS, SOURCES_HELP, STANDARD_LOOKUPS } from './sources';

const STANDARD_PORT = '27460';
const HELP = [
  'npm run service -- [options]',
  '',
  '  --data=<folder>        keep the accounts in this folder',
  `  --port=<n>             answer at this port (${STANDARD_PORT})`,
  '  --cert=<file>, --key=<file>',
  '                         the certificate (PEM) for HTTPS; without one, only this computer can ask',
  '  --proxy-name=<name>    the name by which an HTTPS proxy on this computer is asked',
  '  --open-registration    take further accounts, also of strangers, who then use your AI key; else there is one',
  ...SOURCES_HELP,
];

const readTyped = (path: string) =>
  readFile(typedPath(path)).catch(() => {
    throw new Error(
      `${typedPath(path)} 파일을 읽을 수 없습니다. 위치를 확인해 주세요. / Cannot read the file ${typedPath(path)}. Check where it lies.`,
    );
  });

async function secureServer(cert: string, key: string, answer: RequestListener) {
  return createHttpsServer({ cert: await readTyped(cert), key: await readTyped(key) }, answer);
}

async function run(): Promise<void> {
  const { values } = parseArgs({
    options: {
      ...SOURCE_OPTIONS,
      data: { type: 'string' },
      port: { type: 'string', default: STANDARD_PORT },
      cert: { type: 'string' },
      key: { type: 'string' },
      'proxy-name': { type: 'string' },
      'open-registration': { type: 'boolean', default: false },
      help: { type: 'boolean', short: 'h' },
    },
  });
  if (values.help) return console.log(HELP.join('\n'));
  const { cert, key } = values;
  if (Boolean(cert) !== Boolean(key))
    throw new Error('--cert와 --key를 함께 지정해 주세요. / Name both --cert and --key.');

  const data = values.data ? resolve(values.data) : defaultDataFolder('Halvenmoor service');
  await mkdir(data, { recursive: true, mode: 0o700 });
  const ai = await keepSources(data, values);
  const shared = { openRegistration: values['open-registration'], proxyName: values['proxy-name'] };
  const answer = cloudService({ data, ai, lookups: STANDARD_LOOKUPS, shared });
  const server = cert && key ? await secureServer(cert, key, answer) : createHttpServer(answer);
  // Whoever listens without a certificate would send passwords through the network in the clear.
  server.listen({ port: Number(values.port), host: cert ? undefined : '127.0.0.1' });
  await once(server, 'listening');
  const proxyName = values['proxy-name'];
  if (!cert && !proxyName)
    return console.log(
      `계정 서비스가 준비되었지만 이 컴퓨터에서만 쓸 수 있습니다(http://127.0.0.1:${values.port}). 다른 컴퓨터도 쓰려면 --cert와 --key로, 또는 HTTPS 프록시와 --proxy-name으로 시작하세요. 방법은 docs/backup-and-sync.md에 있습니다. / The account service is ready, but only this computer reaches it (http://127.0.0.1:${values.port}). For others, start it with --cert and --key, or with an HTTPS proxy and --proxy-name; docs/backup-and-sync.md tells how.`,
    );
  const address = cert ? `https://<name>:${values.port}` : `https://${proxyName}`;
  console.log(
    `계정 서비스가 준비되었습니다. 컴퓨터마다 이렇게 시작하세요. / The account service is ready. Start each computer with:\nnpm start -- --service=${address}\n.\\Halvenmoor.cmd --service=${address}   (Windows)`,
  );
}

try {
  await run();
} catch (error) {
  console.error(
    hasErrorCode(error, 'EADDRINUSE')
      ? '다른 프로그램이 이 포트를 쓰고 있습니다. --port로 다른 번호를 지정해 주세요. / Another program uses this port. Name another one with --port.'
      : ownErrorWords(error),
  );
  process.exitCode = 1;
}
