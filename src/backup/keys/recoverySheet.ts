import { CodedError, escapeHtml, fillTextPlaceholders } from '../../platform';
import { formatIsoDate } from '../../platform/days';

export interface RecoverySheetTexts {
  title: string;
  account?: string;
  made: string;
  check: string;
  place: string;
  placeName: string;
  keyLabel: string;
  boxAccount: string;
  boxWhere: string;
  /** Steps; they take the place of the three paragraphs below. */
  guide?: readonly string[];
  how?: string;
  warn?: string;
  bothLost: string;
}

interface RecoverySheet {
  keyHex: string;
  checkNo: string;
  createdAtIso: string;
  lang: string;
  account?: string | null;
  text: RecoverySheetTexts;
}

const FRAME_LIFE_MS = 1500;

const STYLE = `@page { size: A4; margin: 16mm }
body { margin: 0; color: #111; background: #fff; font-family: system-ui, 'Malgun Gothic', 'Apple SD Gothic Neo', sans-serif }
h1 { margin: 0 0 8px; font-size: 22px }
.meta { margin: 0 0 14px; color: #333; font-size: 13px; line-height: 1.7 }
.label { margin: 16px 0 6px; font-size: 14px; font-weight: bold }
.key { padding: 12px 16px; border: 2px solid #000; font: 20px/1.9 Consolas, 'Courier New', monospace }
.row { white-space: nowrap }
.g { display: inline-block; margin-right: 18px }
.write { margin-top: 18px }
.cap { margin-bottom: 4px; font-size: 13px; font-weight: bold }
.box { height: 64px; margin-bottom: 14px; border: 1px solid #888 }
.how { margin-top: 14px; font-size: 13px; line-height: 1.6 }
.warn { margin-top: 12px; color: #8b0000; font-size: 13px; font-weight: bold; line-height: 1.6 }`;

const refusal = (code: string) => new CodedError(code, code);

function hexOf(text: string, digits: number, code: string): string {
  const hex = text.trim().toLowerCase();
  if (hex.length !== digits || /[^\da-f]/.test(hex)) throw refusal(code);
  return hex;
}

/** The day on the user's own calendar, as 2024-05-01. */
function localDay(isoTime: string): string {
  const time = new Date(isoTime);
  if (Number.isNaN(time.getTime())) throw refusal('SHEET_DATE');
  return formatIsoDate(time);
}

export const recoverySheetFileName = (createdAtIso: string): string =>
  `Halvenmoor-recovery-sheet-${localDay(createdAtIso).replaceAll('-', '')}.html`;

const element = (tag: string, className: string, html = '') => `<${tag} class="${className}">${html}</${tag}>`;

function keyRows(key: string): string {
  const groups = (row: string) => row.replace(/.{4}/g, (group) => element('span', 'g', group));
  return (key.match(/.{16}/g) ?? []).map((row) => element('div', 'row', groups(row))).join('\n');
}

function advice({ guide = [], how = '', warn = '', bothLost }: RecoverySheetTexts): string[] {
  if (guide.length > 0) return [element('ol', 'how', guide.map((step) => `<li>${escapeHtml(step)}</li>`).join(''))];
  return [
    element('p', 'how', escapeHtml(how)),
    ...[warn, bothLost].map((text) => element('p', 'warn', escapeHtml(text))),
  ];
}

/** The paper copy of the recovery key, as one page that needs nothing else. */
export function buildRecoverySheet({ keyHex, checkNo, createdAtIso, lang, account, text }: RecoverySheet): string {
  const key = hexOf(keyHex, 64, 'SHEET_KEY');
  const values = { no: hexOf(checkNo, 8, 'SHEET_CHECK'), date: localDay(createdAtIso), place: text.placeName, account };
  const line = (template: string) => escapeHtml(fillTextPlaceholders(template, values));
  const owner = account && text.account ? `${line(text.account)} · ` : '';
  const boxes = [text.boxAccount, text.boxWhere].map(
    (caption) => element('div', 'cap', escapeHtml(caption)) + element('div', 'box'),
  );
  return [
    '<!doctype html>',
    `<html lang="${lang === 'en' ? 'en' : 'ko'}">`,
    '<head>',
    '<meta charset="utf-8">',
    `<title>${escapeHtml(text.title)}</title>`,
    `<style>${STYLE}</style>`,
    '</head>',
    '<body>',
    `<h1>${escapeHtml(text.title)}</h1>`,
    element('p', 'meta', owner + [text.made, text.check, text.place].map(line).join('<br>')),
    element('div', 'label', escapeHtml(text.keyLabel)),
    element('div', 'key', keyRows(key)),
    element('div', 'write', boxes.join('')),
    ...advice(text),
    '</body>',
    '</html>',
    '',
  ].join('\n');
}

/** Opens the print dialog for a page of our own. False where that isn't possible. */
export function printHtmlDocument(html: string): boolean {
  if (!globalThis.document) return false;
  const frame = document.createElement('iframe');
  frame.style.cssText = 'position:fixed;width:0;height:0;border:0';
  document.body.append(frame);
  const { contentDocument: page, contentWindow: view } = frame;
  if (!page || !view) {
    frame.remove();
    return false;
  }
  try {
    page.open();
    page.write(html);
    page.close();
    view.focus();
    view.print();
    return true;
  } catch {
    return false;
  } finally {
    // The key must not stay in the page.
    setTimeout(() => {
      page.body?.replaceChildren();
      frame.remove();
    }, FRAME_LIFE_MS);
  }
}
