/*
 * Holds the Arabic wording for voice input through the browser's Web Speech API: readiness and
 * browser advice, recognition failures, microphone errors and the microphone test. It is plain
 * data with no logic. The satisfies clause at the end checks the keys against the English
 * namespace at compile time, while catalogs.test.ts compares the {{...}} placeholders when the
 * tests run.
 */
import type { Namespace } from '../catalog';

/**
 * The seven macOS keys that MayLack lists for browser_stt are left out here, so their English
 * texts are shown; leaving out a different key is a compile error. Keep {{lang}} and {{value}}
 * spelled exactly so, because the test compares them with English. mic_test_hint and
 * mic_sensitivity_hint both describe a green level passing a red threshold line, so a change to
 * the colours of that meter touches both. mic_level_low and mic_too_quiet give the same advice and
 * should stay in step. lang_ko names Korean in Arabic script, since Hangul outside a few listed
 * examples fails the test.
 */
export const browser_stt = {
  section_title: 'الإدخال الصوتي (Web Speech)',
  summary_ready: 'Web Speech · {{lang}} · إدخال الميكروفون جاهز',
  summary_unsupported: 'الإدخال الصوتي عبر Web Speech غير مدعوم في هذا المتصفح.',
  description: 'يحوّل الكلام من الميكروفون إلى نص باستخدام Web Speech API في المتصفح. يوصى باستخدام جوجل كروم.',
  language_label: 'لغة التعرف',
  language_hint: 'تنطبق على إدخال الميكروفون في حقول البحث والوثيقة الصوتية.',
  optimal_browser: 'هذا المتصفح هو الأنسب للإدخال الصوتي. اسمح بالوصول إلى الميكروفون للبدء.',
  suboptimal_browser: 'يعمل الإدخال الصوتي بأكبر قدر من الموثوقية في Google Chrome. (Edge مدعوم أيضًا.)',
  unsupported_browser: 'التعرف على الكلام عبر Web Speech غير متاح. يرجى استخدام جوجل كروم.',
  speech_network:
    'تعذر الوصول إلى خدمة التعرف على الكلام. تحقق من اتصالك بالإنترنت ثم حاول مرة أخرى. (يستخدم Web Speech خادم كلام عبر الإنترنت.)',
  speech_electron_shell:
    'الإدخال الصوتي غير مدعوم في هذا الملف التنفيذي (إصدار قديم لسطح المكتب). أعد تثبيت أحدث إصدار من halvenmoor-web-standalone.exe (مشغّل Chrome).',
  speech_start_failed: 'تعذر بدء التعرف عبر الميكروفون. يرجى المحاولة مرة أخرى بعد قليل.',
  browser_chrome: 'Google Chrome — مُحسّن لإدخال كلام الويب وتحويل النص إلى كلام (TTS).',
  browser_edge: 'Microsoft Edge - مُحسّن لإدخال كلام الويب وتحويل النص إلى كلام (TTS).',
  browser_safari: 'Safari - قد تكون ميزات الكلام محدودة. يوصى باستخدام Chrome.',
  browser_firefox: 'Firefox - قد لا يتوفر التعرف على الكلام عبر Web Speech.',
  browser_other: 'المتصفح الحالي — يوصى باستخدام Google Chrome.',
  tip_mic_permission: 'يحتاج الإدخال الصوتي إلى إذن لاستخدام الميكروفون.',
  tip_chrome_edge: 'تبدو أصوات Natural/Neural أفضل في Google Chrome.',
  tip_save_library: 'استخدم [حفظ] أو [السجل] في علامة التبويب "وثيقة صوتية" لإدارة المستندات.',
  lang_ko: 'الكورية',
  lang_en: 'الإنجليزية',
  microphone_denied:
    'تم رفض الوصول إلى الميكروفون. اسمح لـ Chrome أو Edge ضمن إعدادات Windows → الخصوصية → الميكروفون، ثم حاول مرة أخرى.',
  microphone_not_found:
    'لم يتم العثور على ميكروفون. تحقق من جهاز الإدخال الخاص بك ضمن إعدادات Windows → النظام → الصوت.',
  microphone_busy: 'الميكروفون غير متاح. ربما يستخدمه تطبيق آخر، أو أن الجهاز غير متصل.',
  microphone_unavailable:
    'واجهة برمجة تطبيقات الميكروفون غير متوفرة في هذه البيئة. استخدم Chrome أو Edge لتشغيل تطبيق Halvenmoor.',
  mic_test_label: 'اختبار إدخال الميكروفون',
  mic_test_hint: 'تكلم وتأكد من أن المستوى الأخضر يتجاوز خط العتبة الأحمر. استخدم شريط الحساسية لالتقاط الكلام الأخفض.',
  mic_test_start: 'اختبار الميكروفون',
  mic_test_stop: 'إيقاف الاختبار',
  mic_level_label: 'مستوى الإدخال',
  mic_level_ok: 'مناسب للتعرف',
  mic_level_low: 'منخفض جدًا - ارفع الحساسية أو تكلم بالقرب من الميكروفون',
  mic_sensitivity_label: 'حساسية الميكروفون',
  mic_sensitivity_hint:
    'تلتقط القيم الأعلى الكلام الأخفض. استخدم اختبار الميكروفون للتأكد من أن المستوى الأخضر يتجاوز خط العتبة الأحمر.',
  mic_sensitivity_low: 'منخفضة',
  mic_sensitivity_high: 'عالية',
  mic_sensitivity_value: 'حساسية {{value}}%',
  mic_too_quiet: 'الإدخال منخفض جدًا. ارفع الحساسية أو تكلم بالقرب من الميكروفون.',
} satisfies Namespace<'browser_stt'>;
