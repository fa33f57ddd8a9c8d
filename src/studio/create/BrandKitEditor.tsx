/*
 * Edits the brand kit: church name, colors, font, logo place and pictures. There is no save
 * button: each field reads from useBrandKitState and writes its change straight away through
 * patchKit or a setter for its picture. Importing a template takes two steps, as the file is first
 * read into a result, and BrandImportReview then shows it and does the writing. Uploads and
 * imports share one notice, so a later outcome replaces an earlier one.
 */
import { useEffect, useState } from 'react';
import {
  importPotxTheme,
  isFontAvailable,
  NATIVE_FACE,
  normalizeHexColor,
  PotxError,
  type PotxThemeImport,
  reencodeBrandImageFile,
  resolveDeckTheme,
} from '../../deck';
import { pptTexts } from '../../i18n';
import { fillTextPlaceholders as fill, pickLocalFiles, useTexts } from '../../platform';
import { Fold } from '../../platform/ui';
import { Checkbox, Hint, Note, optionsOf, PaneRow, PaneTextField, Select, Tool } from '../controls';
import { useStudio } from '../session/studioState';
import { usePrefs } from '../session/useDeck';
import { BrandImportReview } from './BrandImportReview';
import { patchKit, setBackgroundImage, setLogoDark, useBrandKitState } from './useBrandKitState';

/**
 * 25 MiB, compared with the file's size before any of it is read into memory.
 */
const POTX_PICK_MAX_BYTES = 25 * 1024 * 1024;
/**
 * Endings and MIME types together, joined by commas as a file input's `accept` wants them. It only
 * narrows what the picker offers, so the name is tested again after the choice.
 */
const TEMPLATE_TYPES = [
  '.potx',
  '.pptx',
  ...['template', 'presentation'].map((kind) => `application/vnd.openxmlformats-officedocument.presentationml.${kind}`),
].join();

function BrandColorField({ field, usual }: { field: 'primary' | 'accent'; usual: string }) {
  const b = useTexts(pptTexts).brand;
  const value = useBrandKitState().data.kit[field];
  // The text just as typed, or null when nobody is typing. It goes before the kit's value, so an
  // unfinished color isn't overwritten under the caret; leaving the field drops it and shows what
  // the kit holds.
  const [typed, setTyped] = useState<string | null>(null);
  // Text that doesn't normalize to a color leaves the kit alone. A color is therefore taken out
  // only by the clear button, which writes null.
  const take = (text: string) => normalizeHexColor(text) && patchKit({ [field]: normalizeHexColor(text) });
  return (
    <PaneRow label={b[field]}>
      <input
        type="color"
        aria-label={b[field]}
        value={`#${value ?? usual}`.toLowerCase()}
        onChange={({ target }) => take(target.value)}
      />
      <input
        size={8}
        maxLength={7}
        aria-label={`${b[field]} ${b.hex}`}
        placeholder={`#${usual}`}
        value={typed ?? value ?? ''}
        onBlur={() => setTyped(null)}
        onChange={({ target }) => {
          setTyped(target.value);
          take(target.value);
        }}
      />
      {value && <Tool onClick={() => patchKit({ [field]: null })}>{b.clear}</Tool>}
    </PaneRow>
  );
}

function BrandColors() {
  const b = useTexts(pptTexts).brand;
  const { kit } = useBrandKitState().data;
  const { templateId } = usePrefs();
  // `enabled` stands after the spread and overrides the kit's own switch: the samples show the
  // brand even while it's off, and with false the template's own colors come back.
  const colorsOf = (variant: 'light' | 'dark', enabled = true) =>
    resolveDeckTheme(templateId, variant, undefined, { brand: { ...kit, enabled } }).colors;
  const [light, dark] = [colorsOf('light'), colorsOf('dark')];
  // Each row is a name, the ink and the ground it's shown on. The accent has a sample only once
  // one is set.
  const swatches = [
    [b.swatchLight, light.primary, light.background],
    [b.swatchDark, dark.primary, dark.background],
    ...(kit.accent ? [[b.swatchAccent, light.deepAccent, light.deep]] : []),
  ];
  // The usual primary is resolved with the brand off, or it could be the user's own color instead
  // of the default. The hint at the end appears if either variant changed the primary: a kit with
  // 1F3A5F that stays so on light but becomes 8FB0DC on dark is enough.
  return (
    <>
      <BrandColorField field="primary" usual={colorsOf('light', false).primary} />
      <BrandColorField field="accent" usual={light.deepAccent} />
      <div className="hv-pw-samples" data-testid="ppt-brand-swatches">
        {swatches.map(([name, ink, ground]) => (
          <figure key={name}>
            <b lang="ko" style={{ color: `#${ink}`, background: `#${ground}` }}>
              Aa 가나
            </b>
            <figcaption className="hv-cap">
              {name} #{ink}
            </figcaption>
          </figure>
        ))}
      </div>
      {kit.primary && [light, dark].some(({ primary }) => primary !== kit.primary) && <Hint>{b.adjusted}</Hint>}
    </>
  );
}

