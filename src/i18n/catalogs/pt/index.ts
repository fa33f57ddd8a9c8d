/*
 * Gathers the Portuguese texts into a single default object that is checked against Catalog. Apart
 * from short, which supplies many small namespaces, each module supplies one. The imports and the
 * export * lines name the same modules because they serve different ends: an import gives a local
 * binding for the object below, while export * passes names on to importers and binds nothing
 * here. A new namespace therefore needs its import, its re-export and its entry in the object.
 */
import type { Catalog } from '../catalog';
import { api_responsibility } from './api_responsibility';
import { app_update } from './app_update';
import { browser_host } from './browser_host';
import { browser_stt } from './browser_stt';
import { buttons } from './buttons';
import { curious } from './curious';
import { errors } from './errors';
import { guide } from './guide';
import { library } from './library';
import { passage_ui } from './passage_ui';
import { reference_library } from './reference_library';
import { research } from './research';
import { settings } from './settings';
import {
  ai_narration,
  app_title,
  background_jobs,
  bible_verse_quote,
  book_analysis_ui,
  bootstrap,
  browser_shell,
  content_tts,
  dashboard,
  error_boundary,
  header,
  help,
  help_guide,
  imagery,
  messages,
  original_dict,
  panel_chrome,
  passage_translation,
  progress,
  tabs,
  third_party_attribution,
  toasts,
  tts_attribution,
} from './short';
import { strongs_ui } from './strongs_ui';
import { study } from './study';
import { tts_controls } from './tts_controls';
import { tts_voice_install } from './tts_voice_install';
import { ux } from './ux';
import { voice_doc } from './voice_doc';
import { welcome } from './welcome';

export * from './api_responsibility';
export * from './app_update';
export * from './browser_host';
export * from './browser_stt';
export * from './buttons';
export * from './curious';
export * from './errors';
export * from './guide';
export * from './library';
export * from './passage_ui';
export * from './reference_library';
export * from './research';
export * from './settings';
export * from './short';
export * from './strongs_ui';
export * from './study';
export * from './tts_controls';
export * from './tts_voice_install';
export * from './ux';
export * from './voice_doc';
export * from './welcome';

/**
 * Shorthand properties turn each export name into the namespace key, so renaming an export in its
 * module also renames the key under which its texts are found. satisfies compares the object with
 * Catalog at compile time and reports a mismatch, yet keeps the narrower inferred type and has no
 * effect at run time.
 */
export default {
  app_title,
  bible_verse_quote,
  tabs,
  research,
  panel_chrome,
  buttons,
  messages,
  header,
  study,
  original_dict,
  curious,
  settings,
  api_responsibility,
  ai_narration,
  tts_attribution,
  content_tts,
  browser_stt,
  browser_host,
  browser_shell,
  voice_doc,
  third_party_attribution,
  app_update,
  library,
  reference_library,
  background_jobs,
  toasts,
  imagery,
  passage_ui,
  passage_translation,
  strongs_ui,
  tts_controls,
  tts_voice_install,
  progress,
  error_boundary,
  book_analysis_ui,
  dashboard,
  guide,
  welcome,
  help,
  errors,
  ux,
  help_guide,
  bootstrap,
} satisfies Catalog;
