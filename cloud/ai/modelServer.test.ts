// @vitest-environment node
import { randomUUID } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import type { ServerResponse } from 'node:http';
import { afterAll, beforeAll, describe, expect, onTestFinished, test, vi } from 'vitest';
import { png, wav } from '../../tests/ai/media';
import { ScriptedModel } from '../../tests/ai/scriptedModel';
import { type ChatServer, startChatServer, TestCloud } from '../testing';
import { pricedModelName } from './aiServer';
import { withoutThinking } from './thinking';

vi.mock('../accounts/hashCost', () => ({ HASH_COST: 1024 }));

let cloud: TestCloud;
let token: string;
beforeAll(async () => {
  cloud = await TestCloud.start();
  token = (await cloud.newAccount()).access_token;
});
afterAll(() => cloud.close());

async function connect(starting: Promise<ChatServer>): Promise<ChatServer> {
  const server = await starting;
  onTestFinished(() => server.close());
  await cloud.ai.change({ url: server.url, model: 'small' });
  return server;
}
const serve = (answer: Parameters<typeof startChatServer>[0]) => connect(startChatServer(answer));
const refuse = (response: ServerResponse, status: number, message: string) =>
  void response.writeHead(status).end(JSON.stringify({ error: { message } }));

const sending = (fields: object) => ({ token, body: { product_id: 'varrowin', request_id: randomUUID(), ...fields } });

const startChat = (more: object = {}) =>
  cloud.fetch(
    'POST ai/chat',
    sending({
      feature: 'chat',
      messages: [{ role: 'user', content: '질문' }],
      model_preference: 'auto',
      stream: true,
      structured_output: true,
      max_output_tokens: 100,
      ...more,
    }),
  );

/** The whole text, with the fields of all other frames or of the refusal. */
async function chat(more?: object) {
  const response = await startChat(more);
  if (!response.ok) return response.json();
  const frames = [...(await response.text()).matchAll(/^data: (.*)$/gm)].map(([, data = '']) => JSON.parse(data));
  return Object.assign({}, ...frames, { text: frames.map(({ text = '' }) => text).join('') });
}

const SAMPLES = '../shared/samples/ai';
const sample = (name: string) => readFileSync(`${SAMPLES}/${name}`, 'utf8');

async function play(response: ServerResponse, name: string) {
  const pieces = [...sample(name).trim().split('\n'), '[DONE]'].map((line) => `data: ${line}\n\n`);
  const bytes = Buffer.from(name.endsWith('.json') ? sample(name) : pieces.join(''));
  for (let at = 0, length = 1; at < bytes.length; at += length) {
    length = 1 + Math.floor(Math.random() * 400);
    response.write(bytes.subarray(at, at + length));
    await new Promise(setImmediate);
  }
  response.end();
}

