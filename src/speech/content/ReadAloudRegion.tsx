import type { ComponentProps } from 'react';
import {
  READ_ALOUD_BODY_ATTR,
  READ_ALOUD_CONTENT_ATTR,
  READ_ALOUD_KIND_ATTR,
  READ_ALOUD_LANG_ATTR,
  READ_ALOUD_PLAYBACK_KEY_ATTR,
  READ_ALOUD_SKIP_DRAG_SPEAK_ATTR,
} from '../../scripture';

interface ReadAloudRegionProps extends Pick<ComponentProps<'div'>, 'id' | 'className' | 'lang' | 'children'> {
  playbackKey: string;
  kind?: string;
  skipDragSpeak?: boolean;
}

/** Marks what is read under one key, so that its text and the selection in it can be found. */
export function ReadAloudRegion({
  playbackKey,
  lang = 'ko',
  kind = 'content',
  skipDragSpeak,
  ...box
}: ReadAloudRegionProps) {
  const marks = {
    [READ_ALOUD_BODY_ATTR]: '',
    [READ_ALOUD_PLAYBACK_KEY_ATTR]: playbackKey,
    [READ_ALOUD_LANG_ATTR]: lang,
    [READ_ALOUD_KIND_ATTR]: kind,
    [READ_ALOUD_SKIP_DRAG_SPEAK_ATTR]: skipDragSpeak ? '' : undefined,
  };
  return <div {...box} {...marks} />;
}

interface ReadAloudContentProps extends Pick<ComponentProps<'div'>, 'dir' | 'children'> {
  sourceLang?: string;
}

/** The text of a region, which the browser may translate. */
export const ReadAloudContent = ({ sourceLang, ...box }: ReadAloudContentProps) => (
  <div {...box} translate="yes" lang={sourceLang} {...{ [READ_ALOUD_CONTENT_ATTR]: '' }} />
);