function BrandFields() {
  const b = useTexts(pptTexts).brand;
  const { kit, logoDark, backgroundImage } = useBrandKitState().data;
  const busy = useStudio((state) => state.busy);
  const prefs = usePrefs();
  const [notice, setNotice] = useState('');
  const [importing, setImporting] = useState(false);
  const [imported, setImported] = useState<PotxThemeImport | null>(null);
  // True until the check has answered, so the hint about a missing font doesn't flash up on
  // opening.
  const [hasMalgun, setHasMalgun] = useState(true);
  // `void` makes the effect return undefined; React would take a returned promise for a cleanup
  // function. The empty list runs the check once per mount.
  useEffect(() => void isFontAvailable(NATIVE_FACE).then(setHasMalgun), []);

  // `keep` is called only with a picture that could be re-encoded. A failure becomes null, leaves
  // the old picture in place and shows the notice, and a success clears an earlier notice.
  async function upload(kind: 'logo' | 'background', keep: (picture: string) => void) {
    const [file] = await pickLocalFiles('image/png,image/jpeg,image/webp');
    if (!file) return;
    const picture = await reencodeBrandImageFile(file, kind).catch(() => null);
    setNotice(picture ? '' : b.imageFailed);
    if (picture) keep(picture);
  }
  // Writes nothing to the kit: the result goes into `imported`, and that opens the review.
  async function importPotxForReview() {
    const [file] = await pickLocalFiles(TEMPLATE_TYPES);
    if (!file) return;
    // "Church.POTX" and "a.pptx" pass, "a.ppt" and "a.pptm" don't.
    if (!/\.p[op]tx$/i.test(file.name)) return setNotice(b.fileTypeBlocked);
    if (file.size > POTX_PICK_MAX_BYTES) return setNotice(b.errors.too_large);
    setNotice('');
    // Disables the import button, so a second file can't be started while this one is being read.
    setImporting(true);
    try {
      setImported(await importPotxTheme(new Uint8Array(await file.arrayBuffer()), file.name));
    } catch (error) {
      // A PotxError is matched by its code to a text. Any other error, or a code without a text,
      // gets the general one.
      setNotice(
        optionsOf(b.errors).find(([code]) => error instanceof PotxError && error.code === code)?.[1] ?? b.errorUnknown,
      );
    }
    // Reached after success and failure alike, because the catch doesn't throw again.
    setImporting(false);
  }
  // Spread into a Checkbox. The one name is both read and written, so a box can't show one switch
  // and change another.
  const flag = (name: 'enabled' | 'tintHeadings' | 'churchNameOnTitle' | 'churchNameAsFooter') => ({
    on: kit[name],
    onChange: (on: boolean) => patchKit({ [name]: on }),
  });
  // Called as a function, not used as a component: defined anew in each render, it would be a new
  // component type each time, and React would rebuild the row. `keep` gets null to remove the
  // picture.
  const pictureRow = (
    label: string,
    kind: 'logo' | 'background',
    picture: string | null,
    keep: (picture: string | null) => void,
  ) => (
    <PaneRow label={label}>
      {picture && <img className="hv-pw-logo" src={picture} alt={label} />}
      <Tool variant="secondary" disabled={busy} onClick={() => upload(kind, keep)}>
        {b.upload}
      </Tool>
      {picture && (
        <Tool className="hv-risk" onClick={() => keep(null)}>
          {b.remove}
        </Tool>
      )}
    </PaneRow>
  );
  // A footer of spaces alone counts as empty.
  const footer = prefs.footerText.trim();
  return (
    <>
      <Hint>{b.intro}</Hint>
      <Checkbox label={b.enable} data-testid="ppt-brand-enable" {...flag('enabled')} />
      <PaneTextField
        label={b.churchName}
        placeholder={b.churchNamePlaceholder}
        maxLength={40}
        data-testid="ppt-brand-name"
        value={kit.churchName}
        onChange={(churchName) => patchKit({ churchName })}
      />
      <BrandColors />
      <Checkbox label={b.tintHeadings} {...flag('tintHeadings')} />
      <Select label={b.font} value={kit.font} options={optionsOf(b.fonts)} onChange={(font) => patchKit({ font })} />
      {!hasMalgun && <Hint>{b.fontMissing}</Hint>}
      <Select
        label={b.logoPosition}
        value={kit.logoPosition}
        options={optionsOf(b.positions)}
        onChange={(logoPosition) => patchKit({ logoPosition })}
      />
      <Checkbox label={b.nameOnTitle} {...flag('churchNameOnTitle')} />
      <Checkbox label={b.nameAsFooter} {...flag('churchNameAsFooter')} />
      <Hint>{footer ? fill(b.footerNow, { footer }) : b.footerEmpty}</Hint>
      {pictureRow(b.logoDark, 'logo', logoDark, setLogoDark)}
      <Hint>{b.logoDarkHint}</Hint>
      {pictureRow(b.background, 'background', backgroundImage, setBackgroundImage)}
      {backgroundImage && (
        <Checkbox
          label={b.backgroundUse}
          on={kit.background.image === 'titleSection'}
          onChange={(on) => patchKit({ background: { ...kit.background, image: on ? 'titleSection' : 'none' } })}
        />
      )}
      {backgroundImage && <Hint>{b.backgroundHint}</Hint>}
      <div>
        <Tool
          variant="secondary"
          data-testid="ppt-brand-import"
          disabled={busy || importing}
          onClick={importPotxForReview}
        >
          {importing ? b.importing : b.potx}
        </Tool>
      </div>
      <Hint>{b.potxHint}</Hint>
      {notice && <Note tone="bad">{notice}</Note>}
      {imported && (
        <BrandImportReview
          result={imported}
          onClose={(failure = '') => {
            // Runs on a cancelled review too, where `failure` is empty and so clears an old
            // notice.
            setImported(null);
            setNotice(failure);
          }}
        />
      )}
    </>
  );
}

/**
 * The failed save is reported outside the fold, so it can be seen while the fold is closed. The ✓
 * likewise tells that the brand is on without opening it.
 */
export function BrandKitEditor() {
  const b = useTexts(pptTexts).brand;
  const { data, saveFailed } = useBrandKitState();
  return (
    <div data-testid="ppt-brand">
      <Fold title={data.kit.enabled ? `${b.title} ✓` : b.title}>
        <BrandFields />
      </Fold>
      {saveFailed && <Note tone="bad">{b.saveFailed}</Note>}
    </div>
  );
}
