import { useState } from 'react';
import { hasUnfinishedKeyReset } from '../../backup';

/** The parts of the page that open and close. */
export type DataGroup = 'advanced' | 'auto' | 'sync' | 'key' | 'drive' | 'nas';

interface DataPage {
  open: ReadonlySet<DataGroup>;
  /** As the user types it; it is gone when they leave the page. */
  recoveryKey: string;
}

const startState = (): DataPage => ({
  open: new Set(hasUnfinishedKeyReset() ? ['advanced', 'key'] : []),
  recoveryKey: '',
});

const elementId = (group: DataGroup) => `backup-group-${group}`;

export function useDataPage() {
  const [{ open, recoveryKey }, setPage] = useState(startState);
  const change = (changed: Partial<DataPage>) => setPage((page) => ({ ...page, ...changed }));
  return {
    recoveryKey,
    typeRecoveryKey: (text: string) => change({ recoveryKey: text }),

    /** What a fold needs to be one of the groups. */
    group: (name: DataGroup) => ({
      id: elementId(name),
      open: open.has(name),
      onToggle: (isOpen: boolean) =>
        setPage((page) => {
          const groups = new Set(page.open);
          if (isOpen) groups.add(name);
          else groups.delete(name);
          return { ...page, open: groups };
        }),
    }),

    /** Opens a group and shows it. */
    openGroup(name: DataGroup): void {
      change({ open: new Set([...open, 'advanced', name]) });
      setTimeout(() =>
        document.getElementById(elementId(name))?.scrollIntoView({ behavior: 'smooth', block: 'start' }),
      );
    },
  };
}
