import { ImagePlus } from 'lucide-react';
import type { FormEvent } from 'react';
import { saveLibraryImage } from '../../../ai';
import { bibleTexts } from '../../../i18n';
import { CandidateImageStrip, RecordPicture } from '../../../library/ui';
import { fillTextPlaceholders, getCommonTexts, useTexts } from '../../../platform';
import { Button } from '../../../platform/ui';
import type { AnalysisIllustration } from '../savedStudies';
import { AnalysisText } from './AnalysisText';
import {
  chooseIllustrationImage,
  deleteIllustrationImage,
  generateIllustrationImage,
  typeCorrection,
} from './analysisPictures';
import { cancelWork, type OpenAnalysis, useDeepAnalysis } from './deepAnalysis';

interface IllustrationCardProps {
  analysis: OpenAnalysis;
  illustration: AnalysisIllustration;
  index: number;
}

/** An illustration of an analysis, and the picture that is drawn for it. */
export function IllustrationCard({ analysis, illustration, index }: IllustrationCardProps) {
  const t = useTexts(bibleTexts).image;
  const drawing = useDeepAnalysis((state) => state.drawing);
  const isDrawing = drawing?.id === analysis.id && drawing.index === index;
  const { title, content, visual_image: picture, visual_images_history: candidates = [] } = illustration;
  const correction = analysis.corrections[index] ?? '';

  function refine(event: FormEvent) {
    event.preventDefault();
    if (correction.trim()) void generateIllustrationImage(analysis, index, correction);
  }
  const draw = (
    <>
      <Button
        variant="secondary"
        size="sm"
        disabled={drawing !== null}
        onClick={() => generateIllustrationImage(analysis, index)}
      >
        {isDrawing ? <span className="hvi-spinner" /> : <ImagePlus size={16} aria-hidden />}
        {isDrawing ? t.generating : picture ? t.redraw : t.generateButton}
      </Button>
      {isDrawing && (
        <Button variant="ghost" size="sm" onClick={() => cancelWork('drawing')}>
          {getCommonTexts().cancel}
        </Button>
      )}
    </>
  );
  return (
    <div className="hv-illustration">
      <h3>
        {index + 1}. {title}
      </h3>
      <AnalysisText text={content} />
      {picture ? (
        <>
          <RecordPicture
            opensOnClick
            src={picture}
            title={title}
            explanation={analysis.result.range}
            isGenerated={Boolean(illustration.visual_engine)}
            onSave={() => saveLibraryImage(picture, `illustration_${title || 'bible'}`)}
            onDelete={analysis.isStored ? () => deleteIllustrationImage(analysis, index) : undefined}
          />
          <form className="hv-illustration__redraw" aria-label={t.regenerate} onSubmit={refine}>
            <input
              className="hvi-input"
              aria-label={t.regenerate}
              placeholder={t.correctionPlaceholder}
              value={correction}
              onChange={(event) => typeCorrection(analysis.id, index, event.target.value)}
            />
            <Button type="submit" variant="secondary" size="sm" disabled={drawing !== null || !correction.trim()}>
              {t.applyCorrection}
            </Button>
            {draw}
          </form>
          <CandidateImageStrip
            label={fillTextPlaceholders(t.candidates, { count: candidates.length })}
            candidates={candidates}
            current={picture}
            onChoose={(candidate) => chooseIllustrationImage(analysis, index, candidate)}
          />
        </>
      ) : (
        <div className="hv-line">{draw}</div>
      )}
    </div>
  );
}
