import './BibleVersionRegistry.css';
import { CircleAlert, CircleCheck, RefreshCw } from 'lucide-react';
import { useState } from 'react';
import { bibleTexts, moduleManagerTexts } from '../../i18n';
import { getAppLocale, isModernUi, useTexts } from '../../platform';
import { Button, InfoButton } from '../../platform/ui';
import { isKjvRestrictedRegion } from '../../scripture';
import { KjvUkAvailabilityNotice } from '../../scripture/ui';
import { requestGuideNavigation, useCompactShell } from '../../shell';
import { useConsentGate } from './BibleRegistrationConsentDialog';
import { BuiltInBibles } from './BuiltInBibles';
import { FreeBibles } from './FreeBibles';
import { OwnModules } from './OwnModules';
import { useManager } from './useManager';

interface BibleVersionRegistryProps {
  /** After each change that went well. */
  onUpdated?(): void;
  onNavigateToImport?(): void;
}

/** Every module on this device: install, export, rename, throw away and bring back. */
export function BibleVersionRegistry({
  onUpdated,
  onNavigateToImport = () => requestGuideNavigation('bible-import'),
}: BibleVersionRegistryProps) {
  const panel = useTexts(bibleTexts).importPanel;
  const t = useTexts(moduleManagerTexts);
  const { withConsent, dialog } = useConsentGate();
  const manager = { ...useManager(onUpdated), withConsent };
  const [selection, setSelection] = useState<readonly string[]>([]);
  const { message, sermonBibles } = manager;
  // Its first task is the same button; phones begin with the guide folded.
  const hasGuide = !useCompactShell() && isModernUi();
  const sermonLine = (['ko', 'en'] as const).flatMap((slot) => {
    const bible = sermonBibles[slot];
    const isWithheld = bible?.source === 'bundled' && bible.code === 'kjv' && isKjvRestrictedRegion();
    // It may have another name since it was chosen.
    const now = manager.snapshot.catalog.find(({ id, source }) => id === bible?.id && source === bible.source);
    return bible ? `${t.slots[slot]}: ${(now ?? bible).title}${isWithheld ? t.notInUk : ''}` : [];
  });
  const isKjvNamed = getAppLocale() === 'en';

  return (
    <div className="hv-modules">
      {dialog}
      <div className="hv-modules__head">
        <p className="hv-modules__sermon">
          {sermonLine.length > 0 && <b>{panel.sermonWriting.set} </b>}
          {sermonLine.join(' · ') || (isKjvNamed && isKjvRestrictedRegion() ? '' : panel.sermonWriting.none)}
        </p>
        <span className="hv-line hv-end">
          <InfoButton name={t.about}>
            <p>{panel.description}</p>
            <p>{panel.registerHint}</p>
          </InfoButton>
          <Button
            variant="ghost"
            size="sm"
            icon
            aria-label={panel.refresh}
            data-tooltip={panel.refresh}
            disabled={manager.isLoading}
            onClick={() => {
              setSelection([]);
              void manager.reload();
            }}
          >
            <RefreshCw size={16} aria-hidden />
          </Button>
          {!hasGuide && (
            <Button variant="secondary" size="sm" onClick={() => withConsent(onNavigateToImport)}>
              {panel.registerViaImport}
            </Button>
          )}
        </span>
      </div>
      <KjvUkAvailabilityNotice />
      <div className="hv-modules__cards">
        <BuiltInBibles manager={manager} />
        <FreeBibles manager={manager} />
        <OwnModules manager={manager} selection={selection} onSelect={setSelection} />
      </div>
      {message && (
        <p
          className={`hv-modules__message hvi-note hvi-note--${message.type === 'error' ? 'bad' : 'ok'}`}
          role={message.type === 'error' ? 'alert' : 'status'}
        >
          {message.type === 'error' ? <CircleAlert size={16} aria-hidden /> : <CircleCheck size={16} aria-hidden />}
          {message.text}
        </p>
      )}
    </div>
  );
}
