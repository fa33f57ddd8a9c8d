import './SettingsDialog.css';
import { Monitor, RefreshCw } from 'lucide-react';
import {
  type ComponentType,
  type ReactNode,
  useEffect,
  useEffectEvent,
  useId,
  useState,
  useSyncExternalStore,
} from 'react';
import { useStore } from 'zustand';
import { api } from '../../api';
import { dataSettingsTexts, settingsTexts } from '../../i18n';
import {
  announce,
  errorMessage,
  inBackground,
  isMobileApp,
  isStandaloneMode,
  onAppEvent,
  saveAppSettings,
  setTextModel,
  showAlertDialog,
  subscribeAppShell,
  useDocumentDarkTheme,
  useI18n,
  useTexts,
} from '../../platform';
import { Button, FailureNote, ModalFrame } from '../../platform/ui';
import { useLoaded } from '../../shell/ui';
import { DisplaySettings } from './DisplaySettings';
import { SettingsInfoHeader, SettingsInfoNav, SettingsPhoneHub } from './infoPage';
import { isIntervalTooShort } from './settingsFields';
import { createSettingsSaver, type SettingsSaver } from './settingsSaver';

const CATEGORIES = [
  { id: 'display', icon: Monitor },
  { id: 'update', icon: RefreshCw },
] as const;
type Category = (typeof CATEGORIES)[number]['id'];
export type SettingsCategory = Category | 'data';

/** Much code that the other categories don't need. */
const loadData = () => import('../data/DataSettings');
const loadUpdate = () => import('./UpdateSettings');

interface SettingsDialogProps {
  initialCategory?: SettingsCategory;
  /** A page of the phone in place of a window over the screens. */
  embedded?: boolean;
  onClose(): void;
  /** A backup or restore runs, and nothing may close. */
  onBusyChange?(busy: boolean): void;
}

function Loaded<Props extends object>({
  load,
  ...props
}: Props & { load: () => Promise<{ default: ComponentType<Props> }> }) {
  const [Content] = useLoaded<Props>(load);
  return Content && <Content {...(props as unknown as Props)} />;
}

function ApplyArea({ saver, isPhone, onClose }: { saver: SettingsSaver; isPhone: boolean; onClose(): void }) {
  const t = useTexts(settingsTexts);
  const { status, phase } = useStore(saver.store);
  const [busy, setBusy] = useState(false);

  async function apply() {
    const { logicEngine, aiProvider, autoBackupIntervalMinutes } = saver.store.getState().values;
    if (isIntervalTooShort(autoBackupIntervalMinutes)) return showAlertDialog(t.minIntervalAlert);
    await saver.save();
    if (isStandaloneMode()) {
      setTextModel(logicEngine);
      const provider = aiProvider === 'openai' ? 'openai' : 'gemini';
      saveAppSettings({ logicEngine, aiProvider: provider, hasGeminiApiKey: false, geminiKeyValidated: false });
    } else {
      inBackground('settings', () => api.clearEngineCache());
    }
    onClose();
  }

  async function press() {
    setBusy(true);
    try {
      await apply();
    } catch (error) {
      void showAlertDialog([t.saveFailed, errorMessage(error)].filter(Boolean).join('\n'));
    } finally {
      setBusy(false);
    }
  }

  return (
    <div className="hvi-dialog__foot">
      <div>
        <span className={status === 'error' ? 'hv-settings__unsaved' : 'hv-saved'} role="status">
          {t.status[status]}
        </span>
        <small>{t.encryptedNote}</small>
      </div>
      <Button size="lg" title={t.saveApplyTooltip} disabled={busy || phase !== 'ready'} onClick={press}>
        {isPhone ? t.saveApplyPhone : t.saveApply}
      </Button>
    </div>
  );
}

