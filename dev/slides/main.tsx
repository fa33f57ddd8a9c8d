import './sheet.css';
import { createElement } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import * as deck from '../../src/deck';
import { PptAudienceWindow } from '../../src/deck/ui';
import { ContactSheet } from './ContactSheet';
import { faintInks, linesOutsideTheirBox } from './inspect';
import { deckContextOf, type Look, PLAIN_LOOK, scenesOf } from './look';
import { SAMPLE_DECKS } from './sampleDecks';
import { sampleSermon } from './sermon';
import { stagedDeck } from './stagedDeck';

const root = createRoot(document.getElementById('root') as HTMLElement);
let shown = 0;

/** What the script, the tests and the bench drive the page with. */
const sheet = {
  deck,
  sampleSermon,
  SAMPLE_DECKS,
  stagedDeck,
  loadApi: () => import('../../src/api'),
  loadWriter: () => import('../../src/deck/export/writeDeck'),
  faintInks,
  linesOutsideTheirBox,
  contextFor: (look: Partial<Look>) => deckContextOf({ ...PLAIN_LOOK, ...look }),
  scenesFor: (look: Partial<Look>) => scenesOf({ ...PLAIN_LOOK, ...look }).map(({ scene }) => scene),
  async show(look: Partial<Look>): Promise<void> {
    flushSync(() => root.render(<ContactSheet key={shown++} first={{ ...PLAIN_LOOK, ...look }} />));
    await deck.loadSlideFaces(document.body.textContent);
    await new Promise(requestAnimationFrame);
  },
};

declare global {
  interface Window {
    sheet: typeof sheet;
  }
}

const address = new URLSearchParams(location.search);
if (address.has('hvAudience')) root.render(<PptAudienceWindow />);
else {
  await deck.ensureMeasureFont();
  if (address.has('decks')) root.render(createElement((await import('./DeckView')).default));
  else await sheet.show({});
}
window.sheet = sheet;
