import type { LucideIcon } from 'lucide-react';
import type { ComponentType } from 'react';
import { slotList } from '../platform';

/** What the shell gives every screen. Where the user wants to go next, and what waits to be opened, is in `navigation`. */
export interface ScreenProps {
  /** The view shown now, or shown last while another screen is in front; several views can share one screen. */
  view: string;
  /** False while another screen is in front; a hidden screen keeps its state and its running work. */
  active: boolean;
}

/** What the shell gives a window that it opens over the screens. */
export interface OverlayProps {
  /** The part of it to start with, such as a category of the settings. */
  section?: string;
  onClose(): void;
}

export type Loaded<Props> = () => Promise<{ default: ComponentType<Props> }>;

export interface TextPair {
  ko: string;
  en: string;
}

/** All that the menus, the palette, the trail and home's map of features know of a screen. */
export interface ScreenRegistryEntry {
  /** The view it opens. */
  id: string;
  section: 'home' | 'writing' | 'research' | 'materials' | 'planning' | 'system';
  /** Its place among all screens; a new one fits between two others. */
  order: number;
  label: TextPair;
  /** What it is for, in a few words. */
  description: TextPair;
  icon: LucideIcon;
  /** What else a user may call it. */
  keywords: readonly string[];
  /** Further views that count as this screen. */
  aliases?: readonly string[];
  /** Its place in the main menu, or at the menu's foot. */
  rail?: number | 'foot';
  /** Without an item of its own in the main menu it lights this one. */
  lights?: string;
  /** Its place in the menu of the quiet look, and its short name there. */
  quiet?: { at: number; group: 'workspace' | 'shortcuts'; label?: TextPair };
  /** The classic side menu has every listed screen, a few under another name. */
  classic?: false | { label?: TextPair; hint?: TextPair };
  /** The page of the phone's menu that offers it, its place there, and its short name. */
  phone?: { page: PhonePage; at: number; label?: TextPair; classic?: { at?: number; label?: TextPair } };
  /** What to do there first. A screen whose advice changes has a guide of its own (`screenGuides`). */
  next?: TextPair;
  /** Found by name, but in no list of all screens. */
  unlisted?: boolean;
}

export type PhonePage = 'home' | 'sermon' | 'research' | 'materials' | 'settings';

export interface ScreenFeature {
  kind: 'screen';
  /** Views that share one screen. */
  views: readonly [string, ...string[]];
  /** Runs when one of its views is first shown. */
  load: Loaded<ScreenProps>;
  /** How its views stand in the menus. One without an entry is reached from other screens only. */
  menu?: readonly ScreenRegistryEntry[];
}

export type OverlayId = 'settings' | 'account' | 'notices';

/** What a feature plugs into the frame. An overlay that nobody plugs in has no button. */
export type Feature =
  | ScreenFeature
  /** Always mounted beside the views: a background service with a notice now and then, a banner above the views, a button of the top bar, the notices over the page, or options of the settings. */
  | {
      kind: 'companion';
      id: string;
      place: 'background' | 'banner' | 'header' | 'notices' | 'settings';
      load: Loaded<object>;
    }
  /** Opened from the top bar, the menus and by events. */
  | { kind: 'overlay'; id: OverlayId; load: Loaded<OverlayProps> }
  /** A window of its own, chosen by the page's address. */
  | { kind: 'window'; id: string; matches(address: URLSearchParams): boolean; load: Loaded<object> };

export const features = slotList<Feature>();

export const featuresOf = <Kind extends Feature['kind']>(kind: Kind): Extract<Feature, { kind: Kind }>[] =>
  features.all().filter((feature): feature is Extract<Feature, { kind: Kind }> => feature.kind === kind);

export const findScreenFeature = (view: string): ScreenFeature | undefined =>
  featuresOf('screen').find((feature) => feature.views.includes(view));

export const hasOverlay = (id: OverlayId): boolean => featuresOf('overlay').some((feature) => feature.id === id);
