import '../text/slideFaces.css';
import { type CSSProperties, Fragment, memo } from 'react';
import { PAPER_TEXTURE_TILE_INCHES, paperTextureDataUrl } from '../compose/decor/paperTexture';
import type { SlideScene } from '../model/slideScene';
import type { SceneNode } from '../scene/sceneNode';
import { SLIDE_WIDTH } from '../scene/tokens';
import type { BuildUnit } from '../text/textLines';
import type { ResolveImageUrl } from './imageData';
import { SlideSvgIcon, SlideSvgImage, SlideSvgLine, SlideSvgRect } from './SlideSvgShapes';
import { SlideSvgText } from './SlideSvgText';
import { cssHexColor, useSvgId } from './svgValues';

export interface SlideSvgProps {
  scene: SlideScene;
  className?: string;
  resolveImageUrl: ResolveImageUrl;
  /** By element key: the texts that an animation builds word by word or letter by letter. */
  splitText?: Readonly<Record<string, BuildUnit>>;
}

/** The lines were fitted without the page's direction, spacing and font settings. */
const AS_MEASURED: CSSProperties = {
  display: 'block',
  direction: 'ltr',
  font: 'initial',
  letterSpacing: 'normal',
  wordSpacing: 'normal',
  textTransform: 'none',
  // With geometricPrecision, Chromium rounds a font's ascent to whole units, which here are inches.
  textRendering: 'auto',
};

function drawNode(node: SceneNode, { resolveImageUrl, splitText }: SlideSvgProps) {
  switch (node.kind) {
    case 'rect':
      return <SlideSvgRect node={node} />;
    case 'text':
      return <SlideSvgText node={node} split={splitText?.[node.key ?? '']} />;
    case 'image':
      return <SlideSvgImage node={node} resolveImageUrl={resolveImageUrl} />;
    case 'icon':
      return <SlideSvgIcon node={node} />;
    case 'line':
      return <SlideSvgLine node={node} />;
  }
}

/** One slide, as wide as its container; its unit is the inch. Motion finds its targets by `data-key`, `data-para` and `data-u`. */
export const SlideSvg = memo(function SlideSvg(props: SlideSvgProps) {
  const { slideId, title, width, height, background, texture, nodes } = props.scene;
  const paper = useSvgId('hvh');
  const tile = (PAPER_TEXTURE_TILE_INCHES * width) / SLIDE_WIDTH;
  return (
    <svg
      className={props.className}
      viewBox={`0 0 ${width} ${height}`}
      width="100%"
      style={{ ...AS_MEASURED, aspectRatio: `${width} / ${height}` }}
      role="img"
      aria-label={title || slideId}
    >
      <rect x={0} y={0} width={width} height={height} fill={cssHexColor(background)} />
      {texture && (
        <>
          <defs>
            <pattern id={paper} patternUnits="userSpaceOnUse" width={tile} height={tile}>
              <image
                href={paperTextureDataUrl(background, texture.strength)}
                width={tile}
                height={tile}
                preserveAspectRatio="none"
              />
            </pattern>
          </defs>
          <rect x={0} y={0} width={width} height={height} fill={`url(#${paper})`} />
        </>
      )}
      {nodes.map((node) =>
        node.key ? (
          <g key={node.id} data-key={node.key}>
            {drawNode(node, props)}
          </g>
        ) : (
          <Fragment key={node.id}>{drawNode(node, props)}</Fragment>
        ),
      )}
    </svg>
  );
});
