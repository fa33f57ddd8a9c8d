/*
 * Lays out the library screen: a head with links to two other screens, tabs for books and records
 * where the books are enabled, and the chosen part below. The books are mounted only while their
 * tab is open. The records stay mounted and are merely hidden, and `active` tells their list not
 * to load meanwhile. On a narrow window the links move from the head into the list's menu.
 */
import { BookMarked, LibraryBig } from 'lucide-react';
import { lazy, Suspense, useState } from 'react';
import { libraryTexts } from '../../i18n';
import { isBooksFeatureEnabled, useMinWidthMedia, useTexts } from '../../platform';
import { Button, MenuItem, WorkspaceModeTabs } from '../../platform/ui';
import { navigate, openRecord, type ScreenProps } from '../../shell';
import { ScreenHead } from '../../shell/ui';
import { ResourceLibrary } from './ResourceLibrary';

/**
 * `lazy` needs a default export and the module gives a named one, hence the wrapping.
 */
const BookManager = lazy(async () => ({ default: (await import('../../documents/books/ui')).BookManager }));

/**
 * Each id is both a target for `navigate` and a key of the `links` texts, so a new one needs its
 * label there.
 */
const LINKS = ['bible-import', 'bible-versions'] as const;
const TABS = [
  ['books', BookMarked],
  ['records', LibraryBig],
] as const;

/** Everything that the AI has written or drawn; beside it the PDF books, where the program keeps them. */
export default function ResourceLibraryPanel({ active }: ScreenProps) {
  const { links, tabs, tabTooltips } = useTexts(libraryTexts);
  const isWide = useMinWidthMedia(768);
  // Without the books it starts at 'records', and as no tabs are drawn then either, nothing moves
  // it away.
  const [tab, setTab] = useState(isBooksFeatureEnabled() ? 'books' : 'records');
  // The list is active only if the screen is and this holds too, so coming back from the books
  // starts a new load.
  const showsRecords = tab === 'records';
  return (
    <div className="hv-screen">
      <ScreenHead
        screenId="library"
        actions={
          isWide && (
            <div className="hv-line" role="group" aria-label={links.label}>
              {LINKS.map((view) => (
                <Button key={view} variant="ghost" size="sm" data-help={`menu.${view}`} onClick={() => navigate(view)}>
                  {links[view]}
                </Button>
              ))}
            </div>
          )
        }
      >
        {isBooksFeatureEnabled() && (
          <WorkspaceModeTabs
            tiles
            tileLayout="stacked"
            variant="teal"
            ariaLabel={tabs.label}
            activeId={tab}
            tabs={TABS.map(([id, Icon]) => ({
              id,
              label: tabs[id],
              tooltip: tabTooltips[id],
              icon: <Icon size={16} aria-hidden />,
            }))}
            onChange={setTab}
          />
        )}
      </ScreenHead>
      <Suspense>{!showsRecords && <BookManager />}</Suspense>
      {/* What is typed and chosen there stays. */}
      <div className={showsRecords ? 'contents' : 'hidden'}>
        <ResourceLibrary
          active={active && showsRecords}
          onSelectRecord={openRecord}
          menuItems={
            !isWide &&
            LINKS.map((view) => (
              <MenuItem key={view} onSelect={() => navigate(view)}>
                {links[view]}
              </MenuItem>
            ))
          }
        />
      </div>
    </div>
  );
}
