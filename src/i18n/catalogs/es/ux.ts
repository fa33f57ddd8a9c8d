/*
 * Supplies the Spanish wording for labels, tooltips, dialogs, manual text and status messages
 * across the app, from search and cost tracking to module import, voice setup and password
 * locking. It is one flat constant of plain strings with no functions, placeholders or state, so a
 * screen picks a text by its key and any joining of pieces happens in the caller. The type-only
 * import is erased when compiled and serves the satisfies check at the end, which tests the object
 * against the ux namespace at build time while keeping its own inferred type. Keys are the
 * contract with callers; values can be reworded freely.
 */
import type { Namespace } from '../catalog';

/**
 * Keys are slugs of English wording cut at 48 characters, so texts that start alike need a suffix:
 * core_features_remain_the_same_regardless_of_supp and its _2 twin hold different sentences. Keys
 * starting with a digit must stay quoted. Some values are fragments: this_pc_does_not_have,
 * sunhi_natural_installed and the download text read on as "Esta PC no tiene", "SunHi Natural
 * instalado", ". Descargue SunHi…", so leading punctuation, lower case and verb agreement matter.
 * used_for_image_features_default likewise leaves its parenthesis open. Several messages quote the
 * refresh_voices label "Actualizar voces"; reword them together, or users will look for a button
 * name that no longer exists.
 */
