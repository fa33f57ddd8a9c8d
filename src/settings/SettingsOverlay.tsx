import type { OverlayProps } from '../shell';
import { type SettingsCategory, SettingsDialog } from './dialog/SettingsDialog';

const CATEGORIES: readonly SettingsCategory[] = ['display', 'data', 'update'];

/** The settings over the screens. */
export default function SettingsOverlay({ section, onClose }: OverlayProps) {
  const category = CATEGORIES.find((id) => id === section);
  return <SettingsDialog key={section} initialCategory={category} onClose={onClose} />;
}
