import { EventEmitter } from 'node:events';
import type { Readable, Writable } from 'node:stream';

interface Target {
  targetId: string;
  type: string;
  url: string;
}

/** The commands of the browser's debugging protocol that the host uses, each with its parameters and answer. */
interface Commands {
  'Browser.close': [object, object];
  'Browser.getWindowForTarget': [{ targetId: string }, { windowId: number; bounds: { windowState?: string } }];
  'Browser.setDownloadBehavior': [{ behavior: string; eventsEnabled: boolean; downloadPath?: string }, object];
  'Browser.setPermission': [{ permission: { name: string }; setting: 'granted'; origin: string }, object];
  'Browser.setWindowBounds': [{ windowId: number; bounds: Bounds }, object];
  'Page.close': [object, object];
  'Page.enable': [object, object];
  'Page.handleJavaScriptDialog': [{ accept: boolean }, object];
  'Page.navigate': [{ url: string }, object];
  'Page.printToPDF': [
    { preferCSSPageSize: boolean; printBackground: boolean; generateTaggedPDF: boolean },
    { data: string },
  ];
  'Runtime.addBinding': [{ name: string }, object];
  'Runtime.evaluate': [
    { expression: string; userGesture?: boolean; awaitPromise?: boolean; returnByValue?: boolean },
    { result: { value?: unknown }; exceptionDetails?: { text: string } },
  ];
  'Target.activateTarget': [{ targetId: string }, object];
  'Target.attachToTarget': [{ targetId: string; flatten: true }, { sessionId: string }];
  'Target.closeTarget': [{ targetId: string }, object];
  'Target.setDiscoverTargets': [{ discover: true }, object];
}

interface Bounds {
  width?: number;
  height?: number;
  windowState?: 'normal' | 'fullscreen' | 'maximized';
}

interface Events {
  'Browser.downloadWillBegin': [{ guid: string; url: string }];
  'Browser.downloadProgress': [{ guid: string; state: 'inProgress' | 'completed' | 'canceled'; filePath?: string }];
  'Page.frameStartedNavigating': [{ frameId: string; navigationType: string }];
  'Page.frameStoppedLoading': [{ frameId: string }];
  'Page.javascriptDialogOpening': [{ type: string }];
  'Page.loadEventFired': [object];
  'Runtime.bindingCalled': [{ name: string }];
  'Target.targetCreated': [{ targetInfo: Target }];
  'Target.targetDestroyed': [{ targetId: string }];
  'Target.targetInfoChanged': [{ targetInfo: Target }];
}

/** Talks to a browser that we started, over its two extra file descriptors: JSON messages, each ended by a zero byte. */
export class DebuggingPipe {
  readonly events = new EventEmitter<Events>();
  readonly #answers = new EventEmitter();
  #lastId = 0;

  constructor(
    private readonly input: Writable,
    output: Readable,
  ) {
    // The browser may be gone before we are; its end is noticed elsewhere.
    input.on('error', () => {});
    output.on('error', () => {});
    let unfinished: string[] = [];
    output.setEncoding('utf8');
    output.on('data', (text: string) => {
      for (const [index, part] of text.split('\0').entries()) {
        if (index > 0) {
          this.#receive(unfinished.join(''));
          unfinished = [];
        }
        unfinished.push(part);
      }
    });
    output.on('close', () => {
      for (const id of this.#answers.eventNames())
        this.#answers.emit(id, { error: { message: 'The browser has ended' } });
    });
  }

  send<Name extends keyof Commands>(
    method: Name,
    params: Commands[Name][0],
    sessionId?: string,
  ): Promise<Commands[Name][1]> {
    const id = ++this.#lastId;
    return new Promise((done, fail) => {
      this.#answers.once(String(id), ({ error, result }) => (error ? fail(new Error(error.message)) : done(result)));
      this.input.write(`${JSON.stringify({ id, method, params, sessionId })}\0`);
    });
  }

  #receive(text: string) {
    const message = JSON.parse(text);
    if (message.id) this.#answers.emit(String(message.id), message);
    else this.events.emit(message.method, message.params);
  }
}
