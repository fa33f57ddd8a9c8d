/*
 * Gives the Spanish titles and explanations shown when an operation fails. The object has three
 * layers: a short heading under titles, a full message at the top level under a specific cause,
 * and a broader message under context for the kind of task that failed. Choosing between them is
 * left to the calling code, since everything here is constant text. Many longer messages put the
 * cause first, then a blank line, then numbered steps under "[Qué hacer]". The type import
 * disappears on compilation, and satisfies checks the shape only at build time.
 */
import type { Namespace } from '../catalog';

/**
 * For a cause such as timeout, titles.timeout is the heading and timeout the body, but the two key
 * sets are not equal: export_word_failed has a body and no title, while titles.context_ai has no
 * body of that name. The key context is a string inside titles and an object at the top level, so
 * a lookup must use the full path. The escaped \n\n are real line breaks, and the steps run
 * together if the display collapses whitespace. The texts context.save, context.pdf and
 * context.print repeat save_failed, pdf_export_failed and print_failed as separate literals, so
 * reword both copies together.
 */
export const errors = {
  title: 'Se produjo un error',
  titles: {
    cancelled: 'Solicitud cancelada',
    api_key_missing: 'Se requiere clave API de Google Gemini',
    api_key_invalid: 'Verifique su clave API',
    api_key_storage: 'No se pudo guardar la clave API',
    server_busy: 'Los servidores de Google AI están ocupados',
    rate_limit: 'Se superó el límite de solicitudes',
    safety_filter: 'Bloqueado por filtro de seguridad de IA',
    model_not_found: 'Motor de IA seleccionado no encontrado',
    bad_request: 'Revise su solicitud',
    network: 'Comprueba tu conexión a Internet',
    timeout: 'Se agotó el tiempo de respuesta',
    ai_empty_response: 'La IA devolvió una respuesta vacía',
    ai_parse_failed: 'No se pudo analizar la respuesta de la IA',
    ai_content_failed: 'La IA no pudo generar contenido',
    billing_required: 'Se requiere facturación de Google Cloud',
    permission_denied: 'Permiso API denegado',
    import_empty: 'El archivo de copia de seguridad no tiene elementos',
    import_invalid_json: 'Formato de archivo de copia de seguridad no válido',
    import_failed: 'La restauración de la copia de seguridad falló',
    pdf_export_failed: 'La exportación de PDF falló',
    pdf_target_missing: 'Nada que imprimir',
    print_frame_unavailable: 'No se pudo abrir la ventana de impresión',
    db_storage_failed: 'problema de almacenamiento de datos',
    bible_data_missing: 'Faltan datos bíblicos',
    load_item_failed: 'No se pudo cargar el elemento',
    save_failed: 'Error al guardar',
    context: 'La tarea no se pudo completar',
    context_ai: 'No se pudo recuperar la respuesta de IA',
    context_load: 'No se pudo cargar el elemento',
    generic: 'Se produjo un error',
  },
  cancelled: 'La solicitud fue cancelada.',
  generic:
    'No pudimos determinar automáticamente la causa exacta.\n\n[Qué hacer]\n1. Compruebe su conexión a Internet, y la clave API y el motor de IA en Configuración.\n2. Reinicie la aplicación e inténtelo de nuevo.\n3. Si continúa, use un resultado anterior de la Biblioteca o acorte la pregunta.',
  server_busy:
    'Los servidores de Google AI están muy ocupados en este momento. Espere entre 10 y 20 segundos y vuelva a intentarlo.',
  rate_limit:
    'Se enviaron demasiadas solicitudes en poco tiempo. Espere aproximadamente un minuto y vuelva a intentarlo lentamente.',
  api_key_invalid:
    'La clave API de Google Gemini registrada no es válida o no tiene permiso.\n\n[Qué hacer]\n1. Vuelva a introducir la clave en Configuración → Claves API, sin espacios de más.\n2. En Google AI Studio, confirme que la clave está activa y que la API de lenguaje generativo está habilitada.\n3. Genere una clave nueva, reemplace la anterior y compruébela con Cargar motores.',
  api_key_missing:
    'No hay ninguna clave API de Google Gemini registrada.\n\n[Qué hacer]\n1. Abra Configuración → Claves API.\n2. Introduzca una clave de Google AI Studio y guárdela.\n3. Haga clic en Cargar motores y confirme que se muestra la lista de modelos.\n\nLas funciones de IA necesitan una clave API. Los resultados anteriores se pueden seguir abriendo desde la Biblioteca.',
  api_key_storage:
    'No se pudo guardar la clave API de forma segura en este PC.\n\n[Qué hacer]\n1. Cierre la aplicación por completo y vuelva a iniciarla.\n2. Introduzca y guarde la clave de nuevo en Configuración → Claves API.\n3. Compruebe si un antivirus o programa de seguridad bloquea la carpeta web de Halvenmoor.',
  bad_request:
    'No se pudo procesar la solicitud debido al pasaje, la pregunta o la configuración del motor de IA.\n\n[Qué hacer]\n1. Asegúrese de que el pasaje o la pregunta no estén vacíos ni sean demasiado largos.\n2. En Configuración → Claves API, vuelva al motor de IA predeterminado o elija otro modelo compatible.\n3. Acorte y aclare la pregunta e inténtelo de nuevo.',
  safety_filter:
    'La respuesta fue bloqueada por las políticas de seguridad de Google AI.\n\n[Qué hacer]\n1. Reformule la pregunta en un tono académico o teológico.\n2. Quite las expresiones delicadas.\n3. Pruebe con otro motor de IA.',
  network:
    'No se pudo conectar con los servidores de Google AI.\n\n[Qué hacer]\n1. Compruebe su conexión a Internet.\n2. Confirme que ningún cortafuegos bloquea los servidores del proveedor de IA.\n3. Desactive cualquier VPN o proxy e inténtelo de nuevo.',
  model_not_found:
    'Google no encontró el motor de IA (modelo) seleccionado.\n\n[Qué hacer]\n1. Haga clic en Cargar motores en Configuración → Claves API.\n2. Elija un modelo de la lista.\n3. Si hay guardado un nombre de modelo obsoleto (por ejemplo, gemini-2.x), vuelva al predeterminado.',
  timeout:
    'El servidor de IA no respondió dentro del tiempo límite.\n\n[Qué hacer]\n1. Compruebe su conexión a Internet.\n2. Acorte el pasaje o la pregunta.\n3. Espere 1 o 2 minutos por si el servidor está ocupado.',
  ai_empty_response:
    'La IA devolvió una respuesta vacía.\n\n[Qué hacer]\n1. Vuelva a preguntar en un momento.\n2. Elija otro motor de IA.\n3. Haga la pregunta más concreta.',
  ai_parse_failed:
    'La aplicación no pudo interpretar el formato de la respuesta de la IA.\n\n[Qué hacer]\n1. Ejecute la función una vez más.\n2. Cambie al motor de IA predeterminado.\n3. Divida la pregunta en otras más pequeñas.',
  ai_content_failed:
    'La IA no pudo elaborar el análisis solicitado.\n\n[Qué hacer]\n1. Escriba el pasaje o la pregunta con claridad.\n2. Añada una frase de contexto.\n3. Pruebe con otro motor de IA.',
  billing_required:
    'Esta función de IA requiere facturación. Active la facturación de su clave API en la consola de Google e inténtelo de nuevo.',
  permission_denied:
    'Esta clave API no puede usar la función de IA solicitada.\n\n[Qué hacer]\n1. Confirme en Google Cloud que la API de lenguaje generativo está habilitada.\n2. Revise las restricciones de la clave por referente HTTP o dirección IP.\n3. Genere una clave nueva y regístrela.',
  import_empty:
    'El archivo seleccionado no tiene elementos para restaurar. Elija un archivo de copia de seguridad diferente.',
  import_invalid_json:
    'El formato del archivo de respaldo no es válido. Asegúrese de que sea un archivo de copia de seguridad JSON y pruebe con otro archivo.',
  import_failed:
    'No se pudo restaurar el archivo de copia de seguridad. Compruebe si el archivo está dañado y vuelva a intentarlo.',
  export_word_failed:
    'No se pudo crear el documento de Word. Vuelve a intentarlo más tarde o reduce la cantidad de contenido.',
  print_failed:
    'Se produjo un problema mientras se preparaba para imprimir. Actualiza la pantalla y vuelve a intentarlo.',
  pdf_export_failed:
    'Ocurrió un problema al guardar el PDF. Verifique el espacio libre en el disco e inténtelo nuevamente.',
  pdf_target_missing:
    'No se pudo encontrar el contenido para imprimir. Espere hasta que la pantalla de resultados se muestre por completo e inténtelo de nuevo.',
  print_frame_unavailable:
    'No se pudo abrir la ventana de impresión. Desactive el bloqueo de ventanas emergentes o reinicie la aplicación.',
  load_item_failed:
    'No se pudo cargar el elemento de la biblioteca. Es posible que esté dañado; pruebe con otro elemento o elimínelo de la biblioteca.',
  save_failed: 'Error al guardar. Verifique el espacio libre en el disco y los permisos, luego inténtelo nuevamente.',
  dedup_failed: 'No se pudo completar la limpieza de duplicados. Inténtelo de nuevo más tarde.',
  legacy_purge_failed: 'No se pudo completar la limpieza de elementos heredados. Inténtelo de nuevo más tarde.',
  backup_failed:
    'No se pudo crear el archivo de copia de seguridad. Verifique la ubicación para guardar y vuelva a intentarlo.',
  db_load_failed: 'No se pudo cargar la biblioteca. Reinicie la aplicación o cambie al almacenamiento predeterminado.',
  db_storage_failed:
    'Ocurrió un problema al guardar datos de texto bíblico. Reinicie la aplicación e intente Leer Pasaje nuevamente.',
  bible_data_missing: 'Faltan archivos de datos bíblicos en esta instalación. Vuelva a instalar la última versión.',
  boundary:
    'Un problema inesperado impidió que se mostrara la pantalla. Haga clic en Reiniciar programa a continuación para recuperarlo.',
  context: {
    ai: 'No se pudo obtener la respuesta de la IA.\n\n[Qué hacer]\n1. En Configuración → Claves API, confirme que la clave está registrada y es válida.\n2. Haga clic en Cargar motores y confirme que se muestra la lista de modelos.\n3. Compruebe su conexión a Internet y pruebe con una pregunta más corta.',
    library: 'No se pudo completar la tarea de la biblioteca. Inténtelo de nuevo más tarde.',
    import:
      'No se pudo cargar el archivo de copia de seguridad. Verifique el formato del archivo e inténtelo nuevamente.',
    export: 'No se pudo completar la exportación. Inténtelo de nuevo más tarde.',
    print: 'Se produjo un problema mientras se preparaba para imprimir. Actualiza la pantalla y vuelve a intentarlo.',
    pdf: 'Ocurrió un problema al guardar el PDF. Verifique el espacio libre en el disco e inténtelo nuevamente.',
    settings: 'Ocurrió un problema al verificar la configuración. Verifique su clave API e inténtelo nuevamente.',
    load: 'No se pudo cargar el elemento. Elija otro elemento o elimínelo de la Biblioteca.',
    save: 'Error al guardar. Verifique el espacio libre en el disco y los permisos, luego inténtelo nuevamente.',
  },
} satisfies Namespace<'errors'>;
