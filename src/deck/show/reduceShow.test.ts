import fc from 'fast-check';
import { expect, test } from 'vitest';
import { arrivedAt, positionOf, reduceShow, type ShowAction, type ShowState } from './reduceShow';
import { classifyTouchGesture, keyToShowAction } from './showInput';

const INFO = { slideCount: 3, groups: [2, 1, 0], firstAuto: [false, true, false] };
const actionOf = (name: string) => (keyToShowAction(name) ?? { type: name }) as ShowAction;
const after = (names: string) =>
  names.split(' ').reduce((state, name) => reduceShow(state, actionOf(name), INFO).state, arrivedAt(0, INFO));

test.each<[string, Partial<ShowState>]>([
  // Each press counts, whatever is still moving.
  ['n n', { played: 2, animating: true }],
  ['n n n', { index: 1, from: 0, transitioning: true }],
  ['n n n n', { index: 2, from: 1, transitioning: true }],
  ['n n n transitionDone', { index: 1, played: 1, animating: true }],
  ['n n n p', { index: 0, played: 2, transitioning: false }],
  ['n n p', { played: 1, animating: false }],
  ['2 Enter animDone p', { index: 0, played: 2 }],
  ['b n', { played: 0, black: false }],
  ['b w', { black: false, white: true }],
  ['b autoNext transitionDone', { index: 1, black: true }],
  ['1 2 3 4 5', { digits: '1234' }],
  ['9 Enter autoNext', { index: 2, closed: false }],
  ['b 2 Escape Escape', { digits: '', black: false, closed: false }],
  ['End n p', { index: 2, closed: true }],
])('%s', (names, state) => expect(after(names)).toMatchObject(state));

test('a jump ends the running transition, and a transition starts from an unbuilt slide', () => {
  const typesOf = (names: string, last: string) => reduceShow(after(names), actionOf(last), INFO).cmds;
  expect(typesOf('autoNext', 'Home')).toEqual([
    { type: 'finishTransition' },
    { type: 'showSlide', index: 0, played: 0 },
  ]);
  expect(typesOf('2 Enter Home', 'autoNext')).toEqual([
    { type: 'showSlide', index: 1, played: 0 },
    { type: 'startTransition', from: 0, to: 1 },
  ]);
});

test('the audience stands where the console does, whichever messages it missed', () => {
  const press = fc.tuple(
    fc.constantFrom(...'n n n p b w 2 Enter Home End autoNext animDone transitionDone'.split(' ')),
    fc.boolean(),
  );
  fc.assert(
    fc.property(fc.array(press, { maxLength: 60 }), (presses) => {
      let [presenter, audience] = [arrivedAt(0, INFO), arrivedAt(0, INFO)];
      for (const [name, arrives] of presses) {
        presenter = reduceShow(presenter, actionOf(name), INFO).state;
        if (!arrives) continue;
        audience = reduceShow(audience, { type: 'follow', position: presenter }, INFO).state;
        expect(audience).toMatchObject({
          ...positionOf(presenter),
          transitioning: presenter.transitioning && audience.transitioning,
          closed: false,
        });
      }
    }),
  );
});

test('letters count under a Korean keyboard, and a short swipe is none', () => {
  expect([keyToShowAction('ㅠ', 'KeyB'), keyToShowAction('Process', 'KeyN'), keyToShowAction('x', 'KeyX')]).toEqual([
    { type: 'black' },
    { type: 'next' },
    undefined,
  ]);
  const gestures = [{ dx: -60 }, { dx: -40 }, { fingers: 2 }, {}, { ms: 600 }];
  expect(gestures.map((gesture) => classifyTouchGesture({ dx: 0, dy: 0, ms: 100, fingers: 1, ...gesture }))).toEqual([
    'next',
    'none',
    'prev',
    'tap',
    'none',
  ]);
});
