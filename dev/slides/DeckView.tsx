import '../../src/styles/app.css';
import { Suspense, useEffect, useMemo, useState } from 'react';
import {
  applyMergeResolutions,
  attachSlideBases,
  type DeckRecord,
  describeMergeConflict,
  exportDeckPptx,
  loadDeck,
  type MergeConflict,
  MOTION_INTENSITIES,
  mergeRegeneratedSlides,
  normalizeDeckEdited,
  normalizeDeckMotion,
  normalizeSlideSize,
  normalizeSlideSpec,
  recordDroppedSlide,
  SLIDE_SIZES,
  saveDeck,
  summarizeWarnings,
  TEMPLATE_IDS,
} from '../../src/deck';
import { PptPresenterView, PptSlidePreviewPlayer, PptSlideshow, SlideSvg } from '../../src/deck/ui';
import { errorMessage } from '../../src/platform';
import { changedSermonSlides, SAMPLE_DECKS, type SampleName } from './sampleDecks';
import { stagedDeck } from './stagedDeck';

const PLAYERS = { preview: PptSlidePreviewPlayer, slideshow: PptSlideshow, presenter: PptPresenterView };

function Choice({
  name,
  value,
  values,
  onChange,
}: {
  name: string;
  value?: string;
  values: readonly string[];
  onChange(value: string): void;
}) {
  return (
    <label>
      {name}
      <select name={name} value={value} onChange={({ target }) => onChange(target.value)}>
        {values.map((option) => (
          <option key={option}>{option}</option>
        ))}
      </select>
    </label>
  );
}

