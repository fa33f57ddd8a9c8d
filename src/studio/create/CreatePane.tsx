/*
 * Draws the pane in which a sermon is chosen and the content and look of its slides are set. It
 * keeps no state of its own: values come from usePrefs and the studio store, and changes go out
 * through session commands. Among these, setBuildOptions takes the parts to include, the font
 * scale and the engine, while changeSettings takes the theme, footer, title style and switches.
 * What works on an open deck, the rebuild button and the AI panel, is drawn only while
 * OpenDeckContext holds one.
 */
import { use } from 'react';
import type { SermonListItem } from '../../api';
import { templateOrClassic } from '../../deck';
import { pptTexts } from '../../i18n';
import { type AppLocale, madeOnceFor, pickLocalFiles, textOf, useTexts } from '../../platform';
import { Fold } from '../../platform/ui';
import { localizeReference, manuscriptBlocks } from '../../sermon';
import { AiPlanPanel } from '../ai/AiPlanPanel';
import { Checkbox, Hint, optionsOf, PaneRow, PaneTextField, Select, Tool } from '../controls';
import { regenerateFromManuscript, setBuildOptions } from '../refresh/refreshDeck';
import { chooseSlideSize } from '../session/deckCommands';
import { changeSettings } from '../session/openDeck';
import { removeLogo, uploadLogoFile } from '../session/pictures';
import { selectSermon } from '../session/sermonChoice';
import { useStudio } from '../session/studioState';
import { OpenDeckContext, useDeck, useOpenDeck, usePrefs } from '../session/useDeck';
import { SERMON_PARTS } from '../studioPrefs';
import { WithoutPicturesHint } from '../WithoutPicturesHint';
import { BrandKitEditor } from './BrandKitEditor';
import { TemplatePicker } from './TemplatePicker';

/** A pasted sermon often has its title in the text alone. */
const firstLineOf = (manuscript: string) =>
  manuscriptBlocks({ content: manuscript })
    .find(({ text }) => text.trim())
    ?.text.trim()
    .slice(0, 60);

/**
 * A label is the first ten characters of the date, a dot, and a name: the title, else the Bible
 * reference, else the first line of the preview, else `untitled`. Without a date the filter drops
 * the empty part, so no dot is left in front. Ids become strings because the select compares them
 * with `selectedId`. A list that is still null gives no choices, as an empty one does.
 */
const choicesOf = madeOnceFor((sermons: readonly SermonListItem[] | null, locale: AppLocale, untitled: string) =>
  (sermons ?? []).map(
    ({ id, title, bible_reference, sermon_date, content_preview }) =>
      [
        String(id),
        [
          textOf(sermon_date).slice(0, 10),
          title || localizeReference(textOf(bible_reference), locale) || firstLineOf(content_preview) || untitled,
        ]
          .filter(Boolean)
          .join(' · '),
      ] as const,
  ),
);

function SermonSelect() {
  const t = useTexts(pptTexts);
  const { sermons, selectedId, locale } = useStudio();
  const options = choicesOf(sermons, locale, t.untitled);
  // False when nothing is chosen or the chosen sermon isn't in the list. An empty option then goes
  // in front and is selected, so the select doesn't seem to have chosen the first sermon. It says
  // that there are no sermons only for a list of length 0; for null it asks for a choice. Once a
  // listed sermon is chosen the empty option is gone, so the choice can't be undone here.
  const isListed = options.some(([id]) => id === selectedId);
  return (
    <Select
      label={t.selectSermon}
      data-testid="ppt-sermon"
      value={isListed ? selectedId : ''}
      options={isListed ? options : [['', sermons?.length === 0 ? t.noSermons : t.selectRequired], ...options]}
      onChange={selectSermon}
    />
  );
}

/**
 * Needs a deck from the context, which is why CreatePane draws it only behind `open`.
 * `regenerating` belongs to that deck and changes the caption too; `busy` belongs to the whole
 * studio and only disables.
 */
function RebuildButton() {
  const t = useTexts(pptTexts);
  const open = useOpenDeck();
  const regenerating = useDeck((state) => state.regenerating);
  const busy = useStudio((state) => state.busy);
  return (
    <Tool variant="secondary" disabled={busy || regenerating} onClick={() => regenerateFromManuscript(open)}>
      {regenerating ? t.loadingManuscript : t.regenerate}
    </Tool>
  );
}

/**
 * The size shown must be that of the deck in the context, not the one last chosen for another; the
 * test of this pane holds it to that.
 */
function SlideSizeSelect() {
  const t = useTexts(pptTexts);
  return (
    <Select
      label={t.slideSize}
      value={usePrefs().slideSize}
      options={optionsOf(t.slideSizes)}
      onChange={chooseSlideSize}
    />
  );
}

