import { CONTACT_GUIDE, COST_NOTES } from './contact';
import { FAQ_CATEGORIES, FAQ_HERO, FAQ_ITEMS, FAQ_SHOTS } from './faq';
import * as guides from './guides';
import { MANUAL_MENUS, MENU_MANUALS } from './manuals';
import * as overview from './overview';
import { START_STEPS } from './start';

/** All that the help says, in both languages side by side. */
export const HELP_CONTENT = {
  ...overview,
  ...guides,
  START_STEPS,
  FAQ_HERO,
  FAQ_CATEGORIES,
  FAQ_ITEMS,
  FAQ_SHOTS,
  MANUAL_MENUS,
  MENU_MANUALS,
  CONTACT_GUIDE,
  COST_NOTES,
};
