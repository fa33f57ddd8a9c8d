/*
 * Supplies the Japanese texts that guide a user through finding and installing system voices for
 * reading aloud. They cover the detection result, the operating system's settings and the check
 * after an install. The object is static data, so detecting voices and opening settings are left
 * to its callers.
 */
import type { Namespace } from '../catalog';

/**
 * The {{language}} slot sits inside Japanese sentences, so it needs a Japanese language name: 韓国語
 * gives 韓国語の音声をダウンロード. With count 3 and total 4, partial_detected ends in (3/4). The four reading
 * languages are spelled out in both wizard_subtitle and windows_no_passage_lang, so adding one
 * means editing both. Several instructions quote the refresh_voices label exactly.
 */
export const tts_voice_install = {
  wizard_title: 'TTS 音声のインストール支援',
  wizard_subtitle:
    '韓国語、英語、ヘブライ語、ギリシャ語の朗読音声が、Windows/macOS または Chrome にインストールされている必要があります。まずご自身の言語をインストールしてください。',
  open_wizard: '音声のインストール支援を開く',
  panel_title: 'TTS 音声のインストール · 検出',
  panel_intro:
    '不足している言語は、「インストール支援を実行」または OS の設定へのリンクでインストールし、「音声を更新」を押してください。',
  all_detected: 'すべての言語の音声が検出されました ({{count}}/{{total}})',
  partial_detected: 'まだ検出されていない音声があります ({{count}}/{{total}})',
  all_detected_short: 'すべての朗読言語の TTS 音声が検出されました。',
  some_missing: 'まだ検出されていない言語の音声があります。下からインストールしてください。',
  refresh_voices: '音声を更新',
  primary_missing_title: 'ご自身の言語の音声がまだインストールされていません',
  primary_missing_body: 'OS の設定で{{language}}の音声をインストールすると、聖書本文などをご自身の言語で聞けます。',
  your_language: 'ご自身の言語（最初にインストール）',
  os_note:
    'Halvenmoor に OS の TTS 音声を含めることはできません (Microsoft/Apple のライセンス)。 OS の設定から無料でダウンロードしてください。',
  linux_title: 'Linux とその他のプラットフォーム',
  linux_body:
    'Chrome と Edge は Web Speech API を使います。システムの音声エンジンとブラウザの言語パックをインストールしてから、音声を更新してください。',
  linux_chrome: 'Chrome: [設定] → [ユーザー補助] → [テキスト読み上げ]、または chrome://settings/languages',
  linux_refresh: '音声をインストールしたら、ここで「音声を更新」を数回押すと一覧が更新されます。',
  open_tts_settings: '聖書朗読の TTS 設定を開く',
  done: '完了',
  windows_detected: 'Windows 表示言語: {{language}} (自動検出)',
  windows_install_hint:
    'Windows はこの言語に設定されています。下のボタンで{{language}}の TTS 音声をダウンロードしてください。',
  windows_install_cta: '{{language}}の音声をダウンロード',
  windows_opening_settings: 'Windows の設定を開いています…',
  windows_voice_ready: '{{language}}の TTS 音声が検出されました。',
  windows_no_passage_lang:
    'Windows の表示言語が、韓国語、英語、ヘブライ語、ギリシャ語のいずれでもありません。読む聖書の言語の音声を下からインストールしてください。',
} satisfies Namespace<'tts_voice_install'>;
