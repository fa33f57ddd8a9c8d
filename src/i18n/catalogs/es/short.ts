/*
 * Collects many small groups of Spanish interface text, each exported as its own constant so that
 * it can be imported by name. The groups share no state and do not refer to one another in code,
 * yet some texts quote labels held in another group, so a renamed label can leave a stale
 * instruction behind. Most groups are checked with satisfies against the Namespace entry of the
 * same name; the two plain strings at the top carry no such check. Names in double braces are
 * ordinary characters here and must survive any rewording exactly.
 */
import type { Namespace } from '../catalog';

// The namespaces of fewer than twenty texts.

export const app_title = 'Halvenmoor';

/**
 * The outer double quotes are part of the text, because the literal itself is delimited by single
 * quotes; adding quotes at the place of display would double them. The \n is a real line break and
 * shows as one only where whitespace is preserved.
 */
export const bible_verse_quote =
  '"Pero en vuestro corazón adorad a Cristo como Señor. Estad siempre preparados para dar una respuesta.\na todo aquel que os pide razón de la esperanza que tenéis... [1 Pedro 3:15]"';

/**
 * Keys and visible names differ in places: modules shows "Biblioteca de las Escrituras" and
 * curious shows "Explorador de cosmovisión". Code should therefore depend on the key and not on
 * the label. Help and voice input texts mention some of these tabs by their visible name, so a new
 * label has to be carried over there by hand.
 */
export const tabs = {
  study: 'Estudio de la Biblia',
  research: 'Investigación',
  encyclopedia: 'Enciclopedia',
  original_dict: 'Diccionario original',
  curious: 'Explorador de cosmovisión',
  voice_doc: 'Documento de voz',
  modules: 'Biblioteca de las Escrituras',
} satisfies Namespace<'tabs'>;

export const panel_chrome = {
  click_to_expand: 'Haga clic para expandir el panel',
} satisfies Namespace<'panel_chrome'>;

/**
 * The keys print_failed and pdf_export_failed also exist in the errors catalog with different
 * wording. A lookup has to name the right namespace, and editing one text leaves the other as it
 * was.
 */
export const messages = {
  stored: 'Guardado en la biblioteca.',
  save_error: 'Ocurrió un error al guardar',
  data_corrupted: 'Los datos están dañados.',
  load_error: 'Error al cargar',
  input_passage: 'Por favor, introduzca un pasaje.',
  input_query: 'Por favor, introduzca una consulta.',
  unsupported_browser: 'Navegador no compatible.',
  done: 'Terminado',
  print_failed: 'Se ha producido un error al preparar la impresión.',
  pdf_export_failed: 'Ha ocurrido un error guardando el archivo.',
} satisfies Namespace<'messages'>;

/**
 * The verbs matter here: lock_tooltip speaks of locking the screen, while exit_tooltip speaks of
 * leaving the program. Keep them clearly apart so that a user does not close the program by
 * mistake.
 */
export const header = {
  db_default: 'Almacenamiento predeterminado',
  home_tooltip: 'Panel de control de uso',
  lock_tooltip: 'Bloquear la pantalla',
  library_tooltip: 'Abrir la biblioteca',
  settings_tooltip: 'Abrir ajustes',
  help_tooltip: 'Abrir la ayuda',
  exit_tooltip: 'Salir del programa',
  quillmere_youtube_tooltip: 'Abrir el canal de YouTube',
  drag_guide: 'Arrastra la barra superior de la ventana para moverla',
} satisfies Namespace<'header'>;

/**
 * The value of ai_pronunciation_key is a notice that a Gemini API key is needed, not a key itself.
 * The transliterations in placeholder are examples for the input field and have to stay readable
 * to someone who does not know Hebrew or Greek letters.
 */
export const original_dict = {
  label: 'Entrada de palabras',
  placeholder: 'por ejemplo, Jesed, Ágape...',
  meaning_literal: 'significado literal.',
  etymology: 'ETIMOLOGÍA',
  usage: 'Uso',
  nuance: 'Matiz',
  imagery: 'Imágenes',
  biblical_examples: 'EJEMPLOS BIBLICOS',
  phonetic_title: 'Fonética',
  transliteration_title: 'Transliteración',
  dict_suffix: 'Diccionario',
  search_term_label: 'Término de búsqueda',
  ai_pronunciation_key: 'La pronunciación de la IA requiere una clave API de Gemini.',
  stop_btn: 'Parada',
} satisfies Namespace<'original_dict'>;

/**
 * Two questions for two moments: select_confirm asks before changing to AI narration, play_confirm
 * before a reading starts. Both say that tokens are consumed and that the charges can reach the
 * user's own Google account, so consent depends on that wording staying in each. The \n\n breaks
 * set the final question apart as its own paragraph.
 */
