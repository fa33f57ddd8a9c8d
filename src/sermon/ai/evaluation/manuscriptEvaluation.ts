import { type AnswerFields, objectsOf } from '../../../ai';
import {
  clampScoreField,
  fieldsOf,
  objectListField,
  patchObjectField,
  stringField,
  stringListField,
} from '../../../platform';
import { normalizeSermonFramework } from '../../outline/methodProjects';

type Rules = Readonly<Record<string, (object: AnswerFields, key: string) => void>>;

function apply(rules: Rules, fields: AnswerFields): AnswerFields {
  for (const [key, mend] of Object.entries(rules)) mend(fields, key);
  return fields;
}

const section = (rules: Rules) => (report: AnswerFields, key: string) =>
  patchObjectField(report, key, (copy) => apply(rules, copy));

const eachItem = (mend: (copy: AnswerFields, index: number) => AnswerFields) => (report: AnswerFields, key: string) => {
  objectListField(report, key);
  if (key in report) report[key] = objectsOf(report[key]).map((item, index) => mend({ ...item }, index));
};

function withPriority(action: AnswerFields, index: number): AnswerFields {
  const { priority } = action;
  const given = typeof priority === 'string' && priority.trim() ? Number(priority) : priority;
  return { ...action, priority: Number.isFinite(given) ? given : index + 1 };
}

const JUDGED = { strengths: stringListField, issues: stringListField };

const REPORT: Rules = {
  sermon_overview: section(JUDGED),
  biblical_context_analysis: section({ context_alignment_score: clampScoreField, context_issues: stringListField }),
  multi_point_flow_analysis: section({
    flow_score: clampScoreField,
    flow_strengths: stringListField,
    flow_issues: stringListField,
    rewrite_suggestions: stringListField,
    outline_map: objectListField,
  }),
  one_point_flow_analysis: section({
    unity_score: clampScoreField,
    dilution_points: stringListField,
    hook_to_conclusion_map: objectListField,
  }),
  multi_point_evaluation: section({ score: clampScoreField, ...JUDGED }),
  one_point_evaluation: section({ score: clampScoreField, ...JUDGED }),
  practical_application: section({
    key_takeaways: stringListField,
    audience_questions: stringListField,
    application_points: objectListField,
    point_applications: objectListField,
    weekly_challenge: stringField,
    application_assessment: stringField,
  }),
  learning_recommendations: stringListField,
  practice_exercises: objectListField,
  revision_workflow: eachItem((step, index) => ({ step: index + 1, ...apply({ checklist: stringListField }, step) })),
  priority_action_plan: eachItem(withPriority),
};

/** A copy without the sections of the kind of sermon that wasn't asked about. */
export function forFramework(report: AnswerFields, framework: string): AnswerFields {
  const other = { 'one-point': 'multi_point_', 'multi-point': 'one_point_' }[framework];
  const kept = Object.fromEntries(Object.entries(report).filter(([key]) => !other || !key.startsWith(other)));
  if (framework === 'one-point')
    patchObjectField(kept, 'practical_application', (copy) => delete copy.point_applications);
  return kept;
}

/** The report on a manuscript with scores, lists and texts in the shapes that the screens rely on. */
export function normalizeManuscriptEvaluation(answer: unknown, framework: unknown): AnswerFields {
  const analysis_framework = normalizeSermonFramework(framework);
  const report = { ...fieldsOf(answer), analysis_framework };
  return forFramework(apply(REPORT, report), analysis_framework);
}
