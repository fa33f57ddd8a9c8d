import { importPickerTexts } from '../../i18n';

const textsIn = (korean: boolean) => importPickerTexts(korean ? 'ko' : 'en');
type PickerTexts = ReturnType<typeof textsIn>;

export type ImportLinkKey = keyof PickerTexts['links'];

/** Where an imported module shows up. */
export const importIntegrationLabel = (key: ImportLinkKey, korean: boolean): string => textsIn(korean).links[key];

export const importMethodSteps = (method: keyof PickerTexts['steps'], korean: boolean): readonly string[] =>
  textsIn(korean).steps[method];
