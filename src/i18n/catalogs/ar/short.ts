/*
 * Holds the Arabic wording of many small namespaces, one export for each, where the export's name
 * is the key under which the catalog finds it. The object exports are checked by satisfies against
 * the English shape, so an unknown key, or a missing one that MayLack does not list, stops the
 * build. The plain strings app_title and bible_verse_quote carry no such check at their
 * declaration. Placeholders such as {{count}} must match those of the English text at the same
 * path, which catalogs.test.ts verifies.
 */
import type { Namespace } from '../catalog';

// The namespaces of fewer than twenty texts.

export const app_title = 'Halvenmoor';

/**
 * The double quotation marks, the line break and the verse reference are part of the text itself,
 * so code that shows it does not need to add them.
 */
export const bible_verse_quote =
  '"بل قدّسوا الرب الإله في قلوبكم، مستعدين دائمًا لمجاوبة كل\nمن يسألكم عن سبب الرجاء الذي فيكم، بوداعة وخوف... (1 بط 3: 15)"';

/**
 * The import key is left out, which MayLack allows for tabs, so that label appears in English. The
 * other tab names are required.
 */
export const tabs = {
  study: 'دراسة الكتاب المقدس',
  research: 'بحث',
  encyclopedia: 'موسوعة',
  original_dict: 'القاموس الأصلي',
  curious: 'مستكشف النظرة العالمية',
  voice_doc: 'وثيقة صوتية',
  modules: 'مكتبة الكتاب المقدس',
} satisfies Namespace<'tabs'>;

export const panel_chrome = {
  click_to_expand: 'انقر لتوسيع اللوحة',
} satisfies Namespace<'panel_chrome'>;

/**
 * This namespace has no entry in MayLack, so Namespace<'messages'> is the plain English shape and
 * removing one of these keys is a compile error.
 */
export const messages = {
  stored: 'تم الحفظ في المكتبة.',
  save_error: 'حدث خطأ أثناء الحفظ.',
  data_corrupted: 'البيانات تالفة.',
  load_error: 'فشل التحميل',
  input_passage: 'الرجاء إدخال مقطع.',
  input_query: 'الرجاء إدخال استعلام.',
  unsupported_browser: 'المتصفح غير مدعوم.',
  done: 'تم',
  print_failed: 'حدث خطأ أثناء التحضير للطباعة.',
  pdf_export_failed: 'حدث خطأ أثناء حفظ ملف PDF.',
} satisfies Namespace<'messages'>;

/**
 * notifications_tooltip is the one key that header may lack, and it is left out here, so its
 * English text is shown.
 */
export const header = {
  db_default: 'التخزين الافتراضي',
  home_tooltip: 'الصفحة الرئيسية · لوحة تحكم الاستخدام',
  lock_tooltip: 'قفل الشاشة',
  library_tooltip: 'افتح المكتبة',
  settings_tooltip: 'افتح الإعدادات',
  help_tooltip: 'افتح المساعدة',
  exit_tooltip: 'الخروج من البرنامج',
  quillmere_youtube_tooltip: 'افتح قناتنا على YouTube',
  drag_guide: 'اسحب الشريط العلوي للنافذة لتحريكه',
} satisfies Namespace<'header'>;

export const original_dict = {
  label: 'إدخال الكلمة',
  placeholder: 'على سبيل المثال، هسيد، أغابي...',
  meaning_literal: 'المعنى الحرفي',
  etymology: 'أصل الكلمة',
  usage: 'الاستعمال',
  nuance: 'الفروق الدقيقة',
  imagery: 'الصورة البلاغية',
  biblical_examples: 'أمثلة من الكتاب المقدس',
  phonetic_title: 'اللفظ',
  transliteration_title: 'الكتابة بالحروف اللاتينية',
  dict_suffix: 'قاموس',
  search_term_label: 'مصطلح البحث',
  ai_pronunciation_key: 'يتطلب نطق الذكاء الاصطناعي مفتاح Gemini API.',
  stop_btn: 'إيقاف',
} satisfies Namespace<'original_dict'>;

