/*
 * Holds the Portuguese wording of the small namespaces, one exported constant each, which index.ts
 * merges into the default catalog under the same names. Apart from the two plain strings at the
 * top, each constant is checked against its own Namespace type, so a mismatch shows up here and
 * not only where the catalog is put together. Names in double braces, such as {{count}}, are slots
 * for values and must keep their spelling when a text is reworded. A \n inside a text is a line
 * break that belongs to the wording.
 */
import type { Namespace } from '../catalog';

// The namespaces of fewer than twenty texts.

export const app_title = 'Halvenmoor';

export const bible_verse_quote =
  '"Mas em seus corações reverenciem Cristo como Senhor. Estejam sempre preparados para dar uma resposta\na todos os que vos pedem para explicar a razão da esperança que tendes... [1 Pedro 3:15]"';

/**
 * The keys are identifiers and do not follow the labels: modules reads "Biblioteca de Escrituras"
 * and curious reads "Explorador de cosmovisão". Other texts send the reader to a tab by its label,
 * for example help.quick_start_body1 for the Biblioteca de Escrituras, so a renamed label has to
 * be changed there too.
 */
export const tabs = {
  study: 'Estudo Bíblico',
  research: 'Pesquisar',
  encyclopedia: 'Enciclopédia',
  original_dict: 'Dicionário Original',
  curious: 'Explorador de cosmovisão',
  voice_doc: 'Documento de voz',
  modules: 'Biblioteca de Escrituras',
} satisfies Namespace<'tabs'>;

export const panel_chrome = {
  click_to_expand: 'Clique para expandir o painel',
} satisfies Namespace<'panel_chrome'>;

/**
 * Mixes outcomes and requests: stored and done report success, input_passage and input_query ask
 * for input that is absent, and the others report a failure in one short sentence without saying
 * what to do next.
 */
export const messages = {
  stored: 'Salvo na biblioteca.',
  save_error: 'Ocorreu um erro ao salvar.',
  data_corrupted: 'Os dados estão corrompidos.',
  load_error: 'Falha no carregamento',
  input_passage: 'Por favor insira uma passagem.',
  input_query: 'Por favor insira uma consulta.',
  unsupported_browser: 'Navegador não suportado.',
  done: 'Feito',
  print_failed: 'Ocorreu um erro ao preparar a impressão.',
  pdf_export_failed: 'Ocorreu um erro ao salvar o PDF.',
} satisfies Namespace<'messages'>;

/**
 * home_tooltip repeats dashboard.title, "Painel de uso", so that the button and the page it names
 * agree; change both together. The key quillmere_youtube_tooltip is not shown to the reader, whose
 * text speaks just of the YouTube channel.
 */
export const header = {
  db_default: 'Armazenamento padrão',
  home_tooltip: 'Início · Painel de uso',
  lock_tooltip: 'Bloquear a tela',
  library_tooltip: 'Abrir a biblioteca',
  settings_tooltip: 'Abra Configurações',
  help_tooltip: 'Abrir Ajuda',
  exit_tooltip: 'Sair do programa',
  quillmere_youtube_tooltip: 'Abra o canal no YouTube',
  drag_guide: 'Arraste a barra superior da janela para movê-la',
} satisfies Namespace<'header'>;

/**
 * Most entries are headings for the parts of a word entry. The imagery key here is such a heading,
 * "Imagens", and has nothing to do with the separate imagery namespace further down. The
 * placeholder gives one Hebrew and one Greek word in Latin letters, showing that transliterated
 * input is expected.
 */
export const original_dict = {
  label: 'Entrada de palavras',
  placeholder: 'por exemplo, Hesed, Ágape...',
  meaning_literal: 'Significado literal',
  etymology: 'Etimologia',
  usage: 'Uso',
  nuance: 'Nuance',
  imagery: 'Imagens',
  biblical_examples: 'Exemplos Bíblicos',
  phonetic_title: 'Fonético',
  transliteration_title: 'Transliteração',
  dict_suffix: 'Dicionário',
  search_term_label: 'Termo de pesquisa',
  ai_pronunciation_key: 'A pronúncia da IA \u200b\u200brequer uma chave de API Gemini.',
  stop_btn: 'Parar',
} satisfies Namespace<'original_dict'>;

/**
 * Both confirm texts end in a question, so they need a dialog that can be answered yes or no.
 * Their paragraphs, parted by \n\n, run from what happens to what it costs to the question. The
 * sentence about charges to the user's own Google account is what the user agrees to, so a shorter
 * wording has to keep it in both. active_hint is a plain status and asks nothing.
 */
