import { lines, paragraphs } from '../../../ai';
import { evaluationTexts } from '../../../i18n';
import type { AppLocale } from '../../../platform';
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

/** The report that the model is to write, with a description in place of each value. */
export function manuscriptEvaluationSkeleton(
  { desc, criteriaDesc }: ReturnType<typeof evaluationTexts>,
  framework: string,
) {
  const own = (...keys: (keyof typeof desc)[]) => Object.fromEntries(keys.map((key) => [key, desc[key]]));
  const judged = { strengths: [desc.strengths_item], issues: [desc.issues_item] };
  const evaluation = (notes: keyof typeof desc, criteria: readonly string[]) => ({
    ...own('score', 'summary', notes),
    ...judged,
    ...own('correction_guide'),
    criteria: Object.fromEntries(criteria.map((key) => [key, criteriaDesc])),
  });
  const report = {
    analysis_framework: framework,
    ...own('friendly_opening', 'overall_summary', 'detected_structure_guess'),
    sermon_overview: {
      ...own('detected_format', 'progress_structure', 'format_assessment', 'development_method'),
      ...own('introduction_to_conclusion_flow', 'time_balance_notes'),
      ...judged,
    },
    biblical_context_analysis: {
      ...own('passage_summary', 'historical_cultural_background', 'literary_context', 'author_intent'),
      ...own('theological_theme', 'context_alignment_score'),
      context_issues: [desc.context_issues_item],
      ...own('context_correction_guide', 'key_verses_handling'),
    },
    framework_guidance: own(
      'primary_lens',
      'ostrel_summary',
      'pellisand_summary',
      'recommended_restructure',
      'restructure_rationale',
    ),
    multi_point_flow_analysis: {
      ...own('detected_outline', 'pericope_flow'),
      outline_map: [own('section', 'function', 'assessment', 'suggestion')],
      ...own('text_to_christiform_gaps', 'flow_score'),
      flow_strengths: [desc.flow_item],
      flow_issues: [desc.flow_item],
      rewrite_suggestions: [desc.rewrite_item],
    },
    one_point_flow_analysis: {
      ...own('detected_big_idea'),
      subject_complement_draft: own('subject', 'complement'),
      hook_to_conclusion_map: [own('step', 'content_found', 'assessment', 'suggestion')],
      ...own('proof_points_analysis', 'unity_score'),
      dilution_points: [desc.dilution_point],
      ...own('consolidation_guide'),
    },
    multi_point_evaluation: evaluation('structure_notes', MULTI_POINT_CRITERIA_KEYS),
    one_point_evaluation: evaluation('big_idea_clarity', ONE_POINT_CRITERIA_KEYS),
    priority_action_plan: [
      {
        priority: 1,
        ...own('area', 'action', 'example', 'manuscript_excerpt', 'scripture_reference', 'evidence_note'),
        ...own('target_section', 'framework_lens'),
      },
    ],
    revision_workflow: [
      {
        step: 1,
        title: desc.revision_title,
        instruction: desc.revision_instruction,
        ...own('framework_lens', 'target_section'),
        checklist: [desc.checklist_item],
      },
    ],
    practice_exercises: [
      { title: desc.exercise_title, instruction: desc.exercise_instruction, goal: desc.exercise_goal },
    ],
    learning_recommendations: [desc.learning_item],
    practical_application: {
      key_takeaways: [desc.key_takeaway],
      application_points: [{ ...own('audience', 'situation'), action: desc.app_action, ...own('scripture_basis') }],
      audience_questions: [desc.audience_question],
      ...own('weekly_challenge', 'application_assessment'),
      point_applications: [
        {
          point: desc.point_name,
          ...own('key_truth'),
          application: desc.point_application,
          question: desc.point_question,
        },
      ],
    },
  };
  return forFramework(report, framework);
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
  const framework = normalizeSermonFramework(asked.framework);
  const bullets = (title: string, items: readonly string[]) => lines(`${title}:`, ...items.map((item) => `- ${item}`));
  return paragraphs(
    lines(
      t.role,
      `${t.formatLabel}: ${t.formatLine[framework]}`,
      `${t.passageLabel}: ${bibleReference}`,
      `${t.selectedLabel}: ${JSON.stringify(bibleText)}`,
      t.guard,
    ),
    lines(`${t.principlesTitle}:`, ...t.principles.map((principle, index) => `${index + 1}. ${principle}`)),
    bullets(t.formatTitle, t.formatInstr[framework]),
    bullets(t.countsTitle, framework === 'one-point' ? t.counts : [...t.counts, t.pointApplicationCount]),
    lines(t.skeletonIntro, JSON.stringify(manuscriptEvaluationSkeleton(t, framework), null, 2)),
    locale === 'en' && 'Write every value in English only.',
    lines(t.manuscriptLabel, manuscript),
  );
}
