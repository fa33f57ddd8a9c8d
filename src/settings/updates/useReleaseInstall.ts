import { useState } from 'react';
import { errorMessage } from '../../platform';
import { downloadReleaseApk, installReleaseApk } from './androidRelease';

interface InstallState {
  step: 'idle' | 'downloading' | 'ready' | 'installing';
  /** In per cent. */
  progress: number;
  path: string;
  error: string;
}

const IDLE: InstallState = { step: 'idle', progress: 0, path: '', error: '' };

/** A phone's way from a release to the system's installer, for all screens that offer one. */
export function useReleaseInstall() {
  const [state, setState] = useState(IDLE);
  const merge = (change: Partial<InstallState>) => setState((now) => ({ ...now, ...change }));

  async function install(version: string, path = state.path): Promise<void> {
    merge({ step: 'installing', error: '' });
    const error = await installReleaseApk(path, version).then(() => '', errorMessage);
    // The user may still say no to the system's installer, and come back to it.
    merge({ step: 'ready', error });
  }

  async function download(address: string): Promise<string> {
    setState({ ...IDLE, step: 'downloading' });
    try {
      const { path } = await downloadReleaseApk(address, (progress) => merge({ progress }));
      merge({ step: 'ready', progress: 100, path });
      return path;
    } catch (error) {
      setState({ ...IDLE, error: errorMessage(error) });
      return '';
    }
  }

  return {
    ...state,
    isBusy: state.step === 'downloading' || state.step === 'installing',
    download,
    install,
    reset: () => setState(IDLE),
  };
}
