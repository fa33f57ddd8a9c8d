import { mobileUiTexts } from '../../i18n';
import { isModernUi } from '../../platform';
import type { PhonePage } from '../features';
import { PHONE_PAGE } from '../navigation/navigation';
import { findScreen, SCREEN_REGISTRY } from '../navigation/screenRegistry';

type Texts = ReturnType<typeof mobileUiTexts>;

interface PhoneMenu {
  title: string;
  headline: string;
  subline: string;
  chips: readonly string[];
  items: readonly { view: string; label: string }[];
}

function itemsOf(page: PhonePage, locale: 'ko' | 'en'): PhoneMenu['items'] {
  return SCREEN_REGISTRY.all()
    .flatMap(({ id, label, phone }) => {
      if (phone?.page !== page) return [];
      const own = { at: phone.at, label: phone.label ?? label, ...(!isModernUi() && phone.classic) };
      return { view: id, label: own.label[locale], at: own.at };
    })
    .sort((a, b) => a.at - b.at);
}

const PAGES: Readonly<Record<PhonePage, (t: Texts) => Omit<PhoneMenu, 'items'>>> = {
  home: (t) => ({
    title: t.home,
    headline: t.homeHeroTitle,
    subline: t.homeHeroSubtitle,
    chips: [t.homeHeroTagWord, t.homeHeroTagJoy],
  }),
  sermon: (t) => ({
    title: t.groups.writing,
    headline: t.sermonHeroTitle,
    subline: t.chooseTask,
    chips: [t.sermonHeroTagWriting, t.sermonHeroTagReview, t.sermonHeroTagPlanning],
  }),
  research: (t) => ({
    title: t.groups.research,
    headline: t.researchHeroTitle,
    subline: t.researchHeroSubtitle,
    chips: [t.researchHeroTagBible, t.researchHeroTagTools],
  }),
  materials: (t) => ({
    title: t.groups.materials,
    headline: t.materialsHeroTitle,
    subline: t.materialsHeroSubtitle,
    chips: [t.materialsHeroTagLibrary, t.materialsHeroTagCreative],
  }),
  settings: (t) => ({
    title: t.settings,
    headline: t.settingsHeroTitle,
    subline: t.settingsHeroSubtitle,
    chips: [t.settingsHeroTagCare, t.settingsHeroTagLink],
  }),
};

/** What a page of the phone's menu offers. */
export function phoneMenu(view: string, locale: 'ko' | 'en'): PhoneMenu {
  const page = view.slice(PHONE_PAGE.length) as PhonePage;
  return { ...PAGES[page](mobileUiTexts(locale)), items: itemsOf(page, locale) };
}

/** The page that offers a view, or that it is. */
export function phonePageOf(view: string): PhonePage | null {
  if (view.startsWith(PHONE_PAGE)) return view.slice(PHONE_PAGE.length) as PhonePage;
  return findScreen(view)?.phone?.page ?? null;
}
