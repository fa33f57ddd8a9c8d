import { type PasswordToStretch, stretchPassword } from './argon2';

self.onmessage = async ({ data }: MessageEvent<PasswordToStretch>) => {
  self.postMessage(await stretchPassword(data).catch(() => null));
};
