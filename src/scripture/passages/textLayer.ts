import { slot } from '../../platform';
import type { SpacingPatch } from './verseEdits';

/** What a text is loaded for; the user's settings say per Bible where edits apply. */
export type TextPurpose = 'reader' | 'sermon' | 'ppt' | 'tts';

export interface VersionEditSettings {
  enabled: boolean;
  useIn: Readonly<Partial<Record<TextPurpose, boolean>>>;
  /** Outputs say that the spacing was corrected. */
  markInOutput: boolean;
  /** Outputs say that the text was edited; on unless it is false. */
  markUserModified?: boolean;
}

/** The user's edits of one Bible, by `verseKey`. */
export interface VersionOverrides {
  settings?: VersionEditSettings | null;
  verses: ReadonlyMap<string, { patch: SpacingPatch }>;
  texts?: ReadonlyMap<string, { text: string; baseFingerprint: string }>;
}

export interface TextLayerSources {
  /** With `chapter` those of this chapter are enough. */
  loadOverrides(versionCode: string, chapter?: { book: string; chapter: number }): Promise<VersionOverrides>;
  /** The user's correction rules, applied to one text of a Bible that has these names. */
  applyTextCorrections(text: string, scopes: readonly string[]): string;
  /** False when that would change nothing. */
  hasCorrectionReplaceRules?(scopes: readonly string[]): boolean;
}

/** Filled by whoever keeps the user's edits, and called when the first text is layered. */
export const textLayer = slot<() => Promise<TextLayerSources>>('text layer');
