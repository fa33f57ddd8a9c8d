import { useState } from 'react';
import { useCatalogTranslation } from '../../platform';
import type { WindowShape } from '../../platform/panels';
import { StrongsEntryView } from '../popover/StrongsEntryView';
import { FloatingWindow } from './FloatingWindow';
import { type StrongsTab, StrongsTabs, useLinkedDictionaryNames } from './StrongsTabs';

const SHAPE: WindowShape = {
  storageKey: 'halvenmoor.strongsDictionary.window',
  minWidth: 360,
  minHeight: 320,
  width: 480,
  height: 560,
  place: () => ({
    x: Math.max(24, Math.round((innerWidth - 480) / 2)),
    y: Math.max(48, Math.round((innerHeight - 560) / 2)),
  }),
};

export default function StrongsDictionaryWindow({ strong, onClose }: { strong: string; onClose(): void }) {
  const { t, language, own } = useCatalogTranslation();
  const [tab, setTab] = useState<StrongsTab>('code');
  const linked = useLinkedDictionaryNames();
  return (
    <FloatingWindow
      own={own}
      shape={SHAPE}
      title={t('strongs_ui.modal_title')}
      subtitle={[strong, linked.names].filter(Boolean).join(' · ')}
      onClose={onClose}
    >
      <StrongsTabs tab={tab} onTab={setTab} onDictionaryImported={linked.reload} strong={strong}>
        <StrongsEntryView strong={strong} preferKorean={language === 'ko'} className="floating-window__scroll" />
      </StrongsTabs>
    </FloatingWindow>
  );
}