/**
 * The \n\n pairs split each confirmation into paragraphs, and both texts close with a question
 * that the user's answer refers to. The placeholder test does not look at line breaks, so a lost
 * \n\n would go unnoticed there. Both texts also warn that charges may go to the user's Google
 * account; keep that warning when rewording.
 */
export const ai_narration = {
  select_confirm:
    'يستخدم اختيار السرد بالذكاء الاصطناعي (Gemini) رموز Google Gemini API في كل مرة تُقرأ فيها المقاطع أو كلمات اللغات الأصلية.\n\nيعتمد الاستخدام على طول النص وعدد مرات التشغيل. تُحمَّل الرسوم على حساب Google الخاص بمفتاح API المسجّل. لا يدفع موقع Halvenmoor أي رسوم API عنك.\n\nهل تريد التبديل إلى وضع السرد بالذكاء الاصطناعي؟',
  play_confirm:
    'هل تريد بدء السرد بالذكاء الاصطناعي من Gemini؟\n\nتُستخدم الرموز حسب طول المقطع، وقد تُحمَّل الرسوم على حساب Google الخاص بك.\n\nأتستمر؟',
  active_hint: 'السرد بالذكاء الاصطناعي نشط. يمكن استخدام صوت النظام بشكل منفصل.',
} satisfies Namespace<'ai_narration'>;

/**
 * The type accepts lists of any length, because InAnyWords turns them into plain readonly arrays.
 * Their length is checked by the test instead: it records tts_attribution.items.sapi.lines.length
 * as the text "3", so adding a fourth line here fails unless the English list grows as well.
 */
export const tts_attribution = {
  section_title: 'قراءة المقاطع (TTS) · مصادر الأصوات وتراخيصها',
  section_hint: 'تستند علامات الترخيص أدناه إلى شروط منشورة. ينشرها مزودو محركات أصوات النظام.',
  noncommercial_notice: '',
  source_link: 'المصدر الرسمي',
  items: {
    sapi: {
      title: 'Windows SAPI (نظام تحويل النص إلى كلام)',
      license: 'ويندوز / مايكروسوفت',
      lines: [
        'واجهة الكلام المدمجة في Windows لا تحتاج إلى تثبيت منفصل.',
        'أضف أصوات Natural وNeural من إعدادات Windows.',
        'تتبع تراخيص الأصوات شروط Microsoft ومزود الصوت.',
      ],
    },
    webspeech: {
      title: 'Web Speech API (تحويل النص إلى كلام في المتصفح/نظام التشغيل)',
      license: 'المنصة / المزود',
      lines: [
        'يستخدم Chrome وEdge والمتصفحات الأخرى أصوات نظام التشغيل أو المتصفح.',
        'قد تحتاج الأصوات السحابية إلى اتصال بالإنترنت.',
        'تعتمد الجودة والتراخيص والشروط على نظام التشغيل ومزود المتصفح.',
      ],
    },
  },
} satisfies Namespace<'tts_attribution'>;

/**
 * pause and resume are left out, as MayLack permits, and fall back to English. ai_key_required
 * points to the system voice as the way to go on reading when AI narration cannot be used.
 */
export const content_tts = {
  play: 'اقرأ بصوت عالٍ',
  play_selection: 'قراءة التحديد',
  stop: 'توقف عن القراءة',
  engine_group: 'محرك القراءة الصوتية',
  tts_hint: 'نفس محرك TTS المستخدم في قراءة المقاطع',
  ai_key_required: 'السرد بالذكاء الاصطناعي غير متاح. تحقق من الاتصال وصلاحية الحساب، أو استخدم صوت النظام.',
} satisfies Namespace<'content_tts'>;

/**
 * window_title can read the same as in English without failing the test for untranslated texts.
 * That test flags an identical text only if it has at least four Latin words in a row, and
 * "Halvenmoor v{{version}}" does not.
 */
