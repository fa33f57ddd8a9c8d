// A slide repeats its text as it was first made, for the next making. In a backup only what has changed since is repeated.
import { fieldsOf, isPlainObject } from '../../platform';
import { parsedJson, type Row, rowsOf } from './content';

const mapBases = (text: string, change: (base: Row, content: Row) => Row): string => {
  const deck = parsedJson(text);
  if (!isPlainObject(deck) || !Array.isArray(deck.slides)) return text;
  for (const slide of rowsOf(deck.slides))
    if (isPlainObject(slide.base)) slide.base = change(slide.base, fieldsOf(slide.content));
  return JSON.stringify(deck);
};

export const shortDeck = (text: string): string =>
  mapBases(text, (whole, content) => {
    const { content: made, ...base } = whole;
    const was = fieldsOf(made);
    const differing = Object.keys(was).filter((name) => JSON.stringify(was[name]) !== JSON.stringify(content[name]));
    const differs = Object.fromEntries(differing.map((name) => [name, was[name]]));
    const comesBack = JSON.stringify({ ...content, ...differs }) === JSON.stringify(made);
    return comesBack ? { ...base, differs } : whole;
  });

/** As it was; also a deck of a backup that holds it whole. */
export const wholeDeck = (text: string): string =>
  text.includes('"differs"')
    ? mapBases(text, ({ differs, ...base }, content) =>
        isPlainObject(differs) ? { content: { ...content, ...differs }, ...base } : base,
      )
    : text;