export const ai_narration = {
  select_confirm:
    'A narração com IA (Gemini) consome tokens da API do Google Gemini sempre que passagens ou palavras do idioma original são lidas.\n\nO consumo depende do tamanho do texto e de quantas vezes você o reproduz. As cobranças vão para a conta do Google da sua chave de API. O Halvenmoor não paga taxas da API por você.\n\nMudar para o modo de narração com IA?',
  play_confirm:
    'Iniciar a narração do Gemini AI?\n\nTokens são consumidos conforme o tamanho da passagem e as cobranças podem ir para a sua conta do Google.\n\nContinuar?',
  active_hint: 'A narração por IA está ativa. A voz do sistema pode ser usada separadamente.',
} satisfies Namespace<'ai_narration'>;

/**
 * Credits are grouped under items by speech engine, and each engine has a title, a license label
 * and a lines array. Code that shows lines must walk an array and not print one string; its order
 * is the reading order. section_hint limits the license labels to the speech engines, so they must
 * not be read as terms of the application itself.
 */
export const tts_attribution = {
  section_title: 'Passagem TTS · Créditos e licenças de voz',
  section_hint:
    'As licenças indicadas abaixo seguem os termos publicados pelos provedores dos mecanismos de voz do sistema. Elas se referem apenas a esses mecanismos, não ao Halvenmoor.',
  noncommercial_notice:
    'O Halvenmoor é distribuído gratuitamente para uso não comercial. As doações voluntárias são opcionais e não estão ligadas a nenhum recurso.',
  source_link: 'Fonte oficial',
  items: {
    sapi: {
      title: 'Windows SAPI (sistema TTS)',
      license: 'Windows/Microsoft',
      lines: [
        'Usa a API de fala integrada ao Windows (sem instalação separada)',
        'Vozes naturais/neurais podem ser adicionadas através das configurações do Windows',
        'As licenças e os termos de voz seguem a Microsoft e o provedor de voz',
      ],
    },
    webspeech: {
      title: 'Web Speech API (navegador/SO TTS)',
      license: 'Plataforma/fornecedor',
      lines: [
        'Chrome, Edge, etc. conectam-se ao TTS do sistema operacional ou do navegador',
        'Vozes na nuvem (por exemplo, Google) podem exigir uma conexão com a Internet',
        'A qualidade, as licenças e os termos dependem do seu sistema operacional e do fornecedor do navegador',
      ],
    },
  },
} satisfies Namespace<'tts_attribution'>;

/**
 * play reads the content aloud, while play_selection is for a marked part of it. In spite of its
 * name, ai_key_required does not mention a key: it points to the connection and account access,
 * and offers the system voice as the way on.
 */
export const content_tts = {
  play: 'Ler em voz alta',
  play_selection: 'Ler seleção',
  stop: 'Pare de ler',
  engine_group: 'Motor de narração',
  tts_hint: 'Mesmo mecanismo TTS da leitura de passagens',
  ai_key_required:
    'A narração por IA está indisponível. Verifique a conexão e o acesso da conta, ou use a voz do sistema.',
} satisfies Namespace<'content_tts'>;

/**
 * The letter v is already in window_title, so the version must be given without one: 1.4 yields
 * "Halvenmoor v1.4", whereas v1.4 would yield "Halvenmoor vv1.4".
 */
export const browser_shell = {
  titlebar_label: 'Aplicativo web Halvenmoor',
  window_title: 'Halvenmoor v{{version}}',
  web_badge: 'Web',
} satisfies Namespace<'browser_shell'>;

/**
 * The second sentence of section_hint limits the labels to the Bible texts, language data and
 * lexicons. The Korean text in reading.ts draws a similar line, but the English one beside it does
 * not, so a translation made from the English alone would lose it.
 */
export const third_party_attribution = {
  section_title: 'Fontes de dados e licenças de terceiros',
  section_hint:
    'As licenças indicadas abaixo são as declaradas pelos provedores dos textos bíblicos, dos dados dos idiomas originais e dos léxicos. Elas se referem apenas a esses dados, não ao Halvenmoor.',
  source_link: 'Fonte oficial',
} satisfies Namespace<'third_party_attribution'>;

/**
 * "trabalho(s)" serves singular and plural with one text, so a count of 1 gives "1 trabalho(s) em
 * segundo plano" and no plural rule is needed. kind maps a job kind to its label, while
 * scene_image and the two ai_tts labels sit outside it and are not found by a lookup in kind.
 * Stopping cancels the server request, as the tooltips and footer_hint tell the user, whereas
 * switching menus lets the job go on.
 */
