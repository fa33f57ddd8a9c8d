import { RefreshCw } from 'lucide-react';
import { useEffect, useState } from 'react';
import { helpUiTexts, updateNoticeTexts } from '../../i18n';
import {
  announce,
  fillTextPlaceholders as fill,
  formatDateTime,
  getAppLocale,
  isPhoneShellApp,
  loadPhonePlugin,
  openExternalUrl,
  useAppVersion,
  useTexts,
} from '../../platform';
import { Button, OptionRow } from '../../platform/ui';
import { isAndroidShell } from './androidRelease';
import { downloadPageOf } from './desktopRelease';
import { checkForUpdates, readLastUpdateCheck, type UpdateCheckResult } from './updateCheck';
import { useReleaseInstall } from './useReleaseInstall';

const NOTE_LINES = 5;

function useBuildNumber(): string {
  const [build, setBuild] = useState('');
  useEffect(() => {
    const asked = isPhoneShellApp() && loadPhonePlugin('App')?.getInfo?.();
    if (asked) asked.then((info) => setBuild(String(info.build ?? '').trim())).catch(() => {});
  }, []);
  return build;
}

function Available({ result }: { result: UpdateCheckResult }) {
  const t = useTexts(helpUiTexts).appUpdate;
  const { latestVersion = '', notes = '', downloadUrl } = result;
  const release = useReleaseInstall();
  const isAndroid = isAndroidShell();

  function get() {
    if (isAndroid) return downloadUrl && release.download(downloadUrl);
    const page = downloadPageOf(downloadUrl);
    return page ? openExternalUrl(page) : announce('halvenmoor:desktop-update-notice');
  }

  return (
    <>
      <p>
        <b>{fill(t.resultAvailable, { version: latestVersion })}</b>
      </p>
      <p className="hv-update__notes">{notes.trim().split('\n').slice(0, NOTE_LINES).join('\n')}</p>
      {release.step === 'downloading' && (
        <p>
          {t.downloading} {release.progress}%
        </p>
      )}
      {release.step === 'installing' && <p>{t.installing}</p>}
      {isAndroid && ['ready', 'installing'].includes(release.step) ? (
        <Button disabled={release.isBusy} onClick={() => release.install(latestVersion)}>
          {t.installNow}
        </Button>
      ) : (
        <Button disabled={release.isBusy || (isAndroid && !downloadUrl)} onClick={get}>
          {t.getUpdate}
        </Button>
      )}
      {release.error && (
        <p className="hvi-error" role="alert">
          {release.error}
        </p>
      )}
    </>
  );
}

function Result({ result }: { result: UpdateCheckResult }) {
  const t = useTexts(helpUiTexts).appUpdate;
  switch (result.kind) {
    case 'available':
      return <Available key={result.checkedAt} result={result} />;
    case 'uptodate':
      return <b>{t.uptodate}</b>;
    case 'unpublished':
      return <p>{t.resultUnpublished}</p>;
    case 'unsupported':
      return <p>{t.unsupportedWeb}</p>;
    case 'failed': {
      const reason = { offline: t.reasonOffline, timeout: t.reasonTimeout, server: t.reasonServer };
      return <p className="hvi-error">{fill(t.resultFailed, { reason: reason[result.reason ?? 'server'] })}</p>;
    }
  }
}

/** Tells whether there is a newer version, and how to get it. */
export function ProgramUpdatePanel() {
  const t = useTexts(helpUiTexts).appUpdate;
  const { howTo } = useTexts(updateNoticeTexts);
  const { version } = useAppVersion();
  const build = useBuildNumber();
  const [checked, setChecked] = useState<UpdateCheckResult | null>(null);
  const [isChecking, setIsChecking] = useState(false);
  const result = checked ?? readLastUpdateCheck(version);

  async function check() {
    setIsChecking(true);
    setChecked(await checkForUpdates(version));
    setIsChecking(false);
  }

  return (
    <>
      <OptionRow
        name={`${t.currentVersion} ${version || '—'}`}
        hint={build && `${t.buildNumber} ${build}`}
        state={
          result ? fill(t.lastChecked, { time: formatDateTime(result.checkedAt, getAppLocale()) }) : t.neverChecked
        }
      >
        <Button variant="secondary" disabled={isChecking} onClick={check}>
          <RefreshCw size={14} className={isChecking ? 'animate-spin' : undefined} aria-hidden />
          {isChecking ? t.checking : t.checkNow}
        </Button>
      </OptionRow>
      <div className="hv-update__result" role="status">
        {result && <Result result={result} />}
      </div>
      {!isPhoneShellApp() && <p className="hvi-hint">{howTo}</p>}
    </>
  );
}
