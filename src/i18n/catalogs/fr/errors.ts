/*
 * Turns error codes into French text a user can act on. A failure can draw on two places: a short
 * heading under titles and a longer explanation at the top level, linked by using the same key in
 * both. A third group, nested under context, words the failure by the task that was running rather
 * than by its cause. Selecting the code, and falling back to a general text when none fits, is
 * left to the caller. The object is constant data with no placeholders, so each text can be shown
 * as it stands.
 */
import type { Namespace } from '../catalog';

/**
 * For timeout, the heading is titles.timeout and the body is errors.timeout. The pairing has
 * limits: context is a string under titles but an object at the top level, context_ai and
 * context_load exist just as headings, and some bodies, such as backup_failed and boundary, have
 * no heading. Bodies with a "[Que faire]" part carry their steps as \n line breaks, which HTML
 * collapses unless the styling preserves them. The save, print and pdf texts under context repeat
 * save_failed, print_failed and pdf_export_failed word for word, so edit each pair together.
 */
export const errors = {
  title: "Une erreur s'est produite",
  titles: {
    cancelled: 'Demande annulée',
    api_key_missing: 'Clé API Google Gemini requise',
    api_key_invalid: 'Vérifiez votre clé API',
    api_key_storage: "Échec de l'enregistrement de la clé API",
    server_busy: 'Les serveurs Google AI sont occupés',
    rate_limit: 'Limite de requêtes dépassée',
    safety_filter: 'Bloqué par le filtre de sécurité IA',
    model_not_found: 'Moteur IA sélectionné introuvable',
    bad_request: 'Vérifiez votre demande',
    network: 'Vérifiez votre connexion Internet',
    timeout: 'La réponse a expiré',
    ai_empty_response: "L'IA a renvoyé une réponse vide",
    ai_parse_failed: "Impossible d'analyser la réponse de l'IA",
    ai_content_failed: "L'IA n'a pas pu générer de contenu",
    billing_required: 'Facturation Google\u00a0Cloud requise',
    permission_denied: 'Autorisation API refusée',
    import_empty: 'Le fichier de sauvegarde ne contient aucun élément',
    import_invalid_json: 'Format de fichier de sauvegarde invalide',
    import_failed: 'La restauration de la sauvegarde a échoué',
    pdf_export_failed: "Échec de l'exportation PDF",
    pdf_target_missing: 'Rien à imprimer',
    print_frame_unavailable: "Impossible d'ouvrir la fenêtre d'impression",
    db_storage_failed: 'Problème de stockage des données',
    bible_data_missing: 'Données bibliques manquantes',
    load_item_failed: "Impossible de charger l'élément",
    save_failed: "Échec de l'enregistrement",
    context: "La tâche n'a pas pu être terminée",
    context_ai: "Impossible de récupérer la réponse de l'IA",
    context_load: "Impossible de charger l'élément",
    generic: "Une erreur s'est produite",
  },
  cancelled: 'La demande a été annulée.',
  generic:
    "La cause exacte n'a pas pu être déterminée automatiquement.\n\n[Que faire]\n1. Vérifiez votre connexion Internet, ainsi que la clé API et le moteur IA dans Paramètres.\n2. Redémarrez l'application et réessayez.\n3. Si le problème persiste, utilisez un résultat antérieur de la bibliothèque ou raccourcissez la question.",
  server_busy:
    'Les serveurs Google AI sont actuellement très occupés. Veuillez attendre 10 à 20 secondes et réessayer.',
  rate_limit:
    'Trop de demandes ont été envoyées en peu de temps. Veuillez patienter environ une minute et réessayer lentement.',
  api_key_invalid:
    "La clé API Google Gemini enregistrée n'est pas valide ou manque d'autorisations.\n\n[Que faire]\n1. Saisissez à nouveau la clé dans Paramètres → Clés API, sans espaces superflus.\n2. Dans Google AI Studio, vérifiez que la clé est active et que l'API Generative Language est activée.\n3. Créez une nouvelle clé, remplacez l'ancienne et vérifiez-la avec Charger les moteurs.",
  api_key_missing:
    "Aucune clé API Google Gemini n'est enregistrée.\n\n[Que faire]\n1. Ouvrez Paramètres → Clés API.\n2. Saisissez une clé de Google AI Studio et enregistrez-la.\n3. Cliquez sur Charger les moteurs et vérifiez que la liste des modèles s'affiche.\n\nLes fonctions d'IA nécessitent une clé API. Les résultats antérieurs restent accessibles depuis la bibliothèque.",
  api_key_storage:
    "La clé API n'a pas pu être enregistrée de façon sécurisée sur ce PC.\n\n[Que faire]\n1. Quittez complètement l'application et relancez-la.\n2. Saisissez et enregistrez à nouveau la clé dans Paramètres → Clés API.\n3. Vérifiez si un antivirus ou un logiciel de sécurité bloque le dossier Web Halvenmoor.",
  bad_request:
    "La demande n'a pas pu être traitée à cause du passage, de la question ou des réglages du moteur IA.\n\n[Que faire]\n1. Assurez-vous que le passage ou la question n’est ni vide ni trop long.\n2. Dans Paramètres → Clés API, rétablissez le moteur IA par défaut ou choisissez un autre modèle pris en charge.\n3. Raccourcissez et clarifiez la question, puis réessayez.",
  safety_filter:
    'La réponse a été bloquée par les règles de sécurité de Google AI.\n\n[Que faire]\n1. Reformulez la question sur un ton académique ou théologique.\n2. Retirez les expressions sensibles.\n3. Essayez un autre moteur IA.',
  network:
    "Impossible de se connecter aux serveurs Google AI.\n\n[Que faire]\n1. Vérifiez votre connexion Internet.\n2. Assurez-vous qu'aucun pare-feu ne bloque les serveurs du fournisseur d'IA.\n3. Désactivez tout VPN ou proxy et réessayez.",
  model_not_found:
    "Google n'a pas trouvé le moteur IA (modèle) sélectionné.\n\n[Que faire]\n1. Cliquez sur Charger les moteurs dans Paramètres → Clés API.\n2. Choisissez un modèle dans la liste.\n3. Si un nom de modèle obsolète est enregistré (par exemple gemini-2.x), revenez au modèle par défaut.",
  timeout:
    "Le serveur d'IA n'a pas répondu dans le délai imparti.\n\n[Que faire]\n1. Vérifiez votre connexion Internet.\n2. Raccourcissez le passage ou la question.\n3. Attendez 1 à 2 minutes au cas où le serveur serait occupé.",
  ai_empty_response:
    'L’IA a renvoyé une réponse vide.\n\n[Que faire]\n1. Reposez la question dans un instant.\n2. Choisissez un autre moteur IA.\n3. Formulez une question plus précise.',
  ai_parse_failed:
    "L'application n'a pas pu interpréter le format de la réponse de l'IA.\n\n[Que faire]\n1. Lancez la fonction encore une fois.\n2. Passez au moteur IA par défaut.\n3. Divisez la question en questions plus courtes.",
  ai_content_failed:
    "L’IA n’a pas pu produire l'analyse demandée.\n\n[Que faire]\n1. Formulez clairement le passage ou la question.\n2. Ajoutez une phrase de contexte.\n3. Essayez un autre moteur IA.",
  billing_required:
    "Cette fonction d'IA nécessite la facturation. Activez la facturation de votre clé API dans la console Google, puis réessayez.",
  permission_denied:
    "Cette clé API ne peut pas utiliser la fonction d'IA demandée.\n\n[Que faire]\n1. Vérifiez dans Google Cloud que l'API Generative Language est activée.\n2. Contrôlez les restrictions de la clé par référent HTTP ou adresse IP.\n3. Créez une nouvelle clé et enregistrez-la.",
  import_empty:
    'Le fichier sélectionné ne contient aucun élément à restaurer. Veuillez choisir un autre fichier de sauvegarde.',
  import_invalid_json:
    "Le format du fichier de sauvegarde n'est pas valide. Assurez-vous qu'il s'agit d'un fichier de sauvegarde JSON et essayez un autre fichier.",
  import_failed:
    "Le fichier de sauvegarde n'a pas pu être restauré. Vérifiez si le fichier est endommagé et réessayez.",
  export_word_failed: "Le document Word n'a pas pu être créé. Réessayez plus tard ou réduisez la quantité de contenu.",
  print_failed: "Un problème est survenu lors de la préparation de l'impression. Actualisez l'écran et réessayez.",
  pdf_export_failed:
    "Un problème est survenu lors de l'enregistrement du PDF. Vérifiez l'espace disque disponible et réessayez.",
  pdf_target_missing:
    "Le contenu à imprimer est introuvable. Attendez que l'écran de résultats s'affiche entièrement et réessayez.",
  print_frame_unavailable:
    "La fenêtre d'impression n'a pas pu être ouverte. Désactivez le blocage des fenêtres contextuelles ou redémarrez l'application.",
  load_item_failed:
    "L'élément de bibliothèque n'a pas pu être chargé. Il est peut-être endommagé\u00a0: essayez un autre élément ou supprimez-le de la bibliothèque.",
  save_failed: "L'enregistrement a échoué. Vérifiez l'espace disque disponible et les autorisations, puis réessayez.",
  dedup_failed: "Le nettoyage des doublons n'a pas pu être effectué. Veuillez réessayer plus tard.",
  legacy_purge_failed: "Le nettoyage des éléments hérités n'a pas pu être terminé. Veuillez réessayer plus tard.",
  backup_failed: "Le fichier de sauvegarde n'a pas pu être créé. Vérifiez l'emplacement de sauvegarde et réessayez.",
  db_load_failed: "La bibliothèque n'a pas pu être chargée. Redémarrez l'application ou passez au stockage par défaut.",
  db_storage_failed:
    "Un problème est survenu lors de la sauvegarde des données de texte biblique. Redémarrez l'application et essayez à nouveau Lire Passage.",
  bible_data_missing:
    'Les fichiers de données bibliques sont absents de cette installation. Veuillez réinstaller la dernière version.',
  boundary:
    'Un problème inattendu a empêché l’affichage de l’écran. Cliquez sur Redémarrer le programme ci-dessous pour récupérer.',
  context: {
    ai: "La réponse de l'IA n'a pas pu être obtenue.\n\n[Que faire]\n1. Dans Paramètres → Clés API, vérifiez que la clé est enregistrée et valide.\n2. Cliquez sur Charger les moteurs et vérifiez que la liste des modèles s'affiche.\n3. Vérifiez votre connexion Internet et essayez une question plus courte.",
    library: "La tâche de bibliothèque n'a pas pu être terminée. Veuillez réessayer plus tard.",
    import: "Le fichier de sauvegarde n'a pas pu être chargé. Vérifiez le format du fichier et réessayez.",
    export: "L'exportation n'a pas pu être terminée. Veuillez réessayer plus tard.",
    print: "Un problème est survenu lors de la préparation de l'impression. Actualisez l'écran et réessayez.",
    pdf: "Un problème est survenu lors de l'enregistrement du PDF. Vérifiez l'espace disque disponible et réessayez.",
    settings: 'Un problème est survenu lors de la vérification des paramètres. Vérifiez votre clé API et réessayez.',
    load: "L'élément n'a pas pu être chargé. Choisissez un autre élément ou supprimez-le de la bibliothèque.",
    save: "L'enregistrement a échoué. Vérifiez l'espace disque disponible et les autorisations, puis réessayez.",
  },
} satisfies Namespace<'errors'>;
