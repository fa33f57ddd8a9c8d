import { AppWindow } from 'lucide-react';
import { pickLocaleText } from '../../platform';
import { EmptyStateCard } from '../../platform/ui';

/** Stands in a second window for as long as the first has the user's data. */
export const OpenElsewhere = () => (
  <main className="app-tab-panel" aria-live="polite">
    <EmptyStateCard
      icon={AppWindow}
      title={pickLocaleText(
        'Halvenmoor가 이미 다른 창에 열려 있습니다',
        'Halvenmoor is already open in another window',
      )}
      body={pickLocaleText(
        '그 창에서 계속 작업하시거나, 그 창을 닫으면 여기에서 바로 이어집니다.',
        'Go on working there. When you close that window, this one takes over.',
      )}
    />
  </main>
);
