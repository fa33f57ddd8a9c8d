// The one script of all workers, so that what they share is built once. `startWorker` names the task to load.
const tasks = import.meta.glob('./**/*.worker.ts');

// What the page says before the task listens must reach it.
const early: MessageEvent[] = [];
const keep = (message: MessageEvent) => early.push(message);
self.addEventListener('message', keep);

tasks[`./${self.name.split(' ')[0]}.worker.ts`]?.()
  .then(() => {
    self.removeEventListener('message', keep);
    for (const { data, ports } of early) self.dispatchEvent(new MessageEvent('message', { data, ports: [...ports] }));
  })
  // Only an error that nobody catches reaches the page.
  .catch(reportError);
