import { useEffect, useState } from 'react';
import { readCommentary } from '../../scripture';
import { parsePassageReference } from '../../scripture/references';
import { moduleDbEnsureDictionarySearchIndex } from '../../storage';

export type Commentary = { kind: 'indexing'; percent: number } | { kind: 'read'; text: string };

/** What each chosen commentary says of the passage; nothing yet for one that is still being read. */
export function useCommentaries(codes: readonly string[], reference: string): ReadonlyMap<string, Commentary> {
  const [commentaries, setCommentaries] = useState<ReadonlyMap<string, Commentary>>(new Map());
  const chosen = codes.join('\n');

  useEffect(() => {
    const passage = parsePassageReference(reference);
    setCommentaries(new Map());
    if (!passage || !chosen) return;
    const reading = new AbortController();
    const { signal } = reading;
    const show = (code: string, commentary: Commentary) => {
      if (!signal.aborted) setCommentaries((all) => new Map(all).set(code, commentary));
    };
    const read = async (code: string) => {
      let text = await readCommentary(code, passage, signal);
      if (!text) {
        // A module that came without its index finds nothing until it has one.
        await moduleDbEnsureDictionarySearchIndex(code, (percent) => show(code, { kind: 'indexing', percent }));
        text = await readCommentary(code, passage, signal);
      }
      show(code, { kind: 'read', text });
    };
    for (const code of chosen.split('\n')) {
      read(code).catch((error) => {
        if (signal.aborted) return;
        console.warn(`[reader] The commentary "${code}" could not be read`, error);
        show(code, { kind: 'read', text: '' });
      });
    }
    return () => reading.abort();
  }, [chosen, reference]);

  return commentaries;
}
