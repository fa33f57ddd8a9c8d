import type { IncomingMessage } from 'node:http';
import { START_WITH } from '../../src/i18n/startCommand';
import { isPlainObject, parseJsonLoose } from '../../src/platform/values';
import { Refusal } from '../calls';
import type { AiServer } from './aiServer';
import { isComplaint, lacksPath, post, reaching, readBytes, readComplaint, refusalOf, send } from './requests';

const MOST_BYTES = 20 * 1024 * 1024;

/** For each shape the size that fits it, then the one that most servers know. */
const SIZES: ReadonlyMap<string, readonly string[]> = new Map([
  ['1:1', ['1024x1024']],
  ['3:2', ['1536x1024']],
  ['2:3', ['1024x1536']],
  ['4:3', ['1280x960', '1536x1024']],
  ['3:4', ['960x1280', '1024x1536']],
  ['16:9', ['1536x864', '1536x1024']],
  ['9:16', ['864x1536', '1024x1536']],
]);

/** By their first bytes. */
const FORMATS = [
  ['image/png', /^\x89PNG\r\n/],
  ['image/jpeg', /^\xff\xd8\xff/],
  ['image/webp', /^RIFF.{4}WEBP/s],
] as const;

export interface Drawing {
  prompt: string;
  aspectRatio: string;
}

const invalidImage = () =>
  new Refusal(
    424,
    'AI_INVALID_IMAGE',
    `AI 서버가 보낸 그림을 읽을 수 없습니다. 다시 시도하고, 되풀이되면 다른 그림 모델로 시작해 주세요: ${START_WITH} --ai-image-model=<모델>`,
    `The AI server sent no readable picture. Try again; if it happens again, start with another image model: ${START_WITH} --ai-image-model=<name>`,
  );

const cannotDraw = () =>
  new Refusal(
    409,
    'AI_ROUTING_NOT_CONFIGURED',
    `연결된 AI 서버는 그림을 만들지 못하거나 그림 모델의 이름이 필요합니다. 프로그램을 한 번 이렇게 시작해 주세요: ${START_WITH} --ai-image-model=<모델>`,
    `The connected AI server makes no pictures, or needs the name of an image model. Start the program once like this: ${START_WITH} --ai-image-model=<name>`,
  );

/** What each model of each server refused, sizes among it, for as long as the program runs. */
const refusedBy = new Map<string, Set<string>>();

/** Pictures cost money, so a request is sent again only after a complaint about its form. */
async function openAnswer(server: AiServer, prompt: string, sizes: readonly string[], signal: AbortSignal) {
  const place = `${server.url} ${server.imageModel}`;
  const refused = refusedBy.get(place) ?? new Set();
  refusedBy.set(place, refused);
  for (;;) {
    const size = sizes.find((each) => !refused.has(each));
    const response_format = refused.has('response_format') ? undefined : 'b64_json';
    const body = { prompt, n: 1, size, response_format, model: server.imageModel ?? undefined };
    const response = await post(server, 'images/generations', body, signal);
    if (response.statusCode === 200) return response;
    const complaint = await readComplaint(response);
    const isAbout = (words: RegExp) => isComplaint(response) && words.test(complaint);
    const wantsModel = !server.imageModel && isAbout(/\bmodel\b/i) && isAbout(/requir|missing|provide|specif/i);
    if (lacksPath(response) || wantsModel) throw cannotDraw();
    if (response_format && isAbout(/response_format/)) refused.add('response_format');
    else if (size && isAbout(/\bsize\b/i)) refused.add(size);
    else throw refusalOf(response, complaint);
  }
}

/** The address is the server's word, so it gets no key and can't point at other programs of this network. */
async function download(server: AiServer, address: string, signal: AbortSignal): Promise<Buffer | null> {
  if (!URL.canParse(address, server.url)) return null;
  const url = new URL(address, server.url);
  if (url.protocol !== 'https:' && url.origin !== new URL(server.url).origin) return null;
  const response = await send(url, signal);
  const bytes = await readBytes(response, MOST_BYTES);
  return response.statusCode === 200 ? bytes : null;
}

async function readPicture(server: AiServer, response: IncomingMessage, signal: AbortSignal): Promise<Buffer | null> {
  const answer = parseJsonLoose((await readBytes(response, 2 * MOST_BYTES))?.toString());
  const first = isPlainObject(answer) && Array.isArray(answer.data) ? answer.data[0] : null;
  if (typeof first?.b64_json === 'string' && first.b64_json) return Buffer.from(first.b64_json, 'base64');
  return typeof first?.url === 'string' ? download(server, first.url, signal) : null;
}

/** Has one picture drawn. */
export async function askImageServer(server: AiServer, { prompt, aspectRatio }: Drawing, signal: AbortSignal) {
  const sizes = SIZES.get(aspectRatio);
  if (!sizes || !prompt.trim())
    throw new Refusal(
      400,
      'BAD_REQUEST',
      '그림의 설명과 비율을 확인해 주세요.',
      'Check the description and the shape.',
    );
  const bytes = await reaching(signal, async () =>
    readPicture(server, await openAnswer(server, prompt, sizes, signal), signal),
  );
  const format = bytes && FORMATS.find(([, start]) => start.test(bytes.toString('latin1', 0, 12)));
  if (!format || bytes.length > MOST_BYTES) throw invalidImage();
  return { mime_type: format[0], image_base64: bytes.toString('base64') };
}
