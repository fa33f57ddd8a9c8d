/*
 * Holds the Arabic wording for finding and installing the operating system's reading voices. The
 * texts follow the user's path: see which voices were detected, open the system settings or follow
 * the platform's advice, then refresh the voices.
 */
import type { Namespace } from '../catalog';

/**
 * The six mac_ keys listed in MayLack are left out and fall back to English, while the Windows and
 * Linux texts are required. all_detected and partial_detected show progress as
 * {{count}}/{{total}}, for example 3/4, whereas all_detected_short and some_missing say the same
 * without numbers. windows_no_passage_lang covers a Windows display language outside the four that
 * wizard_subtitle names, so a change to that set of languages touches both.
 */
export const tts_voice_install = {
  wizard_title: 'مساعد تثبيت أصوات TTS',
  wizard_subtitle:
    'يجب تثبيت أصوات القراءة الكورية والإنجليزية والعبرية واليونانية في Windows/macOS أو Chrome. ثبّت لغتك أولًا.',
  open_wizard: 'افتح مساعد تثبيت الأصوات',
  panel_title: 'تثبيت أصوات TTS · الاكتشاف',
  panel_intro: 'للغات الناقصة، استخدم تشغيل مساعد التثبيت أو روابط إعدادات نظام التشغيل، ثم اضغط على تحديث الأصوات.',
  all_detected: 'تم اكتشاف جميع أصوات اللغة ({{count}}/{{total}})',
  partial_detected: 'لم تُكتشف بعض الأصوات بعد ({{count}}/{{total}})',
  all_detected_short: 'تم اكتشاف أصوات TTS لجميع لغات القراءة.',
  some_missing: 'لم تُكتشف أصوات بعض اللغات بعد. ثبّتها أدناه.',
  refresh_voices: 'تحديث الأصوات',
  primary_missing_title: 'صوت لغتك غير مثبت بعد',
  primary_missing_body: 'ثبّت صوت {{language}} في إعدادات نظام التشغيل لسماع المقاطع والنصوص الأخرى بلغتك.',
  your_language: 'لغتك (ثبّتها أولًا)',
  os_note:
    'لا يستطيع تطبيق Halvenmoor تجميع أصوات OS TTS (تراخيص Microsoft/Apple). قم بتنزيلها مجانًا من إعدادات نظام التشغيل.',
  linux_title: 'لينكس ومنصات أخرى',
  linux_body:
    'يستخدم Chrome وEdge واجهة Web Speech API. ثبّت محركات الكلام في النظام وحزم اللغات في المتصفح، ثم حدّث الأصوات.',
  linux_chrome: 'Chrome: الإعدادات ← إمكانية الوصول ← تحويل النص إلى كلام، أو chrome://settings/languages',
  linux_refresh: 'بعد تثبيت الأصوات، اضغط على تحديث الأصوات هنا عدة مرات لتحديث القائمة.',
  open_tts_settings: 'افتح إعدادات قراءة المقاطع (TTS)',
  done: 'تم',
  windows_detected: 'لغة عرض Windows: {{language}} (يتم اكتشافها تلقائيًا)',
  windows_install_hint: 'Windows مضبوط على هذه اللغة. استخدم الزر أدناه لتنزيل أصوات TTS للغة {{language}}.',
  windows_install_cta: 'تنزيل صوت {{language}}',
  windows_opening_settings: 'جارٍ فتح إعدادات Windows...',
  windows_voice_ready: '{{language}} تم اكتشاف صوت TTS.',
  windows_no_passage_lang:
    'لغة عرض Windows لديك ليست الكورية أو الإنجليزية أو العبرية أو اليونانية. ثبّت أدناه صوت اللغة التي تقرأ بها الكتاب المقدس.',
} satisfies Namespace<'tts_voice_install'>;
