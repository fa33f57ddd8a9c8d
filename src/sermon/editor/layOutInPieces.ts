const BLOCKS_AT_ONCE = 50;
/** Each costs a look at all blocks. */
const MOST_PIECES = 20;

/** Lays a long manuscript out frame by frame, from both ends on: one is read first, at the other stands the cursor. */
export function layOutInPieces(blocks: number): () => void {
  const rest = new CSSStyleSheet();
  const end = () => {
    document.adoptedStyleSheets = document.adoptedStyleSheets.filter((sheet) => sheet !== rest);
  };
  const blocksAtOnce = Math.max(BLOCKS_AT_ONCE, Math.ceil(blocks / 2 / MOST_PIECES));
  let frame = 0;
  const leave = (first: number) => {
    if (first * 2 > blocks) return end();
    rest.replaceSync(`.hv-editor .hv-manuscript > :nth-child(n + ${first}):nth-last-child(n + ${first}) {
      content-visibility: auto;
      contain-intrinsic-block-size: auto 5rem;
    }`);
    frame = requestAnimationFrame(() => leave(first + blocksAtOnce));
  };
  document.adoptedStyleSheets = [...document.adoptedStyleSheets, rest];
  leave(blocksAtOnce);
  return () => {
    cancelAnimationFrame(frame);
    end();
  };
}
