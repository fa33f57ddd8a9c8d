/*
 * Supplies the French wording for choosing which browser opens the main window. The code is plain
 * data: one object of strings, checked by satisfies against the type for its namespace while
 * keeping its own inferred type. The import is type-only, so it leaves nothing behind at run time.
 */
import type { Namespace } from '../catalog';

/**
 * Names in double braces are ordinary characters here, and the code that shows the text must fill
 * them under the same names: with preferred as Edge and active as Chrome, summary reads "Préféré :
 * Edge · En cours d'exécution : Chrome". The auto_hint wording promises an order, Chrome first and
 * Edge as fallback, so it has to change together with that selection rule.
 */
export const browser_host = {
  section_title: 'Navigateur principal (Chrome / Edge)',
  summary_loading: 'Chargement des paramètres du navigateur…',
  summary: "Préféré : {{preferred}} · En cours d'exécution : {{active}}",
  description:
    "Choisissez quel navigateur ouvre la fenêtre principale de Halvenmoor. Votre choix s'appliquera au prochain lancement de l'application.",
  profile_note:
    'Chrome et Edge utilisent des profils distincts pour démarrer plus vite. Le premier passage à Edge copie les réglages essentiels enregistrés dans votre profil Chrome.',
  preference_label: 'Navigateur à lancer',
  auto: 'Auto',
  auto_hint: 'Chrome si installé, sinon Edge',
  chrome: 'Google Chrome',
  chrome_hint: 'Souvent meilleur pour les voix Google Cloud',
  edge: 'Microsoft Edge',
  edge_hint: 'Souvent préinstallé sur Windows',
  unknown: 'Inconnu',
  current_active: "Actuellement en cours d'exécution",
  refresh: 'Rafraîchir',
  save_next_launch: 'Enregistrer pour le prochain lancement',
  switch_now: 'Appliquer maintenant',
  save_success: "Votre choix de navigateur s'appliquera au prochain lancement.",
  switch_success: 'Navigateur changé.',
  switch_already: "Déjà en cours d'exécution dans le navigateur sélectionné.",
  switch_pending: 'Réouverture de la fenêtre principale. Veuillez patienter un moment.',
  error_unsupported: "La sélection du navigateur n'est pas prise en charge dans cet environnement.",
  error_network: "Impossible d'atteindre le processus hôte.",
  error_browser_missing: 'Navigateur sélectionné introuvable. Installez Chrome ou Edge.',
  error_browser_launch_failed: "Impossible d'ouvrir la fenêtre du navigateur.",
  error_unknown: "Impossible d'enregistrer les paramètres du navigateur.",
} satisfies Namespace<'browser_host'>;
