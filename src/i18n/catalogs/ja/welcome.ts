/*
 * Supplies the Japanese texts of the welcome screen: the local-first search, voice documents,
 * voluntary donations, a scripture quotation and the API key notice. The entries are plain strings
 * without slots, so they can be shown as they stand. Titles pair with a lead, description or body
 * through the shared start of their key names.
 */
import type { Namespace } from '../catalog';

/**
 * scripture_line1 to scripture_line3 are one sentence cut at its display breaks, so they only make
 * sense together and in that order, followed by scripture_ref. The research texts describe a fixed
 * sequence, with local results first and AI on request, and state that local search needs no API
 * key. Tab names in quotation marks repeat the labels in tabs.
 */
export const welcome = {
  research_highlight_title: 'Research Hub — ローカルファースト + オプションの AI',
  research_highlight_lead:
    '百科事典、原語、Q&A の検索が一つのタブにまとまりました。インストール済みの聖書、辞書、主題、解説を先に確認し、必要なときだけ AI に依頼してください。',
  research_local_title: 'ローカル DB の即時検索',
  research_local_desc: '虫眼鏡の検索では、API キーがなくても、インストール済みリソースの結果がすぐに表示されます。',
  research_library_title: '参考ライブラリ',
  research_library_desc:
    '浮かぶパネルと全画面でまとめて検索し、絞り込み、読み上げ、「研究」タブへの引き継ぎができます。',
  research_modules_title: 'モジュールストア',
  research_modules_desc:
    '多くの聖書翻訳 (韓国語、英語、原語など) を選んでインストールすると、聖書の閲覧、研究、参考ライブラリですぐに使えます。',
  research_ai_title: '必要なときの AI',
  research_ai_desc:
    'ローカルの結果を見た後、紫色の 「AIを取得…」 ボタンで、百科事典、原語、聖書に基づく回答を得られます。',
  voice_highlight_title: '音声ドキュメント',
  voice_highlight_lead: 'マイクに話すと、ワープロのようなエディタにその場で文書ができます。',
  voice_mic_title: '話して書く',
  voice_mic_desc:
    '「音声ドキュメント」タブで話すと、ワープロのようなエディタに文字がその場で表示されます。説教のメモ、黙想の日記、質問の下書きを、入力せずに書けます。',
  voice_file_title: 'オーディオ・ビデオ → テキスト',
  voice_file_desc:
    'MP3、WAV、M4A、MP4 などのファイルをドロップまたは選択すると、内容全体をテキストにします。講義、説教、インタビューの録音に便利です。',
  voice_search_title: '検索欄の音声入力',
  voice_search_desc: '聖書研究と研究 (百科事典、原語、Q&A) の検索欄で、マイクに質問やキーワードを話せます。',
  scroll_hint: '下にスクロールすると、API キー、支援の情報、ご案内の全文が表示されます。',
  donation_title: '任意の支援のご案内',
  donation_body: 'アプリの改善のための任意の支援は、機能の利用とは関係がありません。',
  donation_free_upgrade: 'このアプリは今後も無料でアップグレードされます。',
  dont_show_again: '今後表示しない',
  tagline: '聖書研究の最も信頼できるパートナー',
  scripture_line1: '心の中でキリストを主とあがめなさい。',
  scripture_line2: 'また、あなたがたのうちにある望みについて説明を求める人には、',
  scripture_line3: 'いつでも、柔和に、慎み深く、弁明のできる用意をしていなさい。',
  scripture_ref: '- ペテロの第一 3:15 -',
  about_title: 'このプログラムについて',
  about_body:
    'Halvenmoor は、聖書研究のパートナーです。研究ではローカル DB の結果を先に表示し、聖書研究、参考ライブラリ、モジュール、音声ドキュメントが、深い探究と記録を支えます。',
  api_key_required_title: 'API キーが必要です',
  api_key_help_button: 'API キーの作成と設定の方法',
  get_started: '始める',
} satisfies Namespace<'welcome'>;
