import { useState } from 'react';
import { bibleTexts, resourceListTexts } from '../../i18n';
import { fillTextPlaceholders, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import type { ReadVersionOption } from '../../scripture';
import { ResourceListPopup } from '../panels/ResourceListPopup';
import { FreeBiblesButton } from './FreeBiblesNote';
import { SermonBibles, useSermonBibles } from './SermonBibles';

interface VersionPickerProps {
  catalog: readonly ReadVersionOption[];
  /** Listed, but they could not be downloaded. */
  missing: readonly ReadVersionOption[];
  selectedKeys: readonly string[];
  onChange(keys: string[]): void;
  onClose(): void;
}

/** The translations to read, which count once "Done" is pressed, and those to write sermons with. */
export function VersionPicker({ catalog, missing, selectedKeys, onChange, onClose }: VersionPickerProps) {
  const t = useTexts(resourceListTexts);
  const { versionPicker, installedBadge, bundledBadge, notDownloadedBadge } = useTexts(bibleTexts).reader;
  const [pending, setPending] = useState([...selectedKeys]);
  const [tab, setTab] = useState<'compare' | 'sermon'>('compare');
  const sermon = useSermonBibles(catalog);
  return (
    <ResourceListPopup
      title={versionPicker}
      items={[
        ...catalog.map(({ key, title, source }) => ({
          id: key,
          title,
          badge: source === 'user-module' ? installedBadge : bundledBadge,
        })),
        ...missing.map(({ key, title }) => ({ id: key, title, badge: notDownloadedBadge, isMissing: true })),
      ]}
      selectedIds={pending}
      onChange={setPending}
      onClose={onClose}
      tabs={
        <div className="hvi-dialog__tabs hvi-seg" role="tablist" aria-label={t.tabs}>
          {(['compare', 'sermon'] as const).map((id) => (
            <button key={id} type="button" role="tab" aria-selected={id === tab} onClick={() => setTab(id)}>
              {t[id]}
            </button>
          ))}
        </div>
      }
      more={<FreeBiblesButton onLeave={onClose} />}
      actions={
        <>
          <span>
            {tab === 'compare'
              ? fillTextPlaceholders(t.translationsSelected, { count: pending.length })
              : `${t.sermonsIn[sermon.slot]}: ${sermon.preferred(sermon.slot)?.title ?? t.notSet}`}
          </span>
          <Button
            onClick={() => {
              if (tab === 'compare' || pending.join() !== selectedKeys.join()) onChange(pending);
              onClose();
            }}
          >
            {t.done}
          </Button>
        </>
      }
    >
      {tab === 'sermon' && <SermonBibles {...sermon} />}
    </ResourceListPopup>
  );
}
