import { useEffect, useState } from 'react';
import { onePassTexts } from '../../i18n';
import { storedValue, useTexts } from '../../platform';
import { Button } from '../../platform/ui';

const notice = storedValue({ key: 'halvenmoor:onepass:reset-notice:v1', read: () => true, fallback: false });

/** Says once that the one-time reset has cleared what earlier releases had connected. */
export function ResetNoticeBox({ isConnected }: { isConnected: boolean }) {
  const t = useTexts(onePassTexts).reset;
  const [isShown, setShown] = useState(notice.get);
  useEffect(() => {
    if (isConnected) notice.remove();
  }, [isConnected]);
  function close() {
    notice.remove();
    setShown(false);
  }
  return (
    isShown &&
    !isConnected && (
      <div className="hvi-note hv-onepass__notice">
        <p>{t.notice}</p>
        <Button variant="ghost" size="sm" onClick={close}>
          {t.close}
        </Button>
      </div>
    )
  );
}
