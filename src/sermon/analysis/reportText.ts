import { type Fields, formatDateTime } from '../../platform';
import { readText } from '../records/readReport';
import { analysisReportLabels, type ReportLabels } from './reportLabels';
import {
  type EntryLayout,
  type ReportBlock,
  type ReportEntry,
  type ReportSection,
  reportSections,
} from './reportSections';

export interface ReportMeta {
  title?: string;
  bibleReference?: string;
  sourceManuscript?: string;
  exportedAt?: Date;
}

const REPORT_RULE = '━'.repeat(34);

const sectionHead = (title: string) => [REPORT_RULE, title, REPORT_RULE];
const marked = (label: string) => (label.startsWith('▶') ? label : `▶ ${label}`);

type Heads = Record<EntryLayout, (entry: ReportEntry, t: ReportLabels['export']) => string>;

const HEADS: Heads = {
  applications: ({ head }) => head,
  points: ({ head }) => head,
  sections: ({ head, aside }, t) => `${head || t.section} — ${aside}`,
  steps: ({ head, aside }, t) => `[${head || t.step}] ${aside}`,
  actions: ({ head, aside }, t) => `[${aside || t.area}] ${head}`,
  exercises: ({ head }, t) => head || t.practice,
  revisions: ({ head }) => head,
};

/** Where the section's head is the only title of its list, the list isn't indented. */
const isWholeSection = (layout: EntryLayout) => layout === 'actions' || layout === 'exercises';

function blockLines(block: ReportBlock, { export: t, labelCriteriaKey }: ReportLabels): string[] {
  const label = marked(t[block.label]);
  switch (block.kind) {
    case 'remark':
      return ['', t[block.label], block.text];
    case 'text':
    case 'guide':
      return [label, block.text, ''];
    case 'list': {
      const isWhole = block.label === 'learningRec';
      const items = block.items.map((item, index) => `${isWhole ? '' : '  '}${index + 1}. ${item}`);
      return [...(isWhole ? [] : [label]), ...items, ''];
    }
    case 'criteria':
      return [label, ...block.items.flatMap(({ key, text }) => [`  · ${labelCriteriaKey(key)}`, `    ${text}`]), ''];
    case 'subject':
      return [
        '▶ Subject + Complement',
        ...(block.subject ? [`  Subject: ${block.subject}`] : []),
        ...(block.complement ? [`  Complement: ${block.complement}`] : []),
        '',
      ];
    case 'entries': {
      const indent = isWholeSection(block.layout) ? '' : '  ';
      const items = block.entries.flatMap((entry, index) => [
        `${indent}${index + 1}. ${HEADS[block.layout](entry, t)}`,
        ...entry.details.map((detail) => `${indent}   ${t[detail.label]} ${detail.text}`),
      ]);
      return [...(indent ? [label] : []), ...items, ''];
    }
  }
}

function sectionLines(section: ReportSection, labels: ReportLabels): string[] {
  const { blocks, score, scoreLabel, title } = section;
  const t = labels.export;
  const remarks = blocks.filter(({ kind }) => kind === 'remark');
  const isEvaluation = title === 'multiPointEval' || title === 'onePointEval';
  return [
    ...sectionHead(t[title]),
    ...(score === null ? [] : [`${t[scoreLabel]} ${score} / 100`]),
    ...remarks.flatMap((block) => blockLines(block, labels)),
    ...(isEvaluation || score !== null ? [''] : []),
    ...blocks.filter((block) => !remarks.includes(block)).flatMap((block) => blockLines(block, labels)),
  ];
}

export function buildAnalysisReportText(report: Fields, meta: ReportMeta, locale: string): string {
  const labels = analysisReportLabels(locale);
  const t = labels.export;
  const [title = '', reference = '', manuscript = ''] = [meta.title, meta.bibleReference, meta.sourceManuscript].map(
    (text) => text?.trim(),
  );
  const [opening, summary, structure] = [
    report.friendly_opening,
    report.overall_summary,
    report.detected_structure_guess,
  ].map(readText);
  const lines = [
    ...[t.defaultTitle, t.appName, ''],
    ...(title ? [`${t.title} ${title}`] : []),
    ...(reference ? [`${t.bibleRef} ${reference}`] : []),
    ...[`${t.exportedAt} ${formatDateTime(meta.exportedAt ?? new Date(), locale)}`, ''],
    ...(opening ? [opening, ''] : []),
    ...(summary ? [t.overallSummary, summary, ''] : []),
    ...(structure ? [`${t.detectedStructure} ${labels.labelStructureGuess(structure)}`, ''] : []),
    ...reportSections(report)
      .filter(({ isOnScreenOnly }) => !isOnScreenOnly)
      .flatMap((section) => sectionLines(section, labels)),
    ...(manuscript ? [...sectionHead(t.sourceManuscript), manuscript] : []),
  ];
  return `${lines.join('\n').trimEnd()}\n`;
}
