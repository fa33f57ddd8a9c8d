// Where a show stands after each key, and what must happen on the stage to get there.
import { clamp } from '../model/fields';

/** All that the audience window needs to show what the console shows. */
export interface ShowPosition {
  index: number;
  /** How many click groups of the slide have been started. */
  played: number;
  animating: boolean;
  /** The slide is still coming in. */
  transitioning: boolean;
  black: boolean;
  white: boolean;
}

export interface ShowState extends ShowPosition {
  /** The slide that a transition leaves; else `index`. */
  from: number;
  /** A slide number that is being typed. */
  digits: string;
  closed: boolean;
}

/** For each slide: its click groups, and whether the first starts by itself. */
export interface ShowBuildInfo {
  slideCount: number;
  groups: number[];
  firstAuto: boolean[];
}

export type ShowAction =
  | {
      type:
        | 'next'
        | 'prev'
        | 'first'
        | 'last'
        | 'enter'
        | 'black'
        | 'white'
        | 'escape'
        | 'autoNext'
        | 'animDone'
        | 'transitionDone';
    }
  | { type: 'digit'; digit: string }
  | { type: 'follow'; position: ShowPosition };

export type ShowCommand =
  | { type: 'showSlide'; index: number; played: number }
  | { type: 'playGroup'; index: number; group: number }
  | { type: 'startTransition'; from: number; to: number }
  | { type: 'finishTransition' | 'close' };

export const initialShowState = (index: number): ShowState => ({
  index,
  played: 0,
  animating: false,
  transitioning: false,
  from: index,
  black: false,
  white: false,
  digits: '',
  closed: false,
});

export const positionOf = ({ index, played, animating, transitioning, black, white }: ShowPosition): ShowPosition => ({
  index,
  played,
  animating,
  transitioning,
  black,
  white,
});

/** A slide that has just come, with its first group running if that waits for no click. */
export function arrivedAt(target: number, { slideCount, firstAuto }: ShowBuildInfo): ShowState {
  const index = clamp(target, 0, slideCount - 1);
  return { ...initialShowState(index), played: Number(!!firstAuto[index]), animating: !!firstAuto[index] };
}

function nextState(state: ShowState, action: ShowAction, info: ShowBuildInfo): ShowState {
  const { index, played, transitioning, black, white, digits } = state;
  const [last, isBlank] = [info.slideCount - 1, black || white];
  const unblanked = { ...state, black: false, white: false };
  const built = (target: number) => ({ ...initialShowState(target), played: info.groups[target] ?? 0 });
  const arrived = { ...arrivedAt(index, info), black, white, digits };
  const advanced = { ...initialShowState(index + 1), from: index, transitioning: true, black, white };
  switch (action.type) {
    case 'animDone':
      return { ...state, animating: false };
    case 'transitionDone':
      return transitioning ? arrived : state;
    case 'black':
      return { ...unblanked, black: !black };
    case 'white':
      return { ...unblanked, white: !white };
    case 'escape':
      return digits ? { ...state, digits: '' } : isBlank ? unblanked : { ...state, closed: true };
    case 'digit':
      return { ...state, digits: (digits + action.digit).slice(0, 4) };
    case 'enter':
      return digits ? arrivedAt(Number(digits) - 1, info) : nextState(state, { type: 'next' }, info);
    case 'first':
      return arrivedAt(0, info);
    case 'last':
      return built(last);
    case 'next':
      if (isBlank) return unblanked;
      // What is still coming in is shown whole, and the press counts.
      if (transitioning) return nextState({ ...arrived, animating: false }, action, info);
      if (played < (info.groups[index] ?? 0)) return { ...state, played: played + 1, animating: true, digits: '' };
      return index < last ? advanced : { ...state, closed: true };
    case 'autoNext':
      return transitioning || index >= last ? state : advanced;
    case 'prev':
      if (isBlank) return unblanked;
      if (transitioning) return built(state.from);
      // What came by itself with the slide goes with it: without it the slide would stand empty.
      if (played > Number(!!info.firstAuto[index]))
        return { ...state, played: played - 1, animating: false, digits: '' };
      return index ? built(index - 1) : state;
    case 'follow': {
      // One slide ahead, the transition plays; to any other place the show jumps.
      const to = clamp(action.position.index, 0, last);
      const from = !action.position.transitioning ? to : to === index ? state.from : to === index + 1 ? index : to;
      return { ...state, ...positionOf(action.position), index: to, from, transitioning: from !== to };
    }
  }
}

/** The commands follow from the two states alone, so a window that reaches a state by another way shows the same. */
export function commandsBetween(before: ShowState | undefined, after: ShowState): ShowCommand[] {
  const { index, played, animating, transitioning, from } = after;
  if (after.closed) return [{ type: 'close' }];
  if (
    before?.index === index &&
    before.played === played &&
    before.animating === animating &&
    before.transitioning === transitioning
  )
    return [];
  const commands: ShowCommand[] = before?.transitioning ? [{ type: 'finishTransition' }] : [];
  // The slide that a press left before it had come in leaves as it would have stood.
  if (transitioning && before?.transitioning) commands.push({ type: 'showSlide', index: from, played: Infinity });
  else if (transitioning && before?.animating)
    commands.push({ type: 'showSlide', index: before.index, played: before.played });
  commands.push({ type: 'showSlide', index, played: played - Number(animating) });
  if (transitioning) commands.push({ type: 'startTransition', from, to: index });
  if (animating) commands.push({ type: 'playGroup', index, group: played - 1 });
  return commands;
}

export function reduceShow(
  state: ShowState,
  action: ShowAction,
  info: ShowBuildInfo,
): { state: ShowState; cmds: ShowCommand[] } {
  if (state.closed) return { state, cmds: [] };
  const next = nextState(state, action, info);
  return { state: next, cmds: commandsBetween(state, next) };
}
