import { useEffect, useEffectEvent, useState } from 'react';
import { AI_SETUP_PULL_STREAM_URL, api } from '../../api';
import type { aiWizardTexts } from '../../i18n';
import { errorMessage, fieldsOf, parseJsonLoose } from '../../platform';
import type { AnswerFields } from '../aiJson';
import { proseOf } from '../answerValues';

export type WizardLabels = ReturnType<typeof aiWizardTexts>;

interface Setup {
  step: 'scan' | 'recommend' | 'download' | 'done';
  busy: boolean;
  hardware?: AnswerFields;
  recommendation?: AnswerFields;
  ollamaReady?: boolean;
  installMessage?: string;
  progress?: AnswerFields;
  error?: string;
}

/** The backend does the work; this only drives it, from the scan on. */
export function useAiSetup(labels: WizardLabels, onFinished: () => void) {
  const [setup, setSetup] = useState<Setup>({ step: 'scan', busy: true });
  const change = (changes: Partial<Setup>) => setSetup((current) => ({ ...current, ...changes }));

  /** `work` ends `busy` itself: an installation goes on into the download. */
  async function run(fallback: string, work: () => Promise<void>) {
    change({ busy: true, error: '' });
    await work().catch((error) => change({ busy: false, error: errorMessage(error) || fallback }));
  }

  const scan = useEffectEvent(() =>
    run('Setup status failed', async () => {
      const { hardware, recommendation, ollama } = fieldsOf((await api.getAiSetupStatus()).data);
      const { installed, running } = fieldsOf(ollama);
      change({
        step: 'recommend',
        busy: false,
        hardware: hardware ? fieldsOf(hardware) : undefined,
        recommendation: recommendation ? fieldsOf(recommendation) : undefined,
        ollamaReady: Boolean(installed && running),
      });
    }),
  );
  useEffect(() => void scan(), []);

  /** Closing the wizard leaves the stream open, since the backend would end the download with it. */
  function download() {
    change({ step: 'download', busy: true, error: '', progress: { status: labels.downloading, percent: 0 } });
    const stream = new EventSource(AI_SETUP_PULL_STREAM_URL);
    function end(changes: Partial<Setup>) {
      stream.close();
      change({ ...changes, busy: false });
    }
    stream.onerror = () => end({ error: labels.pullFailed });
    stream.onmessage = ({ data }) => {
      const message = fieldsOf(parseJsonLoose(data));
      if (message.type === 'progress') change({ progress: message });
      else if (message.type === 'done') end(message.ok === true ? { step: 'done' } : { error: labels.pullFailed });
      else if (message.type === 'error') end({ error: proseOf(message.error) || labels.pullFailed });
    };
  }

  const install = () =>
    run(labels.installFailed, async () => {
      const { ok, message } = fieldsOf((await api.installOllama()).data);
      change({ installMessage: proseOf(message) });
      if (ok !== true) throw new Error(proseOf(message));
      change({ ollamaReady: true });
      download();
    });

  const finish = () =>
    run('Complete failed', async () => {
      await api.completeAiSetup();
      change({ busy: false });
      onFinished();
    });

  return { ...setup, install, download, finish, next: () => change({ step: 'done' }) };
}
