import './pictures.css';
import { Download, X } from 'lucide-react';
import { type MouseEvent, type SyntheticEvent, useState } from 'react';
import { resolveLibraryImageSrc } from '../../ai';
import { bibleTexts, libraryTexts } from '../../i18n';
import { getCommonTexts, useTexts } from '../../platform';
import { Button, ModalFrame } from '../../platform/ui';
import { LibraryImage } from '../LibraryImage';

export interface PictureProps {
  /** In any form in which records name a picture. */
  src: string;
  title: string;
  alt?: string;
  explanation?: string;
  isGenerated?: boolean;
  onSave(): void;
}

/** Says that the AI made a picture, and how large it is once it has loaded. */
export function usePictureFacts(isGenerated = false) {
  const { byAi } = useTexts(libraryTexts).image;
  const [size, setSize] = useState('');
  return {
    facts: [isGenerated && byAi, size].filter(Boolean).join(' · '),
    onLoad: ({ currentTarget: shown }: SyntheticEvent<HTMLImageElement>) =>
      setSize(`${shown.naturalWidth} x ${shown.naturalHeight} px`),
  };
}

/** One picture alone, as large as the window lets it be. */
export function FullViewImage({
  src,
  title,
  alt = title,
  explanation,
  isGenerated,
  onSave,
  onClose,
}: PictureProps & { onClose(): void }) {
  const { saveImage } = useTexts(libraryTexts).actions;
  const { facts, onLoad } = usePictureFacts(isGenerated);
  // The second half of the double click that opened it lands here.
  const closeOnPress = ({ detail, target }: MouseEvent) =>
    detail < 2 && target instanceof Element && !target.closest('button') && onClose();
  return (
    <ModalFrame layerClassName="hvi-scrim hv-full-view" aria-label={title} onClose={onClose} onClick={closeOnPress}>
      <div className="hv-line justify-end gap-2">
        <Button variant="secondary" size="sm" onClick={() => onSave()}>
          <Download size={16} aria-hidden />
          {saveImage}
        </Button>
        <Button data-autofocus variant="secondary" size="sm" icon aria-label={getCommonTexts().close} onClick={onClose}>
          <X size={16} aria-hidden />
        </Button>
      </div>
      <LibraryImage src={resolveLibraryImageSrc(src)} alt={alt} onLoad={onLoad} />
      <footer>
        <b>{title}</b>
        {explanation && <p>{explanation}</p>}
        <small>{facts}</small>
      </footer>
    </ModalFrame>
  );
}

interface EnlargeableImageProps extends PictureProps {
  /** Otherwise a mouse takes a double click; Enter and a tap always open it. */
  opensOnClick?: boolean;
  onLoad?(event: SyntheticEvent<HTMLImageElement>): void;
}

/** A picture in the shape that it has, which opens its full view. */
export function EnlargeableImage({ opensOnClick, onLoad, ...picture }: EnlargeableImageProps) {
  const { enlarge } = useTexts(bibleTexts).image;
  const [isOpen, setIsOpen] = useState(false);
  const isOfMouse = ({ nativeEvent, detail }: MouseEvent) =>
    detail > 0 && Reflect.get(nativeEvent, 'pointerType') === 'mouse';
  return (
    <>
      <button
        type="button"
        className="hv-picture"
        title={enlarge}
        onClick={(event) => (opensOnClick || !isOfMouse(event)) && setIsOpen(true)}
        onDoubleClick={() => setIsOpen(true)}
      >
        <LibraryImage
          src={resolveLibraryImageSrc(picture.src)}
          alt={picture.alt ?? picture.title}
          loading="lazy"
          onLoad={onLoad}
        />
      </button>
      {isOpen && <FullViewImage {...picture} onClose={() => setIsOpen(false)} />}
    </>
  );
}
