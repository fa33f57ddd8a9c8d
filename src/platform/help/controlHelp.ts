import type { AppLocale } from '../language/appLocale';
import { collapseSpaces } from '../language/texts';
import { CONTROL_HELP, CONTROL_HELP_ALIASES } from './controlHelpTexts';
import { genericHelpEntry, type HelpEntry, verbHelpEntry } from './generatedHelp';
import { firstLabelLine, normalizeHelpLabel } from './helpLabels';

export function helpEntryForKey(key: string, locale: AppLocale = 'ko'): HelpEntry | null {
  const help = CONTROL_HELP.get(key);
  if (!help) return null;
  const language = locale === 'en' ? 1 : 0;
  return { title: help.title[language], desc: help.desc[language], how: help.how[language] };
}

/** Tabs, filters and fields bear the names of screens too, so these are told by their keys alone. */
const LEADS_TO_SCREEN = /^(nav|menu)\./;

function helpKeyForLabel(label: string): string | undefined {
  const name = normalizeHelpLabel(label);
  const isNamed = (text: string) => normalizeHelpLabel(text) === name;
  return (
    CONTROL_HELP_ALIASES.get(name) ??
    [...CONTROL_HELP].find(
      ([key, { title }]) => !LEADS_TO_SCREEN.test(key) && (title.some(isNamed) || isNamed(key)),
    )?.[0]
  );
}

export function helpEntryForLabel(label: string, locale: AppLocale = 'ko'): HelpEntry | null {
  const text = collapseSpaces(label);
  if (!text) return null;
  const key = helpKeyForLabel(text);
  return key ? helpEntryForKey(key, locale) : verbHelpEntry(text, locale);
}

/** @public */
export const helpEntryOrGenerated = (label: string, locale: AppLocale = 'ko'): HelpEntry =>
  helpEntryForLabel(label, locale) ?? genericHelpEntry(label, locale);

const HELP_TARGETS =
  'button, [role="button"], [role="tab"], [role="menuitem"], [role="option"], a[href], summary, [data-help], [data-tooltip]';
const WITHOUT_HELP =
  '.button-help-popup-root, [data-no-button-help], input, textarea, select, [contenteditable="true"]';
const SELF_EXPLAINING = '[aria-label], [title], [data-tooltip], [data-help], [data-original-title]';

/** The control that a press on this element would explain. */
export function findHelpTarget(element: Element): Element | null {
  if (element.closest(WITHOUT_HELP)) return null;
  const control = element.closest(HELP_TARGETS);
  const drawing = element.closest('svg');
  if (control || !drawing) return control;
  const symbol = element.closest(SELF_EXPLAINING);
  if (symbol && drawing.contains(symbol)) return symbol;
  return drawing.parentElement?.onclick ? drawing.parentElement : null;
}

/** Shorter texts only repeat the name. */
const LEAST_DESCRIPTION = 12;

function shownLines(element: Element): string[] {
  // biome-ignore lint/performance/useDomNodeTextContent: only the shown text has a line of its own for the title
  const text = element instanceof HTMLElement ? element.innerText : element.textContent;
  return (text ?? '').split('\n').map(collapseSpaces).filter(Boolean);
}

/** The first line that is no decoration, such as an initial or the sample on a small slide. */
function shownName(element: Element): string {
  const decoration = new Set([...element.querySelectorAll('[aria-hidden="true"]')].flatMap(shownLines));
  return firstLabelLine(shownLines(element).find((line) => !decoration.has(line)) ?? '');
}

const WAITS = {
  ko: '지금은 누를 수 없습니다. 먼저 고르거나 적을 것이 있는지, 하던 작업이 끝났는지 확인하세요.',
  en: 'It can’t be used right now. See whether something has to be chosen or typed first, or whether a task is still running.',
};

function ownHelpEntry(element: Element, locale: AppLocale): HelpEntry | null {
  const key = element.closest('[data-help]')?.getAttribute('data-help');
  const ownHelp = key && helpEntryForKey(key, locale);
  if (ownHelp) return ownHelp;

  const attribute = (name: string) => collapseSpaces(element.getAttribute(name) ?? '');
  const text = shownName(element);
  const tooltip = attribute('data-tooltip');
  const title = attribute('title') || attribute('data-original-title');
  const spoken = attribute('aria-label');
  // A choice shows only its value: "연도: 전체" is headed "연도".
  const name = text && spoken.endsWith(`: ${text}`) ? spoken.slice(0, -`: ${text}`.length) : text || spoken;
  const label = name || tooltip || title;
  if (!label) return null;

  const known = helpEntryForLabel(label, locale);
  if (known) return known;
  const generated = genericHelpEntry(label, locale);
  const desc = [tooltip, title].find((told) => told !== name && told.length >= LEAST_DESCRIPTION);
  return desc ? { title: name || generated.title, desc, how: generated.how } : generated;
}

/** To press a control that is greyed out would do nothing, whatever it is for. */
export function helpEntryForElement(element: Element, locale: AppLocale): HelpEntry | null {
  const entry = ownHelpEntry(element, locale);
  return entry && element.matches(':disabled, [aria-disabled="true"]') ? { ...entry, how: WAITS[locale] } : entry;
}
