import { flag, listOf, oneOf, readFields, text, wholeNumber } from '../nodeKit/fields';
import type { Account, Accounts } from './accounts';
import type { AiServer, AiServerChoice } from './aiServer';
import { type Call, prefersKorean, Refusal, type Routes, readBody } from './calls';
import { askChatServer, type ChatRequest } from './chatServer';
import { slideAnswer, slideFields, slideMessages } from './slides';
import type { Usage } from './usage';

const MAX_ANSWER_TOKENS = 32768;
const CONSENT_VERSION = 1;

const message = (value: unknown) => readFields({ role: oneOf('system', 'user', 'assistant'), content: text }, value);

const notSetUp = (korean: string, english: string) => new Refusal(409, 'AI_ROUTING_NOT_CONFIGURED', korean, english);

interface Work extends ChatRequest {
  request_id: string;
  feature: string;
  onText(part: string): void;
}

export function aiRoutes(accounts: Accounts, usage: Usage, choice: AiServerChoice): Routes {
  /** Who asks, and which server is to answer. */
  async function begin(call: Call): Promise<{ account: Account; server: AiServer }> {
    const { account } = accounts.signedIn(call);
    const server = await choice.read();
    if (server) return { account, server };
    throw notSetUp(
      'AI 서버가 아직 정해지지 않았습니다. 프로그램을 한 번 이렇게 시작해 주세요: npm start -- --ai-url=<주소> --ai-model=<모델> (키가 필요하면 --ai-key)',
      'No AI server is set up yet. Start the program once like this: npm start -- --ai-url=<address> --ai-model=<name> (add --ai-key if it needs a key)',
    );
  }

  function ask({ response }: Call, account: Account, server: AiServer, { request_id, feature, onText, ...chat }: Work) {
    // Once the page has hung up nobody waits for the answer, so the AI must stop working, and charging.
    const connection = new AbortController();
    response.on('close', () => connection.abort());
    const { signal } = connection;
    const prompt = chat.messages.map(({ content }) => content).join('\n');
    return usage.measure(account, { request_id, feature, prompt, signal }, (count) =>
      askChatServer(server, chat, {
        signal,
        onText(part) {
          count(part);
          onText(part);
        },
      }),
    );
  }

  async function streamAnswer(call: Call) {
    const { account, server } = await begin(call);
    const { request_id, feature, messages, structured_output, max_output_tokens } = await readBody(call, {
      product_id: text,
      request_id: text,
      feature: text,
      messages: listOf(message),
      model_preference: text,
      stream: flag,
      structured_output: flag,
      max_output_tokens: wholeNumber(1, MAX_ANSWER_TOKENS),
    });
    const { response } = call;
    const send = (event: string, data: object) => {
      if (!response.headersSent)
        response.writeHead(200, { 'Content-Type': 'text/event-stream', 'Cache-Control': 'no-store' });
      response.write(`event: ${event}\ndata: ${JSON.stringify(data)}\n\n`);
    };
    try {
      const { input_tokens, output_tokens, is_estimated } = await ask(call, account, server, {
        request_id,
        feature,
        messages,
        maxTokens: max_output_tokens,
        json: structured_output,
        onText: (part) => send('delta', { text: part }),
      });
      send('usage', { input_tokens, output_tokens, is_estimated });
      send('done', { status: 'succeeded' });
    } catch (error) {
      if (!response.headersSent || !(error instanceof Refusal)) throw error;
      const { code, korean, english, retryable } = error;
      send('error', { code, message: prefersKorean(call) ? korean : english, retryable });
    }
    response.end();
  }

  function refusePicture(call: Call) {
    accounts.signedIn(call);
    throw notSetUp(
      '여기에는 그림을 만드는 AI가 연결되어 있지 않습니다.',
      'No AI that makes pictures is connected here.',
    );
  }

  return {
    'POST ai/chat': streamAnswer,
    'POST ai/sermon': streamAnswer,
    'POST ai/research': streamAnswer,

    async 'POST ai/slides'(call) {
      const { account, server } = await begin(call);
      const given = await readBody(call, slideFields);
      if (given.consent_version !== CONSENT_VERSION)
        throw new Refusal(403, 'AI_CONSENT_REQUIRED', '먼저 사용 동의가 필요합니다.', 'Consent is required first.');
      let answer = '';
      await ask(call, account, server, {
        request_id: given.request_id,
        feature: 'slides',
        messages: slideMessages(given),
        maxTokens: MAX_ANSWER_TOKENS,
        json: true,
        onText(part) {
          answer += part;
        },
      });
      return { ...slideAnswer(given.mode, answer), model: server.model };
    },

    'POST ai/image': refusePicture,
    'POST ai/slide-image': refusePicture,

    'POST ai/tts'(call) {
      accounts.signedIn(call);
      throw new Refusal(
        409,
        'AI_FEATURE_PAUSED',
        '여기에는 글을 읽어 주는 AI가 연결되어 있지 않습니다.',
        'No AI that reads aloud is connected here.',
      );
    },
  };
}
