import { escapeHtml, type Fields, formatDateTime } from '../../platform';
import { readText } from '../records/readReport';
import { analysisReportLabels, type ReportLabel, type ReportLabels } from './reportLabels';
import { type ReportBlock, type ReportEntry, type ReportSection, reportSections } from './reportSections';
import type { ReportMeta } from './reportText';

const STYLES = `
@page { size: A4; margin: 18mm 16mm; }
* { box-sizing: border-box; print-color-adjust: exact; }
body { max-width: 860px; margin: 0 auto; padding: 48px 32px; background: #fff; color: #0f172a; font-family: "Pretendard Variable", Pretendard, "Malgun Gothic", "맑은 고딕", "Apple SD Gothic Neo", "Noto Sans KR", sans-serif; font-size: 10.5pt; line-height: 1.75; word-break: keep-all; overflow-wrap: anywhere; }
h1 { margin: 0 0 8px; font-size: 20pt; line-height: 1.35; }
h2 { margin: 0 0 10px; font-size: 13.5pt; line-height: 1.4; }
h3 { margin: 16px 0 4px; color: #334155; font-size: 10.5pt; }
h1, h2, h3 { break-after: avoid; }
p { margin: 0 0 8px; }
p, li { orphans: 3; widows: 3; }
ul, ol { margin: 0 0 8px; padding-left: 22px; }
em { color: #475569; font-style: normal; font-weight: 600; }
.meta { margin-bottom: 20px; color: #475569; font-size: 9.5pt; }
.meta p { margin: 0; }
.opening, .overall { margin: 0 0 16px; padding: 12px 16px; border-left: 4px solid #0d9488; background: #f8fafc; }
.overall { border-left-color: #4f46e5; }
.section-card, .eval-card { break-inside: avoid; margin: 0 0 22px; padding: 2px 0 2px 16px; border-left: 4px solid; }
.section-card > h2, .eval-head { break-after: avoid; }
.eval-card { padding: 14px 16px; border: 1px solid; border-radius: 8px; }
.eval-head { display: flex; justify-content: space-between; gap: 16px; }
.score { font-size: 17pt; font-weight: 700; line-height: 1.1; white-space: nowrap; }
.guide, .learning { margin: 0 0 10px; padding: 10px 14px; border-radius: 6px; background: #f1f5f9; }
.criteria-item { margin: 0 0 8px; break-inside: avoid; }
.criteria-item p { margin: 0; }
.map-table { width: 100%; margin: 4px 0 10px; border-collapse: collapse; table-layout: fixed; font-size: 9.5pt; }
.map-table :is(th, td) { padding: 6px 8px; border: 1px solid #cbd5e1; text-align: left; vertical-align: top; white-space: pre-wrap; }
.map-table th { background: #f1f5f9; }
.map-table tr { break-inside: avoid; }
.manuscript { break-before: page; }
.manuscript div { white-space: pre-wrap; }
@media print { body { max-width: none; padding: 0; } }`;

const TABLE_HEADS = {
  sections: ['tableSection', 'tableRole'],
  steps: ['tableStep', 'tableContent'],
} as const;

const withBreaks = (text: string) => escapeHtml(text).replace(/\r?\n/g, '<br/>');
const paragraph = (text: string) => `<p>${withBreaks(text)}</p>`;
const heading = (text: string) => `<h3>${escapeHtml(text)}</h3>`;
const items = (tag: 'ul' | 'ol', all: readonly string[]) =>
  `<${tag}>${all.map((item) => `<li>${item}</li>`).join('')}</${tag}>`;

const labelled = (tag: 'em' | 'strong', label: string, text: string) =>
  `<${tag}>${escapeHtml(label)}</${tag}> ${withBreaks(text)}`;

const detailOf = ({ details }: ReportEntry, wanted: ReportLabel) =>
  details.find(({ label }) => label === wanted)?.text ?? '';

function entriesHtml(block: Extract<ReportBlock, { kind: 'entries' }>, { export: t, plain }: ReportLabels): string {
  const { layout, entries } = block;
  const titled = (entry: ReportEntry, ...more: string[]) => [`<strong>${withBreaks(entry.head)}</strong>`, ...more];
  const details = ({ details: all }: ReportEntry) => all.map(({ label, text }) => labelled('em', t[label], text));
  if (layout === 'sections' || layout === 'steps') {
    const heads = [...TABLE_HEADS[layout], 'assessment', 'suggestion'] as const;
    const row = (tag: 'th' | 'td', cells: readonly string[]) =>
      `<tr>${cells.map((cell) => `<${tag}>${escapeHtml(cell)}</${tag}>`).join('')}</tr>`;
    const rows = entries.map((entry) =>
      row('td', [entry.head, entry.aside, detailOf(entry, 'assessment'), detailOf(entry, 'suggestion')]),
    );
    return `<table class="map-table">${row('th', heads.map(plain))}${rows.join('')}</table>`;
  }
  if (layout === 'points')
    return entries
      .map(
        (entry) =>
          `<div class="criteria-item">${titled(entry)}${details(entry)
            .map((line) => `<p>${line}</p>`)
            .join('')}</div>`,
      )
      .join('');
  if (layout === 'actions')
    return items(
      'ol',
      entries.map((entry) => {
        const example = detailOf(entry, 'example');
        const action = labelled('strong', entry.aside, entry.head);
        return example ? `${action}<br/>${labelled('em', t.exampleShort, example)}` : action;
      }),
    );
  if (layout === 'exercises')
    return items(
      'ul',
      entries.map(
        (entry) =>
          `${titled(entry)} — ${withBreaks(detailOf(entry, 'instruction'))}<br/>${labelled('em', t.goal, detailOf(entry, 'goal'))}`,
      ),
    );
  return items(
    'ol',
    entries.map((entry) => titled(entry, ...details(entry)).join('<br/>')),
  );
}

