import './ButtonHelpPopup.css';
import { useEffect, useState } from 'react';
import { Dialog } from '../dialogs/Dialog';
import type { HelpEntry } from './generatedHelp';
import { watchHelpPresses } from './helpPresses';

/** Explains any control that the user holds. Stands once in every window. */
export function ButtonHelpPopup() {
  const [entry, setEntry] = useState<HelpEntry | null>(null);
  useEffect(() => watchHelpPresses(setEntry), []);
  return (
    entry && (
      <Dialog
        title={entry.title}
        onClose={() => setEntry(null)}
        layerClassName="hvi-scrim button-help-popup-root"
        className="button-help-popup"
      >
        <p>{entry.desc}</p>
        <p className="button-help-popup__how">{entry.how}</p>
      </Dialog>
    )
  );
}
