/*
 * Shows what was read from a PowerPoint template and writes it to the brand kit once the user
 * applies it. The choice of logo and the wish to remove a background are kept here until then, and
 * go with the import result through withImportedBrand into replaceBrand. The suggested theme is an
 * exception: its button changes the setting at once, and cancelling doesn't take that back. The
 * dialog closes through `onClose`, with a text if applying failed and with nothing otherwise.
 */
import { useState } from 'react';
import { inkOfPicture, type PotxThemeImport } from '../../deck';
import { pptTexts } from '../../i18n';
import { errorMessage, fillTextPlaceholders as fill, showConfirmDialog, useTexts } from '../../platform';
import { Button, Dialog } from '../../platform/ui';
import { Checkbox, Hint, optionsOf, PaneRow, Tool } from '../controls';
import { changeSettings } from '../session/openDeck';
import { usePrefs } from '../session/useDeck';
import { type BrandReview, replaceBrand, withImportedBrand } from './useBrandKitState';

export function BrandImportReview({ result, onClose }: { result: PotxThemeImport; onClose(failure?: string): void }) {
  const b = useTexts(pptTexts).brand;
  const { theme, brand } = usePrefs();
  const { kit, logoLightCandidate: logo, backgroundImage, suggestedTheme } = result;
  // The template's logo is chosen beforehand only where the brand has none, so replacing an
  // existing one takes a deliberate choice.
  const [logoChoice, setLogoChoice] = useState<BrandReview['logoChoice']>(logo && !brand.logo ? 'light' : 'none');
  // Can only become true while its checkbox is shown: when the template brings no background but
  // the brand has one.
  const [removeBackground, setRemoveBackground] = useState(false);

  async function applyPotxReview() {
    try {
      // As a const it also tells TypeScript, wherever it's true, that `logo` is there.
      const replacesLogo = logo && logoChoice === 'light';
      // Asked before anything is written. A "no" leaves the dialog open with its choices as they
      // were.
      if (replacesLogo && brand.logo && !(await showConfirmDialog(b.replaceLogo))) return;
      // Awaited first because the function given to replaceBrand returns its data directly and
      // can't wait. If the picture can't be read, the brand is still unchanged.
      const logoInk = replacesLogo ? await inkOfPicture(logo) : undefined;
      replaceBrand((data) => withImportedBrand(data, { result, logoChoice, removeBackground, logoInk }));
      // Had the logo been switched off, the one just imported would stay out of sight.
      if (replacesLogo) changeSettings({ showLogo: true });
      onClose();
    } catch (error) {
      // The opener shows this text after the dialog is gone. An empty one would pass for a normal
      // close, hence the fallback.
      onClose(errorMessage(error) || b.errorUnknown);
    }
  }
  // Colors that the template doesn't have drop out, so no row reads "#null".
  const colors = [
    [b.primary, kit.primary],
    [b.accent, kit.accent],
    [b.reviewBackgroundColor, kit.background.color],
  ].filter(([, hex]) => hex);
  // A code is a kind, or a kind and a name: "a:b:c" gives the kind "a" and the name "b:c", its
  // colon put back by the join. The Set lists a repeated code once, and a kind without a text of
  // its own gets the one for `other`.
  const ignored = [...new Set(result.ignored)].map((code) => {
    const [kind, ...name] = code.split(':');
    return fill(optionsOf(b.ignored).find(([known]) => known === kind)?.[1] ?? b.ignored.other, {
      name: name.join(':'),
    });
  });
  return (
    <Dialog
      title={b.reviewTitle}
      className="hv-pw-dialog"
      onClose={() => onClose()}
      actions={
        <>
          <Button variant="secondary" onClick={() => onClose()}>
            {b.cancel}
          </Button>
          <Button data-testid="ppt-brand-apply" onClick={applyPotxReview}>
            {b.apply}
          </Button>
        </>
      }
    >
      <div className="hv-pw-stack" data-testid="ppt-brand-review">
        <Hint>{kit.source.fileName}</Hint>
        <PaneRow label={b.reviewColors}>
          {colors.map(([name, hex]) => (
            <span key={name} className="hv-line">
              <span className="hv-pw-swatch" style={{ background: `#${hex}` }} />
              {name} #{hex}
            </span>
          ))}
        </PaneRow>
        <PaneRow label={b.reviewFont}>{kit.font === 'malgun' ? b.reviewFontApplied : b.reviewFontDefault}</PaneRow>
        {backgroundImage && (
          <PaneRow label={b.reviewBackground}>
            <img className="hv-pw-logo" src={backgroundImage} alt={b.reviewBackground} />
          </PaneRow>
        )}
        {!backgroundImage && brand.backgroundImage && (
          <PaneRow label={b.reviewBackground}>
            <Hint>{b.reviewKeepBackground}</Hint>
            <Checkbox label={b.reviewRemoveBackground} on={removeBackground} onChange={setRemoveBackground} />
          </PaneRow>
        )}
        {logo && (
          <PaneRow label={b.reviewLogo}>
            <img className="hv-pw-logo" src={logo} alt={b.reviewLogo} />
            {optionsOf(b.logoChoices).map(([choice, label]) => (
              <label key={choice} className="hvi-check">
                <input
                  type="radio"
                  name="hv-pw-logo"
                  checked={choice === logoChoice}
                  onChange={() => setLogoChoice(choice)}
                />
                {label}
              </label>
            ))}
          </PaneRow>
        )}
        {suggestedTheme && (
          <div>
            <Tool
              variant="secondary"
              aria-pressed={theme === suggestedTheme}
              onClick={() => changeSettings({ theme: suggestedTheme })}
            >
              {b.suggest[suggestedTheme]}
            </Tool>
          </div>
        )}
        <PaneRow label={b.ignoredTitle}>
          {ignored.length ? (
            <ul data-testid="ppt-brand-ignored">
              {ignored.map((text, at) => (
                <li key={at}>{text}</li>
              ))}
            </ul>
          ) : (
            b.ignoredNone
          )}
        </PaneRow>
      </div>
    </Dialog>
  );
}