export const ai_narration = {
  select_confirm:
    'La narración con IA (Gemini) consume tokens de la API de Google Gemini cada vez que se leen pasajes o palabras del idioma original.\n\nEl consumo depende de la longitud del texto y de cuántas veces lo reproduzca. Los cargos van a la cuenta de Google de su clave API. Halvenmoor no paga tarifas de la API por usted.\n\n¿Cambiar al modo de narración con IA?',
  play_confirm:
    '¿Iniciar la narración de Gemini AI?\n\nSe consumen tokens según la longitud del pasaje y los cargos pueden ir a su cuenta de Google.\n\n¿Continuar?',
  active_hint: 'La narración con IA está activa. La voz del sistema está disponible por separado.',
} satisfies Namespace<'ai_narration'>;

/**
 * Unlike the flat groups, this one nests data: items maps an engine key to a title, a license and
 * a lines array. Code that shows it has to walk the array and cannot treat every value as a
 * string. The order of lines is the order of the array. The section hint limits the licence
 * statements to the speech engines and excludes the application, so keep that limit when
 * rewording.
 */
export const tts_attribution = {
  section_title: 'TTS de pasajes · Créditos y licencias de voz',
  section_hint:
    'Las licencias indicadas abajo siguen las condiciones que publican los proveedores de los motores de voz del sistema. Se refieren solo a esos motores, no a Halvenmoor.',
  noncommercial_notice:
    'Halvenmoor se distribuye gratuitamente para uso no comercial. Las donaciones voluntarias son opcionales y no están ligadas a ninguna función.',
  source_link: 'Fuente oficial',
  items: {
    sapi: {
      title: 'Windows SAPI (sistema TTS)',
      license: 'Windows / Microsoft',
      lines: [
        'Utiliza la API de voz integrada en Windows (sin instalación por separado)',
        'Las voces naturales/neuronales se pueden añadir a través de la configuración de Windows',
        'Las licencias y términos de voz siguen a Microsoft y al proveedor de voz',
      ],
    },
    webspeech: {
      title: 'Web Speech API (navegador/OS TTS)',
      license: 'Plataforma / proveedor',
      lines: [
        'Chrome, Edge, etc. se conectan al TTS del sistema operativo o del navegador',
        'Las voces en la nube (por ejemplo, Google) pueden requerir una conexión a Internet',
        'La calidad, las licencias y los términos dependen de su sistema operativo y del proveedor de su navegador',
      ],
    },
  },
} satisfies Namespace<'tts_attribution'>;

/**
 * The text of ai_key_required speaks of the connection and account access and offers the system
 * voice as the alternative; it does not mention a key, despite its name. The label play covers
 * reading aloud in general, and play_selection only the selected text.
 */
export const content_tts = {
  play: 'Leer en voz alta',
  play_selection: 'Leer selección',
  stop: 'Parar de leer',
  engine_group: 'Motor de narración',
  tts_hint: 'Mismo motor TTS que la lectura del pasaje',
  ai_key_required:
    'La narración con IA no está disponible. Compruebe la conexión y el acceso de la cuenta, o use la voz del sistema.',
} satisfies Namespace<'content_tts'>;

/**
 * The letter v is already in window_title, so the version has to be passed without it: 1.2.0 gives
 * "Halvenmoor v1.2.0", whereas v1.2.0 would give "Halvenmoor vv1.2.0".
 */
export const browser_shell = {
  titlebar_label: 'Aplicación web Halvenmoor',
  window_title: 'Halvenmoor v{{version}}',
  web_badge: 'Web',
} satisfies Namespace<'browser_shell'>;

/**
 * The hint attributes the licences to the providers of the Bible texts, original-language data and
 * lexicons, and says they do not cover the application. That distinction is the point of the text
 * and must survive a shorter wording.
 */
export const third_party_attribution = {
  section_title: 'Fuentes de datos y licencias de terceros',
  section_hint:
    'Las licencias indicadas abajo son las que declaran los proveedores de los textos bíblicos, los datos de los idiomas originales y los léxicos. Se refieren solo a esos datos, no a Halvenmoor.',
  source_link: 'Fuente oficial',
} satisfies Namespace<'third_party_attribution'>;

/**
 * The "(s)" in header lets one text serve both numbers: a count of 1 gives "1 trabajo(s) en
 * segundo plano" and 3 gives "3 trabajo(s) en segundo plano". Job names sit at two levels:
 * analysis and question jobs are under kind, while scene_image, ai_tts and ai_tts_background are
 * direct keys, so a lookup through kind does not find those three. The tooltips promise that
 * stopping also cuts the server request at once, unlike changing menus, which leaves a job
 * running.
 */
