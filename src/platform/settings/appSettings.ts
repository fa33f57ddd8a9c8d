import { normalizeModelId } from '../aiWork/modelNames';
import { announce } from '../events';
import { DEFAULT_LOGIC_ENGINE, DEFAULT_VISUAL_ENGINE } from '../runtime/buildSwitches';
import { isPlainObject } from '../values';
import { jsonReader, type StoredValue, storedValue } from './storedValue';

/** The user's settings as stored; whoever reads a field checks it. */
export type StoredAppSettings = Readonly<Record<string, unknown>>;

const settings = storedValue<StoredAppSettings | null>({
  key: 'halvenmoor.app_settings.v1',
  read: jsonReader((value) => (isPlainObject(value) ? value : undefined)),
  write: JSON.stringify,
  fallback: null,
});

export const readAppSettings = (): StoredAppSettings | null => settings.get();

/** Changes these fields and keeps the others. */
export const saveAppSettings = (patch: StoredAppSettings): boolean => settings.set({ ...settings.get(), ...patch });

const storedText = (key: string) => storedValue({ key, read: (text) => text.trim(), fallback: '' });

interface ModelChoice {
  /** The choice made on this device; it wins over the settings, which a backend may have written. */
  stored: StoredValue<string>;
  field: 'logicEngine' | 'visualEngine';
  standard: string;
}

const textChoice: ModelChoice = {
  stored: storedText('olvex_gemini_text_model'),
  field: 'logicEngine',
  standard: DEFAULT_LOGIC_ENGINE,
};
const imageChoice: ModelChoice = {
  stored: storedText('olvex_gemini_image_model'),
  field: 'visualEngine',
  standard: DEFAULT_VISUAL_ENGINE,
};

const currentModel = ({ stored, field, standard }: ModelChoice): string =>
  stored.get() || normalizeModelId(readAppSettings()?.[field]) || standard;

function chooseModel({ stored, field }: ModelChoice, id: string): void {
  const model = normalizeModelId(id);
  if (!model) {
    stored.remove();
    return;
  }
  stored.set(model);
  saveAppSettings({ [field]: model });
  announce('halvenmoor-engine-changed', {
    logicEngine: textChoice.stored.get(),
    visualEngine: imageChoice.stored.get(),
  });
}

export const getTextModel = (): string => currentModel(textChoice);
export const getImageModel = (): string => currentModel(imageChoice);
/** An empty id forgets the choice of this device; the settings then decide. */
export const setTextModel = (id: string): void => chooseModel(textChoice, id);
/** @public */
export const setImageModel = (id: string): void => chooseModel(imageChoice, id);

const dbFilename = storedText('olvex_current_db_filename');
/** Keeps the label of the databases in use. */
export const setDbFilename = (label: string): void => void dbFilename.set(label);
