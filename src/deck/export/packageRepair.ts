// What the writer library gets wrong. PowerPoint offers to repair such a file, and LibreOffice stops on some.
import { escapeXml, PARAGRAPH, type PackageParts, rewriteParts } from './pptxPackage';

const withoutForbiddenCharacters = (xml: string): string =>
  // biome-ignore lint/suspicious/noControlCharactersInRegex: XML forbids them
  xml.replace(/[\v\f]/g, ' ').replace(/[\0-\x08\x0E-\x1F\uFFFE\uFFFF]/g, '');

/** It writes them again before each run. */
function withOneParagraphProperties(paragraph: string): string {
  let seen = 0;
  return paragraph.replace(/<a:pPr\b[^>]*?(?:\/>|>.*?<\/a:pPr>)/gs, (properties) => (seen++ ? '' : properties));
}

const withParagraphForEachLine = (notes: string): string =>
  notes.replace(/<a:t>[^<]*/g, (text) =>
    text.replace(/\r\n?|\n/g, '</a:t></a:r></a:p><a:p><a:r><a:rPr lang="ko-KR"/><a:t>'),
  );

const withEscapedCompany = (xml: string): string =>
  xml.replace(/(?<=<Company>).*(?=<\/Company>)/s, (company) =>
    /[<>]|&(?!(?:amp|lt|gt|quot|apos);)/.test(company) ? escapeXml(company) : company,
  );

export function repairPackage(parts: PackageParts): void {
  rewriteParts(parts, /\.xml$/, withoutForbiddenCharacters);
  rewriteParts(parts, /^docProps\/app\.xml$/, withEscapedCompany);
  rewriteParts(parts, /^ppt\/slides\/[^/]+$/, (xml) => xml.replace(PARAGRAPH, withOneParagraphProperties));
  rewriteParts(parts, /^ppt\/notesSlides\/[^/]+$/, withParagraphForEachLine);
  rewriteParts(parts, /^\[Content_Types\]\.xml$/, (xml) =>
    xml.replace(/<Override PartName="\/([^"]+)"[^>]*\/>/g, (override, name: string) =>
      parts.has(name) ? override : '',
    ),
  );
}
