export function isApplePlatform(): boolean {
  if (!globalThis.window) return false;
  const { platform, userAgent, userAgentData } = navigator as Navigator & { userAgentData?: { platform?: string } };
  return (
    /^macos$/i.test(userAgentData?.platform ?? '') ||
    /mac|iphone|ipad|ipod/i.test(platform) ||
    /macintosh|mac os x/i.test(userAgent)
  );
}

function graphicsCardName(): string {
  try {
    const canvas = document.createElement('canvas');
    const gl = (canvas.getContext('webgl') ?? canvas.getContext('experimental-webgl')) as WebGLRenderingContext | null;
    const info = gl?.getExtension('WEBGL_debug_renderer_info');
    return gl && info ? String(gl.getParameter(info.UNMASKED_RENDERER_WEBGL)) : '';
  } catch {
    return '';
  }
}

function detectArm64Host(): boolean {
  if (!isApplePlatform()) return false;
  const told = window.__KV_HOST_ARCH__;
  if (told === 'arm64' || told === 'x64') return told === 'arm64';
  return /apple m\d|apple gpu/i.test(graphicsCardName());
}

let appleSiliconHostCache: boolean | undefined;

/** True on an Apple-silicon machine, which gets the larger database caches. */
export function isArm64Host(): boolean {
  appleSiliconHostCache ??= detectArm64Host();
  return appleSiliconHostCache;
}
