/** The sermon as a road: text, topic, a stop for each point, application, response. */
import { ctr } from '../layouts/canvas';
import { filledItems, isApplyHeading, isDecisionHeading, parsePointProgress, slidePointNumber } from '../layouts/items';
import type { SlideContent } from '../model/slideContent';
import type { SlideIntent } from '../model/slideSpec';
import { stroke, veil } from '../scene/primitives';
import type { Frame, SkinPlace } from './frame';

/** The stops `from` to `to` are the slide's own; stop 0 is the text. */
export interface JourneyStage {
  points: number;
  from: number;
  to: number;
}

const OVERVIEWS: readonly SlideIntent[] = ['pillars', 'recap', 'flow'];

function journeyPointCount(content: SlideContent, intent: SlideIntent): number {
  const guess = OVERVIEWS.includes(intent) ? filledItems(content.items).length : Math.max(3, slidePointNumber(content) ?? 0);
  return Math.max(1, Math.min(8, Math.round(content.pointTotal || parsePointProgress(content.items[0]?.value)?.total || guess)));
}

export function journeyStageFor(content: SlideContent, intent: SlideIntent): JourneyStage | undefined {
  const points = journeyPointCount(content, intent);
  const at = (from: number, to = from) => ({ points, from, to });
  if (intent === 'verse') return at(0);
  if (intent === 'prayer' || (intent === 'bigIdea' && isDecisionHeading(content.heading))) return at(points + 3);
  if (intent === 'checklist' || intent === 'application' || (intent === 'bigIdea' && isApplyHeading(content.heading))) return at(points + 2);
  if (intent === 'bigIdea') return at(1);
  if (OVERVIEWS.includes(intent)) return at(2, points + 1);
  const point = intent === 'number' ? undefined : slidePointNumber(content);
  if (!point && intent !== 'divider' && intent !== 'pointDetail') return undefined;
  return point ? at(Math.min(point, points) + 1) : at(2, points + 1);
}

function stopLabels(f: Frame, points: number): string[] {
  const middle = points === 1 ? [f.t('흐름', 'Flow')] : Array.from({ length: points }, (_, i) => f.t(`대지${i + 1}`, `Point ${i + 1}`));
  return [f.t('본문', 'Text'), f.t('주제', 'Topic'), ...middle, f.t('적용', 'Apply'), f.t('결단', 'Response')];
}

export function drawJourneyRouteBar(f: Frame, { points, from, to }: JourneyStage, { onDeep = false, compact = false, right = f.R } = {}): void {
  const { c } = f;
  const [accent, ground, quiet, road] = onDeep ? [c.deepAccent, c.deep, c.onDeepMuted, c.onDeepMuted] : [c.primary, c.background, c.muted, c.border];
  const [x0, x1, y] = [6.6, right - 0.5, compact ? 0.25 : 0.62];
  const pitch = (x1 - x0) / (points + 3);
  f.line([x0, y, x1, y], road, 1.25, { key: '!!nav.line', dash: 'dash' });
  stopLabels(f, points).forEach((label, stop) => {
    const [x, here, key] = [x0 + stop * pitch, stop >= from && stop <= to, `!!nav.dot.${stop}`];
    if (here) f.circle(x, y, 0.3, { key: `!!nav.ring.${stop - from}`, fill: ground, line: stroke(accent, 2) });
    if (here) f.circle(x, y, 0.13, { key, fill: accent });
    else f.circle(x, y, 0.15, stop < from ? { key, fill: veil(accent, 30) } : { key, fill: ground, line: stroke(quiet, 1) });
    // Among many stops the points are only numbered, so that the labels don't run into each other.
    const text = pitch < 0.7 && stop >= 2 && stop < points + 2 ? String(stop - 1) : label;
    if (!compact) f.chrome(`!!nav.label.${stop}`, [x - 0.45, y + 0.2, 0.9, 0.22], text, { size: 11, color: here ? accent : quiet, bold: here, ...ctr });
  });
  f.icon([x1 + 0.22, y - 0.2, 0.36, 0.36], 'flag', accent, { key: '!!nav.flag', collide: false });
}

export function drawRouteFlag(f: Frame, [x, y, h]: [x: number, y: number, h: number], cloth = f.c.primary, pole = f.c.heading): void {
  const [along, out] = [0.42 * h, 0.55 * h];
  f.line([x, y, x, y + h], pole, 2, { key: 'decor.flag.pole' });
  // A triangle turns about its centre, so its box is placed such that the turned base lies on the pole.
  f.rect([x + (out - along) / 2, y + (along - out) / 2, along, out], { key: 'decor.flag.cloth', shape: 'triangle', rotate: 90, fill: cloth });
}

function journeySkinStage(content: SlideContent, intent: SlideIntent): JourneyStage | undefined {
  if (intent === 'title' || intent === 'section') return undefined;
  const points = journeyPointCount(content, intent);
  const stop = intent === 'verseExplain' ? 0 : intent === 'question' || intent === 'qa' ? 1 : undefined;
  return journeyStageFor(content, intent) ?? { points, from: stop ?? 2, to: stop ?? points + 1 };
}

/** The route bar where it has room, else a plain road along the foot of the slide. */
export function paintJourneySkin(f: Frame, { content, x0, x1, compact }: SkinPlace): void {
  const stage = journeySkinStage(content, f.ctx.intent);
  if (stage && f.R - 7.1 >= (stage.points + 3) * 0.7) {
    drawJourneyRouteBar(f, stage, { compact, right: Math.min(f.R, x1) });
    return;
  }
  f.line([x0, 7.28, x1 - 0.5, 7.28], f.c.border, 1.25, { key: 'decor.skin.route', dash: 'dash' });
  f.circle(x0, 7.28, 0.14, { key: 'decor.skin.start', fill: f.c.primary });
  f.circle(x1 - 0.5, 7.28, 0.14, { key: 'decor.skin.end', fill: f.c.primary });
}
