/*
 * Checks the path from a slide's spec to its motion plan and click groups, and the catalogues that
 * the plan draws on. `planned` lays out one slide, plans it as a whole deck and schedules its
 * steps, so most tests differ in just the spec, record or preferences they pass. The library is
 * fetched directly when the module loads, so no test has to await it.
 */
import { expect, test } from 'vitest';
import { type DeckMotion, normalizeDeckMotion } from '../model/motionRecord';
import type { SlideSpec } from '../model/slideSpec';
import { item, sceneOf, slideOf } from '../testing/slides';
import { findEffectEntry, findTransitionEntry } from './library/lookup';
import { getMotionLibrary } from './library/motionLibrary';
import { buildDeckMotionPlan } from './motionPlan';
import { findSceneNode, paragraphLineRanges } from './sceneMotion';
import { groupStepsByClick, sceneShapeLookup, scheduleSceneSteps, slideMotionSeconds } from './schedule';
import { TEMPLATE_MOTION_FAMILY } from './stylePresets';

const { effects, transitions } = getMotionLibrary();
const CARDS = slideOf('cardsRow', 'summary', { items: [item('하나', '첫째'), item('둘', '둘째')] });
/**
 * It must wrap: the paragraph test expects this verse to fill four lines.
 */
const LONG = '그가 나를 푸른 초장에 누이시며 쉴만한 물 가으로 인도하시는도다';
const VERSES = slideOf('verseQuote', 'verse', { items: [item('', `1 ${LONG}`), item('', '2 짧은 절')] });

function planned(spec: SlideSpec, record: Partial<DeckMotion> | undefined, prefs = {}) {
  const scene = sceneOf(spec, 'classic');
  // A missing record stays undefined instead of being normalised, because only then do the older
  // preferences count.
  const plan = buildDeckMotionPlan([scene], [spec], record && normalizeDeckMotion(record), 'editorial', prefs)[0]!;
  return { ...plan, scene, groups: scheduleSceneSteps(plan, sceneShapeLookup(scene), effects) };
}

test('a deck without a record moves subtly by itself; the older preferences still hold where they ask for motion', () => {
  expect(planned(CARDS, undefined)).toMatchObject({ transition: { id: 'fade', dur: 0.7 }, groups: [{ auto: true }] });
  // Slow means speed 1.5, which is named `slow`, and lively elements build by click.
  // `toMatchObject` also compares array lengths, so exactly two groups are expected.
  const older = planned(CARDS, undefined, { transition: 'push', transitionSpeed: 'slow', animation: 'lively' });
  expect(older).toMatchObject({
    transition: { id: 'push', variant: 'u', spd: 'slow' },
    groups: [{ auto: false }, { auto: false }],
  });
  expect(planned(CARDS, { intensity: 'none' })).toMatchObject({ transition: null, steps: [] });
  // One group runs by itself, then one click follows for each of the two cards.
  expect(planned(CARDS, { buildMode: 'click' }).groups.map(({ auto }) => auto)).toEqual([true, false, false]);
});

test("the user's effects, order and speed hold over the automatic ones, and the advance waits for them", () => {
  // `CARDS` has items 0 and 1, so `items.9.body` names no node and must yield no step. The trigger
  // `gone` must not show up in the planned choice.
  const own = {
    effects: {
      heading: 'off',
      'items.9.body': { effect: 'entr.fly' },
      'items.1.body': { effect: 'emph.spin', trigger: 'gone' },
    },
    order: ['items.1.body'],
  } as const;
  const { steps, transition, scene } = planned(CARDS, {
    speed: 2,
    advance: { mode: 'auto', seconds: 3 },
    slides: { s: { ...own, order: [...own.order] } },
  });
  // The listed node comes first. Its duration is the default 0.5 seconds times speed 2, and the
  // other fields are the defaults from `scaleEffectChoice`.
  expect(steps[0]).toEqual({
    nodeKey: 'items.1.body',
    source: 'user',
    choice: { effect: 'emph.spin', dur: 1, delay: 0, start: 'after', build: 'whole' },
  });
  expect(steps.filter(({ nodeKey }) => nodeKey === 'heading' || nodeKey === 'items.9.body')).toEqual([]);
  // The three seconds are counted from the end of the slide's motion and are not scaled by the
  // speed.
  expect(transition?.advanceAfter).toBeCloseTo(slideMotionSeconds(steps, scene) + 3);
});

test.each([{ intensity: 'none' }, { slides: { s: { transition: 'off' } } }] as const)(
  'a show that goes on by itself stops at no slide that comes without a transition: %j',
  (record) => {
    const { transition } = planned(CARDS, { ...record, advance: { mode: 'auto', seconds: 3 } } as Partial<DeckMotion>);
    // The waiting time is a field of the transition, so a null transition could not carry it; a
    // cut takes its place.
    expect(transition).toMatchObject({ id: 'cut', advanceAfter: expect.any(Number) });
  },
);

