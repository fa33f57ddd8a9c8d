export const MEASURE_FONT_FAMILY = 'ZI Vezorez EZ';
/** The face in which PowerPoint sets the slides; where it is installed, it is measured itself. */
export const NATIVE_FACE = 'Malgun Gothic';

export interface MeasuringContext {
  font: string;
  fontKerning?: string;
  measureText(text: string): { width: number };
}

export function createMeasuringContext(): MeasuringContext | null {
  const offscreen = typeof OffscreenCanvas === 'undefined' ? null : new OffscreenCanvas(8, 8).getContext('2d');
  return offscreen ?? globalThis.document?.createElement('canvas').getContext('2d') ?? null;
}

/** No interface lists the installed faces; but a face that is missing measures like one that can't exist. */
export function isFaceInstalled(context: MeasuringContext, face: string): boolean {
  const widthIn = (family: string) => {
    context.font = `100px "${family}", monospace`;
    return context.measureText('iiiiiiiiiiWWWWWWWW가나 mmmm').width;
  };
  const width = widthIn(face);
  return Number.isFinite(width) && Math.abs(width - widthIn('__hv_no_such_font__')) > 0.5;
}

export type MeasureFontState = 'native' | 'bundled' | 'unavailable';

let readiness: Promise<MeasureFontState> | undefined;
let loaded = false;

export const isMeasureFontLoaded = (): boolean => loaded;

async function loadMeasureFont(): Promise<MeasureFontState> {
  const context = createMeasuringContext();
  if (context && isFaceInstalled(context, NATIVE_FACE)) return 'native';
  const load = async (weight: string, file: Promise<{ default: string }>) =>
    new FontFace(MEASURE_FONT_FAMILY, `url("${(await file).default}")`, { weight }).load();
  const faces = await Promise.all([
    load('400', import('pretendard/dist/web/static/woff2/Pretendard-Regular.woff2?url')),
    load('700', import('pretendard/dist/web/static/woff2/Pretendard-Bold.woff2?url')),
  ]);
  for (const face of faces) document.fonts.add(face);
  loaded = true;
  return 'bundled';
}

/** Until this resolves, texts are measured by a table. After "unavailable" the next call tries again. */
export function ensureMeasureFont(): Promise<MeasureFontState> {
  readiness ??= loadMeasureFont().catch(() => {
    readiness = undefined;
    return 'unavailable';
  });
  return readiness;
}
