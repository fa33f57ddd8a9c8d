import type { LayoutContext } from '../layouts/layoutContext';
import { buildTextNode, type TextStyle } from '../layouts/textNode';
import { contrastRatio, isDarkColor, WHITE } from '../scene/colors';
import { Drawing, type NodeIds, type Place, toBox } from '../scene/primitives';
import type { Box, ImageNode, SceneNode } from '../scene/sceneNode';
import { SLIDE_WIDTH } from '../scene/tokens';
import { type Backdrop, backgroundColorBehind } from './backdrop';
import { DARK_LOGO_IMAGE_ID, type DeckContext, enabledBrand, LOGO_IMAGE_ID } from './deckContext';

export const FOOTER_TOP = 6.75;
const FOOTER_HEIGHT = 0.3;
const FOOTER_WIDTH = 8.2;
const LOGO_HEIGHT = 0.7;
const WIDEST_LOGO = 3.5;

export function imageNode(
  ids: NodeIds,
  place: Place,
  image: Pick<ImageNode, 'key' | 'role' | 'imageId' | 'sizing'> & Partial<ImageNode>,
): ImageNode {
  return { id: ids(), kind: 'image', box: toBox(place), editable: false, collide: false, ...image };
}

/** A wide logo, such as a name beside a sign, is as tall as a square one. */
export function logoBox(deck: DeckContext): Box {
  const w = Math.min(LOGO_HEIGHT * Math.max(1, deck.logoRatio ?? 1), WIDEST_LOGO);
  const x = enabledBrand(deck)?.logoPosition === 'top-right' ? SLIDE_WIDTH - 0.3 - w : 0.3;
  return { x, y: 0.22, w, h: LOGO_HEIGHT };
}

const LEAST_LOGO_CONTRAST = 3;
const PLATE_RIM = 0.06;

/** Stands above all that is painted so far, in the version that reads on it, else on a light plate. */
export function logoNodes(ids: NodeIds, deck: DeckContext, painted: Backdrop): SceneNode[] {
  const brand = enabledBrand(deck);
  const logo = imageNode(ids, logoBox(deck), {
    key: 'chrome.logo',
    role: 'chrome',
    imageId: LOGO_IMAGE_ID,
    sizing: 'contain',
  });
  const behind = backgroundColorBehind(painted, painted.nodes.length, logo);
  const takesDark = brand?.hasLogoDark && (!deck.hasLogo || !behind || isDarkColor(behind));
  if (takesDark) return [{ ...logo, imageId: DARK_LOGO_IMAGE_ID }];
  const { logoInk: ink } = deck;
  const reads = !!behind && (!isDarkColor(behind) || contrastRatio(ink ?? WHITE, behind) >= LEAST_LOGO_CONTRAST);
  if (!ink || !isDarkColor(ink) || reads) return [logo];
  const { x, y, w, h } = logo.box;
  const plate = new Drawing(ids);
  plate.rect([x - PLATE_RIM, y - PLATE_RIM, w + 2 * PLATE_RIM, h + 2 * PLATE_RIM], {
    radius: PLATE_RIM,
    fill: { color: WHITE },
    role: 'chrome',
    key: 'chrome.logoPlate',
  });
  return [...plate.nodes, logo];
}

/** The band at the foot: its rule, the church's name or the footer text, and the slide's number. */
export function footerNodes(ids: NodeIds, deck: DeckContext, ctx: LayoutContext): SceneNode[] {
  const { grid, footer, colors, style } = ctx.theme;
  const [brand, band, x] = [enabledBrand(deck), new Drawing(ids), grid.marginX];
  const church = brand?.churchName.trim() ?? '';
  const write = (key: string, [left, w]: [left: number, w: number], text: string, align: TextStyle['align']) => {
    const box = { x: left, y: FOOTER_TOP, w, h: FOOTER_HEIGHT };
    const node = buildTextNode(ctx, ids, {
      box,
      paragraphs: [text],
      step: 'caption',
      fixedPt: footer.pt,
      role: 'chrome',
      color: colors.muted,
      align,
      valign: 'middle',
    });
    band.add(node && { ...node, collide: false, key });
  };
  if (ctx.intent === 'title' && footer.show !== 'all') {
    if (brand?.churchNameOnTitle) write('chrome.church', [x, SLIDE_WIDTH - 2 * x], church, 'center');
    return band.nodes;
  }
  const text = deck.prefs.footerText.trim() || (brand?.churchNameAsFooter ? church : '');
  const ruleY = FOOTER_TOP - 0.05;
  if (text && style.family && !ctx.overlay)
    band.line([x, ruleY, x + FOOTER_WIDTH, ruleY], colors.border, 0.75, { role: 'chrome', key: 'chrome.footerRule' });
  write('chrome.footer', [x, FOOTER_WIDTH], text, 'left');
  if (deck.prefs.showSlideNumber)
    write('chrome.number', [SLIDE_WIDTH - x - 0.7, 0.7], String(ctx.slideIndex + 1), 'right');
  return band.nodes;
}
