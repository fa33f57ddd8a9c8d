/** How much of the end of a text may be the beginning of the tag. */
function begunLength(text: string, tag: string): number {
  const at = text.lastIndexOf('<');
  return at >= 0 && tag.startsWith(text.slice(at)) ? text.length - at : 0;
}

/** Hands on a text without what the model thinks aloud between `<think>` and `</think>`. A tag may be cut anywhere. */
export function withoutThinking(onText: (part: string) => void) {
  let held = '';
  let isThinking = false;
  let hasBegun = false;

  function pass(text: string) {
    const part = hasBegun ? text : text.trimStart();
    if (isThinking || !part) return;
    hasBegun = true;
    onText(part);
  }

  return {
    write(part: string) {
      held += part;
      for (;;) {
        const tag = isThinking ? '</think>' : '<think>';
        const at = held.indexOf(tag);
        const until = at < 0 ? held.length - begunLength(held, tag) : at;
        pass(held.slice(0, until));
        held = held.slice(at < 0 ? until : at + tag.length);
        if (at < 0) return;
        isThinking = !isThinking;
      }
    },
    end: () => pass(held),
  };
}
