import { bibleTexts } from '../i18n';
import { pickLocaleText, useTexts } from '../platform';
import { ScreenHead, StillBeingBuilt } from '../shell/ui';
import { BibleTextToolsSection } from './BibleTextToolsSection';

/** The list of registered Bibles isn't there yet; the tools that belong below it are. */
export default function RegisteredResources() {
  return (
    <div className="app-tab-panel">
      <ScreenHead
        screenId="bible-versions"
        title={pickLocaleText('등록된 자료', 'Registered resources')}
        description={pickLocaleText(
          '이 프로그램에 등록된 성경·주석·사전 자료를 관리합니다',
          'Manage the Bible, commentary and dictionary resources registered here',
        )}
      />
      <StillBeingBuilt title={useTexts(bibleTexts).tabs.versions} />
      <BibleTextToolsSection />
    </div>
  );
}
