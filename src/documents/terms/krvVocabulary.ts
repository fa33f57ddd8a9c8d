import { runOnce, yieldToPage } from '../../platform';
import { getBibleTranslationBundle } from '../../scripture';
import { KOREAN_PARTICLES } from '../cleanup';

/** The words of the Korean Bible: they tell where one word ends and the next begins in text without spaces. */
export interface KrvVocabulary {
  readonly vocab: ReadonlySet<string>;
}

const VERSES_AT_ONCE = 3000;

const withoutParticle = (word: string): string => {
  const particle = KOREAN_PARTICLES.find((end) => word.length >= end.length + 2 && word.endsWith(end));
  return particle ? word.slice(0, -particle.length) : word;
};

const readVocabulary = runOnce(async (): Promise<KrvVocabulary | null> => {
  const bundle = await getBibleTranslationBundle('krv');
  if (!bundle?.books) return null;
  const written = new Set<string>();
  const vocab = new Set<string>();
  let count = 0;
  for (const { verses } of Object.values(bundle.books).flat()) {
    for (const { text } of verses) {
      for (const word of text.match(/[가-힣]{2,}/g) ?? []) {
        // Most words come many times.
        if (written.has(word)) continue;
        written.add(word);
        vocab.add(word).add(withoutParticle(word));
      }
      if (++count % VERSES_AT_ONCE === 0) await yieldToPage();
    }
  }
  return { vocab };
});

/** Null without a readable Korean Bible; after a failure the next call tries again. */
export const loadKrvVocabulary = (): Promise<KrvVocabulary | null> => readVocabulary().catch(() => null);
