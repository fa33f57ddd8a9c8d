/*
 * Lets the user set up an AI sermon draft and start or cancel it. The choices live in the
 * `useChoices` store, not in the component, so they outlast this form, and
 * `generateSermonFromForm` starts without being handed any field values. Whether a generation is
 * running decides the rest: it locks the inputs, turns the generate button into a cancel button
 * and puts the progress panel in the place of the earlier drafts.
 */
import { MessageSquare, Sparkles, X } from 'lucide-react';
import { lazy, Suspense } from 'react';
import { sermonDraftingTexts, sermonTexts } from '../../i18n';
import { clearIllustrationSelection, useIllustrationSelectionCount } from '../../library/illustrations';
import { fillTextPlaceholders, useI18n, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { BiblePassageSelector, NoEnglishBibleNote } from '../../reader/ui';
import { formatReferenceParts } from '../../scripture/references';
import { cancelGeneration, useIsGenerating } from '../drafting/aiJob';
import { GenerationProgressPanel } from '../drafting/GenerationProgressPanel';
import { generateSermonFromForm } from '../drafting/generation';
import { SermonDurationSlider } from '../drafting/SermonDurationSlider';
import { useSection } from '../list/sections';
import { ResearchButtons } from '../methods/ResearchButtons';
import { useChoices } from '../open/choices';
import { PassageTools } from '../passage/PassageTools';
import { CategorySelect } from './CategorySelect';
import { SermonTypeSwitch } from './SermonSetup';

/**
 * `lazy` needs a module with a default export, and `DraftList` is a named one, hence the wrapping.
 * The module loads when the list is first rendered, so not while a generation is running. The
 * `Suspense` around it has no fallback: the place stays empty until then.
 */
const DraftList = lazy(async () => ({ default: (await import('../methods/DraftList')).DraftList }));

/**
 * Enter in the direction field starts a generation just as the button does, except while an input
 * method is composing: that Enter only confirms the characters. The field is disabled during a
 * run, so Enter can't start a second one. The cancel button has its own `key`, so React mounts a
 * new button instead of turning the generate button into it.
 */
export function GenerationForm() {
  const { form: t, cancel } = useTexts(sermonDraftingTexts);
  const { setup, buttons } = useTexts(sermonTexts);
  const { passage, sermonType, targetMinutes, category, aiTopic } = useChoices();
  // One flag for both locking and swapping: whatever is added to the form should take it too, or
  // it could be changed in the middle of a run.
  const disabled = useIsGenerating();
  const { locale } = useI18n();
  // Only 'one-point' leads to 'ostrel'; any other value of `sermonType` falls to 'pellisand'. The
  // method is also the `key` of `DraftList`, so a change of type mounts a fresh list and no state
  // of the former method is carried over.
  const method = sermonType === 'one-point' ? 'ostrel' : 'pellisand';
  // The selection belongs to the illustration library, and this form only counts and clears it. At
  // 0 the note and its clear button are left out.
  const count = useIllustrationSelectionCount();
  // Each call passes just the fields that change. Picking a passage also sets `isPassageWaiting`,
  // the mark by which `layOutSermon` in the workspace knows that the passage may still go into a
  // blank sermon; without it the choice would stay in this form.
  const choose = useChoices.setState;
  return (
    <div className="hv-body hv-page">
      <div className="hv-fields">
        <h2 className="hv-greeting__title">{t.title}</h2>
        <p className="hv-cap">{t.hint}</p>
        <NoEnglishBibleNote language={locale} />
        <dl className="hv-setup">
          <dt>{setup.passage}</dt>
          <dd className="hv-line">
            <BiblePassageSelector
              {...{ passage, disabled }}
              onChange={(picked) => choose({ passage: picked, isPassageWaiting: true })}
            />
            <PassageTools {...{ passage, disabled }} />
          </dd>
          <dt>{setup.type}</dt>
          <dd className="hv-line">
            <SermonTypeSwitch
              value={sermonType}
              disabled={disabled}
              onChange={(type) => choose({ sermonType: type })}
            />
          </dd>
          <dd className="hv-line hv-setup__research">
            <ResearchButtons type={sermonType} disabled={disabled} withoutSaved />
          </dd>
          <dt>{t.length}</dt>
          <dd>
            <SermonDurationSlider
              value={targetMinutes}
              disabled={disabled}
              onChange={(minutes) => choose({ targetMinutes: minutes })}
            />
          </dd>
          <dt>{setup.category}</dt>
          <dd className="hv-line">
            <CategorySelect value={category} disabled={disabled} onChange={(name) => choose({ category: name })} />
          </dd>
        </dl>
        {count > 0 && (
          <p className="hvi-note">
            {fillTextPlaceholders(t.illustrations, { count })}
            <Button
              variant="ghost"
              size="sm"
              className="hv-end"
              disabled={disabled}
              onClick={clearIllustrationSelection}
            >
              {t.clearIllustrations}
            </Button>
          </p>
        )}
        <div className="hv-line hv-generate">
          <div className="hvi-search">
            <input
              aria-label={t.direction}
              placeholder={t.directionPlaceholder}
              value={aiTopic}
              disabled={disabled}
              onChange={({ target }) => choose({ aiTopic: target.value })}
              onKeyDown={({ key, nativeEvent }) =>
                key === 'Enter' && !nativeEvent.isComposing && generateSermonFromForm()
              }
            />
            {aiTopic && !disabled && (
              <Button
                variant="ghost"
                size="sm"
                icon
                aria-label={t.clearDirection}
                onClick={() => choose({ aiTopic: '' })}
              >
                <X size={14} aria-hidden />
              </Button>
            )}
          </div>
          {disabled ? (
            <Button key="cancel" variant="secondary" onClick={cancelGeneration}>
              {cancel}
            </Button>
          ) : (
            <Button onClick={generateSermonFromForm}>
              <Sparkles size={16} aria-hidden />
              {t.generate}
            </Button>
          )}
        </div>
        <p className="hv-line hvi-hint">
          {t.disclaimer}
          <Button
            variant="ghost"
            size="sm"
            className="hv-end"
            disabled={disabled}
            data-help="sermon.assistant"
            onClick={() => useSection.setState({ view: 'chat' })}
          >
            <MessageSquare size={15} aria-hidden />
            {buttons.assistant}
          </Button>
        </p>
        {disabled ? (
          <GenerationProgressPanel />
        ) : (
          <Suspense>
            <DraftList
              key={method}
              method={method}
              currentPericope={passage ? formatReferenceParts(passage, locale) : ''}
              hideEmpty
            />
          </Suspense>
        )}
      </div>
    </div>
  );
}
