import { type CSSProperties, type KeyboardEvent, useLayoutEffect, useRef } from 'react';
import { type Box, SANS_FONT_STACK, SERIF_FACE, SERIF_FONT_STACK, type SlideScene, type TextNode } from '../../deck';
import { studioTexts } from '../../i18n';
import { useMediaQuery, useTexts } from '../../platform';
import { boxToPercent } from '../edit/targeting';
import { resolveTextSlot } from '../edit/textSlots';
import { backdropOfTextNode } from '../look/colors';
import { commitTyping, setTyping } from '../session/elementCommands';
import type { Selection } from '../session/scenes';
import { useDeck, useOpenDeck } from '../session/useDeck';

export const percentStyle = (scene: SlideScene, box: Box): CSSProperties =>
  Object.fromEntries(Object.entries(boxToPercent(scene, box)).map(([side, percent]) => [side, `${percent}%`]));

const PLACES = { top: 'flex-start', middle: 'center', bottom: 'flex-end' };

function textStyle(scene: SlideScene, node: TextNode, narrow: boolean): CSSProperties {
  const onStage = (inches: number) => `${(inches / scene.width) * 100}cqw`;
  const hang = node.hang?.w[node.hang.cont.indexOf(true)] ?? 0;
  return {
    color: `#${node.color}`,
    fontFamily: node.fontRole === 'scripture' || node.fontFace === SERIF_FACE ? SERIF_FONT_STACK : SANS_FONT_STACK,
    fontSize: narrow ? `max(1rem, ${onStage(node.fontSize / 72)})` : onStage(node.fontSize / 72),
    fontWeight: node.bold ? 700 : 400,
    lineHeight: node.lineSpacing,
    textAlign: node.align === 'distribute' ? 'justify' : node.align,
    textAlignLast: node.align === 'distribute' ? 'justify' : undefined,
    paddingLeft: onStage(hang),
    textIndent: onStage(-hang),
  };
}

export function InlineTextEditor({
  selection: { scene, slide },
  node,
  narrow,
  onDone,
}: {
  selection: Selection;
  node: TextNode;
  /** The slide is small: its text is then typed across it, in a size that can be read. */
  narrow: boolean;
  onDone(): void;
}) {
  const w = useTexts(studioTexts);
  const open = useOpenDeck();
  const typing = useDeck((state) => state.typing ?? '');
  const field = useRef<HTMLTextAreaElement>(null);
  useLayoutEffect(() => {
    field.current?.focus();
    field.current?.select();
  }, []);
  useLayoutEffect(() => {
    const { style } = field.current!;
    style.height = '0';
    style.height = `${field.current!.scrollHeight}px`;
  });

  function onKeyDown(event: KeyboardEvent) {
    if (event.nativeEvent.isComposing || !(event.key === 'Escape' || (event.key === 'Enter' && !event.shiftKey)))
      return;
    event.preventDefault();
    if (event.key === 'Escape') setTyping(open, null);
    else commitTyping(open);
    onDone();
  }

  const hasKeys = useMediaQuery('(pointer: fine)');
  const { height, top, ...sides } = percentStyle(scene, node.box);
  return (
    <div className="hv-pw-editor">
      <div
        style={{
          ...(narrow ? { insetInline: 0, paddingInline: 'var(--hv-2)' } : sides),
          top,
          minHeight: height,
          justifyContent: PLACES[node.valign],
          background: `#${backdropOfTextNode(scene, node) ?? 'FFFFFF'}`,
        }}
      >
        <textarea
          ref={field}
          rows={1}
          spellCheck={false}
          aria-label={w.textEditorLabel}
          style={textStyle(scene, node, narrow)}
          value={typing}
          onChange={({ target }) => setTyping(open, target.value)}
          onKeyDown={onKeyDown}
          onBlur={() => commitTyping(open)}
        />
        <small>
          {resolveTextSlot(node, slide.content)?.processed && `${w.textProcessed} `}
          {hasKeys ? w.textEditHint : w.textEditHintTouch}
        </small>
      </div>
    </div>
  );
}
