import type { Both } from './both';

export type HelpAccent = 'indigo' | 'emerald' | 'amber' | 'sky' | 'violet' | 'teal' | 'rose';

export type HelpTabId = 'system' | 'faq' | 'manual' | 'costs' | 'start' | 'contact';

export type MenuId =
  | 'basics'
  | 'dashboard'
  | 'sermon'
  | 'idea-bank'
  | 'sermon-analysis'
  | 'series'
  | 'bible'
  | 'original'
  | 'dictionary'
  | 'illustrations'
  | 'library'
  | 'books'
  | 'schedule'
  | 'image-studio'
  | 'ppt'
  | 'settings';

export type FaqTopicId = 'start' | 'write' | 'manage' | 'analysis' | 'study' | 'ai' | 'materials' | 'data' | 'trouble';

export interface FaqItem<Text = Both> {
  id: string;
  category: FaqTopicId;
  q: Text;
  /** The situation that it fits. */
  when: Text;
  a: Text;
  steps: readonly Text[];
  /** The controls that lead there, the outermost first, by the names that they have on screen. */
  path: readonly Text[];
  tip?: Text;
}

/** A place on a picture of 524 by 1024 units, with its name and what it is for. */
export interface FaqShotMark<Text = Both> {
  x: number;
  y: number;
  label: Text;
  text: Text;
}

export interface FaqShot<Text = Both> {
  eyebrow: Text;
  title: Text;
  cap: Text;
  imgs: readonly { src: string; marks: readonly FaqShotMark<Text>[] }[];
}

export interface StartStep<Text = Both> {
  step: string;
  title: Text;
  desc: Text;
  bullets?: readonly (Text | { text: Text; emphasis?: 'red' })[];
  externalLink?: { url: string; label: Text };
}

export interface ManualRow<Text = Both> {
  name: Text;
  where: Text;
  desc: Text;
  tip?: Text;
}

export interface MenuManual<Text = Both> {
  title: Text;
  intro: Text;
  groups: readonly { group: Text; items: readonly ManualRow<Text>[] }[];
}
