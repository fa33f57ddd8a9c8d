import { useState } from 'react';
import { useMinWidthMedia, useUiTheme } from '../../platform';
import { passageTextOf } from '../open/displayForm';
import { presentSermon } from '../open/openSermon';
import { useOpenSermon, useWorkspace } from '../open/useOpenSermon';
import { useDeskLayout } from './deskLayout';

export const useHasTwoColumns = (): boolean => useMinWidthMedia(1024);

/** Whether the sermon's details or its set-up are unfolded. How a sermon starts is decided once, when it opens. */
export function useDeskFold(part: 'info' | 'setup'): [isOpen: boolean, setOpen: (isOpen: boolean) => void] {
  const workspace = useWorkspace();
  const opening = useOpenSermon((open) => open.opening) ?? 0;
  const chosen = useDeskLayout((layout) => layout[part]);
  const isQuiet = useUiTheme() === 'quiet';
  const isRoomy = useHasTwoColumns() && !isQuiet;
  const [start, setStart] = useState({ opening: 0, isNew: true });
  if (start.opening !== opening) {
    const sermon = presentSermon(workspace);
    setStart({ opening, isNew: !sermon?.content && !passageTextOf(sermon ?? {}) });
  }
  const isOpen = chosen?.opening === opening ? chosen.isOpen : isRoomy || (part === 'setup' && start.isNew);
  return [isOpen, (wanted) => useDeskLayout.setState({ [part]: { opening, isOpen: wanted } })];
}
