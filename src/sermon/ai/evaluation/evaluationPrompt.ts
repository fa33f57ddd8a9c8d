import { type Form, group, lines, list, needed, paragraphs, score, text, texts } from '../../../ai';
import { evaluationTexts } from '../../../i18n';
import type { AppLocale } from '../../../platform';
import { formatPassageReferenceForLanguage, readTypedReference } from '../../../scripture/references';
import { normalizeSermonFramework } from '../../outline/methodProjects';
import { forFramework } from './manuscriptEvaluation';

export const ONE_POINT_CRITERIA_KEYS = [
  'single_big_idea',
  'subject_complement',
  'proof_main_points',
  'explanation_and_evidence',
  'illustration_separation',
  'application_and_conclusion',
  'hook_and_attention',
  'message_unity',
] as const;

export const MULTI_POINT_CRITERIA_KEYS = [
  'text_observation',
  'pericope_theology',
  'demand_and_application',
  'christiform_transformation',
  'sermon_core_question',
  'body_flow_from_scripture',
  'outline_and_transitions',
  'introduction_and_conclusion',
  'illustration_application_balance',
] as const;

type Texts = ReturnType<typeof evaluationTexts>;

/** The whole report on a manuscript, without the sections of the kind of sermon that isn't asked about. */
export function manuscriptEvaluationForm({ desc, criteriaDesc }: Texts, framework: string): Form {
  const told = (description: string) => text(description, description);
  const several = (count: string, description: string) => texts(count, description, description);
  const own = (...keys: (keyof typeof desc)[]): Form =>
    Object.fromEntries(
      keys.map((key) => [key, /score$/.test(key) ? score(100, desc[key], desc[key]) : told(desc[key])]),
    );
  const judged = { strengths: several('2~4', desc.strengths_item), issues: several('2~4', desc.issues_item) };
  const evaluation = (notes: keyof typeof desc, criteria: readonly string[]) =>
    group({
      ...own('score', 'summary', notes),
      ...judged,
      ...own('correction_guide'),
      criteria: group(Object.fromEntries(criteria.map((key) => [key, told(criteriaDesc)]))),
    });
  const form = {
    ...own('friendly_opening'),
    overall_summary: needed(told(desc.overall_summary)),
    ...own('detected_structure_guess'),
    sermon_overview: group({
      ...own('detected_format', 'progress_structure', 'format_assessment', 'development_method'),
      ...own('introduction_to_conclusion_flow', 'time_balance_notes'),
      ...judged,
    }),
    biblical_context_analysis: group({
      ...own('passage_summary', 'historical_cultural_background', 'literary_context', 'author_intent'),
      ...own('theological_theme', 'context_alignment_score'),
      context_issues: several('0~3', desc.context_issues_item),
      ...own('context_correction_guide', 'key_verses_handling'),
    }),
    framework_guidance: group(
      own('ostrel_summary', 'pellisand_summary', 'recommended_restructure', 'restructure_rationale'),
    ),
    multi_point_flow_analysis: group({
      ...own('detected_outline', 'pericope_flow'),
      outline_map: list('3~6', own('section', 'function', 'assessment', 'suggestion')),
      ...own('text_to_christiform_gaps', 'flow_score'),
      flow_strengths: several('2~4', desc.flow_item),
      flow_issues: several('2~4', desc.flow_item),
      rewrite_suggestions: several('1~3', desc.rewrite_item),
    }),
    one_point_flow_analysis: group({
      ...own('detected_big_idea'),
      subject_complement_draft: group(own('subject', 'complement')),
      hook_to_conclusion_map: list('3~6', own('step', 'content_found', 'assessment', 'suggestion')),
      ...own('proof_points_analysis', 'unity_score'),
      dilution_points: several('0~3', desc.dilution_point),
      ...own('consolidation_guide'),
    }),
    multi_point_evaluation: evaluation('structure_notes', MULTI_POINT_CRITERIA_KEYS),
    one_point_evaluation: evaluation('big_idea_clarity', ONE_POINT_CRITERIA_KEYS),
    // The most important first: their order is their priority.
    priority_action_plan: list(
      '3~5',
      own(
        ...(['area', 'action', 'example', 'manuscript_excerpt', 'scripture_reference', 'evidence_note'] as const),
        'target_section',
      ),
    ),
    revision_workflow: list('3~5', {
      title: told(desc.revision_title),
      instruction: told(desc.revision_instruction),
      ...own('target_section'),
      checklist: several('1~3', desc.checklist_item),
    }),
    practice_exercises: list('2~3', {
      title: told(desc.exercise_title),
      instruction: told(desc.exercise_instruction),
      goal: told(desc.exercise_goal),
    }),
    learning_recommendations: several('2~3', desc.learning_item),
    practical_application: group({
      key_takeaways: several('3', desc.key_takeaway),
      application_points: list('3', {
        ...own('audience', 'situation'),
        action: told(desc.app_action),
        ...own('scripture_basis'),
      }),
      audience_questions: several('3', desc.audience_question),
      ...own('weekly_challenge', 'application_assessment'),
      ...(framework !== 'one-point' && {
        point_applications: list('2~3', {
          point: told(desc.point_name),
          ...own('key_truth'),
          application: told(desc.point_application),
          question: told(desc.point_question),
        }),
      }),
    }),
  };
  return forFramework(form, framework) as Form;
}

interface Evaluation {
  manuscript: string;
  bibleReference: string;
  bibleText: string;
  framework: unknown;
  locale: AppLocale;
}

export function manuscriptEvaluationPrompt({
  manuscript,
  bibleReference,
  bibleText,
  locale,
  ...asked
}: Evaluation): string {
  const t = evaluationTexts(locale);
  const passage = locale === 'en' && readTypedReference(bibleReference);
  const reference = passage ? formatPassageReferenceForLanguage(passage, 'en') : bibleReference;
  const framework = normalizeSermonFramework(asked.framework);
  const bullets = (title: string, items: readonly string[]) => lines(`${title}:`, ...items.map((item) => `- ${item}`));
  return paragraphs(
    lines(
      t.role,
      `${t.formatLabel}: ${t.formatLine[framework]}`,
      reference && `${t.passageLabel}: ${reference}`,
      bibleText && `${t.selectedLabel}: ${JSON.stringify(bibleText)}`,
      t.guard,
    ),
    lines(`${t.principlesTitle}:`, ...t.principles.map((principle, index) => `${index + 1}. ${principle}`)),
    bullets(t.formatTitle, t.formatInstr[framework]),
    lines(t.manuscriptLabel, manuscript),
  );
}
