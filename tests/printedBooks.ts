/*
 * Supplies Korean Bible verses as plain text and prints paragraphs to a PDF in a browser page,
 * giving tests a book whose exact wording they know.
 */
import { readFileSync } from 'node:fs';
import type { BrowserContext } from 'playwright-core';
import type { BibleBundle } from '../src/scripture/references';

/**
 * The verses come in the order of the file, with book and chapter dropped.
 */
export function krvVerses(): string[] {
  const { books }: BibleBundle = JSON.parse(readFileSync('public/bible/krv/bible.json', 'utf8'));
  return Object.values(books).flatMap((chapters) => chapters.flatMap(({ verses }) => verses.map(({ text }) => text)));
}

export const RUNNING_HEADER = '우리 교회 성경 백과';

/** As most encyclopedias are set: two columns, a running header and page numbers. */
export async function printBook(context: BrowserContext, paragraphs: readonly string[]): Promise<Buffer> {
  const page = await context.newPage();
  // Escaping the opening bracket keeps a paragraph from starting a tag.
  const html = paragraphs.map((text) => `<p style="margin:0">${text.replaceAll('<', '&lt;')}</p>`).join('');
  await page.setContent(
    `<!doctype html><div lang="ko" style="columns:2;column-gap:2em;font:10pt/1.5 sans-serif">${html}</div>`,
  );
  // Header and footer do not take over the styles of the page, so the size is set here.
  const inMargin = (content: string) => `<div style="font-size:9px;margin:auto">${content}</div>`;
  const pdf = await page.pdf({
    format: 'A4',
    margin: { top: '2cm', bottom: '2cm', left: '2cm', right: '2cm' },
    displayHeaderFooter: true,
    headerTemplate: inMargin(RUNNING_HEADER),
    footerTemplate: inMargin('<span class="pageNumber"></span>'),
  });
  await page.close();
  return pdf;
}
