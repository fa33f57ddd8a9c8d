import type { ReactNode } from 'react';
import { cssFontStackFor } from '../model/deckFonts';
import type { TextNode } from '../scene/sceneNode';
import { SANS_FONT_STACK, SERIF_FONT_STACK, VERSE_NUMBER_SIZE_FACTOR } from '../scene/tokens';
import { type BuildUnit, isStartAligned, placeLines, splitBuildUnits } from '../text/textLines';
import { cssHexColor } from './svgValues';

/** From the middle of a line, "super" would lift a verse number halfway to the line above. */
const RAISED_BY = 0.2;

const weightOf = (bold: boolean | undefined) => (bold === undefined ? undefined : bold ? 700 : 400);

/** Every span names its baseline itself: Safari's don't inherit it. */
export function SlideSvgText({ node, split }: { node: TextNode; split?: BuildUnit }) {
  const size = node.fontSize / 72;
  let units = 0;
  const written = (text: string): ReactNode =>
    split
      ? splitBuildUnits(text, split).map((piece, i) =>
          piece.unit ? (
            <tspan key={i} data-u={units++} dominantBaseline="central">
              {piece.text}
            </tspan>
          ) : (
            piece.text
          ),
        )
      : text;
  return (
    <text
      fontFamily={
        cssFontStackFor(node.fontFace) ?? (node.fontRole === 'scripture' ? SERIF_FONT_STACK : SANS_FONT_STACK)
      }
      fontSize={size}
      fontWeight={weightOf(node.bold)}
      fill={cssHexColor(node.color)}
      textAnchor={isStartAligned(node.align) ? 'start' : node.align === 'center' ? 'middle' : 'end'}
      dominantBaseline="central"
    >
      {placeLines(node).map(({ text, x, y, paragraph, centred, stretchTo, runs }, line) => (
        <tspan
          key={line}
          x={x}
          y={y}
          data-para={paragraph}
          dominantBaseline="central"
          textAnchor={centred ? 'middle' : undefined}
          textLength={stretchTo}
          lengthAdjust={stretchTo ? 'spacing' : undefined}
        >
          {runs?.map((run, i) => (
            <tspan
              key={i}
              x={run.x}
              dominantBaseline="central"
              fill={run.color && cssHexColor(run.color)}
              fontWeight={weightOf(run.bold)}
              baselineShift={run.sup ? size * RAISED_BY : undefined}
              fontSize={run.sup ? size * VERSE_NUMBER_SIZE_FACTOR : undefined}
            >
              {written(run.text)}
            </tspan>
          )) ?? written(text || ' ')}
        </tspan>
      ))}
    </text>
  );
}
