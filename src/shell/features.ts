import type { ComponentType } from 'react';
import { slotList } from '../platform';

/** What the shell gives every screen. */
export interface ScreenProps {
  /** The view shown now; several views can share one screen. */
  view: string;
  /** False while another screen is shown; a hidden screen keeps its state and its running work. */
  active: boolean;
}

type Loaded<Props> = () => Promise<{ default: ComponentType<Props> }>;

/** What a feature plugs into the frame. The rail, palette and menus offer a view as soon as a screen serves it. */
export type Feature =
  /** A screen for one or more views, loaded when first shown. */
  | { kind: 'screen'; views: readonly [string, ...string[]]; load: Loaded<ScreenProps> }
  /** Always mounted beside the views: a background service with a notice now and then, or a banner above the views. */
  | { kind: 'companion'; id: string; place: 'background' | 'banner' | 'header'; load: Loaded<object> }
  /** A window of its own, chosen by the page's address. */
  | { kind: 'window'; id: string; matches(address: URLSearchParams): boolean; load: Loaded<object> };

export const features = slotList<Feature>();
