import type { ReactNode } from 'react';
import { bibleTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import type { ReadVersionOption } from '../../scripture';
import type { Manager } from './useManager';

interface ModuleRowProps {
  title: string;
  /** The second line; empty ones are left out. */
  facts: readonly (string | false | null | undefined)[];
  /** A `WorkCredit`. */
  credit?: ReactNode;
  badge?: ReactNode;
  lead?: ReactNode;
  /** A line of its own below. */
  below?: ReactNode;
  children?: ReactNode;
}

/** Its buttons move below the title where both don't fit on one line. */
export const ModuleRow = ({ title, facts, credit, badge, lead, below, children }: ModuleRowProps) => (
  <li className="hv-module">
    <div className="hv-module__info">
      {lead}
      <div>
        <span className="hv-module__title">{title}</span> {badge}
        <span className="hv-module__facts">{facts.filter(Boolean).join(' · ')}</span>
        {credit}
      </div>
    </div>
    <div className="hv-line hv-end">{children}</div>
    {below}
  </li>
);

export function SermonButton({ bible, manager }: { bible: ReadVersionOption; manager: Manager }) {
  const t = useTexts(bibleTexts).importPanel.sermonWriting;
  const isChosen = Object.values(manager.sermonBibles).some(
    (chosen) => chosen?.id === bible.id && chosen.source === bible.source,
  );
  return (
    <Button
      variant={isChosen ? 'secondary' : 'ghost'}
      size="sm"
      aria-pressed={isChosen}
      onClick={() => manager.chooseSermonBible(bible)}
    >
      {isChosen ? t.active : t.set}
    </Button>
  );
}
