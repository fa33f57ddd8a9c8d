import { DesktopUpdateDialog } from './DesktopUpdateDialog';
import { UpgradeNoticeDialog } from './UpgradeNoticeDialog';

/** For hosts and phones that install new versions by themselves. */
export default function UpdateDialogs() {
  return (
    <>
      <DesktopUpdateDialog />
      <UpgradeNoticeDialog />
    </>
  );
}
