import './StrongsTags.css';
import { Fragment, type ReactNode } from 'react';
import { originalTexts } from '../../i18n';
import { fillTextPlaceholders, pickTexts } from '../../platform';
import { parseStrongNumber } from '../lexicon/strongsNumber';

const TAG = /(<\s*W?[GH]\s*\d{1,5}\s*>|\bW?[GH]\s*\d{1,5}\b)/i;
const WORD_AND_READING =
  /^(\s*)([\u0370-\u03ff\u1f00-\u1fff\u0590-\u05ff]+(?:\s*(?:[/·]\s*)?(?:[가-힣ㆍ-]+|[[(][가-힣ㆍ·\s-]{1,40}[\])]))?)(.*)$/s;

/** A text with its Strong's numbers as buttons. Some modules follow a tag with the original word and its Korean reading. */
export function renderStrongsTaggedText(
  text: string,
  onStrongsClick: (strong: string, anchorRect: DOMRect) => void,
  keyPrefix = 'strongs',
  { boldOriginalAndTransliteration = false } = {},
): ReactNode {
  if (!text) return null;
  return text.split(TAG).map((piece, at) => {
    const key = `${keyPrefix}-${at}`;
    const strong = at % 2 ? parseStrongNumber(piece) : null;
    if (strong)
      return (
        <button
          key={key}
          type="button"
          className="strongs-tag"
          title={fillTextPlaceholders(pickTexts(originalTexts).tagTooltip, { strong })}
          onClick={(event) => {
            event.preventDefault();
            event.stopPropagation();
            onStrongsClick(strong, event.currentTarget.getBoundingClientRect());
          }}
        >
          {strong}
        </button>
      );
    const [, blanks, word, rest] = (at > 0 && boldOriginalAndTransliteration && WORD_AND_READING.exec(piece)) || [];
    return word ? (
      <Fragment key={key}>
        {blanks}
        <b>{word}</b>
        {rest}
      </Fragment>
    ) : (
      piece
    );
  });
}
