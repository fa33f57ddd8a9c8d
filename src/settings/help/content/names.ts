import {
  accountTexts,
  appTexts,
  backupTexts,
  bibleTexts,
  dataSettingsTexts,
  frameTexts,
  libraryTexts,
  mobileUiTexts,
  onePassTexts,
  recoveryKeyTexts,
  restoreTexts,
  START_WITH,
  sermonListTexts,
  sermonTexts,
  settingsTexts,
  syncTexts,
} from '../../../i18n';
import { findScreen } from '../../../shell';
import { type Both, both, named } from './both';

function screen(id: string): Both {
  const label = findScreen(id)?.label;
  if (!label) throw new Error(`No menu leads to ${id}`);
  return label;
}

/** The screens by the names that the menus give them. */
export const SCREENS = {
  home: screen('dashboard'),
  sermon: screen('sermon'),
  sermons: screen('sermon-db'),
  analysis: screen('sermon-analysis'),
  ideas: screen('sermon-idea-bank'),
  series: screen('series'),
  bible: screen('bible'),
  original: screen('original'),
  dictionary: screen('dictionary'),
  illustrations: screen('illustrations'),
  library: screen('library'),
  installed: screen('bible-versions'),
  import: screen('bible-import'),
  schedule: screen('schedule'),
  images: screen('image-studio'),
  slides: screen('ppt'),
  backup: screen('settings-data'),
  help: screen('help'),
  lock: screen('settings-security'),
  settings: screen('settings'),
};

/** Controls that several pages of the help name. */
export const CONTROLS = {
  signIn: named(accountTexts, (t) => t.signIn.signIn),
  signUp: named(accountTexts, (t) => t.signIn.signUp),
  exit: named(appTexts, (t) => t.common.exit),
  bell: named(appTexts, (t) => t.header.notifications),
  brightness: named(frameTexts, (t) => t.topbar.theme),
  find: both('찾기', 'Find'),
  more: both('더보기', 'More'),
  phone: {
    home: named(mobileUiTexts, (t) => t.home),
    sermon: named(mobileUiTexts, (t) => t.sermon),
    study: named(mobileUiTexts, (t) => t.groups.research),
    sermons: named(mobileUiTexts, (t) => t.sermonDbModern),
    schedule: named(frameTexts, (t) => t.menu.schedule),
    notices: named(mobileUiTexts, (t) => t.notices),
  },
  /** The tabs of the Bible screen. */
  bibleTabs: {
    strongs: named(bibleTexts, (t) => t.tabs.strongs),
    search: both('연구', 'Study'),
    history: named(bibleTexts, (t) => t.tabs.history),
    deep: named(bibleTexts, (t) => t.tabs.deep),
    chat: named(bibleTexts, (t) => t.tabs.chat),
  },
  write: named(sermonTexts, (t) => t.start.tiles.manual.title),
  writeWithAi: named(sermonTexts, (t) => t.start.tiles.ai.title),
  save: named(sermonTexts, (t) => t.buttons.save),
  restore: named(libraryTexts, (t) => t.actions.restore),
  erase: named(libraryTexts, (t) => t.actions.erase),
  undoDelete: named(sermonListTexts, (t) => t.undo.replace(' ({count})', '')),
  advanced: named(dataSettingsTexts, (t) => t.advanced),
  saveBackup: named(backupTexts, (t) => t.export),
  restoreBackup: named(backupTexts, (t) => t.restore),
  restoreAny: named(onePassTexts, (t) => t.action.restore),
  confirmRestore: named(restoreTexts, (t) => t.confirmYes),
  recoveryKey: named(recoveryKeyTexts, (t) => t.title),
  deviceSync: named(syncTexts, (t) => t.panelTitle),
  updates: named(settingsTexts, (t) => t.categories.update.label),
  updatesOnPhone: named(settingsTexts, (t) => t.categories.update.phoneLabel),
  display: named(settingsTexts, (t) => t.categories.display.label),
};

/** How the AI server is named, once. */
export const AI_COMMAND = both(
  `${START_WITH} --ai-url=<주소> --ai-model=<모델>`,
  `${START_WITH} --ai-url=<address> --ai-model=<model>`,
);
