/*
 * Gathers many small groups of Japanese interface text, each exported under the name of its
 * namespace. Two exports are bare strings, while the others are objects checked with satisfies
 * against the type for their own name, which keeps the exact shape of each object. Nothing here
 * calls anything or holds changing state; callers pick a key and fill in the slots written in
 * double braces. Groups are independent, so the same word, such as the one for cancel, can occur
 * in several and be changed in one without touching the rest. Some texts quote labels from other
 * groups, and those have to be edited together.
 */
import type { Namespace } from '../catalog';

// The namespaces of fewer than twenty texts.

export const app_title = 'Halvenmoor';

/**
 * The quotation marks and the reference are part of the string, so a caller adds neither. The \n
 * splits the verse into two lines, but it shows as a break only where the display preserves
 * whitespace; ordinary HTML text would fold it into a space. The wording is shorter than the
 * scripture lines in the welcome texts, so one can't be built from the other.
 */
export const bible_verse_quote =
  '「心の中でキリストを主とあがめなさい。また、あなたがたのうちにある望みについて\n説明を求める人には、いつでも弁明のできる用意をしていなさい…[ペテロ第一 3:15]」';

/**
 * Other texts quote these labels word for word: the help steps send the user to 聖書図書館 and 研究, and
 * the welcome texts name 研究 and 音声ドキュメント. Renaming a tab here without editing those leaves
 * instructions that point to a label no longer on screen. The curious tab reads as an exploration
 * of worldviews, while background_jobs and dashboard call the same key's content Q&A.
 */
export const tabs = {
  study: '聖書研究',
  research: '研究',
  encyclopedia: '百科事典',
  original_dict: '原語辞書',
  curious: '世界観の探究',
  voice_doc: '音声ドキュメント',
  modules: '聖書図書館',
} satisfies Namespace<'tabs'>;

/**
 * The text speaks of opening the panel, so it suits only the collapsed state.
 */
export const panel_chrome = {
  click_to_expand: 'クリックするとパネルが開きます',
} satisfies Namespace<'panel_chrome'>;

/**
 * Most entries are complete sentences, but done is the bare word for completion and load_error has
 * no closing full stop, so joining further text to them gives different results.
 * unsupported_browser is about the browser as a whole; the key of the same name in browser_stt
 * speaks only of speech recognition.
 */
export const messages = {
  stored: 'ライブラリに保存しました。',
  save_error: '保存中にエラーが発生しました。',
  data_corrupted: 'データが破損しています。',
  load_error: '読み込みに失敗しました',
  input_passage: '文章を入力してください。',
  input_query: '質問を入力してください。',
  unsupported_browser: 'このブラウザには対応していません。',
  done: '完了',
  print_failed: '印刷の準備中にエラーが発生しました。',
  pdf_export_failed: 'PDF の保存中にエラーが発生しました。',
} satisfies Namespace<'messages'>;

/**
 * The entries ending in tooltip describe what a click does. db_default and drag_guide differ: the
 * first names the default storage place, and the second is an instruction for moving the window by
 * its top bar.
 */
export const header = {
  db_default: '既定の保存場所',
  home_tooltip: 'ホーム · 使用状況ダッシュボード',
  lock_tooltip: '画面をロックする',
  library_tooltip: 'ライブラリを開く',
  settings_tooltip: '設定を開く',
  help_tooltip: 'ヘルプを開く',
  exit_tooltip: 'プログラムを終了する',
  quillmere_youtube_tooltip: 'YouTube チャンネルを開く',
  drag_guide: 'ウィンドウ上部のバーをドラッグすると移動できます',
} satisfies Namespace<'header'>;

/**
 * This is the group of texts for the dictionary screen, while tabs.original_dict is a single
 * string with the tab's label; the shared name doesn't make them interchangeable. The placeholder
 * gives its samples in katakana, which shows the user that a word can be typed by its sound.
 * dict_suffix is just the noun for dictionary, a fragment rather than a full label.
 * ai_pronunciation_key is a message that a Gemini key is needed, not a key itself.
 */
export const original_dict = {
  label: '単語の入力',
  placeholder: '例: ヘセド、アガペー...',
  meaning_literal: '文字どおりの意味',
  etymology: '語源',
  usage: '用法',
  nuance: 'ニュアンス',
  imagery: 'イメージ',
  biblical_examples: '聖書の用例',
  phonetic_title: '発音',
  transliteration_title: '翻字',
  dict_suffix: '辞書',
  search_term_label: '検索語',
  ai_pronunciation_key: 'AI による発音には Gemini API キーが必要です。',
  stop_btn: '停止',
} satisfies Namespace<'original_dict'>;

