import './sheet.css';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import * as deck from '../../src/deck';
import { ContactSheet } from './ContactSheet';
import { faintInks, linesOutsideTheirBox } from './inspect';
import { deckContextOf, type Look, PLAIN_LOOK, scenesOf } from './look';
import { sampleSermon } from './sermon';

const root = createRoot(document.getElementById('root') as HTMLElement);
let shown = 0;

/** What the script, the tests and the bench drive the page with. */
const sheet = {
  deck,
  sampleSermon,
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

await deck.ensureMeasureFont();
await sheet.show({});
window.sheet = sheet;
