export type TextLocale = 'ko' | 'en';

type Sections = readonly Readonly<Record<string, string>>[];
/** One text, or one list of texts or of sections, in both languages: `[korean, english]`. */
type Pair = readonly [string, string] | readonly [readonly string[], readonly string[]] | readonly [Sections, Sections];
export interface TextTree {
  readonly [key: string]: Pair | TextTree;
}

/** The same tree in one language. */
export type Texts<Tree> = {
  readonly [Key in keyof Tree]: Tree[Key] extends readonly [infer Text, unknown] ? Text : Texts<Tree[Key]>;
};
export type TextTable<Tree = TextTree> = (locale: TextLocale) => Texts<Tree>;

const isPair = (node: Pair | TextTree): node is Pair => Array.isArray(node);

function textsIn(tree: TextTree, language: 0 | 1): unknown {
  return Object.fromEntries(
    Object.entries(tree).map(([key, node]) => [key, isPair(node) ? node[language] : textsIn(node, language)]),
  );
}

/** Each language is taken out of the pairs once, when it is first asked for; so its texts keep their identity. */
export function textTable<Tree extends TextTree>(tree: Tree): TextTable<Tree> {
  const built: { [Locale in TextLocale]?: Texts<Tree> } = {};
  return (locale) => {
    built[locale] ??= textsIn(tree, locale === 'en' ? 1 : 0) as Texts<Tree>;
    return built[locale];
  };
}