/**
 * The two questions belong to different moments: select_confirm asks before switching to the AI
 * narration mode, and play_confirm asks before one reading starts. Each has three blocks separated
 * by \n\n, ending in the question, so the display must keep line breaks for the cost notice to
 * stand apart. Both state that tokens are used and that charges go to the user's Google account; a
 * shorter wording has to keep that, since the user consents on the strength of it.
 */
export const ai_narration = {
  select_confirm:
    'AI 朗読（Gemini）を選択すると、本文や原語を読み上げるたびに Google Gemini API のトークンを消費します。\n\n使用量は文章の長さと再生回数によって変わり、料金は登録した API キーの Google アカウントに請求されます。 Halvenmoor が API 料金を代わりに支払うことはありません。\n\nAI 朗読モードに切り替えますか？',
  play_confirm:
    'Gemini AI の朗読を開始しますか?\n\n本文の長さに応じてトークンを消費し、Google アカウントに料金が請求されることがあります。\n\n続行しますか？',
  active_hint: 'AI 朗読が有効です。システム音声は別に利用できます。',
} satisfies Namespace<'ai_narration'>;

/**
 * Unlike the flat groups, items nests one level deeper: each engine has a title, a license and an
 * array of lines. The keys sapi and webspeech are identifiers and stay untranslated. The array
 * order is the reading order, from what the engine is to whose terms apply, so a new line belongs
 * where it fits that sequence. The license values name who sets the terms, not a licence by title.
 */
export const tts_attribution = {
  section_title: 'Passage TTS · 音声クレジットとライセンス',
  section_hint: '以下のライセンス表記は、音声エンジンの提供者が公表している条件に従っています。',
  noncommercial_notice:
    'Halvenmoor は、非営利の利用のために無料で配布されています。寄付は任意で、機能とは関係がありません。',
  source_link: '公式ソース',
  items: {
    sapi: {
      title: 'Windows SAPI（システム TTS）',
      license: 'Windows / マイクロソフト',
      lines: [
        'Windows に内蔵された音声機能で、別途インストールする必要はありません。',
        'Natural や Neural の音声は、Windows の設定で追加します。',
        '音声のライセンスは、Microsoft と音声提供者の条件に従います。',
      ],
    },
    webspeech: {
      title: 'Web Speech API（ブラウザ/OS の TTS）',
      license: 'プラットフォーム / ベンダー',
      lines: [
        'Chrome や Edge などのブラウザが、OS またはブラウザの音声を使います。',
        'クラウド音声にはインターネット接続が必要な場合があります。',
        '音質、ライセンス、条件は、OS とブラウザの提供者によって異なります。',
      ],
    },
  },
} satisfies Namespace<'tts_attribution'>;

/**
 * ai_key_required is wider than its name: the text says AI narration is unavailable and suggests
 * checking the connection and account permissions or using the system voice, without mentioning a
 * key. It therefore also fits failures where a key is present. play reads the content, while
 * play_selection refers to the marked part only.
 */
export const content_tts = {
  play: '声に出して読む',
  play_selection: '選択部分を読む',
  stop: '読み上げを停止',
  engine_group: '朗読エンジン',
  tts_hint: '聖書朗読と同じ TTS エンジン',
  ai_key_required: 'AI 朗読を利用できません。接続とアカウントの権限を確認するか、システム音声をお使いください。',
} satisfies Namespace<'content_tts'>;

/**
 * The letter v is already in window_title, so the version must be passed without it; passing v2.1
 * would show the letter twice.
 */
export const browser_shell = {
  titlebar_label: 'Halvenmoorウェブアプリ',
  window_title: 'Halvenmoorv{{version}}',
  web_badge: 'ウェブ',
} satisfies Namespace<'browser_shell'>;

/**
 * The hint separates the licences stated by the data providers from Halvenmoor's own terms of use.
 * That distinction is the point of the sentence, so a rewording has to keep it. The link label is
 * the same as in tts_attribution but is stored separately.
 */
export const third_party_attribution = {
  section_title: 'データソースとサードパーティライセンス',
  section_hint:
    '以下のライセンス表記は、聖書本文、原語データ、辞書の提供者が示しているもので、Halvenmoor の利用条件とは別のものです。',
  source_link: '公式ソース',
} satisfies Namespace<'third_party_attribution'>;

/**
 * header puts the number first, so count 3 gives 3 バックグラウンド ジョブ, and the same wording serves one
 * job or many because Japanese nouns need no plural form. The kind group holds names for types of
 * work, while image generation and narration have their labels one level up, so a lookup under
 * kind doesn't find those. stop_tooltip explains the effect, and stop_aria is its shorter form for
 * assistive technology. footer_hint promises that jobs survive a change of menu and that stopping
 * cuts the server connection at once; it must change if that behaviour does.
 */
