import { useEffect, useState } from 'react';
import { dataSettingsTexts, onePassTexts } from '../../i18n';
import { createDriveSignIn, findGoogleDriveSignIn, type GoogleDriveSignInChoice } from '../../places/gdrive';
import { errorMessage, useTexts } from '../../platform';
import { Button } from '../../platform/ui';

interface Props {
  /** Something else of the wizard runs. */
  disabled: boolean;
  /** Runs the sign-in as one of the wizard's actions: true when it connects. The next step may show before it has ended. */
  onConnect(signIn: () => Promise<boolean>): void;
}

/** Signs in to Google, or says how to name a Google client first. */
export function DriveConnect({ disabled, onConnect }: Props) {
  const t = useTexts(onePassTexts).check;
  const { drive } = useTexts(dataSettingsTexts);
  const [choice, setChoice] = useState<GoogleDriveSignInChoice | 'unknown' | null>(null);
  const [running, setRunning] = useState<AbortController | null>(null);
  const [problem, setProblem] = useState('');
  useEffect(() => {
    findGoogleDriveSignIn().then(setChoice, () => setChoice('unknown'));
  }, []);

  if (!choice) return null;
  if (choice === 'unknown')
    return (
      <p role="alert" className="hvi-error">
        {drive.unknown}
      </p>
    );
  const { strategy, clientId } = choice;
  if (strategy === 'unsupported')
    return (
      <div className="hv-onepass__part">
        <p>{drive.noClient}</p>
        <ol className="hv-connect__steps">
          {drive.steps.map((step) => (
            <li key={step}>{step}</li>
          ))}
        </ol>
        <code>{drive.command}</code>
        <p className="hvi-hint">{drive.more}</p>
      </div>
    );

  async function signIn(kind: Exclude<typeof strategy, 'unsupported'>): Promise<boolean> {
    const operation = new AbortController();
    setRunning(operation);
    setProblem('');
    try {
      await createDriveSignIn(kind, clientId).connect(operation.signal);
      return true;
    } catch (error) {
      if (!operation.signal.aborted) setProblem(errorMessage(error));
      return false;
    } finally {
      setRunning(null);
    }
  }
  return (
    <div className="hv-onepass__part">
      <p>{t.driveNeed}</p>
      <div className="hv-connect__actions">
        <Button disabled={disabled || running !== null} onClick={() => onConnect(() => signIn(strategy))}>
          {t.connectDrive}
        </Button>
        {running && (
          <Button variant="ghost" onClick={() => running.abort()}>
            {t.cancel}
          </Button>
        )}
      </div>
      {problem && (
        <p role="alert" className="hvi-error">
          {problem}
        </p>
      )}
    </div>
  );
}
