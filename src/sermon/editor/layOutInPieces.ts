const BLOCKS_AT_ONCE = 50;

/** Lays a long manuscript out frame by frame, from both ends on: one is read first, at the other stands the cursor. */
export function layOutInPieces(blocks: number): () => void {
  const rest = new CSSStyleSheet();
  const end = () => {
    document.adoptedStyleSheets = document.adoptedStyleSheets.filter((sheet) => sheet !== rest);
  };
  let frame = 0;
  const leave = (first: number) => {
    if (first * 2 > blocks) return end();
    rest.replaceSync(`.hv-editor .hv-manuscript > :nth-child(n + ${first}):nth-last-child(n + ${first}) {
      content-visibility: auto;
      contain-intrinsic-block-size: auto 5rem;
    }`);
    frame = requestAnimationFrame(() => leave(first + BLOCKS_AT_ONCE));
  };
  document.adoptedStyleSheets = [...document.adoptedStyleSheets, rest];
  leave(BLOCKS_AT_ONCE);
  return () => {
    cancelAnimationFrame(frame);
    end();
  };
}
