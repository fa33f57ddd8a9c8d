/*
 * Holds the Spanish text of the welcome screen: highlights for research and voice documents, a
 * voluntary support notice, a Bible quotation, a short description of the app and the API key
 * prompts. The strings sit in one flat constant, with shared key prefixes standing in for nesting,
 * so a heading and its paragraph are tied together only by names such as voice_mic_title and
 * voice_mic_desc. Nothing runs here beyond creating the object, and the satisfies clause compares
 * it with the welcome namespace during type checking.
 */
import type { Namespace } from '../catalog';

/**
 * The three scripture_line values are one sentence split for display and must be read in order.
 * Spanish word order spreads the verse differently from English, so change them as a set rather
 * than translating a line alone. The tagline, about_body, scripture_ref, get_started and API key
 * texts repeat wording that the Spanish ux catalog stores under its own keys; the copies are
 * independent, so an edit here does not reach that one. The verse itself is worded differently in
 * the two catalogs. research_ai_desc quotes the start of a button label, “Obtener IA…”, and
 * depends on that label keeping the same wording.
 */
export const welcome = {
  research_highlight_title: 'Centro de investigación: local primero + IA opcional',
  research_highlight_lead:
    'Las búsquedas de enciclopedia, idioma original y preguntas y respuestas comparten una pestaña. Consulte primero las Biblias, diccionarios, temas y comentarios instalados; pida la IA solo cuando la necesite.',
  research_local_title: 'Búsqueda instantánea de bases de datos locales',
  research_local_desc:
    'La búsqueda con lupa muestra resultados de recursos instalados inmediatamente, sin una clave API.',
  research_library_title: 'Biblioteca de referencia',
  research_library_desc:
    'Panel flotante y búsqueda unificada en pantalla completa, filtros, TTS y paso a la pestaña Investigación.',
  research_modules_title: 'Tienda de módulos',
  research_modules_desc:
    'Elija e instale muchas traducciones de la Biblia (coreano, inglés, idiomas originales y más); alimentan a la vez la lectura de pasajes, la investigación y la Biblioteca de referencia.',
  research_ai_title: 'IA cuando la necesitas',
  research_ai_desc:
    'Después de los resultados locales, utilice el botón morado “Obtener IA…” para obtener respuestas enciclopédicas, originales o bíblicas.',
  voice_highlight_title: 'Documento de voz',
  voice_highlight_lead: 'Hable por el micrófono y escriba documentos en vivo en un editor estilo procesador de textos.',
  voice_mic_title: 'hablar para escribir',
  voice_mic_desc:
    'En la pestaña Documento de voz, lo que dice aparece como texto en vivo en un editor estilo procesador de textos, ideal para notas de sermones, diarios devocionales y preguntas en borrador, sin teclear.',
  voice_file_title: 'Audio · Vídeo → Texto',
  voice_file_desc:
    'Suelte o elija archivos MP3, WAV, M4A, MP4 y similares para transcribir todo su contenido a texto. Ideal para conferencias, sermones y grabaciones de entrevistas.',
  voice_search_title: 'Entrada de voz en cuadros de búsqueda',
  voice_search_desc:
    'Utilice el micrófono en los cuadros de búsqueda de Estudio e investigación (Enciclopedia, Original, Preguntas y respuestas) para expresar su pregunta o palabra clave.',
  scroll_hint:
    'Desplácese hacia abajo para ver la clave API, la información de apoyo y la guía de bienvenida completa.',
  donation_title: 'Guía de apoyo voluntario',
  donation_body: 'El apoyo voluntario para mejorar la aplicación no está relacionado con el acceso a las funciones.',
  donation_free_upgrade: 'Esta aplicación seguirá recibiendo actualizaciones gratuitas.',
  dont_show_again: 'No volver a mostrar',
  tagline: 'Su compañero más confiable para el estudio de la Biblia',
  scripture_line1: 'Santificad a Cristo como Señor en vuestros corazones,',
  scripture_line2: 'estando siempre preparados para presentar defensa',
  scripture_line3: 'con mansedumbre y reverencia ante todo el que os pida razón de la esperanza que hay en vosotros.',
  scripture_ref: '- 1 Pedro 3:15 -',
  about_title: 'Acerca de este programa',
  about_body:
    'Halvenmoor es su compañero de estudio bíblico. La investigación muestra primero los resultados locales; Estudio, Biblioteca de referencia, Módulos y Documento de voz le ayudan a profundizar y a tomar notas.',
  api_key_required_title: 'Se requiere clave API',
  api_key_help_button: 'Cómo crear y configurar la clave API',
  get_started: 'Empezar',
} satisfies Namespace<'welcome'>;