export const background_jobs = {
  header: '{{count}} trabalho(s) em segundo plano',
  expand: 'Expandir',
  collapse: 'Recolher',
  cancel_all_tooltip: 'Pare todas as solicitações do servidor imediatamente',
  cancel_all: 'Pare tudo',
  stop_tooltip: 'Pare este trabalho (cancela a solicitação do servidor imediatamente)',
  stop_aria: 'Interromper trabalho',
  footer_hint:
    'Os trabalhos continuam quando você alterna os menus. A interrupção interrompe imediatamente a comunicação do servidor.',
  scene_image: 'Geração de imagem de cena',
  ai_tts: 'Narração de IA',
  ai_tts_background: 'Narração de IA em segundo plano',
  kind: {
    encyclopedia: 'Enciclopédia',
    dictionary: 'Dicionário original',
    curious: 'Perguntas e respostas',
    exploration: 'Exploração de IA',
    deep_analysis: 'Análise profunda',
    book_analysis: 'Análise de livro',
    passage_view: 'Visualização de passagem',
  },
} satisfies Namespace<'background_jobs'>;

export const toasts = {
  view_result: 'Ver resultado',
  searching_aria: 'Pesquisa em segundo plano em andamento',
} satisfies Namespace<'toasts'>;

/**
 * The prompt_ texts are instructions for making a picture, not labels, so rewording them changes
 * what is asked for. They form two parallel sets: prompt_dict_ for a dictionary entry, with word
 * and translit, and prompt_enc_ for an encyclopedia entry, with category. With word ἀγάπη and
 * translit agape, prompt_dict_word becomes "Palavra-chave original: ἀγάπη (agape)". The style
 * texts use double quotes because "d'água" contains an apostrophe.
 */
export const imagery = {
  generate: 'Gerar imagem',
  cancel: 'Cancelar geração',
  zoom: 'Pré-visualização grande',
  save_external: 'Salvar externamente',
  background_progress:
    'A geração de imagens continua em segundo plano. Você pode alternar menus enquanto ele é executado.',
  preview_title: '{{term}} · visualização da imagem',
  maximize: 'Maximizar',
  restore: 'Restaurar tamanho',
  dblclick_hint: 'Clique duas vezes para maximizar/restaurar',
  cancelled: 'A geração da imagem foi cancelada.',
  error: 'Ocorreu um erro durante a geração da imagem.',
  prompt_dict_intro:
    'Gere uma imagem de cena a partir da descrição da imagem para a entrada do dicionário no idioma original "{{term}}".',
  prompt_dict_word: 'Palavra-chave original: {{word}} ({{translit}})',
  prompt_dict_desc: 'Descrição: {{description}}',
  prompt_dict_style: "Estilo: cena realista e calma da era bíblica, sem excesso de texto, marcas d'água ou logotipos",
  prompt_enc_intro:
    'Gere uma imagem de cena a partir da descrição simbólica/de significado para a entrada da enciclopédia "{{term}}".',
  prompt_enc_category: 'Categoria: {{category}}',
  prompt_enc_desc: 'Descrição: {{description}}',
  prompt_enc_style:
    "Estilo: atmosfera realista e calma da era bíblica, sem excesso de texto, marcas d'água ou logotipos",
} satisfies Namespace<'imagery'>;

/**
 * not_installed and not_applicable are different cases: the first says the translation is absent
 * from the installation, the second that it does not contain the current book, which installing
 * would not change. The group_ texts are headings that sort translations by language.
 */
export const passage_translation = {
  title: 'Tradução da Bíblia',
  subtitle: 'Selecione traduções para comparar (layout de duas colunas)',
  not_installed: 'Não instalado',
  not_applicable: 'Não neste livro',
  group_original: 'Idiomas originais',
  group_korean: 'Bíblias coreanas',
  group_english: 'Bíblias Inglesas',
  group_other: 'Outro',
  collapse: 'Recolher lista de traduções',
  expand: 'Expandir lista de traduções',
  title_short: 'Traduções',
  selected_label: 'Selecionado',
  remove_selected: 'Remover {{title}}',
} satisfies Namespace<'passage_translation'>;

export const progress = {
  processing: 'Processamento...',
  cancel: 'Cancelar',
} satisfies Namespace<'progress'>;

/**
 * full_reset_prompt tells the user to type the word held in full_reset_word, so REINICIAR must be
 * spelled alike in both, capitals included. If just one were translated anew, the user would
 * follow the prompt and type a word that differs from the stored one. The two resets also promise
 * different things: the safe one keeps the API key and the saved DB file, the full one deletes all
 * data for good.
 */
