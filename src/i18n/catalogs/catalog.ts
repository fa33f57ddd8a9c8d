/*
 * Derives the shape of a translation from what englishCatalog returns, so the English texts are
 * the single source of the keys. The literal wording is first loosened to string, then each
 * namespace is relaxed by the keys that MayLack names for it, and Catalog finally puts the
 * namespaces together. The language files apply Namespace through satisfies, which reports a
 * missing or surplus key in the file where it occurs.
 */
import type { englishCatalog } from './koEn';

/** Keys that a language may lack; their English texts are shown instead. */
interface MayLack {
  /**
   * A property here names a namespace and its value is the union of keys that may be absent. For
   * tabs, Omit removes import from the required keys and Partial adds it back as optional, so it
   * may be given or left out but still has to be a string. Omit accepts any key name, so a
   * misspelled entry raises no error here; the key that was meant simply stays required.
   */
  tabs: 'import';
  header: 'notifications_tooltip';
  study:
    | 'placeholder_passage_example'
    | 'history_delete_one'
    | 'history_restore'
    | 'history_permanent_delete'
    | 'history_delete_confirm'
    | 'history_permanent_delete_confirm'
    | 'history_empty_trash_confirm'
    | 'history_clear_all'
    | 'history_clear_local'
    | 'history_clear_ai'
    | 'history_clear_confirm'
    | 'history_clear_local_confirm'
    | 'history_clear_ai_confirm';
  settings: 'key_authenticate' | 'key_authenticate_tooltip' | 'key_authenticated' | 'key_delete_failed';
  content_tts: 'pause' | 'resume';
  browser_stt:
    | 'tip_mac_mic'
    | 'mac_mic_privacy'
    | 'mac_sound_input'
    | 'mac_spoken_content'
    | 'mac_settings_failed'
    | 'microphone_denied_mac'
    | 'microphone_not_found_mac';
  voice_doc:
    | 'copy_clipboard'
    | 'export_txt'
    | 'copy_done'
    | 'export_done'
    | 'copy_failed'
    | 'export_failed'
    | 'history_empty_trash_confirm';
  /** Not every language tells one from many. */
  research: 'history_result_count_one';
  library: 'items_selected_one';
  app_update: 'open_download_page' | 'host_section_desc';
  passage_ui: 'voice_preview';
  strongs_ui:
    | 'drag_hint'
    | 'resize_hint'
    | 'pin'
    | 'unpin'
    | 'pinned_badge'
    | 'pin_locked_hint'
    | 'toggle_korean'
    | 'toggle_english';
  tts_controls:
    | 'rate_apply_hint'
    | 'rate_ai_unavailable'
    | 'pause_reading'
    | 'resume_reading'
    | 'floating_stop_continuous'
    | 'floating_stop_once'
    | 'continuous_reading_active'
    | 'once_reading_active'
    | 'reading_range_title'
    | 'reading_range_start'
    | 'reading_range_end'
    | 'reading_range_sync_current'
    | 'reading_range_outside'
    | 'reading_scope_aria'
    | 'reading_scope_book'
    | 'reading_scope_bible'
    | 'reading_scope_custom'
    | 'reading_scope_book_title'
    | 'reading_scope_bible_title'
    | 'reading_scope_custom_title'
    | 'reading_scope_book_hint'
    | 'reading_scope_bible_hint'
    | 'reading_mode_aria'
    | 'reading_mode_continuous'
    | 'reading_mode_once'
    | 'reading_mode_continuous_title'
    | 'reading_mode_once_title'
    | 'reading_mode_continuous_hint'
    | 'reading_mode_once_hint'
    | 'tts_target_keep_one';
  tts_voice_install:
    | 'mac_detected'
    | 'mac_install_hint'
    | 'mac_install_cta'
    | 'mac_opening_settings'
    | 'mac_voice_ready'
    | 'mac_no_passage_lang';
  help: 'board_open';
}

/**
 * The string case comes first, so a literal type such as 'Cancel' widens to string and a
 * translation may use its own words. Arrays become readonly arrays of the loosened item, which
 * forgets a tuple's length; catalogs.test.ts compares lengths for that reason. Other objects keep
 * their keys and are loosened one level deeper on each pass.
 */
type InAnyWords<Text> = Text extends string
  ? string
  : Text extends readonly (infer Item)[]
    ? readonly InAnyWords<Item>[]
    : { readonly [Key in keyof Text]: InAnyWords<Text[Key]> };
/**
 * A key added to the English catalog becomes required in the other languages at once, unless it is
 * also listed in MayLack.
 */
type English = InAnyWords<ReturnType<typeof englishCatalog>>;

/** The texts of one namespace in another language: every key of the English ones, and no other. */
export type Namespace<Name extends keyof English> = Name extends keyof MayLack
  ? Omit<English[Name], MayLack[Name]> & Partial<English[Name]>
  : English[Name];

/**
 * Names a namespace that a language may leave out entirely. Catalog excludes it from the required
 * names and adds it again as optional. A language that does supply it must still give all its
 * keys, because app_announcement has no entry in MayLack.
 */
type MayLackWhole = 'app_announcement';

/** A language besides Korean and English. */
export type Catalog = { readonly [Name in Exclude<keyof English, MayLackWhole>]: Namespace<Name> } & {
  readonly [Name in MayLackWhole]?: Namespace<Name>;
};
