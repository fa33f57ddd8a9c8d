/*
 * Holds the Spanish texts for choosing which browser opens the main window. There is no logic
 * here: code elsewhere reads a text by key, and satisfies lets the compiler check the object
 * against Namespace while keeping its own inferred type. The import is type-only, so it is erased
 * and loads nothing at run time.
 */
import type { Namespace } from '../catalog';

/**
 * Names in double braces are plain characters in this object, so keep them unchanged when
 * rewording. With preferred as Chrome and active as Edge, summary reads "Preferido: Chrome · En
 * ejecución: Edge". The save texts promise an effect at the next launch and the switch texts an
 * immediate one, so their wording must not be swapped.
 */
export const browser_host = {
  section_title: 'Navegador principal (Chrome / Edge)',
  summary_loading: 'Cargando la configuración del navegador...',
  summary: 'Preferido: {{preferred}} · En ejecución: {{active}}',
  description:
    'Elija qué navegador abre la ventana principal de Halvenmoor. Tu elección se aplica en el próximo lanzamiento de la aplicación.',
  profile_note:
    'Chrome y Edge usan perfiles separados para iniciar más rápido. El primer cambio a Edge copia los ajustes guardados esenciales de su perfil de Chrome.',
  preference_label: 'Navegador para iniciar',
  auto: 'Automático',
  auto_hint: 'Chrome si está instalado, de lo contrario Edge',
  chrome: 'Google Chrome',
  chrome_hint: 'A menudo es mejor para las voces en la nube de Google',
  edge: 'Microsoft Edge',
  edge_hint: 'A menudo preinstalado en Windows',
  unknown: 'Desconocido',
  current_active: 'En ejecución',
  refresh: 'Actualizar',
  save_next_launch: 'Guardar para el próximo lanzamiento',
  switch_now: 'Aplicar ahora',
  save_success: 'Su elección de navegador se aplicará en el próximo lanzamiento.',
  switch_success: 'Navegador cambiado.',
  switch_already: 'Ya se está ejecutando en el navegador seleccionado.',
  switch_pending: 'Volver a abrir la ventana principal. Por favor, espere un momento.',
  error_unsupported: 'La selección del navegador no es compatible con este entorno.',
  error_network: 'No se ha podido contactar con el proceso del anfitrión.',
  error_browser_missing: 'No se ha encontrado el navegador seleccionado. Instala Chrome o Edge.',
  error_browser_launch_failed: 'No se ha podido abrir la ventana del navegador.',
  error_unknown: 'No se pueden guardar las preferencias.',
} satisfies Namespace<'browser_host'>;
