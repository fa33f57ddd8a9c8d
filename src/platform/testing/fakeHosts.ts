import { onTestFinished } from 'vitest';
import type { PhonePlugins, PhoneShell } from '../phone/phoneShell';
import type { IpcHostBridge } from '../runtime/hosts';

/** A call that a fake host received, in order. */
export interface HostCall {
  name: string;
  args: unknown;
}

type Answers = Readonly<Record<string, (args: never) => unknown>>;

function answerFrom(answers: Answers, calls: HostCall[]) {
  return async (name: string, args?: unknown): Promise<unknown> => {
    calls.push({ name, args });
    const answer = answers[name];
    if (!answer) throw new Error(`unknown command ${name}`);
    return answer(args as never);
  };
}

function placeOnWindow(properties: Partial<Window>): void {
  const before = Object.fromEntries(Object.keys(properties).map((name) => [name, Reflect.get(window, name)]));
  Object.assign(window, properties);
  onTestFinished(() => {
    Object.assign(window, before);
  });
}

/** Puts the page into the desktop command host until the test ends. A command without an answer is refused. */
export function fakeCommandHost(commands: Answers = {}): { calls: HostCall[] } {
  const calls: HostCall[] = [];
  placeOnWindow({ __KV_HOST__: { invoke: answerFrom(commands, calls) } });
  return { calls };
}

interface IpcHostParts {
  channels?: Answers;
  bridge?: Omit<IpcHostBridge, 'isIpcHost'>;
}

/** For the top of a test file, whose tests are all in the desktop host: there the app answers every operation itself. */
export function onThisDevice(commands: Answers = {}): void {
  window.__KV_HOST__ = { invoke: answerFrom(commands, []) };
}

/** Puts the page into the IPC host until the test ends. `send` plays an event of the host. */
export function fakeIpcHost({ channels = {}, bridge = {} }: IpcHostParts = {}) {
  const calls: HostCall[] = [];
  const listeners = new Map<string, Set<(event: unknown, ...args: unknown[]) => void>>();
  placeOnWindow({
    __KV_IPC_HOST__: { isIpcHost: true, ...bridge },
    __KV_HOST_REQUIRE__: () => ({
      ipcRenderer: {
        invoke: answerFrom(channels, calls),
        on: (channel, listener) => {
          listeners.set(channel, (listeners.get(channel) ?? new Set()).add(listener));
        },
        removeListener: (channel, listener) => {
          listeners.get(channel)?.delete(listener);
        },
      },
    }),
  });
  return {
    calls,
    send(channel: string, ...args: unknown[]) {
      for (const listener of listeners.get(channel) ?? []) listener({}, ...args);
    },
  };
}

type FakePlugins = { [Name in keyof PhonePlugins]?: Partial<PhonePlugins[Name]> };

interface PhoneShellParts extends Omit<PhoneShell, 'Plugins'> {
  platform?: 'android' | 'ios';
  plugins?: FakePlugins;
}

/** Puts the page into the phone shell until the test ends. A missing method answers as a phone without it does. */
export function fakePhoneShell({ platform = 'android', plugins = {}, ...shell }: PhoneShellParts = {}): void {
  const withRefusals = Object.entries(plugins).map(([name, plugin]) => [
    name,
    new Proxy(plugin, {
      get: (methods, method) =>
        Reflect.get(methods, method) ??
        (() => Promise.reject(new Error(`${name}.${String(method)}() is not implemented on ${platform}`))),
    }),
  ]);
  placeOnWindow({
    Capacitor: {
      isNativePlatform: () => true,
      getPlatform: () => platform,
      ...shell,
      Plugins: Object.fromEntries(withRefusals),
    },
  });
}
