import { bookTexts } from '../../../../i18n';
import { type Both, both, named } from '../both';
import { SCREENS } from '../names';
import type { HelpAccent, MenuId, MenuManual } from '../shapes';
import { basics } from './basics';
import { bible } from './bible';
import { books } from './books';
import { dashboard } from './dashboard';
import { dictionary } from './dictionary';
import { ideaBank } from './ideaBank';
import { illustrations } from './illustrations';
import { imageStudio } from './imageStudio';
import { library } from './library';
import { original } from './original';
import { ppt } from './ppt';
import { schedule } from './schedule';
import { series } from './series';
import { sermon } from './sermon';
import { sermonAnalysis } from './sermonAnalysis';
import { settings } from './settings';

export const MANUAL_MENUS: readonly { id: MenuId; label: Both; accent: HelpAccent }[] = [
  { id: 'basics', label: both('화면 기본', 'Basics'), accent: 'emerald' },
  { id: 'dashboard', label: SCREENS.home, accent: 'sky' },
  { id: 'sermon', label: SCREENS.sermon, accent: 'indigo' },
  { id: 'idea-bank', label: SCREENS.ideas, accent: 'teal' },
  { id: 'sermon-analysis', label: SCREENS.analysis, accent: 'violet' },
  { id: 'series', label: SCREENS.series, accent: 'rose' },
  { id: 'bible', label: SCREENS.bible, accent: 'emerald' },
  { id: 'original', label: SCREENS.original, accent: 'teal' },
  { id: 'dictionary', label: SCREENS.dictionary, accent: 'amber' },
  { id: 'illustrations', label: SCREENS.illustrations, accent: 'teal' },
  { id: 'library', label: SCREENS.library, accent: 'amber' },
  { id: 'books', label: named(bookTexts, (t) => t.title), accent: 'sky' },
  { id: 'schedule', label: SCREENS.schedule, accent: 'rose' },
  { id: 'image-studio', label: SCREENS.images, accent: 'violet' },
  { id: 'ppt', label: SCREENS.slides, accent: 'amber' },
  { id: 'settings', label: SCREENS.settings, accent: 'violet' },
];

export const MENU_MANUALS: Readonly<Record<MenuId, MenuManual>> = {
  basics,
  dashboard,
  sermon,
  'idea-bank': ideaBank,
  'sermon-analysis': sermonAnalysis,
  series,
  bible,
  original,
  dictionary,
  illustrations,
  library,
  books,
  schedule,
  'image-studio': imageStudio,
  ppt,
  settings,
};