/** Loads the settings when it opens, and keeps every change by itself. */
export function SettingsDialog({ initialCategory, embedded = false, onClose, onBusyChange }: SettingsDialogProps) {
  const t = useTexts(settingsTexts);
  const backup = useTexts(dataSettingsTexts);
  const { setLocale } = useI18n();
  const titleId = useId();
  const isPhone = useSyncExternalStore(subscribeAppShell, isMobileApp);
  const [saver] = useState(() => createSettingsSaver((locale) => setLocale(locale, false)));
  const phase = useStore(saver.store, (state) => state.phase);
  const [category, setCategory] = useState<SettingsCategory>(initialCategory ?? 'display');
  const [showsHub, setShowsHub] = useState(isPhone && !embedded && !initialCategory);
  const [busy, setBusy] = useState(false);

  useEffect(() => void saver.load(), [saver]);
  useEffect(() => saver.watchWaysOut(), [saver]);
  useEffect(() => () => announce('halvenmoor:settings-closed'), []);
  const theme = useDocumentDarkTheme() ? 'dark' : 'light';
  useEffect(() => {
    if (saver.store.getState().values.theme !== theme) saver.change({ theme });
  }, [saver, theme]);

  const tellBusy = (now: boolean) => {
    setBusy(now);
    onBusyChange?.(now);
  };
  const close = () => {
    if (!busy) onClose();
  };
  const canGoToHub = isPhone && !embedded && !initialCategory && !showsHub;
  const onPhoneBack = useEffectEvent((event: Event) => {
    if (!busy && !canGoToHub) return;
    event.preventDefault();
    if (!busy) setShowsHub(true);
  });
  useEffect(() => {
    const name = embedded ? 'halvenmoor:mobile-back' : 'halvenmoor:settings-back';
    return onAppEvent(name, (_, event) => onPhoneBack(event));
  }, [embedded]);

  const labelOf = (id: Category) => t.categories[id][isPhone ? 'phoneLabel' : 'label'];
  const entries = CATEGORIES.map(({ id, icon }) => ({
    id,
    icon,
    label: labelOf(id),
    hint: id === 'display' ? t.displayHint : undefined,
  }));
  const isData = category === 'data';
  const title = isData ? backup.title : !isPhone ? t.title : showsHub ? t.hubTitle : labelOf(category);

  function content(): ReactNode {
    if (isData) return <Loaded load={loadData} onBusyChange={tellBusy} />;
    if (showsHub)
      return (
        <SettingsPhoneHub
          label={t.hubLead}
          categories={entries}
          onChange={(id) => {
            setCategory(id);
            setShowsHub(false);
          }}
        />
      );
    if (phase === 'failed') return <FailureNote message={t.loadFailed} onRetry={saver.load} />;
    if (phase === 'loading') return null;
    return category === 'display' ? <DisplaySettings saver={saver} /> : <Loaded load={loadUpdate} />;
  }

  const parts = (
    <>
      <SettingsInfoHeader
        titleId={titleId}
        title={title}
        subtitle={isData || isPhone ? undefined : t.subtitle}
        isPage={embedded}
        closeLabel={t.close}
        backLabel={t.backToHub}
        onClose={close}
        onBack={canGoToHub ? () => setShowsHub(true) : undefined}
      />
      {!isPhone && !isData && (
        <SettingsInfoNav label={t.title} categories={entries} active={category} onChange={(id) => setCategory(id)} />
      )}
      <div className="hvi-dialog__body">{content()}</div>
      {!isData && !showsHub && <ApplyArea saver={saver} isPhone={isPhone} onClose={close} />}
    </>
  );

  const className = 'hv-form hv-settings';
  if (embedded)
    return (
      <section className={`${className} hv-settings--page`} aria-labelledby={titleId} data-baptism-preserve="true">
        {parts}
      </section>
    );
  return (
    <ModalFrame
      onClose={close}
      className={`hvi-dialog ${className}${isData ? ' hv-settings--data' : ''}`}
      aria-labelledby={titleId}
      data-baptism-preserve="true"
    >
      {parts}
    </ModalFrame>
  );
}
