import { BibleVersionRegistry } from '../../modules/ui';
import { ScreenHead } from '../../shell/ui';
import { BibleTextToolsSection } from '../versions/BibleTextToolsSection';

export default function RegisteredResources() {
  return (
    <>
      <ScreenHead screenId="bible-versions" />
      <BibleVersionRegistry />
      <BibleTextToolsSection />
    </>
  );
}
