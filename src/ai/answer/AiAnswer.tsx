import { BookOpen } from 'lucide-react';
import { Fragment, type ReactNode } from 'react';
import { libraryTexts } from '../../i18n';
import { fillTextPlaceholders, pickTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { aiAnswerToPlainText, splitAiParagraphs } from '../answerText';
import { AiImageCard } from './AiImageCard';
import { WithTables } from './WithTables';

const PAGE_REFERENCE = /[[(](?:page|p)\.?[ \t]*(\d+)[\])]/gi;
const BOOK_CITATION_PATTERN = /\[(?:([^[\]]+),[ \t]*)?(?:page|p\.?)[ \t]*(\d+)\]/gi;
const IMAGE_MARKER = /\[GENERATE_IMAGE:[ \t]*([^\]\n]+)\]/gi;

/** Draws what a pattern finds in one way, and the text around it in another. */
function scan(
  text: string,
  pattern: RegExp,
  found: (match: RegExpExecArray) => ReactNode,
  between: (text: string) => ReactNode,
): ReactNode {
  const pieces: ReactNode[] = [];
  let end = 0;
  for (const match of text.matchAll(pattern)) {
    pieces.push(between(text.slice(end, match.index)), found(match));
    end = match.index + match[0].length;
  }
  return [...pieces, between(text.slice(end))].map((piece, at) => <Fragment key={at}>{piece}</Fragment>);
}

const paragraphsOf = (text: string, pattern: RegExp, found: (match: RegExpExecArray) => ReactNode): ReactNode[] =>
  splitAiParagraphs(text).map((paragraph, at) => (
    <p key={at} className="whitespace-pre-wrap">
      {scan(paragraph, pattern, found, (words) => words)}
    </p>
  ));

export function PageCitationBadge({ pageNum, onPageClick }: { pageNum: number; onPageClick?(page: number): void }) {
  const { pageJump } = pickTexts(libraryTexts).answer;
  return (
    <button
      type="button"
      className={`hvi-badge hvi-badge--plain ${onPageClick ? 'cursor-pointer' : 'cursor-default'}`}
      title={fillTextPlaceholders(pageJump, { page: pageNum })}
      onClick={(event) => {
        event.stopPropagation();
        onPageClick?.(pageNum);
      }}
    >
      PAGE {pageNum}
    </button>
  );
}

/** An answer in paragraphs, with its pages as badges and the pictures that it offers as cards. */
export function renderAiAnswer(answer: string | null | undefined, onPageClick?: (page: number) => void): ReactNode {
  if (!answer) return null;
  const prose = (text: string) =>
    paragraphsOf(text, PAGE_REFERENCE, ([, page]) => (
      <PageCitationBadge pageNum={Number(page)} onPageClick={onPageClick} />
    ));
  return (
    <div className="grid gap-3">
      {scan(
        aiAnswerToPlainText(answer),
        IMAGE_MARKER,
        ([, prompt = '']) => (
          <AiImageCard key={prompt} prompt={prompt.trim()} />
        ),
        prose,
      )}
    </div>
  );
}

const PAGE_WORD = String.raw`(?:pages?|pp?\.?)[ \t]*`;
const PAGE_OF_SEVERAL = new RegExp(String.raw`(?:${PAGE_WORD})?(\d+)`, 'gi');
const PAGES = new RegExp(String.raw`^(?:(.+?),\s*)??(${PAGE_WORD}\d+(?:\s*[,–~-]\s*(?:${PAGE_WORD})?\d+)*)$`, 'i');

/** Models name several pages at once: "[Title, Page 12, 15]", "[Pages 12–13]", "[Title, Page 12; Other, Page 3]". */
const withMarkerForEachPage = (answer: string): string =>
  answer.replace(/\[([^[\]]*\d)\]/g, (marker, named: string) => {
    let title = '';
    const places = named.split(/;\s*/).map((place) => {
      const [, book, pages = ''] = PAGES.exec(place) ?? [];
      if (book) title = `${book}, `;
      return pages.replace(/,\s*/g, ' ').replace(PAGE_OF_SEVERAL, (_, page) => `[${title}Page ${page}]`);
    });
    return places.every(Boolean) ? places.join(' ') : marker;
  });

const SHOWN_OF_TITLE = 10;

/** An answer from the user's books: each citation leads to its page. */
export function renderBookAnswer(
  answer: string | null | undefined,
  onCitationClick: (page: number, title: string | null) => void,
): ReactNode {
  const citation = ([, named = '', page]: RegExpExecArray) => {
    const title = named.trim();
    const short = title.length > SHOWN_OF_TITLE ? `${title.slice(0, SHOWN_OF_TITLE)}..` : title;
    return (
      <Button variant="ghost" size="sm" onClick={() => onCitationClick(Number(page), title || null)}>
        <BookOpen size={14} aria-hidden />
        {`${short && `${short} `}P.${Number(page)}`}
      </Button>
    );
  };
  return (
    <WithTables
      text={withMarkerForEachPage(aiAnswerToPlainText(answer))}
      prose={(text) => paragraphsOf(text, BOOK_CITATION_PATTERN, citation)}
      cell={(text) => scan(text, BOOK_CITATION_PATTERN, citation, (words) => words)}
    />
  );
}
