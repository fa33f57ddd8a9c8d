import { useState } from 'react';
import { api } from '../../api';
import { layoutOrDefault, type SlideSpec } from '../../deck';
import { studioTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { AiBackgroundButton } from '../ai/AiPlanPanel';
import { Hint, optionsOf, Select, Tool } from '../controls';
import { editSlide } from '../session/openDeck';
import { useStudio } from '../session/studioState';
import { useOpenDeck } from '../session/useDeck';
import { WithoutPicturesHint } from '../WithoutPicturesHint';

/** Of years of pictures the user mostly wants one of the last. */
const SHOWN_AT_ONCE = 24;

/** The slide's picture. Its choice stays as it is while the user goes from slide to slide. */
export function SlidePictures({ slide }: { slide: SlideSpec }) {
  const w = useTexts(studioTexts);
  const open = useOpenDeck();
  const library = useStudio((state) => state.library);
  const [most, setMost] = useState(SHOWN_AT_ONCE);
  const shown = library.filter(({ id }, at) => at < most || id === slide.imageId);
  const set = (change: Partial<SlideSpec>) => editSlide(open, slide.id, (now) => ({ ...now, ...change }));
  // Beside a text that takes the whole width there is no place for one.
  const isPlaced = slide.imagePlacement !== 'right' || layoutOrDefault(slide.layout).supportsRightImage;
  const choose = (imageId: string) => set({ imageId, ...(!isPlaced && { imagePlacement: 'background' }) });
  return (
    <div role="group" aria-label={w.pictureTitle} data-testid="ppt-picture-group">
      <h2>
        {w.pictureTitle}
        {slide.imageId && (
          <Tool className="hv-end" onClick={() => set({ imageId: null })}>
            {w.clearImage}
          </Tool>
        )}
      </h2>
      <AiBackgroundButton key={slide.id} slide={slide} />
      {slide.imageId && (
        <Select
          label={w.placement}
          value={slide.imagePlacement}
          options={optionsOf(w.placements)}
          onChange={(imagePlacement) => set({ imagePlacement })}
        />
      )}
      <WithoutPicturesHint />
      <Hint>{library.length ? `${w.library} · ${w.libraryHint}` : w.libraryEmpty}</Hint>
      <div className="hv-pw-pictures">
        {shown.map(({ id, prompt }) => (
          <button
            key={id}
            type="button"
            aria-label={prompt || w.pictureTitle}
            aria-pressed={id === slide.imageId}
            onClick={() => choose(id)}
          >
            <img src={api.generatedImageUrl(id) || undefined} alt="" loading="lazy" />
          </button>
        ))}
      </div>
      {most < library.length && <Tool onClick={() => setMost(most + SHOWN_AT_ONCE)}>{w.morePictures}</Tool>}
    </div>
  );
}
