import { ScreenHead } from '../shell/ui';
import { ModuleImportPanel } from './ModuleImportPanel';

export default function ImportScreen() {
  return (
    <div className="app-tab-panel">
      <ScreenHead screenId="bible-import" />
      <ModuleImportPanel />
    </div>
  );
}