function Deck({ name, first, template }: { name: SampleName; first: DeckRecord; template: string }) {
  const [deck, setDeck] = useState(first);
  const [chosen, choose] = useState(0);
  const [playing, play] = useState<keyof typeof PLAYERS>();
  const [conflicts, setConflicts] = useState<MergeConflict[]>([]);
  const [report, setReport] = useState('');
  const locale = name === 'english' ? 'en' : 'ko';
  const staged = useMemo(() => stagedDeck(deck, { template, locale }), [deck, template, locale]);
  const [slide, Player] = [deck.slides[chosen], playing && PLAYERS[playing]];

  async function change(changes: Partial<DeckRecord>) {
    const changed = normalizeDeckEdited({ ...deck, ...changes });
    setDeck(changed);
    setReport('saving');
    setReport((await saveDeck(`sample-${name}`, changed)).ok ? 'saved' : 'NOT saved');
  }
  function takeSpec(text: string) {
    const { spec, motion } = JSON.parse(text);
    const edited = normalizeSlideSpec({ ...spec, base: slide?.base, edited: true }, chosen);
    if (!edited) throw new Error('That is no slide.');
    return change({
      slides: deck.slides.with(chosen, edited),
      motion: normalizeDeckMotion({ ...deck.motion, slides: { ...deck.motion?.slides, [edited.id]: motion } }),
    });
  }
  function makeAgain() {
    const { slides, motion, dropped, conflicts } = mergeRegeneratedSlides({
      deck,
      current: deck.slides,
      motion: deck.motion,
      fresh: attachSlideBases(changedSermonSlides()),
    });
    setConflicts(conflicts);
    return change({ slides, motion, dropped });
  }
  function takeTheirs({ id }: MergeConflict) {
    const { slides, motion, conflicts: left } = applyMergeResolutions(deck.slides, deck.motion, conflicts, [id]);
    setConflicts(left);
    return change({ slides, motion });
  }
  async function exportFile() {
    const { save, warnings } = await exportDeckPptx({ ...staged, fileName: `${name}.pptx` });
    setReport([save.saved ? `exported to ${save.path}` : 'cancelled', ...warnings].join(' / '));
  }
  const reporting = (task: () => Promise<void>) =>
    void Promise.resolve()
      .then(task)
      .catch((error) => setReport(errorMessage(error)));
  const button = (text: string, task: () => unknown) => (
    <button key={text} type="button" onClick={() => reporting(async () => void (await task()))}>
      {text}
    </button>
  );
  const written = JSON.stringify(
    { spec: { ...slide, base: undefined }, motion: deck.motion?.slides[slide?.id ?? ''] },
    null,
    1,
  );

  return (
    <>
      <header>
        <Choice
          name="size"
          value={deck.slideSize}
          values={Object.keys(SLIDE_SIZES)}
          onChange={(size) => change({ slideSize: normalizeSlideSize(size) })}
        />
        <Choice
          name="intensity"
          value={deck.motion?.intensity}
          values={MOTION_INTENSITIES}
          onChange={(intensity) => change({ motion: normalizeDeckMotion({ ...deck.motion, intensity }) })}
        />
        <Choice
          name="builds"
          value={deck.motion?.buildMode}
          values={['auto', 'click']}
          onChange={(buildMode) => change({ motion: normalizeDeckMotion({ ...deck.motion, buildMode }) })}
        />
        {(['preview', 'slideshow', 'presenter'] as const).map((player) => button(player, () => play(player)))}
        {name === 'korean' && button('make again', makeAgain)}
        {button('export', exportFile)}
        {slide &&
          button('delete slide', () =>
            change({ slides: deck.slides.toSpliced(chosen, 1), dropped: recordDroppedSlide(deck.dropped, slide) }),
          )}
        {button('start over', async () => change({ dropped: undefined, ...(await SAMPLE_DECKS[name]()) }))}
        <p role="status">{report}</p>
        <ul>
          {conflicts.map((conflict) => (
            <li key={conflict.id}>
              {describeMergeConflict(conflict, deck.slides.findIndex(({ id }) => id === conflict.slideId) + 1, locale)}{' '}
              {button('take', () => takeTheirs(conflict))}
            </li>
          ))}
        </ul>
      </header>
      <div className="deck">
        <div className="slides">
          {staged.scenes.map((scene, index) => (
            <button
              key={scene.slideId}
              type="button"
              name={scene.slideId}
              aria-pressed={index === chosen}
              onClick={() => choose(index)}
            >
              <SlideSvg scene={scene} resolveImageUrl={staged.resolveImageUrl} />
              {index + 1} · {scene.slideId}{' '}
              <span className={scene.warnings.length ? 'hard' : undefined}>
                {summarizeWarnings(scene.warnings, 'en')}
              </span>
            </button>
          ))}
        </div>
        <textarea
          key={written}
          aria-label="spec"
          defaultValue={written}
          onBlur={({ target: { value } }) => value !== written && reporting(() => takeSpec(value))}
        />
      </div>
      <Suspense>
        {Player && <Player {...staged} startIndex={chosen} locale={locale} onClose={() => play(undefined)} />}
      </Suspense>
    </>
  );
}

/** Whole decks, with all that can be done to one. What is changed here is stored like a sermon's deck. */
export default function DeckView() {
  const [name, setName] = useState<SampleName>('korean');
  const [template, setTemplate] = useState('classic');
  const [opened, setOpened] = useState<{ name: SampleName; first: DeckRecord }>();
  useEffect(() => {
    void loadDeck(`sample-${name}`).then(async (stored) =>
      setOpened({ name, first: stored ?? (await SAMPLE_DECKS[name]()) }),
    );
  }, [name]);
  return (
    <main className="decks">
      <header>
        <a href="?">layouts</a>
        <Choice
          name="deck"
          value={name}
          values={Object.keys(SAMPLE_DECKS)}
          onChange={(chosen) => setName(chosen as SampleName)}
        />
        <Choice name="template" value={template} values={TEMPLATE_IDS} onChange={setTemplate} />
      </header>
      {opened?.name === name && <Deck key={name} {...opened} template={template} />}
    </main>
  );
}