export const background_jobs = {
  header: '{{count}} trabajo(s) en segundo plano',
  expand: 'Expandir',
  collapse: 'Contraer',
  cancel_all_tooltip: 'Detenga todas las solicitudes del servidor inmediatamente',
  cancel_all: 'detener todo',
  stop_tooltip: 'Detener este trabajo (cancela la solicitud del servidor inmediatamente)',
  stop_aria: 'detener el trabajo',
  footer_hint:
    'Los trabajos continúan cuando cambia de menú. Al detenerlo, se corta inmediatamente la comunicación con el servidor.',
  scene_image: 'Generación de imágenes de escena',
  ai_tts: 'Narración de IA',
  ai_tts_background: 'Narración de fondo de IA',
  kind: {
    encyclopedia: 'Enciclopedia',
    dictionary: 'Diccionario original',
    curious: 'Preguntas y respuestas',
    exploration: 'exploración de IA',
    deep_analysis: 'Análisis profundo',
    book_analysis: 'Análisis de libros',
    passage_view: 'Vista de pasaje',
  },
} satisfies Namespace<'background_jobs'>;

export const toasts = {
  view_result: 'Ver resultado',
  searching_aria: 'Búsqueda en segundo plano en curso',
} satisfies Namespace<'toasts'>;

/**
 * Besides labels, this group holds the prompt_ texts, which are worded as instructions for
 * generating an image and not as messages to the user. They form two parallel sets: the dictionary
 * one has a key word with its transliteration, the encyclopedia one a category, and both have an
 * intro, a description and a style. With word as agape and translit as ágape, prompt_dict_word
 * becomes "Palabra original clave: agape (ágape)". Rewording a style text changes what is asked of
 * the picture, including the request to avoid excessive text, watermarks and logos.
 */
export const imagery = {
  generate: 'Generar imagen',
  cancel: 'Cancelar generación',
  zoom: 'Vista previa grande',
  save_external: 'Guardar externamente',
  background_progress:
    'La generación de imágenes continúa en segundo plano. Puede cambiar de menú mientras se ejecuta.',
  preview_title: '{{term}} · vista previa de la imagen',
  maximize: 'Maximizar',
  restore: 'Restaurar tamaño',
  dblclick_hint: 'Haga doble clic para maximizar/restaurar',
  cancelled: 'Se canceló la generación de imágenes.',
  error: 'Se produjo un error durante la generación de imágenes.',
  prompt_dict_intro:
    'Genere una imagen de escena a partir de la descripción de imágenes para la entrada del diccionario del idioma original "{{term}}".',
  prompt_dict_word: 'Palabra original clave: {{word}} ({{translit}})',
  prompt_dict_desc: 'Descripción: {{description}}',
  prompt_dict_style:
    'Estilo: realista, escena tranquila de la era bíblica, sin texto excesivo, marcas de agua ni logotipos',
  prompt_enc_intro:
    'Genere una imagen de escena a partir de la descripción del simbolismo y el significado de la entrada de la enciclopedia "{{term}}".',
  prompt_enc_category: 'Categoría: {{category}}',
  prompt_enc_desc: 'Descripción: {{description}}',
  prompt_enc_style:
    'Estilo: realista, atmósfera tranquila de la era bíblica, sin texto excesivo, marcas de agua ni logotipos',
} satisfies Namespace<'imagery'>;

/**
 * Two reasons for an unavailable translation are kept apart: not_installed can be resolved by
 * installing it, while not_applicable says the translation does not cover the current book. The
 * placeholder in remove_selected takes the translation's title, which tells several remove buttons
 * apart.
 */
export const passage_translation = {
  title: 'traducción de la biblia',
  subtitle: 'Seleccione traducciones para comparar (diseño de dos columnas)',
  not_installed: 'No instalado',
  not_applicable: 'No en este libro',
  group_original: 'Idiomas originales',
  group_korean: 'Biblias coreanas',
  group_english: 'Biblias en inglés',
  group_other: 'Otro',
  collapse: 'Contraer lista de traducción',
  expand: 'Ampliar lista de traducción',
  title_short: 'Traducciones',
  selected_label: 'Seleccionado',
  remove_selected: 'Eliminar {{title}}',
} satisfies Namespace<'passage_translation'>;

export const progress = {
  processing: 'Procesando...',
  cancel: 'Cancelar',
} satisfies Namespace<'progress'>;

/**
 * The two resets differ in what survives. The safe one clears saved settings and temporary data
 * but says it keeps the API key and the saved DB file; the full one warns that all data is deleted
 * permanently. The prompt tells the user to type REINICIAR and full_reset_word holds that same
 * word, so change both together, including the capitals. If only one changed, a user following the
 * prompt would type something other than the stored word.
 */
