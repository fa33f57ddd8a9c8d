import { afterEach, expect, test, vi } from 'vitest';

afterEach(() => vi.unstubAllGlobals());

test.each([
  ['MacIntel', 'arm64', true],
  ['MacIntel', 'x64', false],
  ['Win32', 'arm64', false],
])('tells an Apple-silicon machine: %s %s', async (platform, arch, expected) => {
  vi.resetModules();
  vi.stubGlobal('navigator', { platform, userAgent: '' });
  vi.stubGlobal('__KV_HOST_ARCH__', arch);
  const { isArm64Host } = await import('./appleSilicon');
  expect(isArm64Host()).toBe(expected);
  vi.stubGlobal('__KV_HOST_ARCH__', 'x64');
  expect(isArm64Host()).toBe(expected);
});
