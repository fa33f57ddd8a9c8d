import { bibleTexts } from '../i18n';
import { useTexts } from '../platform';
import { StillBeingBuilt } from '../shell/ui';
import { BibleTextToolsSection } from './BibleTextToolsSection';

/** The list of registered Bibles isn't there yet; the tools that belong below it are. */
export default function RegisteredResources() {
  return (
    <div className="app-tab-panel">
      <StillBeingBuilt title={useTexts(bibleTexts).tabs.versions} />
      <BibleTextToolsSection />
    </div>
  );
}
