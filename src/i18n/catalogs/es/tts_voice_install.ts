/*
 * Provides the Spanish text that guides a user through installing system voices for reading aloud.
 * The texts follow the state of detection: all voices found, some not yet found, or the user's own
 * language still to be installed, with separate advice for Windows and for Linux. Detection and
 * the filling of placeholders happen in the calling code, since this object holds only constant
 * strings checked against Namespace at build time.
 */
import type { Namespace } from '../catalog';

/**
 * With 2 of 4 languages found, partial_detected reads "Algunas voces aún no detectadas (2/4)";
 * all_detected uses the same pair and suits only equal numbers. The language placeholder sits in
 * the middle of sentences, so it needs a readable name such as "coreano" and not a code such as
 * "ko". Both panel_intro and linux_refresh quote the button label "Actualizar voces" from
 * refresh_voices, so a new label has to be repeated in them.
 */
export const tts_voice_install = {
  wizard_title: 'Asistente de instalación de voces TTS',
  wizard_subtitle:
    'Las voces de narración en coreano, inglés, hebreo y griego deben estar instaladas en Windows/macOS o Chrome. Instale su idioma primero.',
  open_wizard: 'Abrir asistente de instalación de voces',
  panel_title: 'Instalación de voz TTS · detección',
  panel_intro:
    'Para los idiomas que faltan, use los enlaces Ejecutar asistente de instalación o configuración del sistema operativo, luego toque Actualizar voces.',
  all_detected: 'Se detectaron todas las voces de idiomas ({{count}}/{{total}})',
  partial_detected: 'Algunas voces aún no detectadas ({{count}}/{{total}})',
  all_detected_short: 'Voces TTS detectadas para todos los idiomas registrados.',
  some_missing: 'Algunas voces de idiomas aún no se detectan. Instálelos a continuación.',
  refresh_voices: 'Actualizar voces',
  primary_missing_title: 'La voz de tu idioma aún no está instalada',
  primary_missing_body:
    'Instale voces {{language}} en la configuración de su sistema operativo para escuchar pasajes y narraciones de contenido en su idioma.',
  your_language: 'Tu idioma (instalar primero)',
  os_note:
    'Halvenmoor no puede incluir voces TTS del sistema operativo (licencias de Microsoft/Apple). Descárgalos gratis desde la configuración del sistema operativo.',
  linux_title: 'Linux y otras plataformas',
  linux_body:
    'Chrome o Edge utilizan la API Web Speech. Instale motores de voz del sistema y paquetes de idiomas del navegador, luego actualice las voces.',
  linux_chrome: 'Chrome: Configuración → Accesibilidad → Texto a voz, o chrome://settings/languages',
  linux_refresh: 'Después de instalar voces, toque Actualizar voces aquí varias veces para actualizar la lista.',
  open_tts_settings: 'Abrir la configuración TTS de pasajes',
  done: 'Terminado',
  windows_detected: 'Idioma de visualización de Windows: {{language}} (detectado automáticamente)',
  windows_install_hint:
    'Windows está configurado en este idioma. Utilice el botón a continuación para descargar voces {{language}} TTS.',
  windows_install_cta: 'Descargar voz {{language}}',
  windows_opening_settings: 'Abriendo la configuración de Windows…',
  windows_voice_ready: 'Voz TTS detectada: {{language}}.',
  windows_no_passage_lang:
    'El idioma de visualización de Windows no es coreano, inglés, hebreo o griego. Instale la voz para el idioma bíblico que lee a continuación.',
} satisfies Namespace<'tts_voice_install'>;
