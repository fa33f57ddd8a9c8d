import type { DetachedWindowAPI } from 'happy-dom';
import { onTestFinished, vi } from 'vitest';

interface Page {
  url?: string;
  width?: number;
  height?: number;
}

/** Shows the page at this address and window size until the test ends; a new size is announced as a resize. */
export function fakePage({ url, width, height }: Page): void {
  const page: DetachedWindowAPI = Reflect.get(window, 'happyDOM');
  const before = { url: location.href, width: innerWidth, height: innerHeight };
  if (url) page.setURL(url);
  page.setViewport({ width: width ?? before.width, height: height ?? before.height });
  onTestFinished(() => {
    page.setURL(before.url);
    page.setViewport(before);
  });
}

/** A request that the page sent. */
export interface PageRequest {
  url: string;
  body: unknown;
}

/** Answers the page's requests until the test ends; an address without an answer fails like a lost connection. */
export function fakeServer(answers: Readonly<Record<string, (body: unknown) => unknown>>): { requests: PageRequest[] } {
  const requests: PageRequest[] = [];
  const fetchFake = async (url: string, options?: RequestInit): Promise<Response> => {
    const body: unknown = options?.body ? await new Response(options.body).json() : undefined;
    requests.push({ url, body });
    const answer = answers[url]?.(body);
    if (answer === undefined) throw new TypeError('Failed to fetch');
    return answer instanceof Response ? answer : Response.json(answer);
  };
  const before = globalThis.fetch;
  vi.stubGlobal('fetch', fetchFake);
  onTestFinished(() => {
    globalThis.fetch = before;
  });
  return { requests };
}

/** Makes the settings store refuse every write until the test ends, as a full or blocked one does. */
export function refuseStorageWrites(): void {
  const store = localStorage;
  const refusing = new Proxy(store, {
    get: (_, name) =>
      name === 'setItem'
        ? () => {
            throw new DOMException('The quota has been exceeded.', 'QuotaExceededError');
          }
        : Reflect.get(store, name).bind(store),
  });
  const storage = vi.spyOn(globalThis, 'localStorage', 'get').mockReturnValue(refusing);
  const warnings = vi.spyOn(console, 'warn').mockReturnValue();
  onTestFinished(() => {
    storage.mockRestore();
    warnings.mockRestore();
  });
}
