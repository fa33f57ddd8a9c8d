import { useState } from 'react';
import { ScreenHead } from '../shell/ui';
import { ModuleImportPanel } from './ModuleImportPanel';

export default function ImportScreen() {
  const [stepsDone, setStepsDone] = useState(0);
  return (
    <>
      <ScreenHead screenId="bible-import" stepsDone={stepsDone} />
      <ModuleImportPanel onStepsDone={setStepsDone} />
    </>
  );
}
