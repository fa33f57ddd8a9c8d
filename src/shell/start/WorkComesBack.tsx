import { History, TriangleAlert } from 'lucide-react';
import { pickLocaleText } from '../../platform';
import { EmptyStateCard } from '../../platform/ui';

/** Stands in the place of the app while the user's work is brought back from the host's copy. */
export const WorkComesBack = () => (
  <main className="app-tab-panel" aria-live="polite">
    <EmptyStateCard
      icon={History}
      title={pickLocaleText('사본에서 작업을 되살리고 있습니다', 'Bringing your work back')}
      body={pickLocaleText('잠시만 기다려 주세요.', 'This takes a moment.')}
    />
  </main>
);

/** The app doesn't start then: what the user wrote into empty stores would give way to the copy later. */
export const WorkIsOutOfReach = () => (
  <main className="app-tab-panel" role="alert">
    <EmptyStateCard
      icon={TriangleAlert}
      title={pickLocaleText('저장된 작업을 열지 못했습니다', 'Your work could not be opened')}
      body={pickLocaleText(
        '이 컴퓨터에 보관한 사본은 그대로 있습니다. 저장 공간이 가득 찼는지 확인한 뒤 다시 시도해 주세요.',
        'The copy on this computer is untouched. Check that the disk has room, and try again.',
      )}
      action={{ label: pickLocaleText('다시 시도', 'Try again'), onClick: () => location.reload() }}
    />
  </main>
);
