import { Camera } from 'lucide-react';
import { lazy, Suspense, useEffect, useState } from 'react';
import { strongsTabTexts } from '../../i18n';
import { inBackground, localizePhrase, useTexts } from '../../platform';
import { Badge, FailureNote, SectionHead } from '../../platform/ui';
import { useDictation } from '../../speech';
import ResearchHubPanel from '../hub/ResearchHubPanel';
import { type ResearchMode, researchModeOf } from '../researchModes';
import { prepareReferenceSearch } from '../search';
import { BibleEngineGate } from './BibleEngineGate';

const CameraPanel = lazy(async () => ({
  default: (await import('../../original/camera/ui')).OriginalScriptCameraPanel,
}));

/** The research hub, with dictation and, for original words, the camera. */
export default function BibleResearchTab() {
  const t = useTexts(strongsTabTexts);
  const [mode, setMode] = useState<ResearchMode>('encyclopedia');
  const [query, setQuery] = useState('');
  const [photoSearches, setPhotoSearches] = useState(0);
  const dictation = useDictation(setQuery);
  useEffect(() => inBackground('research', prepareReferenceSearch), []);
  return (
    <BibleEngineGate blockUntilReady={false}>
      <ResearchHubPanel
        offlineOnly
        {...{ mode, query }}
        onModeChange={setMode}
        onQueryChange={setQuery}
        externalSearchToken={photoSearches}
        isListening={dictation.listening}
        listeningTarget={researchModeOf(mode).speechTarget}
        onToggleSpeech={dictation.toggle}
      >
        {dictation.error && <FailureNote message={dictation.error} />}
        {mode === 'original_dict' && (
          <section className="hv-camera-section">
            <SectionHead
              icon={Camera}
              level={3}
              title={localizePhrase('원어 촬영 · 이미지 분석')}
              actions={<Badge tone="info" text={t.aiUseBesideSearch} />}
            />
            <Suspense>
              <CameraPanel
                onOpenStrong={(strong) => {
                  setQuery(strong);
                  setPhotoSearches((count) => count + 1);
                }}
              />
            </Suspense>
          </section>
        )}
      </ResearchHubPanel>
    </BibleEngineGate>
  );
}
