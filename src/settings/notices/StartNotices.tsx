import { useEffect } from 'react';
import { getAppVersion, inBackground } from '../../platform';
import { isCompactShell, navigate } from '../../shell';
import { hasNoticeContent, loadMobileNotices } from './serverNotices';

/** A phone has no bell: what is new shows itself, once, at the start. */
export default function StartNotices() {
  useEffect(() => {
    if (!isCompactShell()) return;
    inBackground('notices', async () => {
      if (hasNoticeContent(await loadMobileNotices(getAppVersion()))) navigate('notices');
    });
  }, []);
  return null;
}
