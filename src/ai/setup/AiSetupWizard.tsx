import { Cpu, Download, Gauge, HardDrive, type LucideIcon, MemoryStick, Monitor, Zap } from 'lucide-react';
import { aiWizardTexts } from '../../i18n';
import { fieldsOf, useTexts } from '../../platform';
import { Button, Dialog, ProgressTrack } from '../../platform/ui';
import type { AnswerFields } from '../aiJson';
import { proseOf, textFields, textsOf } from '../answerValues';
import { useAiSetup, type WizardLabels } from './useAiSetup';

type Shown = { of: AnswerFields; t: WizardLabels };

const HardwareStatTile = ({ icon: Icon, label, value }: { icon: LucideIcon; label: string; value: string }) => (
  <div className="hv-card">
    <dt className="hv-line hv-cap">
      <Icon size={14} aria-hidden />
      {label}
    </dt>
    <dd>{value}</dd>
  </div>
);

function Hardware({ of: hardware, t }: Shown) {
  const { cpuModel, cpuCount, totalRamGb, gpuVendor, gpuName, vramGb, osVersion, platform } = textFields(hardware, [
    'cpuModel',
    'cpuCount',
    'totalRamGb',
    'gpuVendor',
    'gpuName',
    'vramGb',
    'osVersion',
    'platform',
  ]);
  const { isCpuOnly, computeBackends } = hardware;
  return (
    <section>
      <h3 className="hv-head__title">{t.scanTitle}</h3>
      <p>{t.scanDesc}</p>
      <dl className="mt-2 grid grid-cols-2 gap-2">
        <HardwareStatTile icon={Cpu} label={t.cpu} value={`${cpuModel} (${cpuCount} cores)`} />
        <HardwareStatTile icon={MemoryStick} label={t.ram} value={`${totalRamGb} GB`} />
        <HardwareStatTile
          icon={Gauge}
          label={t.gpu}
          value={isCpuOnly ? t.cpuOnly : `${gpuVendor.toUpperCase()} — ${gpuName}`}
        />
        <HardwareStatTile icon={HardDrive} label={t.vram} value={isCpuOnly ? '—' : `${vramGb} GB`} />
        <HardwareStatTile icon={Monitor} label={t.os} value={osVersion || platform} />
        <HardwareStatTile icon={Zap} label={t.backends} value={textsOf(computeBackends).join(', ').toUpperCase()} />
      </dl>
    </section>
  );
}

function Recommendation({ of: { chatModel, embeddingModel, totalDownloadGb }, t }: Shown) {
  const named = (model: unknown) => `${proseOf(fieldsOf(model).label)} (${proseOf(fieldsOf(model).ollamaTag)})`;
  return (
    <section>
      <h3 className="hv-head__title">{t.recommendTitle}</h3>
      <p>{`${t.chatModel}: ${named(chatModel)}`}</p>
      <p>{`${t.embedModel}: ${named(embeddingModel)}`}</p>
      <p>{`${t.downloadSize}: ~${proseOf(totalDownloadGb)} GB`}</p>
    </section>
  );
}

const Downloading = ({ of: { model, status, percent, speedMbps, etaSeconds }, t }: Shown) => (
  <section className="grid gap-2">
    <h3 className="hv-head__title">{t.downloadModels}</h3>
    <p>{textsOf([model, status]).join(': ')}</p>
    {typeof percent === 'number' && <ProgressTrack label={t.downloadModels} percent={percent} />}
    {speedMbps != null && <p>{`${t.speed}: ${speedMbps} MB/s`}</p>}
    {etaSeconds != null && <p>{`${t.eta}: ${etaSeconds}s`}</p>}
  </section>
);

interface WizardProps {
  onClose(): void;
  onComplete(): void;
  labels?: WizardLabels;
}

function OpenWizard({ onClose, onComplete, labels }: WizardProps) {
  const ownLabels = useTexts(aiWizardTexts);
  const t = labels ?? ownLabels;
  const { step, busy, hardware, recommendation, progress, ...setup } = useAiSetup(t, () => {
    onComplete();
    onClose();
  });
  const actions = {
    scan: null,
    recommend: (
      <>
        <Button variant="ghost" onClick={onClose}>
          {t.skip}
        </Button>
        <Button disabled={busy} onClick={setup.ollamaReady ? setup.download : setup.install}>
          {setup.ollamaReady && <Download size={16} aria-hidden />}
          {setup.ollamaReady ? t.downloadModels : busy ? t.installing : t.installOllama}
        </Button>
      </>
    ),
    download: !busy && progress?.done === true && <Button onClick={setup.next}>{t.next}</Button>,
    done: (
      <Button disabled={busy} onClick={setup.finish}>
        {t.complete}
      </Button>
    ),
  };
  return (
    <Dialog unasked title={t.title} onClose={onClose} actions={actions[step]} wide>
      <div className="grid gap-4">
        {step === 'scan' && busy && <p role="status">{t.scanDesc}</p>}
        {step === 'recommend' && hardware && <Hardware of={hardware} t={t} />}
        {step === 'recommend' && recommendation && <Recommendation of={recommendation} t={t} />}
        {step === 'download' && progress && <Downloading of={progress} t={t} />}
        {step === 'done' && <p role="status">{t.complete}</p>}
        {setup.installMessage && <p>{setup.installMessage}</p>}
        {setup.error && (
          <p className="hvi-note hvi-note--bad" role="alert">
            {setup.error}
          </p>
        )}
      </div>
    </Dialog>
  );
}

/** Prepares a model on the backend's computer, where `isLocalAiEnabled`. Every opening starts with the scan. */
export const AiSetupWizard = ({ isOpen, ...wizard }: WizardProps & { isOpen: boolean }) =>
  isOpen ? <OpenWizard {...wizard} /> : null;