test('a build by paragraph takes a click for each verse, whatever its lines, and none for the gap between them', () => {
  const byClick = { effect: 'entr.fade', build: 'para', start: 'click' } as const;
  const { steps, groups, scene } = planned(VERSES, {
    slides: { s: { effects: { 'scripture.body': byClick, heading: { ...byClick, start: 'with' } } } },
  });
  expect(steps.find(({ nodeKey }) => nodeKey === 'scripture.body')?.choice.ranges).toEqual([
    [0, 3],
    [4, 4],
  ]);
  const spaced = {
    ...findSceneNode(scene, 'scripture.body')!,
    paragraphs: ['가 나', '', '다'],
    lines: ['가', '나', '', '다'],
  };
  expect(paragraphLineRanges(spaced)).toEqual([
    [0, 1],
    [3, 3],
  ]);
  // The heading asked for `para` too, but is planned as a whole.
  expect(steps.find(({ nodeKey }) => nodeKey === 'heading')?.choice.build).toBe('whole');
  expect(groups.filter(({ auto }) => !auto)).toHaveLength(2);
});

test('"after" waits for the latest end in its group', () => {
  // The first entry ends at 500 + 3 × 1000 = 3500 ms, the second at 600. The third therefore
  // starts at 3500 and ends at 3500 + 500 + 100 = 4100. The click opens a new group whose times
  // count from 0 again, ending at 600.
  const entries = (['with', 'with', 'after', 'click'] as const).map((start, i) => ({
    start,
    delayMs: 500,
    spanMs: i ? 100 : 1000,
    repeat: i ? 1 : 3,
  }));
  expect(groupStepsByClick(entries)).toEqual([
    {
      auto: true,
      endMs: 4100,
      inners: [
        { startMs: 0, steps: [0, 1] },
        { startMs: 3500, steps: [2] },
      ],
    },
    { auto: false, endMs: 600, inners: [{ startMs: 0, steps: [3] }] },
  ]);
});

test('the catalogues are whole, and an unknown variant finds the usual one', () => {
  // Gives the number of different keys, then of different ids. A key used twice would lower the
  // first count.
  const distinct = (list: readonly { key: string; id: string }[]) =>
    (['key', 'id'] as const).map((field) => new Set(list.map((entry) => entry[field])).size);
  expect(distinct(transitions.transitions)).toEqual([150, 54]);
  expect(distinct(effects.effects.filter(({ cls, presetID }) => cls === 'entr' && presetID < 22))).toEqual([57, 22]);
  // No transition has a variant `zz`. Fade and wind find their unnamed entry although another is
  // listed before it, push finds its first variant, and an unknown id finds nothing.
  expect(['fade', 'push', 'p15.wind', 'nope'].map((id) => findTransitionEntry(transitions, id, 'zz')?.body)).toEqual([
    '<p:fade/>',
    '<p:push dir="d"/>',
    '<p15:prstTrans prst="wind"/>',
    undefined,
  ]);
  expect(findTransitionEntry(transitions, 'glitter', 'r.hexagon')?.body).toBe(
    '<p14:glitter dir="r" pattern="hexagon"/>',
  );
  expect(findEffectEntry(effects, 'entr.fly', 'zz')).toMatchObject({ variant: 'fromBottom', presetSubtype: 4 });
  expect(TEMPLATE_MOTION_FAMILY).toMatchObject({
    lent: 'seasonal',
    riso: 'poster',
    starmap: 'journey',
    classic: 'pastel',
  });
});

test('a verse and the card that it stands on come together', () => {
  const { steps, scene } = planned(VERSES, {});
  const verse = findSceneNode(scene, 'scripture.body')!;
  const isCard = (key: string) => {
    const { kind, box } = findSceneNode(scene, key)!;
    return kind === 'rect' && box.w > verse.box.w;
  };
  const card = steps.findIndex(({ nodeKey }) => isCard(nodeKey));
  const words = steps.findIndex(({ nodeKey }) => nodeKey === 'scripture.body');
  // Checked first because a card that is not found gives -1, and the slice below would then start
  // at the first step.
  expect([card >= 0, card < words]).toEqual([true, true]);
  // The slice runs from the step after the card up to the verse itself, so no step on the way may
  // wait for an earlier one to end.
  expect(steps.slice(card + 1, words + 1).map(({ choice }) => choice.start)).not.toContain('after');
});

test("a verse's number comes with its verse, also where the items wait for a click", () => {
  // `planned` is fixed to the `classic` template, so this test builds its scene and plan itself.
  const scene = sceneOf(VERSES, 'expository');
  const [plan] = buildDeckMotionPlan([scene], [VERSES], normalizeDeckMotion({ buildMode: 'click' }), 'editorial', {});
  // Filtering keeps the plan's order, so this also checks that each number stands right before its
  // verse. The verse starts `with` the number, though their keys have different prefixes.
  expect(
    plan!.steps
      .filter(({ nodeKey }) => /number|body/.test(nodeKey))
      .map(({ nodeKey, choice }) => [nodeKey, choice.start]),
  ).toEqual([
    ['items.0.number', 'after'],
    ['scripture.body', 'with'],
    ['items.1.number', 'after'],
    ['scripture.body.1', 'with'],
  ]);
});
