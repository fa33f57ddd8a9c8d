import { createSpeechEngine, type FromSpeechFrame } from './tts-worker-core';

/** The hidden page that speaks. */
const post = (message: FromSpeechFrame) => parent.postMessage(message, location.origin);
const handleMessage = createSpeechEngine(post);

addEventListener('message', ({ source, data }) => {
  if (source === parent && data?.source === 'passage-tts-parent') handleMessage(data);
});

const tellReady = () => post({ source: 'passage-tts-frame', type: 'ready' });
// A new frame learns its voices only once it has asked for them. Some computers have none.
if (speechSynthesis.getVoices().length) tellReady();
else {
  speechSynthesis.onvoiceschanged = tellReady;
  setTimeout(tellReady, 1000);
}