function blockHtml(block: ReportBlock, labels: ReportLabels): string {
  const title = heading(labels.plain(block.short));
  switch (block.kind) {
    case 'remark':
      return block.label === 'summary'
        ? `<p class="summary">${withBreaks(block.text)}</p>`
        : title + paragraph(block.text);
    case 'text':
      return title + paragraph(block.text);
    case 'guide':
      return `${title}<div class="guide">${withBreaks(block.text)}</div>`;
    case 'list':
      return title + items(block.mark === 'number' ? 'ol' : 'ul', block.items.map(escapeHtml));
    case 'criteria':
      return (
        title +
        block.items
          .map(
            ({ key, text }) =>
              `<div class="criteria-item"><strong>${escapeHtml(labels.labelCriteriaKey(key))}</strong>${paragraph(text)}</div>`,
          )
          .join('')
      );
    case 'subject':
      return `<p>${labelled('strong', 'Subject:', block.subject)}<br/>${labelled('strong', 'Complement:', block.complement)}</p>`;
    case 'entries':
      return title + entriesHtml(block, labels);
  }
}

const card = (title: string, color: string, body: string) =>
  body.trim() &&
  `<section class="section-card" style="border-left-color:${color}"><h2>${escapeHtml(title)}</h2>${body}</section>`;

function sectionHtml(section: ReportSection, labels: ReportLabels): string {
  const { blocks, score, scoreShort, color } = section;
  const title = labels.plain(section.title);
  const points = score === null ? '' : `${score}${labels.export.scoreUnit}`;
  const body = blocks.map((block) => blockHtml(block, labels)).join('');
  if (section.title === 'learningRec')
    return `<section class="learning"><h2>${escapeHtml(title)}</h2>${body.replace(/^<h3>.*?<\/h3>/, '')}</section>`;
  if (scoreShort !== 'score' || !/Eval$/.test(section.title))
    return card(title, color, (points && `<p>${labelled('strong', labels.export[scoreShort], points)}</p>`) + body);
  const shownScore = points && `<span class="score" style="color:${color}">${points}</span>`;
  return `<section class="eval-card" style="border-color:${color}33"><div class="eval-head"><h2 style="color:${color}">${escapeHtml(title)}</h2>${shownScore}</div>${body}</section>`;
}

const PLAN = ['priorityActions', 'practiceExercises'];

/** The page that Word, PDF and print start from. */
export function buildAnalysisReportHtml(report: Fields, meta: ReportMeta, locale: string): string {
  const labels = analysisReportLabels(locale);
  const { export: t, plain } = labels;
  const title = escapeHtml(meta.title?.trim() || t.defaultTitle);
  const structure = readText(report.detected_structure_guess);
  const opening = readText(report.friendly_opening);
  const summary = readText(report.overall_summary);
  const manuscript = meta.sourceManuscript?.trim();
  const facts = [
    meta.bibleReference?.trim() && labelled('strong', plain('bibleRef'), meta.bibleReference.trim()),
    labelled('strong', plain('exportedAt'), formatDateTime(meta.exportedAt ?? new Date(), locale)),
    structure && labelled('strong', t.detectedStructureShort, labels.labelStructureGuess(structure)),
  ];
  const sections = reportSections(report).filter(({ isOnScreenOnly }) => !isOnScreenOnly);
  const plan = sections.filter((section) => PLAN.includes(section.title));
  const planHtml = plan.flatMap(({ blocks }) => blocks.map((block) => blockHtml(block, labels))).join('');
  const rest = sections.filter((section) => !plan.includes(section));
  const learning = rest.filter((section) => section.title === 'learningRec');
  const body = [
    `<h1>${title}</h1><div class="meta">${facts.map((fact) => fact && `<p>${fact}</p>`).join('')}</div>`,
    opening && `<div class="opening">${withBreaks(opening)}</div>`,
    summary && `<div class="overall"><strong>${escapeHtml(t.overallSummaryShort)}</strong>${paragraph(summary)}</div>`,
    ...rest.filter((section) => !learning.includes(section)).map((section) => sectionHtml(section, labels)),
    card(t.actionPlanTitle, '#d97706', planHtml),
    ...learning.map((section) => sectionHtml(section, labels)),
    manuscript &&
      `<section class="manuscript"><h2>${escapeHtml(plain('sourceManuscript'))}</h2><div>${withBreaks(manuscript)}</div></section>`,
  ];
  return `<!DOCTYPE html><html lang="${locale}"><head><meta charset="UTF-8"><title>${title}</title><style>${STYLES}</style></head><body>${body.filter(Boolean).join('')}</body></html>`;
}
