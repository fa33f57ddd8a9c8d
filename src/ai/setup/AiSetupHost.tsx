import { useEffect, useState } from 'react';
import { api } from '../../api';
import { inBackground } from '../../platform';
import { AiSetupWizard } from './AiSetupWizard';

/** Offers the set-up at each start until it has been finished. */
export default function AiSetupHost() {
  const [isOpen, setIsOpen] = useState(false);
  useEffect(
    () =>
      inBackground('AI setup', async () => {
        const { data } = await api.getSettings();
        if (data.aiSetupWizardCompleted !== true) setIsOpen(true);
      }),
    [],
  );
  return (
    <AiSetupWizard
      isOpen={isOpen}
      onClose={() => setIsOpen(false)}
      onComplete={() => inBackground('settings', () => api.getSettings({ fresh: true }))}
    />
  );
}
