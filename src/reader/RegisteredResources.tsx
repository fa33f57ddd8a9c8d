import { BibleVersionRegistry } from '../modules/ui';
import { ScreenHead } from '../shell/ui';
import { BibleTextToolsSection } from './BibleTextToolsSection';

export default function RegisteredResources() {
  return (
    <>
      <ScreenHead screenId="bible-versions" />
      <BibleVersionRegistry />
      <BibleTextToolsSection />
    </>
  );
}
