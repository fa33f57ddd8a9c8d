/*
 * Holds the Chinese wording of the small namespaces, with the same exports and keys as the
 * Portuguese short.ts, so either can fill the same places in the interface. Sentence structure may
 * differ between the two, but slot names such as {{term}} may not, because the values are supplied
 * under those names. Punctuation is mostly full-width, and slots often touch the neighbouring
 * characters, since Chinese puts no spaces between words.
 */
import type { Namespace } from '../catalog';

// The namespaces of fewer than twenty texts.

export const app_title = 'Halvenmoor';

/**
 * The line break follows a comma, and no space has to replace it if the text is joined into one
 * line. The curly quotes and the bracketed reference belong to the string.
 */
export const bible_verse_quote =
  '“你们心里要尊主基督为圣，常作准备，好回答各人，\n就是问你们心中盼望缘由的人，要存温柔、敬畏的心...... [彼得前书 3:15]”';

export const tabs = {
  study: '圣经研究',
  research: '研究',
  encyclopedia: '百科全书',
  original_dict: '原文词典',
  curious: '世界观探索者',
  voice_doc: '语音文件',
  modules: '经文图书馆',
} satisfies Namespace<'tabs'>;

export const panel_chrome = {
  click_to_expand: '点击展开面板',
} satisfies Namespace<'panel_chrome'>;

/**
 * These are the brief forms. errors.ts has its own print_failed and pdf_export_failed under the
 * same keys, with advice such as checking the disk space, so the namespace decides which version
 * the user reads.
 */
export const messages = {
  stored: '已保存到库。',
  save_error: '保存时出错。',
  data_corrupted: '数据已损坏。',
  load_error: '加载失败',
  input_passage: '请输入经文。',
  input_query: '请输入查询内容。',
  unsupported_browser: '不支持此浏览器。',
  done: '完成',
  print_failed: '准备打印时出错。',
  pdf_export_failed: '保存 PDF 时出错。',
} satisfies Namespace<'messages'>;

/**
 * db_default, "默认存储", is also the name that errors.db_load_failed tells the user to switch to, so
 * a new wording must be made in both.
 */
export const header = {
  db_default: '默认存储',
  home_tooltip: '首页 · 使用仪表板',
  lock_tooltip: '锁定屏幕',
  library_tooltip: '打开图书馆',
  settings_tooltip: '打开设置',
  help_tooltip: '打开帮助',
  exit_tooltip: '退出程序',
  quillmere_youtube_tooltip: '打开我们的 YouTube 频道',
  drag_guide: '拖动窗口顶部栏即可移动窗口',
} satisfies Namespace<'header'>;

export const original_dict = {
  label: '输入词语',
  placeholder: '例如，Hesed、Agape...',
  meaning_literal: '字面意义',
  etymology: '词源',
  usage: '用法',
  nuance: '细微差别',
  imagery: '意象',
  biblical_examples: '圣经实例',
  phonetic_title: '读音',
  transliteration_title: '音译',
  dict_suffix: '词典',
  search_term_label: '搜索词',
  ai_pronunciation_key: 'AI 发音需要 Gemini API 密钥。',
  stop_btn: '停止',
} satisfies Namespace<'original_dict'>;

/**
 * Choosing the mode and starting playback are confirmed separately, and both texts repeat that
 * tokens are used and may be charged to the user's Google account, so neither relies on the other
 * having been read.
 */
export const ai_narration = {
  select_confirm:
    '选择 AI 旁白（Gemini）后，每次朗读经文或原文单词时都会消耗 Google Gemini API 令牌。\n\n用量取决于文本长度和播放次数。费用将计入您所注册 API 密钥的 Google 账号。Halvenmoor不会为您支付 API 费用。\n\n切换到AI旁白模式？',
  play_confirm: '开始 Gemini AI 旁白？\n\n令牌按经文长度消耗，费用可能计入您的 Google 账号。\n\n继续？',
  active_hint: 'AI 朗读正在运行。系统语音朗读可单独使用。',
} satisfies Namespace<'ai_narration'>;

