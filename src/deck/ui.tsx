export { SlideSvg, type SlideSvgProps } from './render/SlideSvg';
export type { ResolveImageUrl } from './render/SlideSvgShapes';