export const error_boundary = {
  safe_reset: 'Reinicialização segura',
  full_reset: 'Reinicialização completa',
  title: 'Modo de proteção ativo',
  description: 'Um erro inesperado interrompeu a exibição. A execução é pausada para proteger seus dados.',
  restart: 'Reiniciar programa (recomendado)',
  safe_reset_confirm:
    'Modo de segurança: redefina as configurações salvas e os dados temporários e depois atualize?\n(A chave API e o arquivo DB salvo são mantidos.)',
  full_reset_prompt: 'Aviso: isso exclui permanentemente todos os dados.\nDigite REINICIAR para continuar.',
  full_reset_word: 'REINICIAR',
  dom_conflict_hint:
    'A tradução de página do navegador, junto com a leitura em voz alta, a rolagem ou o movimento da janela, pode danificar a exibição. Reinicie o programa e traduza somente o comentário – não o texto da passagem – enquanto o áudio toca.',
} satisfies Namespace<'error_boundary'>;

/**
 * save is the action and saved the state after it, so they are not interchangeable. retry says in
 * brackets that it refreshes, since it runs the analysis again. A book of Rute turns save_title
 * into "Análise do livro: Rute".
 */
export const book_analysis_ui = {
  word: 'Word',
  overview: 'Visão geral do livro',
  author: 'Autor',
  date: 'Data da redação',
  background: 'Contexto',
  characteristics: 'Características principais',
  people: 'Pessoas',
  places: 'Lugares',
  events: 'Eventos',
  save_title: 'Análise do livro: {{book}}',
  font_smaller: 'Diminuir o tamanho da fonte',
  font_larger: 'Aumentar o tamanho da fonte',
  retry: 'Reanalisar (atualizar)',
  save: 'Salvar',
  saved: 'Salvo',
  close: 'Fechar',
  theology: 'Temas teológicos',
} satisfies Namespace<'book_analysis_ui'>;

/**
 * Three texts cover the times when there is nothing to list: loading while the figures are being
 * fetched, empty when no use has been recorded, and empty_curious when just the question list has
 * no entries.
 */
export const dashboard = {
  title: 'Painel de uso',
  desc: 'Veja rapidamente o uso cumulativo e as atividades recentes para estudo e pesquisa.',
  total_actions: 'Total de execuções',
  total_saved: 'Salvos no banco de dados',
  recent_activity: 'Atividade recente',
  open_guide: 'Ver guia de recursos',
  interest_score: 'Nível de interesse',
  recent_curious: 'Perguntas e respostas recentes',
  empty_curious: 'Nenhuma pergunta de perguntas e respostas registrada ainda.',
  loading: 'Carregando estatísticas de uso…',
  empty: 'Nenhum uso registrado ainda. Inicie uma pesquisa em qualquer guia para iniciar o rastreamento.',
} satisfies Namespace<'dashboard'>;

/**
 * The two quick_start_body texts are one numbered list cut in two, with steps 1 to 4 in the first
 * and step 5 in the second, so they have to appear in that order. The double asterisks around
 * "importe" are Markdown-style emphasis inside the text; output that does not interpret them shows
 * the asterisks.
 */
export const help = {
  guide_title: 'Guia do Halvenmoor',
  guide_subtitle: 'Estudo Bíblico · Biblioteca · Motores de IA — Manual de Operação Completo',
  tab_features: 'Principais recursos',
  tab_manual: 'Manual de operação',
  tab_apikey: 'Chave de API',
  tab_donation: 'Apoio',
  tab_apikey_engines: 'Chave API · Motores',
  upgrade_highlights_title: 'Destaques da atualização mais recente',
  quick_start_title: '💡 Início rápido',
  quick_start_body1:
    '1) Leia os Destaques → 2) Instale ou **importe** Bíblias na Biblioteca de Escrituras → 3) Verifique o BD local em Pesquisa → 4) Experimente TTS por seleção',
  quick_start_body2:
    '5) Veja o Manual → Notificações e Importação do usuário. Pesquisa local, importação, leitura, TTS e biblioteca funcionam sem chave.',
  manual_how_title: 'Como usar este manual',
  manual_how_body:
    'Clique em qualquer seção para expandir. Novos usuários: Destaques → Layout → Notificações → sua aba alvo.',
  expand: 'Expandir',
  collapse: 'Recolher',
  close: 'Fechar',
} satisfies Namespace<'help'>;

/**
 * An empty object satisfies the type, so this namespace requires no texts. The export still has to
 * exist, because index.ts imports it by name and lists it in the catalog.
 */
export const help_guide = {} satisfies Namespace<'help_guide'>;

export const bootstrap = {
  loading: 'Carregando…',
} satisfies Namespace<'bootstrap'>;
