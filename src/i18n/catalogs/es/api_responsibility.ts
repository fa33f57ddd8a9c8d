/*
 * Holds the Spanish wording that tells users who pays for API use, how their key is handled, and
 * what works with or without one. Short strings serve as banner, panel and compact texts, while
 * arrays carry the legal sections, the key points and the feature lists. The same facts recur at
 * several lengths, so a change to one statement usually has to be repeated in its longer and
 * shorter forms. It is static data with no logic: the sole import is a type, erased on
 * compilation, and the order of each array is the order a consumer gets when iterating.
 */
import type { Namespace } from '../catalog';

/**
 * Compile-time checking through satisfies covers keys and value shapes, not whether the texts
 * agree. The figure 272 is typed by hand in compact_no_key, no_key_features, no_key_hint and
 * no_key_help_features, so a new count means four edits. The numbers in the legal_sections titles
 * are part of the strings: inserting a section after '1.' means renumbering the later ones by
 * hand. Section 1 also defines “Desarrolladores”, which sections 2 and 3 rely on, so it must stay
 * ahead of them. If a feature starts to need a key, take it out of both keyless lists and
 * no_key_hint, then add it to no_key_requires_features.
 */
export const api_responsibility = {
  banner_title: 'Te registras y utilizas tu propia clave API de Google: pagas todas las tarifas de uso',
  banner_body:
    'Todos los cargos, cuotas y la facturación de la API de Google Gemini corresponden únicamente al titular de la clave API (usted, el usuario). Los desarrolladores y distribuidores de Halvenmoor no cobran las tarifas de la API ni las pagan por usted.',
  panel_title: 'Aviso sobre el uso de la clave API',
  panel_lead:
    'Antes de registrar, almacenar o usar una clave API en este programa, debe leer y comprender lo siguiente.',
  legal_sections_title: 'Aviso legal',
  legal_sections: [
    {
      title: '1. Costos y facturación',
      body: 'Las cifras de uso y las estimaciones de costos que muestra este programa son solo orientativas. El cobro, la facturación y la liquidación reales se rigen por su contrato con el proveedor de la API de la clave registrada (por ejemplo, Google) y por las tarifas de ese proveedor. Los desarrolladores, distribuidores y operadores de este programa (en conjunto, los “Desarrolladores”) y el propio programa no asumen ninguna obligación de facturación, cobro, liquidación, garantía ni reembolso por el uso de la API; estos asuntos quedan exclusivamente entre usted y el proveedor.',
    },
    {
      title: '2. Responsabilidad del usuario',
      body: 'Usted es el único responsable de obtener, registrar, gestionar, almacenar, usar y proteger la clave, de evitar su exposición o filtración y de fijar límites de uso y de facturación. Todo daño, pérdida, cargo, disputa de facturación, medida administrativa o sanción legal que resulte del mal uso, del uso no autorizado, de una gestión deficiente, del desconocimiento de las políticas de facturación o del mal uso por terceros es responsabilidad suya y corre por su cuenta. Los Desarrolladores declinan toda responsabilidad en la medida en que la ley lo permita.',
    },
    {
      title: '3. Almacenamiento y transmisión de la clave',
      body: 'La clave registrada se guarda y se procesa únicamente en su dispositivo (almacenamiento local, almacenamiento seguro del sistema operativo y similares). No se envía a servidores que los Desarrolladores operen o administren ni a servidores intermediarios externos, ni se guarda en ellos ni se facilita desde ellos. Cuando el programa verifica la clave o traduce, su dispositivo puede comunicarse directamente con el proveedor de IA (por ejemplo, con la API de lenguaje generativo de Google), y la clave puede usarse con ese proveedor según lo que usted haga.',
    },
    {
      title: '4. Reconocimiento y consentimiento',
      body: 'Al introducir, registrar, guardar o usar una clave API, usted confirma que ha leído y comprendido todo este aviso y que acepta sus condiciones.',
    },
  ],
  panel_billing:
    'En todas las funciones de IA (búsqueda, análisis, comentario, narración de Gemini, etc.), las tarifas de Google, incluidos los excesos sobre el nivel gratuito, los planes de pago y los límites de cuota, corren íntegramente (100%) por cuenta de usted, el titular de la clave. Los desarrolladores y distribuidores de Halvenmoor no son parte en la facturación de la API de Google y no cobran ninguna tarifa del programa por el uso de la API.',
  compact_title: 'Todas las tarifas de uso son suyas',
  compact_body:
    'Usted mismo obtiene y registra la clave API. Todos los cargos de Gemini se rigen por su acuerdo con Google y no tienen relación con los desarrolladores ni los distribuidores de Halvenmoor.',
  compact_no_key:
    'Sin clave puede buscar en más de 272 traducciones de la Biblia, leer pasajes, usar el Strong y la voz del sistema, crear documentos de voz y abrir elementos guardados en la biblioteca.',
  no_key_features_title: 'Disponible sin una clave API',
  no_key_features: [
    'Búsqueda y lectura de la Biblia: Korean Revised Version (KRV), KJV, hebreo y griego incluidos; instale más de 272 traducciones e idiomas desde la tienda de módulos y luego busque versículos y compárelos en paralelo',
    'Análisis de palabras del idioma original · consulta del Strong en textos etiquetados',
    'Narración de pasajes y de la biblioteca con la voz del sistema: por traducción, por versículo o del texto seleccionado al arrastrar (no la narración de Gemini AI)',
    'Documentos de voz: grabación con el micrófono y transcripción con Web Speech',
    'Enciclopedia y diccionario del idioma original: datos locales de STEPBible',
    'Biblioteca: abra, imprima, exporte a Word y respalde los resultados guardados',
  ],
  points: [
    'Obtenga la clave directamente en Google AI Studio con su propia cuenta de Google.',
    'La clave API se guarda cifrada en este PC. No se envía a los servidores de los desarrolladores ni se guarda en ellos.',
    'Consulte el uso, las cuotas y la facturación en las consolas de Google Cloud y AI Studio.',
    'Los límites de la prueba gratuita, los niveles de pago y los cargos inesperados son responsabilidad suya.',
    'Las donaciones voluntarias y la distribución gratuita de este programa no tienen relación con los costos de la API de Google.',
  ],
  no_key_hint:
    'Sin una clave API puede buscar en más de 272 traducciones de la Biblia, leer y comparar pasajes, consultar el Strong, usar la voz del sistema y los documentos de voz, y abrir, imprimir o exportar elementos guardados en la biblioteca. Registre una clave en Configuración para nuevas búsquedas de IA y la narración de Gemini.',
  no_key_help_title: 'Disponible sin clave',
  no_key_help_features: [
    'Narración del texto seleccionado al arrastrar: pasajes, análisis, biblioteca, documento de voz',
    'Búsqueda y lectura de la Biblia: KRV, KJV y textos originales incluidos; más de 272 traducciones e idiomas para buscar versículos y leer en paralelo',
    'Importación de usuario en la Biblioteca de las Escrituras: convierte archivos SQL, USFM, TXT, JSON y similares a la base de datos local sin IA',
    'Análisis de palabras originales y consulta del Strong en pasajes etiquetados',
    'Narración con la voz del sistema: por traducción, por versículo o por selección, con mejor lectura de las referencias coreanas compuestas (no la narración de IA)',
    'Documentos de voz: grabación con el micrófono, reconocimiento con Web Speech, edición e historial',
    'Búsqueda local en la enciclopedia bíblica y en el diccionario del idioma original',
    'Biblioteca: abrir, buscar, filtrar y restaurar',
    'Exportación a Word e impresión de los resultados guardados',
    'Copia de seguridad e importación de la base de datos (JSON); limpieza de duplicados, datos heredados e importaciones dañadas',
  ],
  no_key_requires_title: 'Requiere una clave API',
  no_key_requires_features: [
    'Nuevas búsquedas de IA (estudio, análisis profundo, enciclopedia, diccionario original, explorador de cosmovisión)',
    'Narración de Gemini AI de pasajes y palabras del idioma original',
    'Carga de la lista de motores desde la API',
  ],
  dismiss_guidance: 'Desestimar los avisos',
  dismiss_guidance_and_start: 'Descartar avisos e iniciar',
  dismiss_guidance_hint: 'Los avisos de claves de API ya no aparecerán.',
} satisfies Namespace<'api_responsibility'>;