export const background_jobs = {
  header: '{{count}} バックグラウンド ジョブ',
  expand: '展開',
  collapse: '折りたたむ',
  cancel_all_tooltip: 'すべてのサーバー要求をただちに停止します',
  cancel_all: 'すべて停止',
  stop_tooltip: 'このジョブを停止 (サーバー要求をただちに取り消します)',
  stop_aria: 'このジョブを停止',
  footer_hint: 'メニューを切り替えてもジョブは続きます。停止すると、サーバーとの通信がただちに切れます。',
  scene_image: '場面画像の生成',
  ai_tts: 'AI 朗読',
  ai_tts_background: 'バックグラウンドの AI 朗読',
  kind: {
    encyclopedia: '百科事典',
    dictionary: '原語辞書',
    curious: 'Q&A',
    exploration: 'AI 探究',
    deep_analysis: '詳細分析',
    book_analysis: '書の分析',
    passage_view: '聖書箇所の表示',
  },
} satisfies Namespace<'background_jobs'>;

/**
 * searching_aria carries in words what a sighted user would gather from a visual sign of the
 * search still running.
 */
export const toasts = {
  view_result: '結果を見る',
  searching_aria: 'バックグラウンドで検索中',
} satisfies Namespace<'toasts'>;

/**
 * Two kinds of text live here. The entries starting with prompt are written as instructions for an
 * image generator, so editing them changes the pictures and not just the wording on screen; the
 * others are labels and messages. The dictionary and encyclopedia prompts each have an intro, a
 * detail, a description and a style part. For example, word ἀγάπη with translit agapē gives 主要な原語:
 * ἀγάπη (agapē). Both style parts exclude excessive text, watermarks and logos, and dropping that
 * clause lifts the restriction.
 */
export const imagery = {
  generate: '場面画像を生成',
  cancel: 'キャンセル',
  zoom: '拡大',
  save_external: '画像を保存',
  background_progress: '画像の生成はバックグラウンドで続きます。その間にメニューを切り替えてもかまいません。',
  preview_title: '{{term}} · 画像プレビュー',
  maximize: '最大化',
  restore: '元のサイズに戻す',
  dblclick_hint: 'ダブルクリックで最大化/元に戻す',
  cancelled: '画像の生成を取り消しました。',
  error: '画像の生成中にエラーが発生しました。',
  prompt_dict_intro: '原語辞書の項目「{{term}}」のイメージの説明から、場面の画像を生成してください。',
  prompt_dict_word: '主要な原語: {{word}} ({{translit}})',
  prompt_dict_desc: '説明: {{description}}',
  prompt_dict_style: 'スタイル: 写実的で落ち着いた聖書時代の場面。過度な文字、透かし、ロゴは入れない',
  prompt_enc_intro: '百科事典の項目「{{term}}」の象徴と意味の説明から、場面の画像を生成してください。',
  prompt_enc_category: 'カテゴリ: {{category}}',
  prompt_enc_desc: '説明: {{description}}',
  prompt_enc_style: 'スタイル: 写実的で落ち着いた聖書時代の雰囲気。過度な文字、透かし、ロゴは入れない',
} satisfies Namespace<'imagery'>;

/**
 * not_installed and not_applicable are different reasons for a translation being unusable: the
 * first can be cured by installing it, the second means the translation doesn't contain the
 * current book. title_short is the same heading for narrow places. remove_selected takes the
 * translation's title, so KJV gives KJV を削除します. The subtitle mentions a two-column layout and
 * depends on the screen keeping it.
 */
export const passage_translation = {
  title: '聖書翻訳',
  subtitle: '比較する翻訳を選択します (2 列レイアウト)',
  not_installed: '未インストール',
  not_applicable: 'この書は含まれません',
  group_original: '原語',
  group_korean: '韓国語聖書',
  group_english: '英語の聖書',
  group_other: 'その他',
  collapse: '一覧を折りたたむ',
  expand: '一覧を展開',
  title_short: '翻訳',
  selected_label: '選択中の翻訳',
  remove_selected: '{{title}} を削除します',
} satisfies Namespace<'passage_translation'>;

/**
 * The dots are part of the processing text, so a caller that adds its own would show them twice.
 */
export const progress = {
  processing: '処理...',
  cancel: 'キャンセル',
} satisfies Namespace<'progress'>;

/**
 * full_reset_prompt tells the user to type the word held in full_reset_word. The two must stay
 * identical: translating one alone would ask for a word that differs from the stored one. The
 * resets also differ in what they promise: the safe one clears settings and temporary data but
 * keeps API keys and saved DB files, while the full one deletes everything for good.
 * dom_conflict_hint covers the case where the browser's page translation alters the page while the
 * program is reading, scrolling or moving windows.
 */
