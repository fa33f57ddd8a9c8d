/*
 * Lets the user choose a typeface for each font role of the deck. The choices come from the deck's
 * state, the families from a list that is read asynchronously after mounting, and a change goes
 * back through setDeckFont. Hints below tell where the list came from and whether a chosen face is
 * not portable.
 */
import { useEffect, useState } from 'react';
import { deckFontFallback, FONT_ROLES, type FontList, nonPortableFaces, readFontList } from '../../deck';
import { studioTexts } from '../../i18n';
import { fillTextPlaceholders as fill, useTexts } from '../../platform';
import { Hint, Select } from '../controls';
import { setDeckFont } from '../session/deckCommands';
import { useDeck, useOpenDeck } from '../session/useDeck';

export function DeckFontsPanel() {
  const f = useTexts(studioTexts).deckFonts;
  const open = useOpenDeck();
  const { fonts, missingFonts } = useDeck(({ deck, missingFonts }) => ({ fonts: deck.fonts, missingFonts }));
  const [list, setList] = useState<FontList>();
  // Runs once per mount. The void matters, as React would take a returned promise for a cleanup
  // function.
  useEffect(() => void readFontList().then(setList), []);
  // Empty until the list arrives; the hint then shows the reading text instead of a count.
  const families = list?.families ?? [];
  return (
    <div className="hv-pw-fonts" data-testid="ppt-bulk-fonts">
      <div className="hv-pw-wrap">
        {FONT_ROLES.map((role) => {
          const choice = fonts[role];
          // A chosen face that is not in the list is put in front, so the select can still show
          // it: with X chosen and families A and B, the options are X, A, B.
          const faces = choice && !families.includes(choice.face) ? [choice.face, ...families] : families;
          // Worked out just for a role that has a choice and is marked as missing.
          const fallback = choice && missingFonts[role] && deckFontFallback(choice);
          return (
            <div key={role}>
              <Select
                label={f.roles[role]}
                data-testid={`ppt-bulk-font-${role}`}
                value={choice?.face ?? ''}
                options={[['', f.usual], ...faces.map((face) => [face, face, `"${face}"`] as const)]}
                onChange={(face) => setDeckFont(open, role, face)}
              />
              {fallback && <Hint data-testid={`ppt-bulk-font-missing-${role}`}>{fill(f.missing, { fallback })}</Hint>}
            </div>
          );
        })}
      </div>
      <Hint>
        {list ? fill(f.sources[list.source], { n: families.length }) : f.reading} · {f.hint}
      </Hint>
      {nonPortableFaces(fonts).length > 0 && <Hint>{f.notPortable}</Hint>}
    </div>
  );
}
