/*
 * Supplies the Japanese texts for speech input in the browser: browser support, recognition
 * language, microphone errors, and the level test with its sensitivity setting. The object is
 * plain data with one string per key, and it runs no logic of its own. The key names match those
 * in the Korean and English table for browser_stt, so a caller can ask for the same key in any of
 * the three languages. The type import only serves the check at the end of the object and leaves
 * nothing at run time.
 */
import type { Namespace } from '../catalog';

/**
 * Names in double braces are slots, not words to translate: lang and value must stay spelled as in
 * the koEn table, or the caller's value has nowhere to go. With value 70, mic_sensitivity_value
 * reads 感度70%, so the caller passes the number without a percent sign. Both mic_test_hint and
 * mic_sensitivity_hint describe a green level crossing a red threshold line, so a change of those
 * colours in the meter needs both texts changed. speech_electron_shell quotes the launcher's file
 * name, which must stay exactly as the user will see it.
 */
export const browser_stt = {
  section_title: '音声入力（Web Speech）',
  summary_ready: 'Webスピーチ · {{lang}} · マイク入力準備完了',
  summary_unsupported: 'このブラウザは Web Speech の音声入力に対応していません。',
  description: 'ブラウザの Web Speech API で、マイクの音声をテキストに変換します。 Google Chrome をお勧めします。',
  language_label: '認識する言語',
  language_hint: '検索欄と音声ドキュメントのマイク入力に適用されます。',
  optimal_browser: '音声入力に最適なブラウザです。マイクの使用を許可すると始められます。',
  suboptimal_browser: 'Google Chrome で最も安定して動作します。 (Edge にも対応しています。)',
  unsupported_browser: 'Web Speech の音声認識を利用できません。 Google Chrome をお使いください。',
  speech_network:
    '音声認識サービスに接続できませんでした。インターネット接続を確認して、もう一度お試しください。 (Web Speech はオンラインの音声サーバーを使います。)',
  speech_electron_shell:
    'この実行ファイル (古いデスクトップ版) は音声入力に対応していません。最新の halvenmoor-web-standalone.exe (Chrome ランチャー) を再インストールしてください。',
  speech_start_failed: 'マイクの認識を開始できませんでした。しばらくしてからもう一度お試しください。',
  browser_chrome: 'Google Chrome — Web 音声入力と TTS 用に最適化されています。',
  browser_edge: 'Microsoft Edge — Web 音声入力と TTS 用に最適化されています。',
  browser_safari: 'Safari — 音声機能が制限される場合があります。 Chrome をお勧めします。',
  browser_firefox: 'Firefox — Web Speech の音声認識を利用できない場合があります。',
  browser_other: '現在のブラウザ — Google Chrome をお勧めします。',
  tip_mic_permission: '音声入力にはマイクの使用許可が必要です。',
  tip_chrome_edge: 'Natural/Neural の音声は、Google Chrome で最も自然に聞こえます。',
  tip_save_library: '音声ドキュメントのタブの [保存] または [履歴] で文書を管理できます。',
  lang_ko: '韓国語',
  lang_en: '英語',
  microphone_denied:
    'マイクの使用が拒否されました。「Windows 設定」→「プライバシー」→「マイク」で Chrome または Edge を許可してから、もう一度お試しください。',
  microphone_not_found:
    'マイクが見つかりませんでした。「Windows 設定」→「システム」→「サウンド」で入力デバイスを確認してください。',
  microphone_busy: 'マイクを利用できません。ほかのアプリが使用中か、デバイスが外れている可能性があります。',
  microphone_unavailable:
    'この環境ではマイク API を利用できません。 Chrome または Edge で Halvenmoor を実行してください。',
  mic_test_label: 'マイク入力テスト',
  mic_test_hint:
    '話しながら、緑のレベルが赤いしきい値の線を超えることを確認してください。小さな声も拾うには、感度のスライダーを使います。',
  mic_test_start: 'マイクをテスト',
  mic_test_stop: 'テストを停止',
  mic_level_label: '入力レベル',
  mic_level_ok: '認識できます',
  mic_level_low: '音が小さすぎます — 感度を上げるか、マイクに近づいて話してください',
  mic_sensitivity_label: 'マイクの感度',
  mic_sensitivity_hint:
    '値を大きくすると、小さな声も拾います。マイクテストで、緑のレベルが赤いしきい値の線を超えることを確認してください。',
  mic_sensitivity_low: '低',
  mic_sensitivity_high: '高',
  mic_sensitivity_value: '感度{{value}}%',
  mic_too_quiet: '入力の音が小さすぎます。感度を上げるか、マイクに近づいて話してください。',
} satisfies Namespace<'browser_stt'>;
