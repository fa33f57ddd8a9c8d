import { useState } from 'react';
import { bibleTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { EnlargeableImage, FullViewImage, type PictureProps, usePictureFacts } from './FullViewImage';

/** The picture of a record, with what can be done to it. */
export function RecordPicture({
  onDelete,
  opensOnClick,
  ...picture
}: PictureProps & { opensOnClick?: boolean; onDelete?(): void }) {
  const t = useTexts(bibleTexts).image;
  const { facts, onLoad } = usePictureFacts(picture.isGenerated);
  const [isEnlarged, setIsEnlarged] = useState(false);
  return (
    <figure className="record-picture">
      <EnlargeableImage {...picture} {...{ opensOnClick, onLoad }} />
      <figcaption className="hv-line flex-wrap">
        <small className="hv-cap me-auto">{facts}</small>
        <Button variant="ghost" size="sm" onClick={() => setIsEnlarged(true)}>
          {t.enlarge}
        </Button>
        <Button variant="ghost" size="sm" onClick={() => picture.onSave()}>
          {t.save}
        </Button>
        {onDelete && (
          <Button variant="ghost" size="sm" className="hv-risk" onClick={() => onDelete()}>
            {t.delete}
          </Button>
        )}
      </figcaption>
      {isEnlarged && <FullViewImage {...picture} onClose={() => setIsEnlarged(false)} />}
    </figure>
  );
}
