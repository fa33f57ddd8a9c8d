import { Refusal } from '../calls';
import type { AiServer } from './aiServer';
import { lacksPath, post, reaching, readBytes, readComplaint, refusalOf } from './requests';

interface Speech {
  text: string;
  language: string;
  /** A transliteration. */
  hint: string | null;
}

const MOST_BYTES = 50 * 1024 * 1024;
const WAV_HEADER_BYTES = 44;

const LANGUAGES = new Map([
  ['hbo', 'Biblical Hebrew'],
  ['grc', 'Koine Greek'],
]);

const cannotSpeak = () =>
  new Refusal(
    409,
    'AI_SPEECH_UNSUPPORTED',
    'AI 음성을 만들 수 있는 서버가 연결되어 있지 않습니다.',
    'No server that makes AI voices is connected.',
  );

const instructionsOf = ({ language, hint }: Speech) =>
  `Speak clearly in this language: ${LANGUAGES.get(language) ?? language}.${hint ? ` Pronounce it as: ${hint}` : ''}`;

const isWav = (bytes: Buffer) =>
  bytes.length > WAV_HEADER_BYTES && /^RIFF.{4}WAVE/s.test(bytes.toString('latin1', 0, 12));

/** Has the text spoken, as a WAV file. */
export const askSpeechServer = (server: AiServer, speech: Speech, signal: AbortSignal) =>
  reaching(signal, async () => {
    const body = {
      model: server.speechModel,
      voice: server.voice,
      input: speech.text,
      response_format: 'wav',
      instructions: instructionsOf(speech),
    };
    const response = await post(server, 'audio/speech', body, signal);
    if (response.statusCode !== 200) {
      const complaint = await readComplaint(response);
      throw lacksPath(response) ? cannotSpeak() : refusalOf(response, complaint);
    }
    const wav = await readBytes(response, MOST_BYTES);
    if (!wav || !isWav(wav)) throw cannotSpeak();
    // Servers that send while they speak leave the lengths in the header open.
    const bytesPerSecond = wav.readUInt32LE(28);
    return { wav, durationMs: bytesPerSecond && Math.round(((wav.length - WAV_HEADER_BYTES) / bytesPerSecond) * 1000) };
  });
