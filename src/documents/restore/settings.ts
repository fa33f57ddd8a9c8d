import { storedValue } from '../../platform';
import { OCR_RESTORE_STRENGTHS, type OcrRestoreStrength } from './restoreState';

// No screen writes these two.
const enabled = storedValue({
  key: 'kv_ocr_auto_restore_enabled',
  read: (text) => text !== '0' && text !== 'false',
  fallback: true,
});
const strength = storedValue<OcrRestoreStrength>({
  key: 'kv_ocr_auto_restore_strength',
  read: (text) => OCR_RESTORE_STRENGTHS.find((known) => known === text),
  fallback: 'normal',
});

export const isOcrAutoRestoreEnabled = (): boolean => enabled.get();
export const ocrAutoRestoreStrength = (): OcrRestoreStrength => strength.get();