export const browser_shell = {
  titlebar_label: 'تطبيق ويب Halvenmoor',
  window_title: 'Halvenmoor v{{version}}',
  web_badge: 'ويب',
} satisfies Namespace<'browser_shell'>;

/**
 * source_link repeats the wording of tts_attribution.source_link. Namespaces do not share texts,
 * so a new wording has to be entered in both.
 */
export const third_party_attribution = {
  section_title: 'مصادر البيانات وتراخيص الطرف الثالث',
  section_hint:
    'علامات الترخيص أدناه منقولة عن المزودين. وهم مزودو نصوص الكتاب المقدس وبيانات اللغات الأصلية والقواميس.',
  source_link: 'المصدر الرسمي',
} satisfies Namespace<'third_party_attribution'>;

/**
 * The nested kind object names the sort of job, and its keys are required just like the outer
 * ones. kind.encyclopedia and kind.dictionary use the same words as tabs.encyclopedia and
 * tabs.original_dict, so a job carries the name of its tab; change them together. kind.curious
 * differs from its tab and uses the "question and answer" wording that dashboard.recent_curious
 * also has. scene_image likewise matches imagery.generate.
 */
export const background_jobs = {
  header: '{{count}} الوظائف الخلفية',
  expand: 'توسيع',
  collapse: 'طي',
  cancel_all_tooltip: 'أوقف جميع طلبات الخادم فورًا',
  cancel_all: 'إيقاف الكل',
  stop_tooltip: 'أوقف هذه المهمة (يلغي طلب الخادم فورًا)',
  stop_aria: 'أوقف هذه المهمة',
  footer_hint: 'تستمر المهام عند تبديل القوائم. يؤدي التوقف إلى قطع اتصال الخادم على الفور.',
  scene_image: 'إنشاء صورة المشهد',
  ai_tts: 'السرد بالذكاء الاصطناعي',
  ai_tts_background: 'السرد بالذكاء الاصطناعي في الخلفية',
  kind: {
    encyclopedia: 'موسوعة',
    dictionary: 'القاموس الأصلي',
    curious: 'سؤال وجواب',
    exploration: 'استكشاف بالذكاء الاصطناعي',
    deep_analysis: 'تحليل عميق',
    book_analysis: 'تحليل السفر',
    passage_view: 'عرض المقطع',
  },
} satisfies Namespace<'background_jobs'>;

export const toasts = {
  view_result: 'عرض النتيجة',
  searching_aria: 'البحث في الخلفية قيد التقدم',
} satisfies Namespace<'toasts'>;

/**
 * The prompt_ texts are instructions that describe the picture to be made, not labels, so
 * rewording them changes what is asked for. The prompt_dict_ group describes a dictionary entry
 * and the prompt_enc_ group an encyclopedia entry. Placeholders may be reordered to suit the
 * grammar, because the test sorts them before comparing: "{{word}} ({{translit}})" becomes
 * "{{translit}},{{word}}" whichever comes first. Dropping or renaming one does fail.
 */
