// What a report says, in the order in which it is told. The screen, the text file and the page on paper all follow this table.
import { type Fields, isPlainObject } from '../../platform';
import { inOrderOf, readItems, readScore, readText, readTexts } from '../records/readReport';
import type { ReportLabel } from './reportLabels';

/** One item of a list whose items have several fields. */
export interface ReportEntry {
  head: string;
  aside: string;
  details: readonly { label: ReportLabel; text: string }[];
  /** As the report holds it. */
  item: Fields;
}

export type EntryLayout = 'applications' | 'points' | 'sections' | 'steps' | 'actions' | 'exercises' | 'revisions';

type BlockContent =
  | { kind: 'text' | 'guide' | 'remark'; text: string }
  | { kind: 'list'; items: readonly string[]; mark: 'good' | 'bad' | 'point' | 'number' }
  | { kind: 'criteria'; items: readonly { key: string; text: string }[] }
  | { kind: 'subject'; subject: string; complement: string }
  | { kind: 'entries'; layout: EntryLayout; entries: readonly ReportEntry[] };

/** `short` is the label on the screen and on paper. */
export type ReportBlock = BlockContent & { label: ReportLabel; short: ReportLabel };

export interface ReportSection {
  title: ReportLabel;
  color: string;
  score: number | null;
  scoreLabel: ReportLabel;
  scoreShort: ReportLabel;
  blocks: readonly ReportBlock[];
  isOnScreenOnly: boolean;
}

type ReadBlock = (fields: Fields) => ReportBlock | null;

const block = (label: ReportLabel, short: ReportLabel | undefined, content: BlockContent): ReportBlock => ({
  ...content,
  label,
  short: short ?? label,
});

const words =
  (kind: 'text' | 'guide' | 'remark') =>
  (field: string, label: ReportLabel, short?: ReportLabel): ReadBlock =>
  (fields) => {
    const text = readText(fields[field]);
    return text ? block(label, short, { kind, text }) : null;
  };
const [text, guide, remark] = [words('text'), words('guide'), words('remark')];

const list =
  (
    field: string,
    label: ReportLabel,
    mark: Extract<BlockContent, { kind: 'list' }>['mark'],
    short?: ReportLabel,
  ): ReadBlock =>
  (fields) => {
    const items = readTexts(fields[field]);
    return items.length ? block(label, short, { kind: 'list', items, mark }) : null;
  };

interface EntryFields {
  layout: EntryLayout;
  head: string;
  aside?: string;
  details: readonly (readonly [field: string, label: ReportLabel])[];
  sortBy?: string;
  short?: ReportLabel;
}

const entries =
  (field: string, label: ReportLabel, { layout, head, aside = '', details, sortBy, short }: EntryFields): ReadBlock =>
  (fields) => {
    const items = readItems(fields[field]);
    const read = (sortBy ? inOrderOf(sortBy, items) : items).map((item) => ({
      head: readText(item[head]),
      aside: readText(item[aside]),
      details: details
        .map(([name, ownLabel]) => ({ label: ownLabel, text: readText(item[name]) }))
        .filter((detail) => detail.text),
      item,
    }));
    return read.length ? block(label, short, { kind: 'entries', layout, entries: read }) : null;
  };

const criteria: ReadBlock = (fields) => {
  const items = Object.entries(isPlainObject(fields.criteria) ? fields.criteria : {})
    .map(([key, value]) => ({ key, text: readText(value) }))
    .filter((item) => item.text);
  return items.length ? block('criteriaDetail', undefined, { kind: 'criteria', items }) : null;
};

const subjectAndComplement: ReadBlock = ({ subject_complement_draft: draft }) => {
  const [subject, complement] = isPlainObject(draft) ? [readText(draft.subject), readText(draft.complement)] : ['', ''];
  return subject || complement ? block('bigIdeaShort', undefined, { kind: 'subject', subject, complement }) : null;
};

const JUDGED = [['assessment', 'assessment'] as const, ['suggestion', 'suggestion'] as const];

interface SectionFields {
  title: ReportLabel;
  color: string;
  /** Where its fields stand; without it, in the report itself. */
  field?: string;
  score?: readonly [field: string, label: ReportLabel, short: ReportLabel];
  /** Otherwise its head stands in the text file even when it says nothing. */
  needsContent?: boolean;
  isOnScreenOnly?: boolean;
  blocks: readonly ReadBlock[];
}

const evaluation = (own: ReadBlock): readonly ReadBlock[] => [
  remark('summary', 'summary'),
  own,
  list('strengths', 'strengths', 'good'),
  list('issues', 'issues', 'bad'),
  criteria,
  guide('correction_guide', 'correctionGuide'),
];