/**
 * Switching the logo off hides only the preview. The remove button depends on the logo alone, so a
 * hidden one can still be removed.
 */
function LogoRow() {
  const t = useTexts(pptTexts);
  const busy = useStudio((state) => state.busy);
  const { showLogo, brand } = usePrefs();
  async function upload() {
    const [file] = await pickLocalFiles('image/png,image/jpeg,image/webp');
    if (file) await uploadLogoFile(file);
  }
  return (
    <PaneRow label={t.logo}>
      {brand.logo && showLogo && <img className="hv-pw-logo" src={brand.logo} alt={t.logo} />}
      <Tool variant="secondary" disabled={busy} onClick={upload}>
        {t.logoUpload}
      </Tool>
      {brand.logo && (
        <Tool className="hv-risk" disabled={busy} onClick={removeLogo}>
          {t.logoRemove}
        </Tool>
      )}
      <Hint>{t.logoHint}</Hint>
    </PaneRow>
  );
}

export function CreatePane() {
  const t = useTexts(pptTexts);
  const prefs = usePrefs();
  // Not the store's: while another deck is on its way, the panes below have none.
  const open = use(OpenDeckContext);
  // A template may dictate its theme. The select then shows that one and is disabled, but
  // `prefs.theme` isn't touched, so the user's own choice shows again under a template that leaves
  // it free.
  const { fixedTheme } = templateOrClassic(prefs.templateId);
  // Only for switches that changeSettings takes; the parts of the sermon and the engine go through
  // setBuildOptions instead.
  const flag = (name: 'showSlideNumber' | 'includeNotes' | 'showLogo' | 'serifScripture') => ({
    on: prefs[name],
    onChange: (on: boolean) => changeSettings({ [name]: on }),
  });
  // `include` is sent as a whole, so the spread has to carry the other parts along when one is
  // ticked. The footer sends a change for each keystroke, all under the same `coalesce` key. The
  // engine is a choice of two shown as one box: ticked is `legacy`, unticked `scene`.
  return (
    <div className="hv-pw-create" data-testid="ppt-create-pane">
      <div className="hv-pw-stack kv-scroll">
        <SermonSelect />
        <PaneRow label={t.options}>
          {SERMON_PARTS.map((part) => (
            <Checkbox
              key={part}
              label={t.include[part]}
              on={prefs.include[part]}
              onChange={(on) => setBuildOptions({ include: { ...prefs.include, [part]: on } })}
            />
          ))}
        </PaneRow>
        {open && (
          <PaneRow label={t.manuscript}>
            <RebuildButton />
            <WithoutPicturesHint />
          </PaneRow>
        )}
        <h2>{t.look}</h2>
        <Select
          label={t.theme}
          data-testid="ppt-theme-select"
          value={fixedTheme ?? prefs.theme}
          disabled={!!fixedTheme}
          options={optionsOf(t.themes)}
          onChange={(theme) => changeSettings({ theme })}
        />
        {fixedTheme && <Hint data-testid="ppt-theme-fixed-hint">{t.fixedTheme[fixedTheme]}</Hint>}
        <Select
          label={t.fontScale}
          value={prefs.fontScale}
          options={optionsOf(t.fontScales)}
          onChange={(fontScale) => setBuildOptions({ fontScale })}
        />
        <SlideSizeSelect />
        <PaneTextField
          label={t.footer}
          placeholder={t.footerPlaceholder}
          value={prefs.footerText}
          onChange={(footerText) => changeSettings({ footerText }, { coalesce: 'footer' })}
        />
        <PaneRow label={t.branding}>
          <Checkbox label={t.slideNumber} {...flag('showSlideNumber')} />
          <Checkbox label={t.notesOption} {...flag('includeNotes')} />
          <Checkbox label={t.logo} {...flag('showLogo')} />
        </PaneRow>
        <LogoRow />
        <BrandKitEditor />
        <Fold title={t.advanced}>
          <Select
            label={t.titleStyle}
            value={prefs.titleStyle}
            options={optionsOf(t.titleStyles)}
            onChange={(titleStyle) => changeSettings({ titleStyle })}
          />
          <Checkbox label={t.serifScripture} {...flag('serifScripture')} />
          <Checkbox
            label={t.legacyEngine}
            on={prefs.engine === 'legacy'}
            onChange={(on) => setBuildOptions({ engine: on ? 'legacy' : 'scene' })}
          />
        </Fold>
        {open && <AiPlanPanel />}
      </div>
      <TemplatePicker />
    </div>
  );
}
