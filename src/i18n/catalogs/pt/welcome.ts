/*
 * Supplies the Portuguese texts of the welcome screen. They present two highlights, research and
 * voice documents, followed by the support notice, a Bible verse and a short description of the
 * program. Each highlight has a title and a lead, and below it come pairs of a title and a desc
 * that belong together. The texts contain no slots, so they can be shown as they stand.
 */
import type { Namespace } from '../catalog';

/**
 * The research texts share one promise: installed resources are searched first and without a key,
 * and AI comes afterwards on request. A change to that order in one of them has to be carried
 * through research_highlight_lead, research_local_desc, research_ai_desc and about_body.
 * scripture_line1 to scripture_line3 are one sentence split for layout, so they must be shown in
 * order, followed by scripture_ref. Their wording differs from bible_verse_quote in short.ts,
 * although both cite 1 Pedro 3:15, so neither can stand in for the other.
 */
export const welcome = {
  research_highlight_title: 'Centro de pesquisa – primeiro o local + IA opcional',
  research_highlight_lead:
    'As pesquisas de enciclopédia, idioma original e perguntas e respostas compartilham uma só guia. Consulte primeiro as Bíblias, dicionários, temas e comentários instalados - peça a IA somente quando precisar.',
  research_local_title: 'Pesquisa instantânea de banco de dados local',
  research_local_desc:
    'A pesquisa com lupa mostra resultados de recursos instalados imediatamente, sem uma chave de API.',
  research_library_title: 'Biblioteca de Referência',
  research_library_desc:
    'Painel flutuante e pesquisa unificada em tela cheia, filtros, TTS e passagem para a guia Pesquisa.',
  research_modules_title: 'Loja de módulos',
  research_modules_desc:
    'Escolha e instale muitas traduções da Bíblia (coreano, inglês, idiomas originais e mais); elas alimentam ao mesmo tempo a leitura de passagens, a pesquisa e a Biblioteca de Referência.',
  research_ai_title: 'IA quando você precisar',
  research_ai_desc:
    'Após os resultados locais, use o botão roxo “Obter IA…” para respostas enciclopédicas, originais ou bíblicas.',
  voice_highlight_title: 'Documento de voz',
  voice_highlight_lead: 'Fale no microfone e escreva documentos ao vivo em um editor estilo processador de texto.',
  voice_mic_title: 'Fale para escrever',
  voice_mic_desc:
    'Na guia Documento de voz, o que você fala aparece como texto ao vivo em um editor estilo processador de texto – ideal para notas de sermão, diários devocionais e rascunhos de perguntas, sem digitar.',
  voice_file_title: 'Áudio · Vídeo → Texto',
  voice_file_desc:
    'Solte ou escolha arquivos MP3, WAV, M4A, MP4 e similares para transcrever todo o conteúdo em texto. Ótimo para palestras, sermões e gravações de entrevistas.',
  voice_search_title: 'Entrada de voz em caixas de pesquisa',
  voice_search_desc:
    'Use o microfone nas caixas de pesquisa de Estudo e Pesquisa (Enciclopédia, Original, Perguntas e Respostas) para falar sua pergunta ou palavra-chave.',
  scroll_hint: 'Role para baixo para ver a chave da API, as informações de apoio e o guia completo de boas-vindas.',
  donation_title: 'Guia de Apoio Voluntário',
  donation_body: 'O apoio voluntário para melhoria do aplicativo não está relacionado ao acesso aos recursos.',
  donation_free_upgrade: 'Este aplicativo continuará recebendo atualizações gratuitas.',
  dont_show_again: 'Não mostre novamente',
  tagline: 'Seu companheiro mais confiável para o estudo da Bíblia',
  scripture_line1: 'Antes, santificai a Cristo como Senhor em vosso coração,',
  scripture_line2: 'estando sempre preparados para responder',
  scripture_line3: 'com mansidão e temor a todo aquele que vos pedir razão da esperança que há em vós.',
  scripture_ref: '- 1 Pedro 3:15 -',
  about_title: 'Sobre este programa',
  about_body:
    'Halvenmoor é o seu companheiro de estudo bíblico. A pesquisa mostra primeiro os resultados locais; Estudo, Biblioteca de referência, Módulos e Documento de voz ajudam você a se aprofundar e a fazer anotações.',
  api_key_required_title: 'Chave de API necessária',
  api_key_help_button: 'Como criar e configurar a chave API',
  get_started: 'Comece',
} satisfies Namespace<'welcome'>;