const SECTIONS: readonly SectionFields[] = [
  {
    title: 'practicalApplication',
    color: '#0d9488',
    field: 'practical_application',
    needsContent: true,
    blocks: [
      list('key_takeaways', 'keyTakeaways', 'point'),
      guide('weekly_challenge', 'weeklyChallenge'),
      entries('application_points', 'applicationPoints', {
        layout: 'applications',
        head: 'action',
        details: [
          ['audience', 'audience'],
          ['situation', 'situation'],
          ['scripture_basis', 'scriptureBasis'],
        ],
      }),
      entries('point_applications', 'pointApplications', {
        layout: 'points',
        head: 'point',
        details: [
          ['key_truth', 'keyTruth'],
          ['application', 'applyLabel'],
          ['question', 'question'],
        ],
      }),
      list('audience_questions', 'audienceQuestions', 'number'),
      guide('application_assessment', 'applicationAssessment'),
    ],
  },
  {
    title: 'overview',
    color: '#6366f1',
    field: 'sermon_overview',
    blocks: [
      text('detected_format', 'detectedFormat'),
      text('progress_structure', 'progressStructure'),
      text('format_assessment', 'formatAssessment'),
      text('development_method', 'developmentMethod'),
      text('introduction_to_conclusion_flow', 'introConclusionFlow'),
      text('time_balance_notes', 'timeBalance'),
      list('strengths', 'overviewStrengths', 'good', 'strengths'),
      list('issues', 'overviewIssues', 'bad'),
    ],
  },
  {
    title: 'frameworkGuidance',
    color: '#6366f1',
    field: 'framework_guidance',
    isOnScreenOnly: true,
    blocks: [
      text('ostrel_summary', 'bigIdeaReading'),
      text('pellisand_summary', 'pericopeReading'),
      text('recommended_restructure', 'recommendedForm'),
      text('restructure_rationale', 'rationale'),
    ],
  },
  {
    title: 'contextAnalysis',
    color: '#0891b2',
    field: 'biblical_context_analysis',
    score: ['context_alignment_score', 'contextScore', 'contextAlignment'],
    blocks: [
      text('passage_summary', 'passageSummary'),
      text('historical_cultural_background', 'historicalBackground'),
      text('literary_context', 'literaryContext'),
      text('author_intent', 'authorIntent'),
      text('theological_theme', 'theologicalTheme'),
      text('key_verses_handling', 'keyVerses'),
      list('context_issues', 'contextIssues', 'bad'),
      guide('context_correction_guide', 'contextCorrection'),
    ],
  },
  {
    title: 'multiPointFlow',
    color: '#7c3aed',
    field: 'multi_point_flow_analysis',
    score: ['flow_score', 'flowScore', 'outlineFlow'],
    blocks: [
      text('detected_outline', 'detectedOutline'),
      text('pericope_flow', 'pericopeFlow'),
      text('text_to_christiform_gaps', 'christiformGaps'),
      entries('outline_map', 'flowMap', {
        layout: 'sections',
        head: 'section',
        aside: 'function',
        details: JUDGED,
        short: 'flowSectionTitle',
      }),
      list('flow_strengths', 'flowStrengths', 'good', 'strengths'),
      list('flow_issues', 'flowIssues', 'bad'),
      list('rewrite_suggestions', 'rewriteSuggestions', 'point'),
    ],
  },
  {
    title: 'onePointFlow',
    color: '#059669',
    field: 'one_point_flow_analysis',
    score: ['unity_score', 'unityScore', 'messageUnity'],
    blocks: [
      text('detected_big_idea', 'detectedBigIdea', 'bigIdeaShort'),
      subjectAndComplement,
      text('proof_points_analysis', 'proofPoints', 'proofPointsShort'),
      entries('hook_to_conclusion_map', 'hookMap', {
        layout: 'steps',
        head: 'step',
        aside: 'content_found',
        details: JUDGED,
        short: 'stepFlowTitle',
      }),
      list('dilution_points', 'dilutionPoints', 'bad', 'dilutionShort'),
      guide('consolidation_guide', 'consolidationGuide', 'consolidationShort'),
    ],
  },
  {
    title: 'multiPointEval',
    color: '#7c3aed',
    field: 'multi_point_evaluation',
    score: ['score', 'score', 'score'],
    blocks: evaluation(remark('structure_notes', 'structureNotes')),
  },
  {
    title: 'onePointEval',
    color: '#059669',
    field: 'one_point_evaluation',
    score: ['score', 'score', 'score'],
    blocks: evaluation(remark('big_idea_clarity', 'bigIdea')),
  },
  {
    title: 'revisionWorkflow',
    color: '#d97706',
    needsContent: true,
    isOnScreenOnly: true,
    blocks: [
      entries('revision_workflow', 'revisionWorkflow', {
        layout: 'revisions',
        head: 'title',
        aside: 'instruction',
        details: [['target_section', 'targetSection']],
        sortBy: 'step',
      }),
    ],
  },
  {
    title: 'priorityActions',
    color: '#d97706',
    needsContent: true,
    blocks: [
      entries('priority_action_plan', 'priorityActions', {
        layout: 'actions',
        head: 'action',
        aside: 'area',
        details: [['example', 'example']],
        sortBy: 'priority',
        short: 'priorityRun',
      }),
    ],
  },
  {
    title: 'practiceExercises',
    color: '#d97706',
    needsContent: true,
    blocks: [
      entries('practice_exercises', 'practiceExercises', {
        layout: 'exercises',
        head: 'title',
        details: [
          ['instruction', 'instruction'],
          ['goal', 'goal'],
        ],
      }),
    ],
  },
  {
    title: 'learningRec',
    color: '#64748b',
    needsContent: true,
    blocks: [list('learning_recommendations', 'learningRec', 'point')],
  },
];

export function reportSections(report: Fields): ReportSection[] {
  return SECTIONS.flatMap(({ field, score = ['', 'score', 'score'], needsContent = false, ...section }) => {
    const fields = field ? report[field] : report;
    if (!isPlainObject(fields)) return [];
    const blocks = section.blocks.map((read) => read(fields)).filter((read) => read !== null);
    if (needsContent && !blocks.length) return [];
    const [scoreField, scoreLabel, scoreShort] = score;
    const { title, color, isOnScreenOnly = false } = section;
    return { title, color, isOnScreenOnly, blocks, score: readScore(fields[scoreField]), scoreLabel, scoreShort };
  });
}
