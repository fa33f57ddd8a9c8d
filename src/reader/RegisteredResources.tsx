import { bibleTexts } from '../i18n';
import { useTexts } from '../platform';
import { ScreenHead, StillBeingBuilt } from '../shell/ui';
import { BibleTextToolsSection } from './BibleTextToolsSection';

/** NOT_AVAILABLE_YET: the list of registered Bibles isn't there yet; the tools that belong below it are. */
export default function RegisteredResources() {
  return (
    <div className="app-tab-panel">
      <ScreenHead screenId="bible-versions" />
      <StillBeingBuilt title={useTexts(bibleTexts).tabs.versions} />
      <BibleTextToolsSection />
    </div>
  );
}