describe.skipIf(!existsSync(SAMPLES))(`recordings of real servers (skipped without ${SAMPLES})`, () => {
  test.each([
    ['no-choices.jsonl', /^Capital of Denmark\.$/, 15, 78],
    ['markdown.jsonl', /^(?=## The Festival of Shared Stories).{3771}$/s, 18, 779],
    ['cut-at-limit.jsonl', /^.{1855}(?<=silent looking at)$/s, 13, 400],
    ['reasoning-content.jsonl', /^The word "strawberry" contains three "r"s\.$/, 18, 219],
    ['reasoning.jsonl', /^(?=The word).{347}$/s, 17, 1107],
    ['content-parts.jsonl', /^2 \+ 2 = 4$/, 10, 46],
    ['running-counts.jsonl', /^The current population of \*\*\[2\]\[3\]$/, 10, 336],
    ['no-text.jsonl', /^$/, 295, 22],
    ['whole-answer.json', /^\{.*"location".*"condition".*"temperature".*\}$/s, 495, 144],
  ])('%s, cut at random places', async (name, text, input_tokens, output_tokens) => {
    await serve((response) => play(response, name));
    const answer = await chat();
    expect(answer).toMatchObject({
      text: expect.stringMatching(text),
      input_tokens,
      output_tokens,
      status: 'succeeded',
    });
    expect(answer.truncated ?? false).toBe(name === 'cut-at-limit.jsonl');
  });

  test('a refused field is sent only once', async () => {
    const { requests } = await serve((response, body) =>
      'max_tokens' in body
        ? response.writeHead(400).end(sample('refused-field.json'))
        : play(response, 'no-choices.jsonl'),
    );
    await chat();
    await chat();
    expect(requests.map(({ body }) => body.max_completion_tokens)).toEqual([undefined, 100, 100]);
  });
});

test('thinking is left out wherever its tags are cut', () => {
  const text = '<think>a < b</think>\n\n1 <2 <think>c</think><thin';
  for (let length = 1; length < text.length; length++) {
    let passed = '';
    const filter = withoutThinking((part) => (passed += part));
    for (let at = 0; at < text.length; at += length) filter.write(text.slice(at, at + length));
    filter.end();
    expect(passed).toBe('1 <2 <thin');
  }
});

test('while a model is silent the page hears that the service is alive', async () => {
  const model = new ScriptedModel();
  model.faults = { silence: true };
  await connect(model.serve());
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  onTestFinished(() => void vi.useRealTimers());
  const answer = startChat();
  while (!model.running) await new Promise(setImmediate);
  vi.advanceTimersByTime(15_000);
  const reader = (await answer).body?.getReader();
  expect(new TextDecoder().decode((await reader?.read())?.value)).toMatch(/^: .*\n\n$/);
  await reader?.cancel();
});

test('a text that is too long has its own code, unless only the limit of the answer was in the way', async () => {
  let complaint = 'exceed_context_size_error';
  await serve((response, body) =>
    complaint.includes('completion') && !body.max_tokens && !body.max_completion_tokens
      ? response.end('{"choices":[{"message":{"content":"답"}}]}')
      : refuse(response, 400, complaint),
  );
  expect((await chat()).code).toBe('AI_CONTEXT_TOO_LONG');
  complaint = 'maximum context length is 100 tokens, you requested 102 (2 in the messages, 100 in the completion)';
  expect((await chat()).text).toBe('답');
});

test.each([
  ['http://192.168.0.7:8080/v1', 'free-api/m'],
  ['http://[::1]/v1', 'free-api/m'],
  ['http://172.32.0.1/v1', 'm'],
  ['https://10.example.org/v1', 'm'],
])('the model at %s is priced as %s', (url, name) => expect(pricedModelName({ url, model: 'm' })).toBe(name));

test('a photo reaches a model that sees, an address never, and a blind model says so', async () => {
  const model = new ScriptedModel([{ when: '질문', answer: 'λόγος' }]);
  await connect(model.serve());
  const image = `data:image/png;base64,${png().toString('base64')}`;
  expect((await chat({ image })).text).toBe('λόγος');
  expect((await chat({ image: 'http://127.0.0.1/secret.png' })).code).toBe('VALIDATION_ERROR');
  expect(model.photos).toEqual([image]);
  model.faults = { blind: true };
  expect(await chat({ image })).toEqual({
    code: 'AI_IMAGE_UNSUPPORTED',
    message: expect.stringMatching(/--ai-model.*no image input/),
  });
});

test('a word is spoken by a server that gives WAV, and by no other', async () => {
  const answers = [wav(), png()];
  const { requests } = await serve((response, _, { url }) =>
    url === '/v1/audio/speech' && answers.length ? response.end(answers.shift()) : refuse(response, 404, ''),
  );
  await cloud.ai.change({ voice: 'deep' });
  const speak = async () =>
    (
      await cloud.call(
        'POST ai/tts',
        sending({ text: 'חֶסֶד', language: 'hbo', purpose: 'word', voice: 'default', hint: 'chesed' }),
      )
    ).answer;
  expect(await speak()).toMatchObject({ audio_base64: wav().toString('base64'), duration_ms: 200 });
  expect(requests[0]?.body).toMatchObject({
    model: 'tts-1',
    voice: 'deep',
    instructions: expect.stringMatching(/Hebrew.*chesed/),
  });
  expect([await speak(), await speak()]).toEqual(['AI_SPEECH_UNSUPPORTED', 'AI_SPEECH_UNSUPPORTED']);
});

const draw = async (fields: object = {}) =>
  (await cloud.call('POST ai/image', sending({ prompt: '양 떼', ...fields }))).answer;
const PICTURE = { mime_type: 'image/png', image_base64: png().toString('base64') };

test('a picture is asked for in the form that the server takes, which is remembered', async () => {
  const { requests } = await serve((response, body) => {
    if (body.response_format) return refuse(response, 400, "Unknown parameter: 'response_format'");
    if (body.size !== '1024x1536') return refuse(response, 422, 'Invalid size');
    response.end(JSON.stringify({ data: [{ b64_json: PICTURE.image_base64 }] }));
  });
  expect([await draw({ aspect_ratio: '9:16' }), await draw({ aspect_ratio: '9:16' })]).toEqual([PICTURE, PICTURE]);
  expect([await draw({ aspect_ratio: '5:1' }), await draw({ prompt: ' ' })]).toEqual(['BAD_REQUEST', 'BAD_REQUEST']);
  expect(requests.map(({ body }) => body.size)).toEqual(['864x1536', '864x1536', '1024x1536', '1024x1536']);
  const { items } = (await cloud.call('GET usage/history', { token })).answer;
  expect(items[2]).toMatchObject({ feature: 'image', image_count: 1 });
});

test.each([
  [200, { data: [{ url: 'http://127.0.0.1:1/router' }] }, 'AI_INVALID_IMAGE'],
  [200, { data: [{ b64_json: btoa('<svg onload="x()">') }] }, 'AI_INVALID_IMAGE'],
  [404, {}, 'AI_ROUTING_NOT_CONFIGURED'],
  [400, { error: 'you must provide a model parameter' }, 'AI_ROUTING_NOT_CONFIGURED'],
  [400, { error: 'rejected by the safety system' }, 'AI_REQUEST_REFUSED'],
])('an image server that answers %i %j is asked once', async (status, answer, code) => {
  const { requests } = await serve((response) => response.writeHead(status).end(JSON.stringify(answer)));
  expect([await draw(), requests.length]).toEqual([code, 1]);
});

test("a picture at the server's own address is fetched", async () => {
  await serve((response, _, { method }) => response.end(method === 'GET' ? png() : '{"data":[{"url":"/made/1.png"}]}'));
  expect(await draw()).toEqual(PICTURE);
});
