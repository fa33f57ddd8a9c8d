import { useState } from 'react';
import { resourceListTexts } from '../../i18n';
import { useI18n, useTexts } from '../../platform';
import {
  type BibleSlot,
  isKjvRestrictedRegion,
  KJV_UK_RIGHTS_NOTICE,
  type ReadVersionOption,
  readSermonWritingBiblePreferences,
  type SermonWritingBibles,
  sermonBibleLanguageForOption,
  writeSermonWritingBiblePreference,
} from '../../scripture';

const SLOTS: readonly BibleSlot[] = ['ko', 'en'];

/** The translation that sermons are written with, one for each language; every choice counts at once. */
export function useSermonBibles(catalog: readonly ReadVersionOption[]) {
  const { locale } = useI18n();
  const [slot, setSlot] = useState<BibleSlot>(locale);
  const [bibles, setBibles] = useState<SermonWritingBibles>(readSermonWritingBiblePreferences);
  const preferred = (language: BibleSlot) =>
    catalog.find(({ id, source }) => id === bibles[language]?.id && source === bibles[language]?.source);
  const offered = catalog.filter((option) => sermonBibleLanguageForOption(option) === slot);

  const choose = (option: ReadVersionOption | null) => {
    writeSermonWritingBiblePreference(option, slot);
    setBibles(readSermonWritingBiblePreferences());
  };
  return { slot, setSlot, preferred, offered, choose };
}

export function SermonBibles({ slot, setSlot, preferred, offered, choose }: ReturnType<typeof useSermonBibles>) {
  const t = useTexts(resourceListTexts);
  const row = (option: ReadVersionOption | null, title: string, hint: string) => (
    <label key={option?.key ?? ''} className="hvi-row">
      <input
        type="radio"
        name="sermon-bible"
        checked={preferred(slot) === (option ?? undefined)}
        onChange={() => choose(option)}
      />
      <span className="hvi-row__text">
        <span className="hvi-row__title">{title}</span>
        <span className="hvi-row__sub">{hint}</span>
      </span>
    </label>
  );
  return (
    <>
      <div className="hv-sermon-slots" role="tablist" aria-label={t.sermonLanguage}>
        {SLOTS.map((language) => (
          <button
            key={language}
            type="button"
            role="tab"
            aria-selected={language === slot}
            className={`btn ${language === slot ? 'btn-secondary' : 'btn-ghost'}`}
            onClick={() => setSlot(language)}
          >
            {t.sermonsIn[language]}
            <span className="hv-muted">{preferred(language)?.title ?? t.notSet}</span>
          </button>
        ))}
      </div>
      {slot === 'en' && isKjvRestrictedRegion() && <p className="hvi-note">{KJV_UK_RIGHTS_NOTICE}</p>}
      {row(null, t.noDefault, t.noDefaultHint)}
      {offered.map((option) => row(option, option.title, `${option.code.toUpperCase()} · ${t.origin[option.source]}`))}
      {!offered.length && <p className="hvi-hint">{t.noneForLanguage}</p>}
    </>
  );
}