export const imagery = {
  generate: 'إنشاء صورة المشهد',
  cancel: 'إلغاء',
  zoom: 'تكبير',
  save_external: 'حفظ الصورة',
  background_progress: 'يستمر إنشاء الصورة في الخلفية. يمكنك تبديل القوائم أثناء ذلك.',
  preview_title: '{{term}} · معاينة الصورة',
  maximize: 'تكبير إلى أقصى حد',
  restore: 'استعادة الحجم',
  dblclick_hint: 'انقر نقرًا مزدوجًا للتكبير/الاستعادة',
  cancelled: 'تم إلغاء إنشاء الصورة.',
  error: 'حدث خطأ أثناء إنشاء الصورة.',
  prompt_dict_intro: 'أنشئ صورة مشهد من وصف الصورة البلاغية لمدخل قاموس اللغات الأصلية "{{term}}".',
  prompt_dict_word: 'الكلمة الأصلية الرئيسية: {{word}} ({{translit}})',
  prompt_dict_desc: 'الوصف: {{description}}',
  prompt_dict_style: 'الأسلوب: مشهد واقعي هادئ من زمن الكتاب المقدس، بدون نصوص زائدة أو علامات مائية أو شعارات',
  prompt_enc_intro: 'أنشئ صورة مشهد من وصف الرمزية والمعنى لمدخل الموسوعة "{{term}}".',
  prompt_enc_category: 'الفئة: {{category}}',
  prompt_enc_desc: 'الوصف: {{description}}',
  prompt_enc_style: 'الأسلوب: أجواء واقعية هادئة من زمن الكتاب المقدس، بدون نصوص زائدة أو علامات مائية أو شعارات',
} satisfies Namespace<'imagery'>;

/**
 * not_installed and not_applicable are different cases: the first says that a translation is not
 * installed, the second that it does not contain the current book. Merging them would send the
 * reader off to install something that cannot help.
 */
export const passage_translation = {
  title: 'ترجمة الكتاب المقدس',
  subtitle: 'تحديد الترجمات للمقارنة (تخطيط ذو عمودين)',
  not_installed: 'غير مثبتة',
  not_applicable: 'غير موجود في هذا السفر',
  group_original: 'اللغات الأصلية',
  group_korean: 'ترجمات الكتاب المقدس الكورية',
  group_english: 'ترجمات الكتاب المقدس الإنجليزية',
  group_other: 'آخر',
  collapse: 'طي القائمة',
  expand: 'توسيع القائمة',
  title_short: 'الترجمات',
  selected_label: 'الترجمات المحددة',
  remove_selected: 'إزالة {{title}}',
} satisfies Namespace<'passage_translation'>;

export const progress = {
  processing: 'يعالج...',
  cancel: 'إلغاء',
} satisfies Namespace<'progress'>;

/**
 * full_reset_word must occur letter for letter inside full_reset_prompt, since the prompt tells
 * the user which word to type; the test asserts this. RESET is therefore kept in Latin letters in
 * both, and translating one means translating the other. The two resets also promise different
 * things: the safe one says that the API key and the saved database file are kept, while the full
 * one warns that all data is deleted for good.
 */
export const error_boundary = {
  safe_reset: 'إعادة تعيين آمنة',
  full_reset: 'إعادة تعيين كاملة',
  title: 'وضع الحماية نشط',
  description: 'أدى خطأ غير متوقع إلى إيقاف العرض. تم إيقاف التنفيذ مؤقتًا لحماية بياناتك.',
  restart: 'إعادة تشغيل البرنامج (مستحسن)',
  safe_reset_confirm:
    'الوضع الآمن: هل تريد إعادة تعيين الإعدادات المحفوظة والبيانات المؤقتة ثم التحديث؟\n(يتم الاحتفاظ بمفتاح API وملف قاعدة البيانات المحفوظ.)',
  full_reset_prompt: 'تحذير: يؤدي هذا إلى حذف جميع البيانات نهائيًا.\nاكتب RESET للمتابعة.',
  full_reset_word: 'RESET',
  dom_conflict_hint:
    'قد تؤدي ترجمة الصفحة في المتصفح، مع القراءة بصوت عالٍ أو التمرير أو تحريك النافذة، إلى تعطيل العرض. أعد تشغيل البرنامج، وأثناء تشغيل الصوت ترجم التفسير فقط، لا نص المقطع.',
} satisfies Namespace<'error_boundary'>;

/**
 * save_title is the one text here with a placeholder. If {{book}} were lost in an edit, the test
 * would compare an empty result with "{{book}}" and report the path.
 */
