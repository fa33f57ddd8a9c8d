import { slideShowTexts } from '../../i18n';
import { fillTextPlaceholders } from '../../platform';

const counting = (text: string) => (place: number, count: number) => fillTextPlaceholders(text, { place, count });

export function showTexts(korean: boolean) {
  const t = slideShowTexts(korean ? 'ko' : 'en');
  return {
    ...t,
    orderOf: counting(t.orderOf),
    presSlideOf: counting(t.presSlideOf),
    presBuildOf: counting(t.presBuildOf),
  };
}
