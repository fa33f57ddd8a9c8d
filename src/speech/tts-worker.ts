import { createSpeechEngine, type FromSpeechFrame } from './tts-worker-core';

/** The hidden page that speaks. */
const post = (message: FromSpeechFrame) => parent.postMessage(message, location.origin);
const handleMessage = createSpeechEngine(post);

addEventListener('message', ({ source, data }) => {
  if (source === parent && data?.source === 'passage-tts-parent') handleMessage(data);
});
post({ source: 'passage-tts-frame', type: 'ready' });
