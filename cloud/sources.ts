import type { parseArgs } from 'node:util';
import { askSecret } from '../nodeKit/askSecret';
import { Secrets } from '../nodeKit/secrets';
import { typedPath } from '../nodeKit/typedPath';
import { keepGoogleClient } from './accounts/google';
import { AiServerChoice } from './ai/aiServer';
import { keepLookupSources, type LookupSources } from './lookups/lookups';
import sourcesHelp from './sourcesHelp.json';

/** Where places and weather are asked, unless the user names other addresses. */
export const STANDARD_LOOKUPS: LookupSources = {
  places: 'https://photon.komoot.io/api',
  weather: 'https://api.open-meteo.com/v1/forecast',
};

export const SOURCES_HELP: readonly string[] = sourcesHelp;

/** What a command line can name for the service to ask. */
export const SOURCE_OPTIONS = {
  'google-client': { type: 'string' },
  'places-url': { type: 'string' },
  'weather-url': { type: 'string' },
  'ai-url': { type: 'string' },
  'ai-model': { type: 'string' },
  'ai-key': { type: 'boolean' },
  'ai-speech-model': { type: 'string' },
  'ai-voice': { type: 'string' },
  'ai-image-model': { type: 'string' },
} as const;

type Named = ReturnType<typeof parseArgs<{ options: typeof SOURCE_OPTIONS }>>['values'];

async function nameAiServer(named: Named, ai: AiServerChoice): Promise<void> {
  const names = {
    url: named['ai-url'],
    model: named['ai-model'],
    speechModel: named['ai-speech-model'],
    voice: named['ai-voice'],
    imageModel: named['ai-image-model'],
  };
  if (!named['ai-key'] && Object.values(names).every((name) => name === undefined)) return;
  const key = named['ai-key'] ? await askSecret('AI 서버의 키 / Key of the AI server: ') : null;
  if (await ai.change({ ...names, key })) return;
  console.log(
    '이 컴퓨터에는 키를 안전하게 보관할 곳이 없어 이번 실행에만 씁니다. / This computer has no safe place for the key, so it only serves until the program ends.',
  );
}

/** What is named at one start serves at all later ones, and at once in a program that runs already. */
export async function keepSources(data: string, named: Named): Promise<AiServerChoice> {
  const ai = new AiServerChoice(data, new Secrets(data));
  await nameAiServer(named, ai);
  if (named['google-client']) await keepGoogleClient(data, typedPath(named['google-client']));
  await keepLookupSources(data, { places: named['places-url'], weather: named['weather-url'] });
  return ai;
}
