import './notices.css';
import '../updates/updates.css';
import { useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { mobileUiTexts, updateNoticeTexts } from '../../i18n';
import { errorMessage, getAppVersion, useI18n, useTexts } from '../../platform';
import { Badge, Button, Dialog, FailureNote } from '../../platform/ui';
import type { OverlayProps } from '../../shell';
import { type MobileReleaseInfo, openUpdateUrl } from '../updates/androidRelease';
import { useReleaseInstall } from '../updates/useReleaseInstall';
import { acknowledgeAnnouncement, announcementStore } from './announcementStore';
import { type AppNotice, isNoticeSeen, noticeKindText } from './seenNotices';
import { loadMobileNotices, type MobileNoticeLoad } from './serverNotices';

function UpgradeCard({ upgrade }: { upgrade: MobileReleaseInfo }) {
  const t = useTexts(mobileUiTexts);
  const words = useTexts(updateNoticeTexts);
  const release = useReleaseInstall();
  const { downloadUrl, releaseNotes, availableVersion } = upgrade;

  async function install() {
    if (!/\.apk(\?.*)?$/i.test(downloadUrl)) return openUpdateUrl(downloadUrl);
    const path = await release.download(downloadUrl);
    if (path) await release.install(availableVersion, path);
  }

  return (
    <section className="hv-notices__reader">
      <p>
        <Badge text={t.noticeKindUpdate} />
      </p>
      <h3>{t.noticeUpgradeTitle}</h3>
      <p>
        {t.noticeCurrentVersion} {upgrade.currentVersion} → {availableVersion}
      </p>
      <p className="hv-update__notes">{releaseNotes.trim() || words.noNotes}</p>
      <Button disabled={release.isBusy || !releaseNotes.trim()} onClick={install}>
        {release.isBusy && <span className="hvi-spinner" />}
        {release.isBusy ? `${t.noticeDownloading} ${release.progress}%` : words.install}
      </Button>
      {downloadUrl && (
        <Button variant="secondary" disabled={release.isBusy} onClick={() => openUpdateUrl(downloadUrl)}>
          {words.inBrowser}
        </Button>
      )}
      {release.error && <FailureNote message={release.error} />}
      {release.path && !release.error && <p role="status">{t.noticeReady}</p>}
    </section>
  );
}

function NoticeCard({ notice }: { notice: AppNotice }) {
  const t = useTexts(mobileUiTexts);
  const { openLink } = useTexts(updateNoticeTexts);
  // Also read in the bell while this is open.
  useStore(announcementStore);
  const isRead = isNoticeSeen(notice);
  const { downloadUrl } = notice;
  return (
    <section className="hv-notices__reader">
      <p>
        <Badge text={noticeKindText(notice) + (notice.version ? ` · v${notice.version}` : '')} />
      </p>
      <h3>{notice.title}</h3>
      {notice.body && <p className="hv-notices__body">{notice.body}</p>}
      <label className="hvi-check">
        <input
          type="checkbox"
          checked={isRead}
          onChange={(event) => event.target.checked && acknowledgeAnnouncement(notice)}
        />
        {t.noticeReadCheck}
      </label>
      {!isRead && <p className="hvi-hint">{t.noticeReadHint}</p>}
      {downloadUrl && (
        <Button variant="secondary" onClick={() => openUpdateUrl(downloadUrl)}>
          {openLink}
        </Button>
      )}
    </section>
  );
}

/** The notices of a phone: a newer program, and the newest announcement. */
export default function MobileUpdateSheet({ onClose }: OverlayProps) {
  const t = useTexts(mobileUiTexts);
  const { loading } = useI18n().t.common;
  const [load, setLoad] = useState<MobileNoticeLoad | null>(null);
  const [error, setError] = useState('');
  useEffect(() => {
    loadMobileNotices(getAppVersion(), { includeRead: true }).then(setLoad, (failure) =>
      setError(errorMessage(failure)),
    );
  }, []);
  const upgrade = load?.upgrade?.newer ? load.upgrade : null;
  return (
    <Dialog
      unasked
      title={t.noticePopupTitle}
      onClose={onClose}
      actions={
        <Button variant="secondary" onClick={onClose}>
          {t.noticeClose}
        </Button>
      }
    >
      <div className="hv-notices__content">
        <p className="hvi-hint">{t.noticePopupSubtitle}</p>
        {!load && !error && (
          <p role="status">
            <span className="hvi-spinner" /> {loading}
          </p>
        )}
        {load && !upgrade && !load.notices.length && <p>{t.noticeEmpty}</p>}
        {upgrade && <UpgradeCard upgrade={upgrade} />}
        {load?.notices.map((notice) => (
          <NoticeCard key={notice.id} notice={notice} />
        ))}
        {error && <FailureNote message={error} />}
      </div>
    </Dialog>
  );
}
