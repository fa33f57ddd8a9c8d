import { type ComponentProps, useEffect, useState } from 'react';
import { api } from '../api';
import { pickLocaleText } from '../platform';
import { isLocalDictionaryImage, isRecordPicture } from '../storage';

/** An image that may also be one of the pictures stored on this device. */
export function LibraryImage({ src, alt, ...image }: ComponentProps<'img'> & { src: string; alt: string }) {
  const isStored = isLocalDictionaryImage(src) || isRecordPicture(src);
  const [read, setRead] = useState<{ src: string; url?: string }>();
  useEffect(() => {
    if (!isStored) return;
    let url: string | undefined;
    let isWanted = true;
    api.fetchImageBlob(src).then(
      (blob) => {
        if (!isWanted) return;
        url = URL.createObjectURL(blob);
        setRead({ src, url });
      },
      () => isWanted && setRead({ src }),
    );
    return () => {
      isWanted = false;
      if (url) URL.revokeObjectURL(url);
      setRead(undefined);
    };
  }, [src, isStored]);

  const current = read?.src === src ? read : undefined;
  if (current && !current.url)
    return (
      <span className="hv-cap" role="status">
        {alt} · {pickLocaleText('이미지 파일을 불러올 수 없습니다.', 'The image file could not be loaded.')}
      </span>
    );
  return <img {...image} src={isStored ? current?.url : src} alt={alt} />;
}