export const tts_attribution = {
  section_title: '经文 TTS · 语音致谢与许可证',
  section_hint: '以下许可证标签依照系统语音引擎提供商公布的条款。',
  noncommercial_notice: '',
  source_link: '官方来源',
  items: {
    sapi: {
      title: 'Windows SAPI（系统 TTS）',
      license: '视窗/微软',
      lines: [
        'Windows 内置的语音接口无需单独安装。',
        '可在 Windows 设置中添加 Natural 和 Neural 语音。',
        '语音许可证遵循微软和语音提供商的条款。',
      ],
    },
    webspeech: {
      title: 'Web Speech API（浏览器/操作系统 TTS）',
      license: '平台/供应商',
      lines: [
        'Chrome、Edge 和其他浏览器使用操作系统或浏览器的语音。',
        '云端语音可能需要联网。',
        '质量、许可证和条款取决于操作系统和浏览器供应商。',
      ],
    },
  },
} satisfies Namespace<'tts_attribution'>;

export const content_tts = {
  play: '大声朗读',
  play_selection: '朗读所选内容',
  stop: '停止朗读',
  engine_group: '朗读引擎',
  tts_hint: '与经文阅读相同的 TTS 引擎',
  ai_key_required: 'AI 朗读不可用。请检查网络连接和账号权限，或使用系统语音。',
} satisfies Namespace<'content_tts'>;

export const browser_shell = {
  titlebar_label: 'Halvenmoor网络应用程序',
  window_title: 'Halvenmoor v{{version}}',
  web_badge: '网络版',
} satisfies Namespace<'browser_shell'>;

export const third_party_attribution = {
  section_title: '数据来源与第三方许可证',
  section_hint: '以下许可证标签依照圣经文本、原文数据和词典提供方的说明。',
  source_link: '官方来源',
} satisfies Namespace<'third_party_attribution'>;

/**
 * Chinese has no plural form to choose, so the count simply goes in front: 3 gives "3 后台作业". The
 * labels in kind should name the same features as tabs where both have one, as "百科全书" and "原文词典"
 * do.
 */
export const background_jobs = {
  header: '{{count}} 后台作业',
  expand: '展开',
  collapse: '收起',
  cancel_all_tooltip: '立即停止所有服务器请求',
  cancel_all: '全部停止',
  stop_tooltip: '停止此作业（立即取消服务器请求）',
  stop_aria: '停止此作业',
  footer_hint: '切换菜单时作业会继续。停止会立即切断与服务器的通信。',
  scene_image: '场景图像生成',
  ai_tts: 'AI 旁白',
  ai_tts_background: '后台 AI 旁白',
  kind: {
    encyclopedia: '百科全书',
    dictionary: '原文词典',
    curious: '问答',
    exploration: 'AI 探索',
    deep_analysis: '深度分析',
    book_analysis: '书卷分析',
    passage_view: '经文阅读',
  },
} satisfies Namespace<'background_jobs'>;

export const toasts = {
  view_result: '查看结果',
  searching_aria: '正在后台搜索',
} satisfies Namespace<'toasts'>;

/**
 * "{{term}}" sits inside full-width quotes that belong to the prompt, so the term must be passed
 * without quotes of its own. prompt_dict_word has no space before its bracket: ἀγάπη and agape
 * give "关键词原词：ἀγάπη(agape)".
 */
export const imagery = {
  generate: '生成场景图像',
  cancel: '取消',
  zoom: '放大',
  save_external: '保存图像',
  background_progress: '图像会在后台继续生成。生成期间您可以切换菜单。',
  preview_title: '{{term}} · 图像预览',
  maximize: '最大化',
  restore: '恢复大小',
  dblclick_hint: '双击可最大化/恢复',
  cancelled: '图像生成已取消。',
  error: '生成图像时出错。',
  prompt_dict_intro: '根据原文词典条目“{{term}}”的意象描述生成场景图像。',
  prompt_dict_word: '关键词原词：{{word}}({{translit}})',
  prompt_dict_desc: '描述：{{description}}',
  prompt_dict_style: '风格：写实、宁静的圣经时代场景，没有过多文字、水印或徽标',
  prompt_enc_intro: '根据百科全书条目“{{term}}”的象征/意义描述生成场景图像。',
  prompt_enc_category: '类别：{{category}}',
  prompt_enc_desc: '描述：{{description}}',
  prompt_enc_style: '风格：写实、宁静的圣经时代氛围，没有过多文字、水印或徽标',
} satisfies Namespace<'imagery'>;

/**
 * remove_selected joins the verb straight to the name, so the title 和合本 gives "删除和合本", where the
 * Portuguese text needs a space before the slot.
 */
