export { type BadgeTone, badgeToneLabel } from './badgeTones';
export type { IconComponent } from './icon';
export { screenKitText } from './screenKitText';
export { resolveStepStates, type StepState } from './steps';
