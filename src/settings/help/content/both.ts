import type { TextTable } from '../../../i18n';
import { chooseParticles } from '../../../platform';

/** A text in both languages. */
export interface Both {
  readonly ko: string;
  readonly en: string;
}

/** The same content in one language. */
export type InOneLanguage<Content> = Content extends Both
  ? string
  : Content extends readonly (infer Item)[]
    ? readonly InOneLanguage<Item>[]
    : Content extends object
      ? { readonly [Key in keyof Content]: InOneLanguage<Content[Key]> }
      : Content;

export const both = (ko: string, en: string): Both => ({ ko: chooseParticles(ko), en });

/** What a control is called on its screen; so the help can't name a button that was renamed. */
export const named = <Table>(texts: TextTable<Table>, name: (texts: ReturnType<TextTable<Table>>) => string): Both =>
  both(name(texts('ko')), name(texts('en')));

const isBoth = (node: object): node is Both => 'ko' in node && 'en' in node;

export function contentInLanguage<Content>(content: Content, locale: keyof Both): InOneLanguage<Content> {
  const read = (node: unknown): unknown => {
    if (Array.isArray(node)) return node.map(read);
    if (typeof node !== 'object' || !node) return node;
    if (isBoth(node)) return node[locale];
    return Object.fromEntries(Object.entries(node).map(([key, inner]) => [key, read(inner)]));
  };
  return read(content) as InOneLanguage<Content>;
}
