import { illustrationFinderTexts } from '../../i18n';
import { isPlainObject, listOf, pickTexts, textOf, toStringList } from '../../platform';

export const ILLUSTRATION_KINDS = ['sermon_illustration', 'metaphor', 'event', 'daily_life', 'experience'] as const;
export type IllustrationKind = (typeof ILLUSTRATION_KINDS)[number];
export const isIllustrationKind = (value: unknown): value is IllustrationKind =>
  ILLUSTRATION_KINDS.some((kind) => kind === value);

/** Empty for a kind that the AI has made up. */
export const illustrationKindName = (kind: string): string =>
  isIllustrationKind(kind) ? pickTexts(illustrationFinderTexts).categories[kind] : '';

const readItem = (item: Record<string, unknown>) => ({
  category: textOf(item.category),
  title: textOf(item.title),
  summary: textOf(item.summary),
  background_context: textOf(item.background_context),
  full_narrative: textOf(item.full_narrative),
  key_details: toStringList(item.key_details) ?? [],
  quote_ready: textOf(item.quote_ready),
  theological_connection: textOf(item.theological_connection),
  source: textOf(item.source),
  citation: textOf(item.citation),
  usage_tip: textOf(item.usage_tip),
  tags: toStringList(item.tags) ?? [],
});
export type FoundIllustration = ReturnType<typeof readItem>;

/** An answer or a stored search; any part of it may be missing. */
export const readIllustrationResult = (found: {
  intent_summary?: unknown;
  search_focus?: unknown;
  items?: unknown;
  is_cut?: unknown;
}) => ({
  intent_summary: textOf(found.intent_summary),
  search_focus: toStringList(found.search_focus) ?? [],
  items: listOf(found.items).filter(isPlainObject).map(readItem),
  is_cut: found.is_cut,
});
export type IllustrationSearchResult = ReturnType<typeof readIllustrationResult>;

export const illustrationNarrative = ({ full_narrative, quote_ready }: FoundIllustration): string =>
  full_narrative.trim() || quote_ready;

/** What card and copy say under the title, in their order. Source and citation stand also when they are empty. */
export function illustrationSections(item: FoundIllustration) {
  const { full_narrative: narrative, quote_ready: quote } = item;
  const sections = [
    ['overview', item.summary],
    ['background', item.background_context],
    ['fullNarrative', narrative || quote],
    ['keyDetails', item.key_details.map((detail) => `  • ${detail}`).join('\n')],
    ['quoteReady', narrative && narrative !== quote ? quote : ''],
    ['theologicalConnection', item.theological_connection],
    ['source', item.source],
    ['citation', item.citation],
    ['usageTip', item.usage_tip],
  ] as const;
  const labels = pickTexts(illustrationFinderTexts).results;
  return sections
    .filter(([name, text]) => text || name === 'source' || name === 'citation')
    .map(([name, text]) => ({ name, label: labels[name], text }));
}

export const formatIllustrationItemText = (item: FoundIllustration): string =>
  [
    `[${illustrationKindName(item.category)}] ${item.title}`,
    ...illustrationSections(item).map(({ label, text }) => `■ ${label}\n${text}`),
  ].join('\n\n');
