import { useState } from 'react';
import { sermonOutlineTexts } from '../../i18n';
import { fillTextPlaceholders, useTexts } from '../../platform';
import { Button, Dialog } from '../../platform/ui';
import { downloadIllustrationImage } from './illustrationImages';

export function IllustrationLightbox({ source, title, onClose }: { source: string; title: string; onClose(): void }) {
  const t = useTexts(sermonOutlineTexts).image;
  const [size, setSize] = useState('');
  const actions = (
    <>
      <span className="hvi-hint">{size}</span>
      <Button onClick={() => downloadIllustrationImage(source, title)}>{t.download}</Button>
    </>
  );
  return (
    <Dialog className="hv-picture-view" title={fillTextPlaceholders(t.title, { title })} {...{ actions, onClose }}>
      <img
        src={source}
        alt={title}
        onLoad={({ currentTarget }) => setSize(`${currentTarget.naturalWidth} x ${currentTarget.naturalHeight} px`)}
      />
    </Dialog>
  );
}