export const passage_translation = {
  title: '圣经翻译',
  subtitle: '选择要对照的译本（两栏布局）',
  not_installed: '未安装',
  not_applicable: '此书卷中没有',
  group_original: '原文',
  group_korean: '韩文圣经',
  group_english: '英文圣经',
  group_other: '其他',
  collapse: '收起列表',
  expand: '展开列表',
  title_short: '译本',
  selected_label: '已选译本',
  remove_selected: '删除{{title}}',
} satisfies Namespace<'passage_translation'>;

export const progress = {
  processing: '正在处理...',
  cancel: '取消',
} satisfies Namespace<'progress'>;

/**
 * The word to type here is RESET in Latin capitals, whereas the Portuguese catalog asks for
 * REINICIAR. Typed input therefore has to be compared with full_reset_word of the language in use;
 * a fixed word in the code would reject what one of the prompts asks for.
 */
export const error_boundary = {
  safe_reset: '安全重置',
  full_reset: '完全重置',
  title: '保护模式激活',
  description: '意外错误导致显示中断。为保护您的数据，已暂停运行。',
  restart: '重新启动程序（推荐）',
  safe_reset_confirm: '安全模式：重置保存的设置和临时数据，然后刷新？\n（保留 API 密钥和保存的数据库文件。）',
  full_reset_prompt: '警告：这将永久删除所有数据。\n键入 RESET 以继续。',
  full_reset_word: 'RESET',
  dom_conflict_hint:
    '浏览器的网页翻译与朗读、滚动或移动窗口同时进行时，可能会破坏显示。请重新启动程序，并且在播放音频时只翻译注释，不要翻译经文文本。',
} satisfies Namespace<'error_boundary'>;

export const book_analysis_ui = {
  word: 'Word',
  overview: '概述',
  author: '作者',
  date: '写作时间',
  background: '背景',
  characteristics: '主要特点',
  people: '人物',
  places: '地点',
  events: '事件',
  save_title: '书籍分析：{{book}}',
  font_smaller: '减小字号',
  font_larger: '增大字号',
  retry: '重新分析（刷新）',
  save: '保存',
  saved: '已保存',
  close: '关闭',
  theology: '神学主题',
} satisfies Namespace<'book_analysis_ui'>;

/**
 * empty speaks of the whole page and tells the user how to begin, by searching in some tab, while
 * empty_curious covers just the list of recent questions.
 */
export const dashboard = {
  title: '使用情况仪表板',
  desc: '查看您使用圣经研究和研究功能的情况，以及最近的操作。',
  total_actions: '总运行次数',
  total_saved: '已存入数据库',
  recent_activity: '最近活动',
  open_guide: '查看功能指南',
  interest_score: '参与度',
  recent_curious: '最近的问答问题',
  empty_curious: '尚未记录任何问答问题。',
  loading: '正在加载使用统计信息...',
  empty: '尚未记录任何使用情况。在任意选项卡中开始搜索，即可开始统计。',
} satisfies Namespace<'dashboard'>;

/**
 * The quick start quotes other labels word for word: "最新升级亮点" is upgrade_highlights_title and
 * "经文图书馆" is tabs.modules. Renaming either one leaves the steps pointing to a name the user cannot
 * find. The numbering runs on from the first body to the second.
 */
export const help = {
  guide_title: 'Halvenmoor指南',
  guide_subtitle: '圣经研究 · 图书馆 · AI 引擎 — 完整操作手册',
  tab_features: '主要功能',
  tab_manual: '操作手册',
  tab_apikey: 'API 密钥',
  tab_donation: '支持',
  tab_apikey_engines: 'API 密钥 · 引擎',
  upgrade_highlights_title: '最新升级亮点',
  quick_start_title: '💡 快速开始',
  quick_start_body1:
    '1) 阅读最新升级亮点 → 2) 在经文图书馆中安装或**导入**圣经 → 3) 在研究中查看本地数据库 → 4) 试用拖选朗读（TTS）',
  quick_start_body2:
    '5) 请参阅手册 → 通知和用户导入部分。本地搜索、导入、经文阅读、所选内容朗读和图书馆无需密钥即可使用。',
  manual_how_title: '如何使用本手册',
  manual_how_body: '点击任意部分即可展开。新用户：程序亮点 → 布局 → 通知 → 您要使用的选项卡，即可快速上手。',
  expand: '展开',
  collapse: '收起',
  close: '关闭',
} satisfies Namespace<'help'>;

/**
 * Present with no texts, as in the Portuguese file, which keeps the set of exports the same in
 * both languages.
 */
export const help_guide = {} satisfies Namespace<'help_guide'>;

export const bootstrap = {
  loading: '加载中…',
} satisfies Namespace<'bootstrap'>;
