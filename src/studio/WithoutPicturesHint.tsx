import { pptTexts } from '../i18n';
import { textOf, useTexts } from '../platform';
import { Hint } from './controls';
import { useDeck } from './session/useDeck';

/** Where the user may look for the pictures of the manuscript. */
export function WithoutPicturesHint() {
  const t = useTexts(pptTexts);
  return useDeck(({ sermon }) => /<img\b/i.test(textOf(sermon.content))) && <Hint>{t.withoutPictures}</Hint>;
}
