/** Single layouts that one template draws its own way. */

import type { LayoutContext } from '../layouts/layoutContext';
import type { LayoutId } from '../model/slideSpec';
import { textBlockHeight } from '../scene/sceneNode';
import { decline, type FamilyBuilder, ONE_LINE, snapBoxToText } from './frame';
import { verseTexts } from './needs';
import { buildClosingStatement, smallLabel } from './shared';

/** The verse set large, with its rule and its reference centred on the slide as one group. */
const paperVerse: FamilyBuilder = (f, content) => {
  if (f.ctx.rightImage) decline('a picture stands on the right');
  const { L, c } = f;
  const [w, reference] = [Math.min(10.4, f.W), content.reference?.trim()];
  f.text('heading', [L, 0.85, Math.min(6, w), 0.4], content.heading, { ...smallLabel(f), edit: true });
  const verse = f.text('scripture.body', [L, 1.55, w, 3.9], verseTexts(content), {
    size: [26, 44],
    color: c.heading,
    scripture: true,
    verseNumbers: c.primary,
    ls: 1.4,
    edit: true,
  })!;
  const group = 0.35 + textBlockHeight(verse) + (reference ? 0.85 : 0);
  const y = Math.max(1.4, Math.min(3.4 - group / 2, 6.3 - group));
  f.line([L, y, L + 1, y], c.primary, 2);
  snapBoxToText(verse, y + 0.35);
  if (reference) f.text('scripture.ref', [L, y + group - 0.6, w, 0.6], `— ${reference}`, { size: [22, 26], color: c.body, role: 'caption', ...ONE_LINE });
};

const largePrayer: FamilyBuilder = (f, content) => buildClosingStatement(f, content, { kind: 'prayer', size: [30, 54], center: !f.ctx.symbolBox });

export function tunedBuilderFor(layoutId: LayoutId, { theme }: LayoutContext): FamilyBuilder | undefined {
  if (layoutId === 'verseQuote' && theme.style.tune?.verse === 'paper') return paperVerse;
  return layoutId === 'bulletsText' && theme.style.tune?.prayer === 'large' ? largePrayer : undefined;
}
