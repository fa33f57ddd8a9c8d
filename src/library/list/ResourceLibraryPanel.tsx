import { libraryTexts } from '../../i18n';
import { isBooksFeatureEnabled, useMinWidthMedia, useTexts } from '../../platform';
import { Button, MenuItem } from '../../platform/ui';
import { navigate, openRecord, type ScreenProps } from '../../shell';
import { ScreenHead } from '../../shell/ui';
import { RegisterBookButton } from './RegisterBookButton';
import { ResourceLibrary } from './ResourceLibrary';

const LINKS = ['bible-import', 'bible-versions'] as const;

/** Everything that the AI has written or drawn. NOT_AVAILABLE_YET: the tab with the books of the PDF library. */
export default function ResourceLibraryPanel({ active }: ScreenProps) {
  const { links } = useTexts(libraryTexts);
  const isWide = useMinWidthMedia(600);
  return (
    <div className="hv-screen">
      <ScreenHead
        screenId="library"
        tools={isBooksFeatureEnabled() && <RegisterBookButton />}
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
      />
      <ResourceLibrary
        active={active}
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
  );
}
