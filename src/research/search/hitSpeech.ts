import { getCatalogEntry, getRegistryModule, prepareReadAloudText, resolveReadAloudText } from '../../scripture';
import type { ReferenceHit } from './referenceHits';

/** The view marks the body that it shows with this key. */
export const referenceHitPlaybackKey = ({ id }: ReferenceHit, prefix = 'research-local') => `${prefix}:${id}`;

export const referenceHitMetadataLanguageCode = ({ category, metadata, resourceCode }: ReferenceHit) =>
  category === 'library_docs'
    ? metadata?.language?.trim() || undefined
    : getCatalogEntry(resourceCode)?.languageCode || getRegistryModule(resourceCode)?.language;

/** The language from which a browser translates the hit. */
export const referenceHitReadAloudSourceLang = (hit: ReferenceHit): string | undefined =>
  referenceHitMetadataLanguageCode(hit) ?? (hit.category === 'bible' ? undefined : 'en');

/** @public */
export const buildReferenceHitsTtsText = (hits: readonly ReferenceHit[]): string =>
  hits.flatMap(({ body }) => body.trim() || []).join('\n\n');

export const buildReferenceHitsTtsSequence = (hits: readonly ReferenceHit[], prefix?: string) =>
  hits.map((hit) =>
    resolveReadAloudText({
      text: hit.body.trim(),
      playbackKey: referenceHitPlaybackKey(hit, prefix),
      metadataLanguageCode: referenceHitMetadataLanguageCode(hit),
      fallbackLang: hit.ttsLang,
    }),
  );

/** Waits for a translation that the browser is still laying over the shown hit. */
export async function prepareReferenceHitsReadAloud(hits: readonly ReferenceHit[], prefix?: string): Promise<void> {
  for (const hit of hits) await prepareReadAloudText(referenceHitPlaybackKey(hit, prefix), hit.body.trim());
}
