import type { ILevelsOptions } from 'docx';
import { styleOf } from './wordMeasures';

const FORMATS: Readonly<Record<string, ILevelsOptions['format']>> = {
  decimal: 'decimal',
  'lower-alpha': 'lowerLetter',
  'upper-alpha': 'upperLetter',
  'lower-roman': 'lowerRoman',
  'upper-roman': 'upperRoman',
};
const LEVELS = 9;
export const LIST_INDENT = 480;

function depthOf(list: Element): number {
  const outer = list.parentElement?.closest('ul, ol');
  return outer ? depthOf(outer) + 1 : 0;
}

/** The numberings of one document: each list has its own, so that each counts from its own start. */
export function wordLists() {
  const config: { reference: string; levels: ILevelsOptions[] }[] = [];
  const references = new Map<Element, string>();

  function define(list: Element): string {
    const format = FORMATS[styleOf(list).listStyleType] ?? (list.localName === 'ol' ? 'decimal' : 'bullet');
    const reference = `list-${config.length}`;
    const start = Math.max(1, Number.parseInt(list.getAttribute('start') ?? '', 10) || 1);
    const levels = Array.from({ length: LEVELS }, (_, level) => ({
      level,
      format,
      start,
      text: format === 'bullet' ? '•' : `%${level + 1}.`,
      style: { paragraph: { indent: { left: LIST_INDENT * (level + 1), hanging: 360 } } },
    }));
    config.push({ reference, levels });
    references.set(list, reference);
    return reference;
  }

  return {
    config,
    numberingOf(item: Element) {
      const list = item.parentElement ?? item;
      return { reference: references.get(list) ?? define(list), level: Math.min(LEVELS - 1, depthOf(list)) };
    },
  };
}

export type WordLists = ReturnType<typeof wordLists>;
