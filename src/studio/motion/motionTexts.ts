import { showTexts } from '../../deck';
import { motionCatalogueTexts } from '../../i18n';
import { useI18n } from '../../platform';
import type { MotionItem } from './catalogue';

export function useMotionTexts() {
  const { locale } = useI18n();
  const [m, catalogue] = [showTexts(locale === 'ko'), motionCatalogueTexts(locale)];
  const variants: Partial<Record<string, string>> = catalogue.variants;
  return {
    ...m,
    ...catalogue,
    nameOf: ({ name }: MotionItem) => name[locale],
    otherNameOf: ({ name }: MotionItem) => name[locale === 'ko' ? 'en' : 'ko'],
    variantOptions: (item: MotionItem) =>
      item.variants.map((code = '') => [code, code ? (variants[code] ?? code) : catalogue.plainVariant] as const),
    noteOn: ({ flash, fidelity }: MotionItem) =>
      flash ? `${m.flashWarning}: ${m.flashWarningLong}` : `${catalogue.inPowerPoint}: ${m.fidelity[fidelity]}`,
  };
}