export const error_boundary = {
  safe_reset: 'Reinicio seguro',
  full_reset: 'reinicio completo',
  title: 'Modo de protección activo',
  description: 'Un error inesperado detuvo la pantalla. La ejecución se pausa para proteger sus datos.',
  restart: 'Reiniciar el programa (recomendado)',
  safe_reset_confirm:
    'Modo seguro: ¿restablecer la configuración guardada y los datos temporales y luego actualizar?\n(Se conservan la clave API y el archivo DB guardado).',
  full_reset_prompt: 'Advertencia: esto elimina permanentemente todos los datos.\nEscriba REINICIAR para continuar.',
  full_reset_word: 'REINICIAR',
  dom_conflict_hint:
    'La traducción de página del navegador, junto con la lectura en voz alta, el desplazamiento o el movimiento de la ventana, puede dañar la visualización. Reinicie el programa y, mientras se reproduce el audio, traduzca solo el comentario, no el texto del pasaje.',
} satisfies Namespace<'error_boundary'>;

/**
 * The labels save and saved describe the state before and after storing, so they must stay
 * distinguishable. With book as Rut, save_title gives "Análisis del libro: Rut".
 */
export const book_analysis_ui = {
  word: 'Word',
  overview: 'Resumen del libro',
  author: 'Autor',
  date: 'Fecha de redacción',
  background: 'Trasfondo',
  characteristics: 'Características clave',
  people: 'Gente',
  places: 'Lugares',
  events: 'Eventos',
  save_title: 'Análisis del libro: {{book}}',
  font_smaller: 'Disminuir el tamaño de fuente',
  font_larger: 'Aumentar el tamaño de fuente',
  retry: 'Volver a analizar (actualizar)',
  save: 'Guardar',
  saved: 'Guardado',
  close: 'Cerrar',
  theology: 'temas teologicos',
} satisfies Namespace<'book_analysis_ui'>;

/**
 * Waiting and having nothing are separate states: loading applies while statistics are being
 * fetched, empty when no use has been recorded, and empty_curious only to the list of questions
 * and answers. Showing an empty text during loading would wrongly tell the user that there is no
 * history.
 */
export const dashboard = {
  title: 'Panel de uso',
  desc: 'Vea el uso acumulativo y la actividad reciente para estudios e investigaciones de un vistazo.',
  total_actions: 'Ejecuciones totales',
  total_saved: 'Guardados en la base de datos',
  recent_activity: 'Actividad reciente',
  open_guide: 'Ver guía de funciones',
  interest_score: 'Nivel de interés',
  recent_curious: 'Preguntas y respuestas recientes',
  empty_curious: 'Aún no se han registrado preguntas y respuestas.',
  loading: 'Cargando estadísticas de uso…',
  empty: 'Aún no se ha registrado ningún uso. Inicie una búsqueda en cualquier pestaña para comenzar el seguimiento.',
} satisfies Namespace<'dashboard'>;

/**
 * The numbering runs across two strings: quick_start_body1 holds steps 1 to 4 and
 * quick_start_body2 starts at 5, so they have to appear in that order, and a step added to the
 * first shifts the second. The asterisks around "importe" are literal characters and become
 * emphasis only if the display code interprets them.
 */
export const help = {
  guide_title: 'Guía para Halvenmoor',
  guide_subtitle: 'Estudio bíblico · Biblioteca · Motores de IA: manual de funcionamiento completo',
  tab_features: 'Características clave',
  tab_manual: 'Manual de operación',
  tab_apikey: 'Clave API',
  tab_donation: 'Apoyo',
  tab_apikey_engines: 'Clave API · Motores',
  upgrade_highlights_title: 'Novedades de la última actualización',
  quick_start_title: '💡 Inicio rápido',
  quick_start_body1:
    '1) Lea Novedades → 2) Instale o **importe** Biblias en Biblioteca de Escrituras → 3) Compruebe la BD local en Investigación → 4) Pruebe TTS por selección',
  quick_start_body2:
    '5) Consulte el Manual → Notificaciones e Importación de usuario. Búsqueda local, importación, lectura, TTS y biblioteca funcionan sin clave.',
  manual_how_title: 'Cómo usar este manual',
  manual_how_body:
    'Haga clic en cualquier sección para expandirla. Nuevos usuarios: Destacados → Diseño → Notificaciones → su pestaña objetivo.',
  expand: 'Expandir',
  collapse: 'Contraer',
  close: 'Cerrar',
} satisfies Namespace<'help'>;

/**
 * An empty object passes this check only while Namespace<'help_guide'> requires no key; making one
 * required there would stop compilation at this line.
 */
export const help_guide = {} satisfies Namespace<'help_guide'>;

export const bootstrap = {
  loading: 'Cargando…',
} satisfies Namespace<'bootstrap'>;