export const ux = {
  this_item_uses_a_legacy_format_delete_it_in_libr:
    'Este elemento utiliza un formato heredado. Elimínelo en la Biblioteca o use [Limpieza de elementos heredados].',
  passage_analysis_exploration: 'Pasaje · Análisis · Exploración',
  local_db_ai_optional: 'Base de datos local · IA opcional',
  mic_audio_video_text: 'Micrófono · Audio · Vídeo → Texto',
  bible_dictionary_commentary: 'Biblia · Diccionario · Comentario',
  generate_an_ai_answer_from_the_current_question: 'Genera una respuesta de IA a partir de la pregunta actual.',
  start_stop_voice_input_when_stopped_recognized_t:
    'Inicia o detiene la entrada de voz. Al detenerla, el texto reconocido pasa al campo de búsqueda.',
  enter_search_term: 'Introduzca un término de búsqueda',
  review_local_hits: 'Revisar los resultados locales',
  ai_insight_optional: 'Conocimiento de IA (opcional)',
  local_db_first: 'Base de datos local primero',
  instant_search_across_installed_resources: 'Búsqueda instantánea en los recursos instalados',
  lock_the_current_screen_it_can_be_reopened_only_:
    'Bloquea la pantalla actual. Solo se puede volver a abrir con su contraseña.',
  reference_library: 'Biblioteca de referencia',
  go_to_the_reference_library_on_the_research_scre:
    'Vaya a la biblioteca de referencia en la pantalla de Investigación.',
  open_local_db_library_to_search_restore_and_mana:
    'Abre la biblioteca de la base de datos local para buscar, restaurar y gestionar los resultados guardados.',
  open_or_close_settings_to_manage_api_key_engines:
    'Abre o cierra los Ajustes para gestionar la clave API, los motores y la visualización.',
  open_help_manual_to_view_detailed_instructions_f:
    'Abre el manual de ayuda con instrucciones detalladas de cada función.',
  clean_up_running_tasks_and_exit_the_program: 'Termina las tareas en curso y sale del programa.',
  return_to_the_initial_home_screen_study_tab_and_:
    'Regrese a la pantalla de inicio inicial (pestaña Estudio) y restablezca el área de resultados derecha.',
  analyze_overview_author_background_and_theologic:
    'Analiza el panorama, el autor, el trasfondo y los rasgos teológicos del libro.',
  chapter_verse: 'Capítulo/Versículo',
  select_book_chapter_verse_visually_and_auto_fill:
    'Elija el libro, el capítulo y el versículo a la vista y rellene automáticamente el campo del pasaje.',
  dismiss_the_error_message: 'Cierra el mensaje de error.',
  return_to_the_usage_dashboard: 'Vuelve al panel de uso.',
  search_edit_delete_and_restore_research_hub_and_:
    'Busque, edite, elimine y restaure el historial del Centro de investigación y de la Biblioteca de referencia.',
  open_history_for_only_this_tab_to_search_and_res:
    'Abre solo el historial de esta pestaña para buscar y restaurar resultados guardados.',
  history: 'Historial',
  search_and_restore_saved_entries_for_the_study_t: 'Busque y restaure entradas guardadas de la pestaña Estudio.',
  smaller: 'Más pequeño',
  decrease_result_text_size: 'Reduce el tamaño del texto de los resultados.',
  larger: 'Más grande',
  increase_result_text_size: 'Aumenta el tamaño del texto de los resultados.',
  regenerate_the_ai_answer_for_the_current_questio: 'Regenere la respuesta de IA para la pregunta actual.',
  save_the_current_result_to_the_local_db: 'Guarda el resultado actual en la base de datos local.',
  export_the_current_result_as_a_word_document: 'Exporta el resultado actual como documento de Word.',
  real_time_cost_values_are_estimates_and_may_diff:
    'Los costos en tiempo real son estimaciones y pueden diferir de la factura final. Confirme los cargos definitivos de la clave API en su consola de Google (facturación/uso).',
  reset_accumulated_ai_usage_costs_this_action_can:
    '¿Restablecer los costos acumulados del uso de IA? Esta acción no se puede deshacer.',
  open_close_the_detailed_ai_cost_panel_to_review_:
    'Abre o cierra el panel detallado de costos de IA para revisar tokens, tarifas y totales.',
  accumulated_ai_cost: 'Costo acumulado de IA',
  close_cost_panel: 'Cerrar el panel de costos',
  logic_analysis: 'Lógica y análisis',
  image_generation: 'Generación de imágenes',
  input_tokens: 'Tokens de entrada',
  output_tokens: 'Tokens de salida',
  images: 'Imágenes',
  text: '',
  subtotal_usd: 'Subtotal (USD)',
  fx_rate_market: 'Tipo de cambio (mercado)',
  krw: 'KRW',
  bank_spread_fee: 'Margen cambiario del banco',
  tax: 'Impuesto',
  vat: 'IVA',
  internal_processing_fee: 'Comisión interna de gestión',
  final_total: 'Total final',
  applied_rate: 'Tipo aplicado',
  krw_usd: 'KRW/USD',
  reset_accumulated_ai_cost_records: 'Restablece los registros acumulados de costos de IA.',
  reset_saved_accumulated_ai_cost_records_to_zero_:
    'Pone a cero los registros guardados de costos acumulados de IA. Esto no se puede deshacer.',
  resetting: 'Restableciendo...',
  reset_accumulated_ai_cost: 'Restablecer el costo acumulado de IA',
  fx_rate_refresh_failed_showing_last_cached_value:
    'No se pudo actualizar el tipo de cambio: se muestran los últimos valores guardados',
  korvane_guide: 'Guía para Halvenmoor',
  bible_study_library_ai_engines_full_operation_ma:
    'Estudio bíblico · Biblioteca · Motores de IA: manual de funcionamiento completo',
  close: 'Cerrar',
  key_features: 'Características clave',
  operation_manual: 'Manual de operación',
  api_key_engines: 'Clave API · Motores',
  voluntary_support: 'Apoyo voluntario',
  latest_upgrade_highlights: 'Aspectos destacados de la última actualización',
  quick_start: '💡 Inicio rápido',
  '1_read_latest_upgrade_highlights_2_install_or_im':
    '1) Lea Novedades de la última actualización → 2) Instale o **importe** Biblias en la Biblioteca de las Escrituras → 3) Compruebe la BD local en Investigación → 4) Pruebe el TTS por selección',
  '5_see_the_manual_user_import_section_local_searc':
    '5) Consulte la sección Importación de usuario del Manual. La búsqueda local, la importación, la lectura de pasajes, el TTS por selección y la biblioteca funcionan sin clave.',
  how_to_use_this_manual: 'Cómo usar este manual',
  click_any_section_to_expand_new_users_program_hi:
    'Haga clic en cualquier sección para expandirla. Nuevos usuarios: Destacados del programa → Diseño → la pestaña que le interese, para empezar rápido.',
  collapse: 'Contraer',
  expand: 'Expandir',
  api_key_policy: 'Política de claves API',
  new_ai_searches: 'Nuevas búsquedas de IA',
  require_a_google_gemini_api_key_the_key_is_encry:
    'requieren una clave API de Google Gemini. La clave está cifrada y almacenada en esta PC y no se envía a servidores externos.',
  library_browse_restore_word_print: 'Explorar/restaurar/Word/imprimir biblioteca',
  work_without_an_api_key: 'funcionan sin una clave API.',
  how_to_register_key: 'Cómo registrar la clave',
  click_header: 'Haga clic en el encabezado',
  settings: 'Ajustes',
  opens_settings_in_the_right_main_area: '(abre la configuración en el área principal derecha)',
  enter_google_gemini_api_key: 'Introduzca la clave API de Google Gemini',
  use_load_engines_to_view_supported_models: 'Utilice "Cargar motores" para ver los modelos compatibles',
  select_text_image_engines: 'Seleccione los motores de texto e imagen',
  click_save_to_browser: 'Haga clic en "Guardar en el navegador"',
  engine_selection_guide: 'Guía de selección de motor',
  text_engine: 'Motor de texto',
  used_for_all_ai_text_generation_study_encycloped:
    'Se utiliza para toda la generación de texto de IA (estudio, enciclopedia, diccionario original, curiosidad, etc.)',
  default: 'Predeterminado',
  image_engine: 'Motor de imagen',
  used_for_image_features_default: 'Se utiliza para funciones de imagen (predeterminado:',
  use_on_each_engine_card_to_review_capabilities_a:
    'Utilice ▼ en cada tarjeta de motor para revisar las capacidades y el comportamiento',
  saved: 'Guardado',
  create_key_in_ai_studio: 'Crear clave en AI Studio',
  voluntary_support_guide: 'Guía de apoyo voluntario',
  korvane_is_a_ministry_oriented_bible_study_tool_:
    'Halvenmoor es una herramienta de estudio bíblico orientada al ministerio; el apoyo es totalmente voluntario y no guarda relación con el acceso a las funciones.',
  core_features_remain_the_same_regardless_of_supp:
    'Las funciones principales siguen siendo las mismas independientemente del apoyo y la aplicación seguirá recibiendo actualizaciones gratuitas.',
  why_ask_for_support: '¿Por qué pedimos apoyo?',
  this_tool_goes_beyond_simple_lookup_and_needs_co:
    'Esta herramienta va más allá de la simple consulta y necesita desarrollo y cuidado continuos.',
  support_funds_are_used_for_youtube_channel_opera:
    'Los fondos de apoyo se usan para el canal de YouTube, la estabilidad de la aplicación, la mejora de funciones y la calidad del contenido.',
  examples_of_support_usage: 'Ejemplos de uso del apoyo',
  bible_content_production_editing_operation_for_t:
    'Producción/edición/operación de contenido bíblico para el canal de YouTube',
  app_feature_upgrades_bug_fixes_and_ui_ux_improve:
    'Actualizaciones de funciones de la aplicación, corrección de errores y mejoras de UI/UX',
  data_quality_review_and_bible_study_material_enh:
    'Revisión de la calidad de los datos y mejora del material de estudio bíblico',
  long_term_maintenance_compatibility_performance_:
    'Mantenimiento a largo plazo (compatibilidad, rendimiento, seguridad)',
  support_principles: 'Principios del apoyo',
  support_is_optional_and_does_not_create_feature_: 'El apoyo es opcional y no crea diferencias en las funciones.',
  this_is_not_an_investment_return_guarantee_or_pa:
    'No es una inversión, ni una garantía de rendimiento, ni una suscripción de pago.',
  free_upgrades_continue_regardless_of_support: 'Las actualizaciones gratuitas continúan con o sin apoyo.',
  support_account: 'Cuenta de apoyo',
  bank: 'Banco:',
  orrinvale: '',
  account: 'Cuenta:',
  account_holder: 'Titular de la cuenta:',
  vessick_xx: '',
  contact: 'Contacto',
  email: 'Correo electrónico:',
  open_chat_homepage: 'Abrir chat/página de inicio:',
  see_the_quillmere_posts: 'Ver las publicaciones del canal',
  korvane_korvane_biblical_evangelical_research_to:
    'Halvenmoor · Halvenmoor · Herramienta de investigación bíblica evangélica',
  screen_locked: 'Pantalla bloqueada',
  enter_password: 'Introduzca la contraseña',
  password_does_not_match: 'La contraseña no coincide.',
  unlock: 'Desbloquear',
  import_failed: 'La importación falló',
  select_a_file: 'Seleccione un archivo.',
  enter_code_and_title: 'Introduzca el código y el título.',
  choose_a_txt_folder_first: 'Elija primero una carpeta TXT.',
  inspects_extension_content_and_encoding_to_pick_:
    'Inspecciona la extensión, el contenido y la codificación para elegir el mejor analizador. Intenta reparar JSON y decodificar UTF-16/CP1252.',
  code: 'Código',
  my_bible: 'mi-biblia',
  title: 'Título',
  module_title: 'Título del módulo',
  category: 'Categoría',
  format: 'Formato',
  auto_detect_recommended: 'Detección automática (recomendada)',
  language: 'Idioma',
  license: 'Licencia',
  steps_enter_code_title_choose_a_file_or_txt_fold:
    'Pasos: ① Ingrese el código y el título → ② Elija un archivo o carpeta TXT → ③ Convierta y registre en la base de datos',
  method_1_one_file: 'Método 1 · Un archivo',
  convert_one_file_json_usfm_sql_sqlite_etc_into_t:
    'Convierte un archivo (JSON, USFM, SQL, SQLite, etc.) en la base de datos de módulos de esta aplicación. La extensión, la codificación, los errores de JSON y los formatos TXT coreanos se detectan y corrigen automáticamente.',
  convert_save_to_db: 'Convertir y guardar en la BD',
  method_2_txt_folder_per_book_files: 'Método 2 · Carpeta TXT (archivos por libro)',
  when_many_txt_files_live_in_one_folder_e_g_easy_:
    'Cuando hay muchos archivos TXT en una carpeta (por ejemplo, Easy Bible), los reúne en una sola base de datos bíblica.',
  choose_txt_folder: 'Elegir carpeta TXT',
  build_bible_db_from_folder: 'Crear la BD bíblica desde la carpeta',
  registration: 'registro',
  converted_db: 'base de datos convertida',
  search_index: 'índice de búsqueda',
  related_data: 'datos relacionados',
  update_failed: 'Error al actualizar.',
  delete_failed: 'Error al eliminar.',
  converted_imports: 'Importaciones convertidas',
  refresh: 'Actualizar',
  modules_converted_and_saved_via_import_open_an_i:
    'Módulos convertidos y guardados mediante Importar. Abra un elemento para ver la validación y la ruta de almacenamiento, cambiarle el nombre o eliminarlo.',
  clean_up_broken_imports: 'Limpiar importaciones dañadas',
  no_imported_modules_yet: 'Aún no hay módulos importados.',
  no_db: 'Sin BD',
  failed: 'Falló',
  edit_title: 'Editar título',
  delete_permanently: 'Eliminar permanentemente',
  save: 'Guardar',
  cancel: 'Cancelar',
  content_sample: 'Muestra del contenido',
  converted_and_saved: 'Convertido y guardado',
  import_succeeded: 'Importación correcta',
  source_file: 'Archivo de origen',
  saved_db_path: 'Ruta de la BD guardada',
  registered_title: 'Título registrado',
  menu_category: 'Categoría del menú',
  auto_repair: 'Reparación automática',
  book_chapter_verse_validation: 'Validación de libros, capítulos y versículos',
  books_matched: 'Libros reconocidos',
  total_verses: 'Total de versículos',
  completeness: 'Integridad',
  status: 'Estado',
  missing_books: 'Libros que faltan',
  unrecognized_books: 'Libros no reconocidos',
  hide_per_book_details: 'Ocultar detalles por libro',
  show_per_book_details: 'Mostrar detalles por libro',
  chapters: 'Capítulos',
  verses: 'Versículos',
  missing_chapters: 'Capítulos que faltan',
  verse_mismatch: 'Versículos que no coinciden',
  install_open_cc_by_module: 'Instalar el módulo Open/CC BY',
  attribution_recorded_on_install: 'La atribución se registra al instalar',
  agree_install: 'Aceptar e instalar',
  install_failed: 'La instalación falló',
  remove_this_module: '¿Quitar este módulo?',
  uninstall_failed: 'La desinstalación falló',
  permanently_delete_this_imported_module_its_data:
    '¿Eliminar permanentemente este módulo importado? Se eliminarán su base de datos y su índice de búsqueda.',
  delete_failed_2: 'Error al eliminar',
  user_import_converted_on_this_device: 'Importación de usuario · convertida en este dispositivo',
  user_import_missing_db_or_conversion_failed: 'Importación de usuario · falta la BD o falló la conversión',
  attribution_required: 'Atribución obligatoria',
  registered: 'Registrado',
  installed: 'Instalado',
  update: 'Actualizar',
  delete: 'Eliminar',
  remove: 'Eliminar',
  install: 'Instalar',
  coming_soon: 'Próximamente',
  scripture_library: 'Biblioteca de las Escrituras',
  import: 'Importar',
  full_text_search_enabled: 'búsqueda de texto completo activada',
  bundled_translations_are_public_domain_biblica_o:
    'Las traducciones incluidas son de dominio público. Las Biblias Biblica Open / CC BY las descarga usted al instalarlas; la atribución se registra automáticamente.',
  search_name: 'Buscar nombre…',
  all_languages: 'Todos los idiomas',
  all_licenses: 'Todas las licencias',
  all_formats: 'Todos los formatos',
  no_modules_match_your_filters: 'Ningún módulo coincide con sus filtros.',
  search_biblical_people_places_and_events_local_r:
    'Busque personas, lugares y eventos bíblicos. Primero los recursos locales; solicitar IA cuando sea necesario.',
  search_original_words_and_strong_numbers_review_:
    'Busque palabras originales y números de Strong. Revise primero los resultados locales y luego la IA opcional.',
  ask_faith_questions_scripture_and_topical_resour:
    'Haga preguntas sobre la fe. Primero las Escrituras y los recursos temáticos; IA al presionar el botón.',
  get_ai_encyclopedia_insight: 'Obtenga información de la enciclopedia de IA',
  get_ai_original_language_analysis: 'Obtenga análisis de IA del idioma original',
  get_ai_biblical_response: 'Obtenga una respuesta bíblica de IA',
  search_local_resources: 'Buscar en los recursos locales',
  search_installed_local_resources: 'Buscar en los recursos locales instalados.',
  voice_input_for_search_term: 'Entrada de voz para el término de búsqueda.',
  local_resources_work_offline_register_an_api_key:
    'Los recursos locales funcionan sin conexión. Registre una clave API en Configuración para IA.',
  searching_installed_resources: 'Buscando en los recursos instalados…',
  no_results_in_this_category: 'No hay resultados en esta categoría.',
  read: 'Leer',
  auto_sapi_web_speech: 'Automático (SAPI + Web Speech)',
  auto_prefer_natural_neural: 'Automático (preferir Natural/Neural)',
  saved_not_detected_now: 'Guardada (no detectada ahora)',
  passage_tts_system: 'TTS de pasajes (sistema)',
  force_stop_system_tts_playback: 'Fuerza la detención de la reproducción TTS del sistema.',
  force_stop_tts: 'Forzar la detención del TTS',
  refresh_voices: 'Actualizar voces',
  tips_for_natural_tts: 'Consejos para un TTS natural',
  uses_natural_neural_and_google_voices_exposed_by:
    'Utiliza voces naturales/neuronales y de Google expuestas por su navegador (se recomienda Google Chrome). Elija voces marcadas con ★.',
  if_voices_are_missing_open_settings_voice_instal:
    'Si faltan voces, abra Configuración → Asistente de instalación de voces y siga los pasos de descarga del sistema operativo. En Windows/macOS, instale las voces naturales y luego toque',
  text_2: '.',
  auto: 'Automático',
  natural_neural_and_google_cloud_voices_use_web_s:
    'Las voces naturales/neuronales y de Google (nube) utilizan Web Speech; Las voces de escritorio como Heami/David usan Windows SAPI (trabajador EXE).',
  uses_only_voices_selected_below_marks_natural_ne:
    'Utiliza sólo las voces seleccionadas a continuación. ★ marca voces naturales/neurales.',
  in_the_exe_playback_uses_a_background_worker_win:
    'En EXE, la reproducción utiliza una ventana de trabajo en segundo plano y continúa después de cerrar la vista del pasaje.',
  uses_system_voices_e_g_heami_only_most_stable_op:
    'Usa solo voces del sistema (por ejemplo, Heami). Es la opción más estable.',
  on_windows_11_add_korean_english_and_hebrew_natu:
    'En Windows 11, agregue voces naturales en coreano, inglés y hebreo, luego toque',
  tts_engine: 'motor TTS',
  browser_optimized: 'Optimizado para el navegador',
  auto_desktop_sapi_natural_web_speech: 'Automático (Escritorio→SAPI · Natural→Web Speech)',
  web_speech_pick_voice: 'Web Speech (elegir voz)',
  windows_sapi_auxiliary: 'Windows SAPI (auxiliar)',
  electron_only: '— Solo aplicación de escritorio',
  windows_only: '— Sólo Windows',
  pause_between_verses_ms: 'Pausa entre versículos (ms)',
  sunhi_natural_is_not_in_the_list: 'SunHi (Natural) no está en la lista',
  sunhi_appears_installed_on_windows_but_is_not_li:
    'SunHi parece instalado en Windows pero aún no aparece en la lista.',
  fully_quit: 'Cierre por completo',
  korvane_restart_then_tap: 'Halvenmoor, reinicia y luego toca',
  and_wait_15_20_seconds: 'y espere de 15 a 20 segundos.',
  this_pc_does_not_have: 'Esta PC no tiene',
  sunhi_natural_installed: 'SunHi Natural instalado',
  download_sunhi_from_the_links_below_restart_the_:
    '. Descargue SunHi desde los enlaces a continuación, reinicie la aplicación y toque',
  korean_rate: 'Velocidad en coreano',
  '0_50_2_00_5_steps': '0,50×–2,00× · incrementos del 5%',
  browser_os: 'Navegador/SO',
  opened_os_settings_after_installing_voices_tap_r:
    'Se abrió la configuración del sistema operativo. Después de instalar las voces, toque Actualizar voces.',
  could_not_open_the_settings_link_open_os_setting:
    'No se pudo abrir el enlace de configuración. Abra usted mismo la configuración del sistema operativo.',
  voices_detected: 'Voces detectadas',
  not_installed_setup_needed: 'No instalada · hay que configurarla',
  opening_settings: 'Abriendo la configuración…',
  run_install_assistant: 'Ejecutar asistente de instalación',
  install_tts_voices_in_windows_or_macos_settings_:
    'Instale voces TTS en la configuración de Windows o macOS y luego actualice esta lista.',
  how_to_choose_narrator_voices: 'Cómo elegir las voces del narrador',
  each_link_jumps_to_the_matching_control_in_setti:
    'Cada enlace salta al control correspondiente en Configuración. Elija una voz, regrese al pasaje y presione ▶ Leer para usarlo.',
  from_the_passage_read_aloud_bar_use_choose_narra:
    'Desde la barra 「Leer en voz alta」 del pasaje, utilice 「Elegir voz del narrador」 para los mismos atajos.',
  the_api_key_was_verified_but_saving_to_this_pc_f:
    'Se verificó la clave API, pero no se pudo guardar en esta PC. Reinicie la aplicación; Si el problema continúa, guarde la clave nuevamente.',
  please_enter_a_password: 'Introduzca una contraseña.',
  password_confirmation_does_not_match: 'La confirmación de la contraseña no coincide.',
  password_has_been_set_api_key_management_is_now_:
    'Se ha establecido la contraseña. La gestión de la clave API está ahora bloqueada.',
  please_enter_your_current_password: 'Introduzca su contraseña actual.',
  password_has_been_removed: 'Se ha eliminado la contraseña.',
  api_key_management_lock_has_been_unlocked: 'Se ha desbloqueado la gestión de la clave API.',
  collapse_the_engine_selection_section: 'Contrae la sección de selección de motores.',
  expand_the_engine_selection_section_to_change_mo:
    'Expande la sección de selección de motores para cambiar de modelo.',
  lock_api_key_area: 'Bloquear el área de la clave API',
  voluntary_support_not_required_for_features: 'Apoyo voluntario: no es necesario para las funciones',
  korvane_core_features_are_available_to_everyone_:
    'Las funciones principales de Halvenmoor están disponibles para todos y el apoyo es voluntario y no es necesario para el uso del servicio.',
  core_features_remain_the_same_regardless_of_supp_2:
    'Las funciones principales siguen siendo las mismas independientemente del apoyo.',
  this_program_will_continue_to_be_upgraded_for_fr: 'Este programa seguirá mejorándose gratuitamente.',
  support_funds_are_used_for_youtube_channel_opera_2:
    'Los fondos de apoyo se usan para el canal de YouTube, el desarrollo de la aplicación, el funcionamiento, la infraestructura y la calidad del contenido.',
  this_is_voluntary_support_guidance_not_investmen:
    'Esto es una guía sobre el apoyo voluntario, no una captación de inversiones.',
  your_most_trusted_companion_for_bible_study: 'Su compañero más confiable para el estudio de la Biblia',
  but_sanctify_the_lord_god_in_your_hearts: 'Pero santificad al Señor Dios en vuestros corazones:',
  and_be_ready_always_to_give_an_answer_to_every_m:
    'y estad siempre preparados para dar respuesta a todo aquel que os pregunte',
  a_reason_of_the_hope_that_is_in_you_with_meeknes:
    'motivo de la esperanza que hay en vosotros con mansedumbre y temor.',
  '1_peter_3_15': '- 1 Pedro 3:15 -',
  about_this_program: 'Acerca de este programa',
  korvane_is_your_bible_study_companion_research_s:
    'Halvenmoor es su compañero de estudio bíblico. La investigación muestra primero los resultados locales; Estudio, Biblioteca de referencia, Módulos y Documento de voz le ayudan a profundizar y a tomar notas.',
  api_key_required: 'Se requiere clave API',
  how_to_create_configure_api_key: 'Cómo crear y configurar la clave API',
  get_started: 'Empezar',
  operation_was_cancelled: 'La operación se canceló.',
  open_os_speech_settings_manually_on_windows_maco:
    'Abra usted mismo la configuración de voz del sistema operativo. En Windows/macOS, use los enlaces de abajo. En Chrome/Edge, las voces instaladas del sistema aparecen en la lista de Web Speech.',
  added_the_language_pack_on_windows: 'Se añadió el paquete de idioma en Windows.',
  the_language_is_already_installed: 'El idioma ya está instalado.',
  opened_os_settings: 'Se abrió la configuración del sistema operativo.',
  on_windows_11_download_natural_voices_for_this_l:
    'En Windows 11, descargue Voces naturales para este idioma en Narrador → Voces naturales.',
  on_windows_11_download_english_natural_voices_un:
    'En Windows 11, descargue Voces naturales en inglés en Voces naturales.',
  settings_did_not_open_automatically_use_the_link:
    'La configuración no se abrió automáticamente. Use el enlace de abajo para abrir la configuración de voz.',
  after_installing_voices_in_settings_tap_refresh_:
    'Después de instalar las voces en la configuración, toque Actualizar voces.',
  language_is_present_but_settings_could_not_be_op:
    'El idioma está instalado, pero no se pudo abrir la configuración. Use el enlace de configuración de voz de abajo.',
  could_not_open_settings_use_the_link_button_belo: 'No se pudo abrir la configuración. Use el enlace de abajo.',
} satisfies Namespace<'ux'>;