export const error_boundary = {
  safe_reset: '安全なリセット',
  full_reset: '完全なリセット',
  title: '保護モードがアクティブです',
  description: '予期しないエラーにより画面表示が停止しました。データを保護するため、実行を一時停止しています。',
  restart: 'プログラムを再起動（推奨）',
  safe_reset_confirm:
    'セーフモード: 保存した設定と一時データをリセットして、再読み込みしますか?\n(API キーと保存した DB ファイルは残ります。)',
  full_reset_prompt: '警告: これにより、すべてのデータが完全に削除されます。\n続行するには「RESET」と入力します。',
  full_reset_word: 'RESET',
  dom_conflict_hint:
    'ブラウザのページ翻訳を使ったまま、読み上げ、スクロール、ウィンドウの移動をすると、表示が崩れることがあります。プログラムを再起動し、音声の再生中は、聖書本文ではなく解説だけを翻訳してください。',
} satisfies Namespace<'error_boundary'>;

/**
 * date labels the period in which a book was written, not the date of the analysis. save and saved
 * are the two states of one action, before and after. save_title takes the book's name, so ルカ
 * gives 本の分析: ルカ. retry is worded as a fresh analysis that updates the result, not as a second try
 * after an error.
 */
export const book_analysis_ui = {
  word: 'Word',
  overview: '概要',
  author: '著者',
  date: '執筆年代',
  background: '背景',
  characteristics: '主な特徴',
  people: '人物',
  places: '地名',
  events: '出来事',
  save_title: '本の分析: {{book}}',
  font_smaller: '文字を小さくする',
  font_larger: '文字を大きくする',
  retry: '再分析（更新）',
  save: '保存',
  saved: '保存済み',
  close: '閉じる',
  theology: '神学的な主題',
} satisfies Namespace<'book_analysis_ui'>;

/**
 * Three texts cover a screen without figures, and they aren't interchangeable: loading means the
 * data is still on its way, empty means no use has been recorded, and empty_curious means only the
 * list of questions has no entries. interest_score is displayed as a degree of use, whatever its
 * key suggests.
 */
export const dashboard = {
  title: '使用状況ダッシュボード',
  desc: '聖書研究と研究をどれだけ使ったか、最近何をしたかを表示します。',
  total_actions: '総実行回数',
  total_saved: 'DB への保存',
  recent_activity: '最近の活動',
  open_guide: '機能ガイドを見る',
  interest_score: '活用度',
  recent_curious: '最近の Q&A の質問',
  empty_curious: 'Q&A の質問の記録はまだありません。',
  loading: '使用状況を読み込み中…',
  empty: '使用の記録はまだありません。いずれかのタブで検索を始めると記録されます。',
} satisfies Namespace<'dashboard'>;

/**
 * The quick start is one list of five steps split over two strings: body1 holds steps 1 to 4 and
 * body2 begins at 5, so they must be shown in that order and renumbered together. The double
 * asterisks in body1 are emphasis marks and appear literally unless the display converts them. The
 * steps quote upgrade_highlights_title and tab_manual exactly, so those labels and the steps have
 * to change as a set.
 */
export const help = {
  guide_title: 'Halvenmoor ガイド',
  guide_subtitle: '聖書研究 · ライブラリ · AI エンジン — 完全操作マニュアル',
  tab_features: '主な機能',
  tab_manual: '操作マニュアル',
  tab_apikey: 'API キー',
  tab_donation: '支援',
  tab_apikey_engines: 'API キー · エンジン',
  upgrade_highlights_title: '最新アップグレードの要点',
  quick_start_title: '💡 クイックスタート',
  quick_start_body1:
    '1) 「最新アップグレードの要点」を読む → 2) 聖書図書館で聖書をインストールまたは**インポート**する → 3) 「研究」でローカル DB を確認する → 4) ドラッグ選択の読み上げを試す',
  quick_start_body2:
    '5) 「操作マニュアル」→「通知」と「ユーザーインポート」を読む。ローカル検索、インポート、聖書の閲覧、選択部分の読み上げ、ライブラリは、キーなしで利用できます。',
  manual_how_title: 'このマニュアルの使い方',
  manual_how_body:
    '項目をクリックすると開きます。初めての方は、「プログラムの特徴」→「画面構成」→「通知」→ 使いたいタブの順に読むと、すぐに始められます。',
  expand: '展開',
  collapse: '折りたたむ',
  close: '閉じる',
} satisfies Namespace<'help'>;

export const help_guide = {} satisfies Namespace<'help_guide'>;

/**
 * General wording without a subject, unlike dashboard.loading, which says that usage data is being
 * read.
 */
export const bootstrap = {
  loading: '読み込み中…',
} satisfies Namespace<'bootstrap'>;
