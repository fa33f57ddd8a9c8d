/*
 * Supplies the Spanish wording for microphone input through the browser's Web Speech API:
 * readiness, browser advice, failures and a microphone test. All values are constant strings in
 * one flat object, so the code that detects the browser or measures the level picks the key and
 * this object only answers with text. The satisfies clause makes a mismatch with Namespace a
 * compile error and adds no check at run time.
 */
import type { Namespace } from '../catalog';

/**
 * The microphone_ texts separate causes that need different actions: access denied, no device
 * found, device in use, or no microphone API at all. Keep them distinct, since each sends the user
 * to a different place. The percent sign belongs to mic_sensitivity_value, so the value has to be
 * a bare number: 80 gives "Sensibilidad 80%", while "80%" would show the sign twice. Both test
 * hints refer to a green level passing a red threshold line, so they must change if those colours
 * do. Two texts also quote the tab name "Documento de voz", which is defined in tabs.voice_doc.
 */
export const browser_stt = {
  section_title: 'Entrada de voz (Web Speech)',
  summary_ready: 'Web Speech · {{lang}} · entrada de micrófono lista',
  summary_unsupported: 'La entrada de voz Web Speech no es compatible con este navegador.',
  description:
    'Convierte la voz del micrófono en texto con la API Web Speech del navegador. Se recomienda Google Chrome.',
  language_label: 'Idioma de reconocimiento',
  language_hint: 'Se aplica a la entrada de micrófono en los campos de búsqueda y en el Documento de voz.',
  optimal_browser: 'Entorno óptimo del navegador. Permita el acceso al micrófono para empezar.',
  suboptimal_browser: 'Funciona de forma más fiable en Google Chrome. (Edge también es compatible).',
  unsupported_browser: 'El reconocimiento de voz web no está disponible. Utiliza Google Chrome.',
  speech_network:
    'No se ha podido acceder al servicio de reconocimiento de voz. Comprueba tu conexión a Internet e inténtalo de nuevo. (Web Speech utiliza un servidor de voz en línea).',
  speech_electron_shell:
    'La entrada de voz no es compatible con este ejecutable (una versión de escritorio antigua). Reinstale la última versión de halvenmoor-web-standalone.exe (lanzador de Chrome).',
  speech_start_failed: 'No se ha podido iniciar el reconocimiento del micrófono. Inténtalo de nuevo en un momento.',
  browser_chrome: 'Google Chrome: optimizado para la entrada de voz web y TTS.',
  browser_edge: 'Microsoft Edge: optimizado para entrada de voz web y TTS.',
  browser_safari: 'Safari: las funciones de voz pueden ser limitadas. Se recomienda Chrome.',
  browser_firefox: 'Firefox: es posible que el reconocimiento de voz web no esté disponible.',
  browser_other: 'Navegador actual: se recomienda Google Chrome.',
  tip_mic_permission: 'Se requiere permiso del micrófono para la entrada de voz.',
  tip_chrome_edge: 'Natural/Neural TTS suena mejor en Google Chrome.',
  tip_save_library: 'Utilice [Guardar] o [Historial] en la pestaña Documento de voz para gestionar documentos.',
  lang_ko: 'Coreano',
  lang_en: 'Inglés',
  microphone_denied:
    'Se ha denegado el acceso al micrófono. Permite Chrome o Edge en Configuración de Windows → Privacidad → Micrófono y vuelve a intentarlo.',
  microphone_not_found:
    'No se ha encontrado ningún micrófono. Compruebe su dispositivo de entrada en Configuración de Windows → Sistema → Sonido.',
  microphone_busy:
    'El micrófono no está disponible. Es posible que otra aplicación la esté usando o que el dispositivo esté desconectado.',
  microphone_unavailable:
    'La API de micrófono no está disponible en este entorno. Usa Chrome o Edge para ejecutar Halvenmoor.',
  mic_test_label: 'Entrada de micrófono',
  mic_test_hint:
    'Hable y confirme que el nivel verde pasa la línea roja del umbral. Utilice el control deslizante de sensibilidad para captar una voz más baja.',
  mic_test_start: 'Prueba su micrófono',
  mic_test_stop: 'Detener prueba',
  mic_level_label: 'Nivel de entrada',
  mic_level_ok: 'Nivel correcto para el reconocimiento',
  mic_level_low: 'Demasiado silencioso: aumenta la sensibilidad o habla más cerca del micrófono',
  mic_sensitivity_label: 'Sensibilidad del micrófono:',
  mic_sensitivity_hint:
    'Los valores más altos captan una voz más baja. Utilice la prueba de micrófono y confirme que el nivel verde pasa la línea roja del umbral.',
  mic_sensitivity_low: 'Bajo',
  mic_sensitivity_high: 'Alto',
  mic_sensitivity_value: 'Sensibilidad {{value}}%',
  mic_too_quiet: 'La entrada es demasiado silenciosa. Aumente la sensibilidad o hable más cerca del micrófono.',
} satisfies Namespace<'browser_stt'>;
