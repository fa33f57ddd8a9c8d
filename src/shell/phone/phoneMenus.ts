import { mobileUiTexts } from '../../i18n';
import { isBooksFeatureEnabled, isModernUi } from '../../platform';
import type { TextPair } from '../navigation/screenRegistry';

type Texts = ReturnType<typeof mobileUiTexts>;

interface PhoneMenu {
  title: string;
  headline: string;
  subline: string;
  chips: readonly string[];
  items: readonly { view: string; label: string }[];
}

const BACKUP: TextPair = { ko: '보관·불러오기', en: 'Backup & restore' };

const sermonItems = (t: Texts) => [
  { view: 'sermon', label: t.sermon },
  { view: 'sermon-analysis', label: t.analysis },
  { view: 'sermon-idea-bank', label: t.ideaBank },
  { view: 'series', label: t.series },
  { view: 'schedule', label: t.schedule },
  { view: 'sermon-db', label: isModernUi() ? t.sermonDbModern : t.sermonDb },
];

function researchItems(t: Texts) {
  const dictionary = { view: 'dictionary', label: isModernUi() ? t.dictionaryModern : t.dictionary };
  const passage = [
    { view: 'bible', label: t.bible },
    { view: 'original', label: t.original },
  ];
  return isModernUi() ? [dictionary, ...passage] : [...passage, dictionary];
}

const materialItems = (t: Texts, locale: 'ko' | 'en') => [
  { view: 'settings', label: t.settings },
  { view: 'library', label: t.library },
  { view: 'bible-import', label: t.import },
  { view: 'bible-versions', label: t.versions },
  { view: 'settings-data', label: BACKUP[locale] },
  { view: 'illustrations', label: t.illustrations },
  ...(isBooksFeatureEnabled() ? [{ view: 'books', label: t.books }] : []),
  { view: 'image-studio', label: t.images },
  { view: 'ppt', label: t.ppt },
];

const MENUS: Readonly<Record<string, (t: Texts, locale: 'ko' | 'en') => PhoneMenu>> = {
  'mobile-menu-home': (t) => ({
    title: t.home,
    headline: t.homeHeroTitle,
    subline: t.homeHeroSubtitle,
    chips: [t.homeHeroTagWord, t.homeHeroTagJoy],
    items: [
      { view: 'dashboard', label: t.home },
      { view: 'notices', label: t.notices },
      { view: 'help', label: t.help },
    ],
  }),
  'mobile-menu-sermon': (t) => ({
    title: t.groups.writing,
    headline: t.sermonHeroTitle,
    subline: t.chooseTask,
    chips: [t.sermonHeroTagWriting, t.sermonHeroTagReview, t.sermonHeroTagPlanning],
    items: sermonItems(t),
  }),
  'mobile-menu-research': (t) => ({
    title: t.groups.research,
    headline: t.researchHeroTitle,
    subline: t.researchHeroSubtitle,
    chips: [t.researchHeroTagBible, t.researchHeroTagTools],
    items: researchItems(t),
  }),
  'mobile-menu-materials': (t, locale) => ({
    title: t.groups.materials,
    headline: t.materialsHeroTitle,
    subline: t.materialsHeroSubtitle,
    chips: [t.materialsHeroTagLibrary, t.materialsHeroTagCreative],
    items: materialItems(t, locale),
  }),
  'mobile-menu-settings': (t) => ({
    title: t.settings,
    headline: t.settingsHeroTitle,
    subline: t.settingsHeroSubtitle,
    chips: [t.settingsHeroTagCare, t.settingsHeroTagLink],
    items: [
      { view: 'settings-display', label: t.settingsCats.display },
      { view: 'settings-update', label: t.settingsCats.update },
      { view: 'settings-security', label: t.securityLock },
    ],
  }),
};

/** What the page of a root of the phone's navigation offers. */
export const phoneMenu = (view: string, locale: 'ko' | 'en'): PhoneMenu | undefined =>
  MENUS[view]?.(mobileUiTexts(locale), locale);