export const book_analysis_ui = {
  word: 'Word',
  overview: 'نظرة عامة',
  author: 'الكاتب',
  date: 'تاريخ الكتابة',
  background: 'الخلفية',
  characteristics: 'الخصائص الرئيسية',
  people: 'الأشخاص',
  places: 'الأماكن',
  events: 'الأحداث',
  save_title: 'تحليل الكتاب: {{book}}',
  font_smaller: 'تصغير حجم الخط',
  font_larger: 'تكبير حجم الخط',
  retry: 'إعادة التحليل (تحديث)',
  save: 'حفظ',
  saved: 'تم الحفظ',
  close: 'إغلاق',
  theology: 'المواضيع اللاهوتية',
} satisfies Namespace<'book_analysis_ui'>;

/**
 * loading is worded for statistics still on their way, and empty for the case where nothing has
 * been recorded yet. empty_curious covers just the list of recent questions, which can be empty
 * while other activity exists.
 */
export const dashboard = {
  title: 'لوحة تحكم الاستخدام',
  desc: 'اطّلع على كيفية استخدامك للدراسة والبحث، وعلى آخر ما قمت به.',
  total_actions: 'إجمالي مرات التشغيل',
  total_saved: 'المحفوظ في قاعدة البيانات',
  recent_activity: 'النشاط الأخير',
  open_guide: 'عرض دليل الميزات',
  interest_score: 'مستوى التفاعل',
  recent_curious: 'أحدث أسئلة سؤال وجواب',
  empty_curious: 'لم تُسجَّل أي أسئلة حتى الآن.',
  loading: 'جارٍ تحميل إحصاءات الاستخدام…',
  empty: 'لم يتم تسجيل أي استخدام حتى الآن. ابدأ البحث في أي علامة تبويب لبدء التتبع.',
} satisfies Namespace<'dashboard'>;

/**
 * quick_start_body1 and quick_start_body2 share one numbering: the first holds steps 1 to 4 and
 * the second starts at 5, so moving or adding a step means renumbering across both. The double
 * asterisks around a word in the first are part of the string and reach whatever displays it.
 * board_open is left out, as MayLack allows.
 */
export const help = {
  guide_title: 'دليل Halvenmoor',
  guide_subtitle: 'دراسة الكتاب المقدس · المكتبة · محركات الذكاء الاصطناعي – دليل التشغيل الكامل',
  tab_features: 'الميزات الرئيسية',
  tab_manual: 'دليل التشغيل',
  tab_apikey: 'مفتاح API',
  tab_donation: 'الدعم',
  tab_apikey_engines: 'مفتاح API · المحركات',
  upgrade_highlights_title: 'أبرز ما في آخر ترقية',
  quick_start_title: '💡 البدء السريع',
  quick_start_body1:
    '1) اقرأ أبرز ما في آخر ترقية → 2) ثبّت الكتب المقدسة أو **استورد** كتبًا في مكتبة الكتاب المقدس → 3) تحقق من قاعدة البيانات المحلية في البحث → 4) جرّب قراءة النص المحدد بالسحب (TTS)',
  quick_start_body2:
    '5) راجع الدليل → قسمي الإشعارات واستيراد المستخدم. يعمل البحث المحلي والاستيراد وقراءة المقاطع وقراءة التحديد والمكتبة بدون مفتاح.',
  manual_how_title: 'كيفية استخدام هذا الدليل',
  manual_how_body:
    'انقر فوق أي قسم لتوسيعه. للمستخدمين الجدد: أبرز ميزات البرنامج → التخطيط → الإشعارات → علامة التبويب المطلوبة لبدء سريع.',
  expand: 'توسيع',
  collapse: 'طي',
  close: 'إغلاق',
} satisfies Namespace<'help'>;

/**
 * Catalog requires this name, so the export must exist even with nothing in it. The empty object
 * satisfies the type only as long as the English help_guide has no required keys; the first key
 * added there makes this line a compile error.
 */
export const help_guide = {} satisfies Namespace<'help_guide'>;

export const bootstrap = {
  loading: 'جارٍ التحميل…',
} satisfies Namespace<'bootstrap'>;
