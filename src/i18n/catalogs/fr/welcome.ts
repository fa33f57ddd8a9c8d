/*
 * Supplies the French texts of the `welcome` group as a flat table of plain strings, looked up by
 * paths such as `welcome.tagline`. Unlike the `ux` table, whose keys echo the English sentence,
 * these keys name the place a text fills, so the wording can change completely while the key
 * stays. Related entries share a prefix and pair a `_title` with a `_desc`, `_lead` or `_body`.
 * The import is for types alone, and `satisfies` checks the keys against the namespace when the
 * code is compiled, adding nothing at run time.
 */
import type { Namespace } from '../catalog';

/**
 * The three `scripture_line` values are one sentence cut at its pauses, so they make sense only in
 * order 1, 2, 3, and a new translation has to be divided across all three. Several texts also
 * exist under `ux` as separate strings: `tagline` has the same words as
 * `your_most_trusted_companion_for_bible_study`, and `get_started` is in both tables. Nothing
 * links the copies, so an edit here leaves the other unchanged. The verse already differs between
 * them, with « le Christ, le Seigneur » here and « le Seigneur Dieu » there. Values containing an
 * apostrophe sit in double quotes to avoid escaping it.
 */
export const welcome = {
  research_highlight_title: "Centre de recherche – ressources locales d'abord + IA en option",
  research_highlight_lead:
    "Les recherches d'encyclopédie, de langue originale et de questions-réponses partagent un seul onglet. Consultez d'abord les Bibles, dictionnaires, thèmes et commentaires installés\u00a0: ne demandez l'IA qu'en cas de besoin.",
  research_local_title: 'Recherche de base de données locale instantanée',
  research_local_desc:
    'La recherche par loupe affiche immédiatement les résultats provenant des ressources installées, sans clé API.',
  research_library_title: 'Bibliothèque de référence',
  research_library_desc:
    "Panneau flottant et recherche unifiée en plein écran, filtres, TTS et passage à l'onglet Recherche.",
  research_modules_title: 'Magasin de modules',
  research_modules_desc:
    'Choisissez et installez de nombreuses traductions de la Bible (coréen, anglais, langues originales et plus encore) ; elles alimentent à la fois la lecture de passages, la recherche et la bibliothèque de référence.',
  research_ai_title: "L'IA quand vous en avez besoin",
  research_ai_desc:
    "Après les résultats locaux, utilisez le bouton violet « Obtenir l'IA… » pour les réponses encyclopédiques, originales ou bibliques.",
  voice_highlight_title: 'Document vocal',
  voice_highlight_lead:
    'Parlez dans le microphone et rédigez des documents en direct dans un éditeur de type traitement de texte.',
  voice_mic_title: 'Parler pour écrire',
  voice_mic_desc:
    "Dans l'onglet Document vocal, vos paroles s'affichent en direct dans un éditeur de type traitement de texte, idéal pour les notes de sermon, les journaux de méditation et les ébauches de questions, sans rien taper.",
  voice_file_title: 'Audio · Vidéo → Texte',
  voice_file_desc:
    "Déposez ou choisissez des fichiers MP3, WAV, M4A, MP4 et similaires pour en transcrire tout le contenu. Idéal pour les conférences, les sermons et les enregistrements d'entretiens.",
  voice_search_title: 'Saisie vocale dans les champs de recherche',
  voice_search_desc:
    'Utilisez le microphone dans les champs de recherche Études et recherches (Encyclopédie, Original, Questions et réponses) pour énoncer votre question ou votre mot-clé.',
  scroll_hint:
    'Faites défiler vers le bas pour voir la clé API, les informations de soutien et le guide de bienvenue complet.',
  donation_title: 'Guide de soutien volontaire',
  donation_body:
    "Le soutien volontaire pour l'amélioration de l'application n'a aucun rapport avec l'accès aux fonctionnalités.",
  donation_free_upgrade: 'Cette application continuera à recevoir des mises à jour gratuites.',
  dont_show_again: 'Ne plus montrer',
  tagline: "Votre compagnon le plus fiable pour l'étude de la Bible",
  scripture_line1: 'Mais sanctifiez dans vos cœurs le Christ, le Seigneur,',
  scripture_line2: 'étant toujours prêts à présenter une défense',
  scripture_line3: "devant quiconque vous demande raison de l'espérance qui est en vous, avec douceur et crainte.",
  scripture_ref: '- 1 Pierre 3:15 -',
  about_title: 'À propos de ce programme',
  about_body:
    "Halvenmoor est votre compagnon d'étude biblique. La recherche montre d'abord les résultats locaux ; Étude, Bibliothèque de référence, Modules et Document vocal vous aident à approfondir et à prendre des notes.",
  api_key_required_title: 'Clé API requise',
  api_key_help_button: 'Comment créer et configurer une clé API',
  get_started: 'Commencer',
} satisfies Namespace<'welcome'>;
