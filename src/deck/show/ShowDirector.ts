import type { SlideScene } from '../model/slideScene';
import type { MotionLibrary } from '../motion/library/lookup';
import { scheduleScene } from '../motion/play/stepAnimations';
import { createSlideAnimationPlayer, type SlideAnimationPlayer } from '../motion/play/stepPlayer';
import type { SceneMotion } from '../motion/sceneMotion';
import {
  arrivedAt,
  commandsBetween,
  initialShowState,
  reduceShow,
  type ShowAction,
  type ShowBuildInfo,
  type ShowCommand,
  type ShowPosition,
  type ShowState,
} from './reduceShow';
import { matchMorphPairs } from './transitions/morph';
import { runSlideTransition } from './transitions/runTransition';
import { buildTransitionEffect } from './transitions/transitionEffects';
import type { TransitionHandle } from './transitions/transitionPlan';

export interface Show {
  scenes: readonly SlideScene[];
  motion: readonly (SceneMotion | undefined)[];
  /** Without it nothing moves. */
  lib: MotionLibrary | null;
  reduceMotion: boolean;
}

/** Time for the audience's next frame: its window shares our thread, and would wait while this one draws. */
const AUDIENCE_FIRST_MS = 40;

/** Holds the state of a running show, and carries out its commands on the slides that React has drawn for that state. */
export class ShowDirector {
  readonly info: ShowBuildInfo;
  readonly #listeners = new Set<() => void>();
  readonly #players = new Map<HTMLElement, SlideAnimationPlayer>();
  readonly #queue: ShowCommand[];
  #state: ShowState;
  #transition?: TransitionHandle;
  /** Only the end of the latest command is heard. */
  #latest?: ShowCommand;
  #telling?: ReturnType<typeof setTimeout>;
  /** Hears of every move before it is drawn here, and says whether an audience sees it first. */
  onMove?: (state: ShowState) => boolean;

  /** A follower starts nothing by itself: it is told every position. */
  constructor(
    readonly show: Show,
    start: number | ShowPosition,
    private readonly isFollower = typeof start !== 'number',
  ) {
    const { scenes, motion, lib } = show;
    const schedules = scenes.map((scene, i) =>
      lib && motion[i] ? scheduleScene(motion[i], { ...show, scene, lib }) : [],
    );
    this.info = {
      slideCount: scenes.length,
      groups: schedules.map(({ length }) => length),
      firstAuto: schedules.map(([first]) => !isFollower && !!first?.auto),
    };
    this.#state =
      typeof start === 'number'
        ? arrivedAt(start, this.info)
        : reduceShow(initialShowState(start.index), { type: 'follow', position: start }, this.info).state;
    this.#queue = commandsBetween(undefined, this.#state);
    this.#latest = this.#queue.at(-1);
  }

  readonly getState = (): ShowState => this.#state;

  readonly subscribe = (listener: () => void): (() => void) => {
    this.#listeners.add(listener);
    return () => this.#listeners.delete(listener);
  };

  readonly dispatch = (action: ShowAction): void => {
    const { state, cmds } = reduceShow(this.#state, action, this.info);
    if (state === this.#state) return;
    this.#state = state;
    this.#latest = cmds.at(-1) ?? this.#latest;
    this.#queue.push(...cmds);
    if (this.onMove?.(state) && !state.closed) this.#telling ??= setTimeout(this.#tell, AUDIENCE_FIRST_MS);
    else this.#tell();
  };

  readonly #tell = (): void => {
    clearTimeout(this.#telling);
    this.#telling = undefined;
    for (const listener of this.#listeners) listener();
  };

  /** After each render and before its frame, so that no slide is ever seen in a wrong state. */
  direct(box: HTMLElement): void {
    const layers = new Map(
      Array.from(box.querySelectorAll<HTMLElement>('[data-slide-layer]'), (layer) => [
        Number(layer.dataset.slideLayer),
        layer,
      ]),
    );
    for (const [layer, player] of this.#players) {
      if (layer.isConnected) continue;
      player.dispose();
      this.#players.delete(layer);
    }
    for (const command of this.#queue.splice(0)) this.#carryOut(command, layers);
    // Also for the slide that waits, so that "next" finds it ready.
    for (const index of layers.keys()) this.#playerOf(index, layers);
  }

  dispose(): void {
    clearTimeout(this.#telling);
    this.#latest = undefined;
    this.#transition?.finish();
    for (const player of this.#players.values()) player.dispose();
    this.#players.clear();
  }

  #playerOf(index: number, layers: Map<number, HTMLElement>): SlideAnimationPlayer | undefined {
    const { scenes, motion, lib, reduceMotion } = this.show;
    const [layer, plan] = [layers.get(index), motion[index]];
    if (!layer || !plan || !lib) return undefined;
    if (!this.#players.has(layer))
      this.#players.set(layer, createSlideAnimationPlayer(layer, plan, { scene: scenes[index]!, lib, reduceMotion }));
    return this.#players.get(layer);
  }

  #startTransition(from: number, to: number, layers: Map<number, HTMLElement>): TransitionHandle | undefined {
    const { scenes, motion, lib } = this.show;
    const [outgoing, incoming] = [layers.get(from), layers.get(to)];
    if (!outgoing || !incoming || !lib) return undefined;
    const plan = buildTransitionEffect(motion[to]?.transition, this.show);
    return runSlideTransition(plan, outgoing, incoming, plan.morph ? matchMorphPairs(scenes[from]!, scenes[to]!) : []);
  }

  #carryOut(command: ShowCommand, layers: Map<number, HTMLElement>): void {
    const report = async (ending: Promise<void> | undefined, type: 'animDone' | 'transitionDone') => {
      await ending;
      if (command === this.#latest) this.dispatch({ type });
    };
    if (command.type === 'showSlide') this.#playerOf(command.index, layers)?.showPlayed(command.played);
    else if (command.type === 'playGroup') {
      const ending = this.#playerOf(command.index, layers)?.playGroup(command.group);
      if (!this.isFollower) void report(ending, 'animDone');
    } else if (command.type === 'startTransition') {
      this.#transition = this.#startTransition(command.from, command.to, layers);
      void report(this.#transition?.finished, 'transitionDone');
    } else this.#transition?.finish();
  }
}
