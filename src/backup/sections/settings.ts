import {
  DECK_KEY_PREFIX,
  deckKeysOf,
  isDeckRecordKey,
  listDeckRecords,
  listSermonsWithDeck,
  PREVIOUS_DECK_KEY_PREFIX,
  restoreDeckRecords,
} from '../../deck';
import { eventSetting, isEventSetting, replaceEventSetting } from '../../planner';
import { fieldsOf, isPlainObject, pickLocaleText } from '../../platform';
import {
  checkOwnTables,
  dbQuery,
  listErasedSermons,
  type OwnTables,
  readOwnTables,
  replaceOwnTables,
} from '../../storage';
import { type LeftOutOfBackup, parsedJson, type RestorePayload, rowsOf, type SettingValues } from '../archive/content';
import { wholeDeck } from '../archive/deckTexts';
import { refusal } from '../archive/refusal';
import {
  beginsWithOne,
  collectBackupSettings,
  EXTRA_SETTINGS_PREFIXES,
  SETTINGS_PREFIXES,
  travellingSettings,
} from '../archive/settingsFilter';
import type { Section } from './section';

function checkSettings(values: Record<string, unknown>, prefixes: readonly string[]): void {
  for (const [key, value] of Object.entries(values)) {
    if (!beginsWithOne(key, prefixes)) throw refusal('SETTING_NOT_ALLOWED');
    if (typeof value !== 'string') throw refusal('SETTING_FORMAT', { key });
  }
}

function arriving({ local, extras }: RestorePayload): SettingValues {
  const withoutRecords = Object.fromEntries(
    Object.entries(local).filter(([key]) => !(isDeckRecordKey(key) || isEventSetting(key))),
  );
  return {
    ...travellingSettings(withoutRecords, SETTINGS_PREFIXES),
    ...travellingSettings(extras?.settings ?? {}, EXTRA_SETTINGS_PREFIXES),
  };
}

/** Series, to-dos, brand kit, corrections, language and all else in the settings store. */
export const settings: Section<Record<string, string | null>> = {
  name: 'settings',

  count: async (into) => Object.assign(into.local, collectBackupSettings()),

  async read(into) {
    Object.assign(into.local, collectBackupSettings());
    into.extras.settings = collectBackupSettings(EXTRA_SETTINGS_PREFIXES);
  },

  async check({ local, extras }) {
    checkSettings(local, SETTINGS_PREFIXES);
    checkSettings(extras?.settings ?? {}, EXTRA_SETTINGS_PREFIXES);
  },

  snapshot: async (payload) =>
    Object.fromEntries(Object.keys(arriving(payload)).map((key) => [key, localStorage.getItem(key)])),

  async replace(payload) {
    for (const [key, value] of Object.entries(arriving(payload))) localStorage.setItem(key, value);
  },

  async putBack(values) {
    // All go first, since the store may be full.
    for (const key of Object.keys(values)) localStorage.removeItem(key);
    for (const [key, value] of Object.entries(values)) if (value !== null) localStorage.setItem(key, value);
  },
};

type DamagedSlides = NonNullable<LeftOutOfBackup['damagedSlides']>;

const named = (ids: readonly string[], sermons: readonly Record<string, unknown>[]): DamagedSlides =>
  ids.map((id) => {
    const title = sermons.find((sermon) => sermon.id === id)?.title;
    return { id, title: String(title || pickLocaleText('제목 없음', 'Untitled')) };
  });

const readTitles = () =>
  dbQuery('sermons', 'SELECT id, title FROM sermons UNION ALL SELECT id, title FROM analysis_sermons');

/** With those that an earlier release put into its backup without a word. */
export function findDamagedSlides({ local, sqlite, leftOut }: RestorePayload): DamagedSlides {
  const known = leftOut.damagedSlides ?? [];
  const ids = Object.entries(local).flatMap(([key, text]) => {
    const id = key.startsWith(DECK_KEY_PREFIX) && key.slice(DECK_KEY_PREFIX.length);
    return id && !isPlainObject(parsedJson(text)) && !known.some((deck) => deck.id === id) ? id : [];
  });
  const { sermons, analysis_sermons: analyses } = fieldsOf(sqlite.sermons);
  return [...known, ...named(ids, [...rowsOf(sermons), ...rowsOf(analyses)])];
}

/** The sermons on whose slides the user has worked. */
const editedDecksIn = (records: SettingValues): string[] =>
  Object.entries(records).flatMap(([key, text]) =>
    key.startsWith(DECK_KEY_PREFIX) && fieldsOf(parsedJson(text)).edited ? key.slice(DECK_KEY_PREFIX.length) : [],
  );

/** They travel among the settings, but past the filter: a deck holds no secret, and must lose no field. */
export const decks: Section<SettingValues> = {
  name: 'decks',
  async count(into) {
    // To read hundreds of decks only to count them would stop the page.
    for (const id of await listSermonsWithDeck()) into.local[DECK_KEY_PREFIX + id] = '{}';
  },
  async read(into) {
    const damaged = new Set<string>();
    const records = await listDeckRecords((key) => damaged.add(key));
    // The device keeps those of a deleted sermon only while it could still take the sermon back.
    for (const key of deckKeysOf(await listErasedSermons())) {
      delete records[key];
      damaged.delete(key);
    }
    Object.assign(into.local, records);
    const ids = [...damaged].flatMap((key) =>
      key.startsWith(DECK_KEY_PREFIX) ? key.slice(DECK_KEY_PREFIX.length) : [],
    );
    if (ids.length) into.leftOut.damagedSlides = named(ids, await readTitles());
  },
  snapshot: () => listDeckRecords(),
  async replace({ local, keepsLater, leftOut: { damagedSlides = [] } }, present) {
    // What is left of them takes the place of no deck that the device has.
    const damaged = damagedSlides.flatMap(({ id }) => (DECK_KEY_PREFIX + id in present ? id : []));
    const later = keepsLater ? editedDecksIn(present) : [];
    const kept = new Set(deckKeysOf([...damaged, ...later]));
    const records = Object.entries(local).flatMap(([key, text]) =>
      isDeckRecordKey(key) && !kept.has(key) ? [[key, wholeDeck(text)]] : [],
    );
    // The studio can go back to the backup's deck, unless it has another to go back to.
    const earlier = later.flatMap((id) => {
      const [key, place] = [DECK_KEY_PREFIX + id, PREVIOUS_DECK_KEY_PREFIX + id];
      const deck = wholeDeck(local[key] ?? '');
      return deck && deck !== present[key] && !(place in present) ? [[place, deck]] : [];
    });
    await restoreDeckRecords(Object.fromEntries([...records, ...earlier]));
  },
  putBack: (records) => restoreDeckRecords(records, { replace: true }),
};

/** The calendar travels among the settings, too. */
export const events: Section<SettingValues> = {
  name: 'events',
  count: async (into) => Object.assign(into.local, await eventSetting()),
  read: async (into) => Object.assign(into.local, await eventSetting()),
  snapshot: eventSetting,
  replace: ({ local }) => replaceEventSetting(local),
  putBack: (setting) => replaceEventSetting(setting, { emptyWithout: true }),
};

/** Search history, and the words that the user taught the text recognition. */
export const history: Section<OwnTables | null> = {
  name: 'history',
  async read(into) {
    into.extras.tables = await readOwnTables();
  },
  check: async ({ extras }) => extras && checkOwnTables(extras.tables),
  snapshot: async ({ extras }) => (extras ? readOwnTables() : null),
  replace: async ({ extras }) => extras && replaceOwnTables(extras.tables),
  putBack: async (tables) => tables && replaceOwnTables(tables),
};
