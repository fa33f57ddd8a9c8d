import { createElement, type SVGAttributes, useEffect, useState } from 'react';
import { blockArcPath, boxCentre, shapePolygon } from '../compose/geometry';
import { BLACK, mixHex, opacityFromTransparency } from '../scene/colors';
import { iconNodeData } from '../scene/icons';
import type { Box, IconNode, ImageNode, LineNode, RectNode } from '../scene/sceneNode';
import type { ResolveImageUrl } from './imageData';
import { arrowHeadPoints, cssHexColor, rgbaFromHex, useSvgId } from './svgValues';

const frameOf = ({ x, y, w, h }: Box) => ({ x, y, width: w, height: h });

function outlineOf({ shape, box, arc, radius }: RectNode, paint: SVGAttributes<SVGElement>) {
  if (shape === 'ellipse')
    return <ellipse cx={box.x + box.w / 2} cy={box.y + box.h / 2} rx={box.w / 2} ry={box.h / 2} {...paint} />;
  if (shape === 'blockArc' && arc) return <path d={blockArcPath(box, arc)} {...paint} />;
  const vertices = shapePolygon(shape, box, radius);
  if (vertices) return <polygon points={vertices.join(' ')} {...paint} />;
  const corner = shape === 'roundRect' ? (radius ?? 0.1) : 0;
  return <rect {...frameOf(box)} rx={corner} ry={corner} {...paint} />;
}

export function SlideSvgRect({ node }: { node: RectNode }) {
  const id = useSvgId('hvg');
  const { fill, line, glass, shadow, rotate } = node;
  const opacity = fill ? opacityFromTransparency(fill.transparency) : 0;
  const paint = {
    fill: fill ? cssHexColor(fill.color) : 'none',
    fillOpacity: opacity,
    stroke: line ? cssHexColor(line.color) : 'none',
    strokeOpacity: line ? opacityFromTransparency(line.transparency) : 0,
    strokeWidth: (line?.width ?? 0) / 72,
  };
  let drawn = outlineOf(node, paint);
  if (glass?.kind === 'card' && glass.sheenAlpha > 0 && fill) {
    drawn = (
      <>
        <defs>
          <linearGradient id={id} x1="0" y1="0" x2="0" y2="1">
            <stop
              offset="0"
              stopColor={cssHexColor(mixHex(fill.color, glass.sheenColor, glass.sheenAlpha))}
              stopOpacity={opacity}
            />
            <stop offset="0.4" stopColor={paint.fill} stopOpacity={opacity} />
            <stop offset="1" stopColor={paint.fill} stopOpacity={opacity} />
          </linearGradient>
        </defs>
        {outlineOf(node, { ...paint, fill: `url(#${id})`, fillOpacity: 1 })}
      </>
    );
  } else if (glass?.kind === 'glow') {
    drawn = (
      <>
        <defs>
          <filter id={id} x="-50%" y="-50%" width="200%" height="200%">
            <feGaussianBlur stdDeviation={glass.soft / 2} />
          </filter>
        </defs>
        <g filter={`url(#${id})`}>{drawn}</g>
      </>
    );
  }
  if (!rotate && !shadow) return drawn;
  const { x, y } = boxCentre(node.box);
  const style = shadow && {
    filter: `drop-shadow(0 ${shadow.offset / 72}px ${shadow.blur / 72}px ${rgbaFromHex(shadow.color ?? BLACK, shadow.opacity)})`,
  };
  return (
    <g transform={rotate ? `rotate(${rotate} ${x} ${y})` : undefined} style={style}>
      {drawn}
    </g>
  );
}

const ASPECT = { stretch: 'none', cover: 'xMidYMid slice', contain: 'xMidYMid meet' };
/** A drawing places itself by a rule of its own, which must say the same. Photos ignore it. */
const FILLING = `#svgView(preserveAspectRatio(${ASPECT.cover}))`;

export function SlideSvgImage({ node, resolveImageUrl }: { node: ImageNode; resolveImageUrl: ResolveImageUrl }) {
  const { imageId, src } = node;
  const [found, setFound] = useState<{ imageId: string; url?: string | null }>();
  useEffect(() => {
    if (src) return;
    let wanted = true;
    // A picture that can't be found leaves its place empty; the rest of the slide stands.
    const lookUp = async () => resolveImageUrl(imageId);
    void lookUp()
      .catch(() => null)
      .then((url) => wanted && setFound({ imageId, url }));
    return () => {
      wanted = false;
    };
  }, [imageId, src, resolveImageUrl]);
  const url = src || (found?.imageId === imageId && found.url);
  return url ? (
    <image
      href={node.sizing === 'cover' ? url + FILLING : url}
      {...frameOf(node.box)}
      preserveAspectRatio={ASPECT[node.sizing]}
      opacity={opacityFromTransparency(node.transparency)}
    />
  ) : null;
}

export function SlideSvgIcon({ node }: { node: IconNode }) {
  return (
    <svg
      {...frameOf(node.box)}
      viewBox="0 0 24 24"
      fill="none"
      stroke={cssHexColor(node.color)}
      strokeWidth={node.strokeWidth}
      strokeLinecap="round"
      strokeLinejoin="round"
      aria-hidden="true"
    >
      {iconNodeData(node.name).map(([tag, attributes], key) => createElement(tag, { ...attributes, key }))}
    </svg>
  );
}

const DASHES = { dash: '0.08 0.06', dot: '0.015 0.07' };

export function SlideSvgLine({ node }: { node: LineNode }) {
  const { from, to, width, dash } = node;
  const color = cssHexColor(node.color);
  return (
    <g>
      <line
        x1={from.x}
        y1={from.y}
        x2={to.x}
        y2={to.y}
        stroke={color}
        strokeWidth={width / 72}
        strokeDasharray={dash && DASHES[dash]}
        strokeLinecap={dash === 'dot' ? 'round' : undefined}
      />
      {node.endArrow && <polygon points={arrowHeadPoints(from, to, width)} fill={color} />}
      {node.startArrow && <polygon points={arrowHeadPoints(to, from, width)} fill={color} />}
    </g>
  );
}
