import { type LucideIcon, SquareMenu } from 'lucide-react';
import { storedValue } from '../../platform';
import { featuresOf, type ScreenRegistryEntry, type TextPair } from '../features';

export const SCREEN_SECTIONS = [
  { id: 'home', label: { ko: '홈', en: 'Home' } },
  { id: 'writing', label: { ko: '설교 작성', en: 'Writing' } },
  { id: 'research', label: { ko: '연구', en: 'Research' } },
  { id: 'materials', label: { ko: '성경 자료', en: 'Bible materials' } },
  { id: 'planning', label: { ko: '계획·제작', en: 'Planning' } },
  { id: 'system', label: { ko: '시스템', en: 'System' } },
] as const satisfies readonly { id: ScreenRegistryEntry['section']; label: TextPair }[];

export const SECTION_DESCRIPTIONS: Readonly<Record<ScreenRegistryEntry['section'], TextPair>> = {
  writing: { ko: '설교를 쓰고 모아 둡니다', en: 'Write and keep sermons' },
  research: { ko: '본문을 깊이 연구합니다', en: 'Study the passage in depth' },
  materials: { ko: '성경·주석 자료를 넣고 관리합니다', en: 'Add and manage Bible and commentary materials' },
  planning: { ko: '일정과 발표 자료를 만듭니다', en: 'Plan and make presentation materials' },
  system: { ko: '보관·도움말·설정', en: 'Backup, help and settings' },
  home: { ko: '오늘 한눈에', en: 'Today at a glance' },
};

/** What the features say of their screens, in the order of the palette. */
export const SCREEN_REGISTRY = {
  all: (): ScreenRegistryEntry[] =>
    featuresOf('screen')
      .flatMap(({ menu = [] }) => menu)
      .sort((a, b) => a.order - b.order),
  listed: (): ScreenRegistryEntry[] => SCREEN_REGISTRY.all().filter((entry) => !entry.unlisted),
};

export const findScreen = (view: string): ScreenRegistryEntry | undefined =>
  SCREEN_REGISTRY.all().find((entry) => entry.id === view || entry.aliases?.includes(view));

const placeInRail = ({ rail }: ScreenRegistryEntry) => (typeof rail === 'number' ? rail : 0);
/** The screens of the main menu, from above. */
export const primaryScreens = (): ScreenRegistryEntry[] =>
  SCREEN_REGISTRY.all()
    .filter(placeInRail)
    .sort((a, b) => placeInRail(a) - placeInRail(b));

export const isKorean = (locale: string): boolean => locale.toLowerCase().startsWith('ko');
export const pickLocalized = (pair: TextPair, locale: string): string => (isKorean(locale) ? pair.ko : pair.en);
export const screenLabel = (entry: ScreenRegistryEntry, locale: string): string => pickLocalized(entry.label, locale);

export const viewIcon = (view: string): LucideIcon => findScreen(view)?.icon ?? SquareMenu;

export const railCollapsed = storedValue({
  key: 'halvenmoor.ui.railCollapsed',
  read: (text) => text === '1',
  write: (collapsed: boolean) => (collapsed ? '1' : '0'),
  fallback: false,
});
