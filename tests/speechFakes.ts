/** Records what the page asks of the browser's voices and of its recogniser, and plays their part. */
export interface Recorder {
  /** The pieces that voices began to say, as "language text". */
  said: string[];
  isSpeaking: boolean;
  /** Ends the piece that is being said. */
  endPiece(): void;
  /** The recogniser that was started last. */
  recogniser: { onresult(event: object): void; onend(): void } | null;
  microphones: MediaStreamTrack[];
}
declare global {
  interface Window {
    recorder: Recorder;
  }
}

/** Chromium has neither voices nor a recogniser here. The app speaks in a frame of its own, where this runs as well. */
export function installFakes() {
  const main = window.top as Window;
  if (window === main) {
    main.recorder = { said: [], isSpeaking: false, endPiece() {}, recogniser: null, microphones: [] };
  }
  const { recorder } = main;
  const voices = ['ko-KR', 'en-US'].map((lang) => ({ lang, name: lang, voiceURI: lang, localService: true }));
  const fakes = {
    SpeechSynthesisUtterance: class {
      constructor(readonly text: string) {}
    },
    speechSynthesis: {
      getVoices: () => voices,
      speak(utterance: { text: string; lang: string; onend(): void }) {
        recorder.said.push(`${utterance.lang} ${utterance.text}`);
        recorder.isSpeaking = true;
        recorder.endPiece = () => {
          recorder.isSpeaking = false;
          utterance.onend();
        };
      },
      cancel() {
        recorder.isSpeaking = false;
      },
      pause() {},
      resume() {},
    },
    SpeechRecognition: class {
      start() {
        recorder.recogniser = this as never;
      }
      stop() {}
    },
  };
  for (const [name, value] of Object.entries(fakes)) Object.defineProperty(window, name, { value });
  navigator.mediaDevices.getUserMedia = async () => {
    const { stream } = new AudioContext().createMediaStreamDestination();
    recorder.microphones.push(...stream.getTracks());
    return stream;
  };
}
