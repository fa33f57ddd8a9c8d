import './originalScreen.css';
import { type FormEvent, type RefObject, useEffect, useRef, useState } from 'react';
import { originalTexts } from '../../i18n';
import { useI18n, useTexts } from '../../platform';
import { Badge, Button } from '../../platform/ui';
import { loadReadingFaces } from '../../scripture/faces';
import { formatReferenceParts } from '../../scripture/references';
import { useScreenGuideAction, useScreenGuideContext } from '../../shell';
import { ScreenHead } from '../../shell/ui';
import { OriginalScriptCameraPanel } from '../camera/ui';
import { KvTaggedOriginalBridge } from '../KvTaggedOriginalBridge';
import { renderStrongsTaggedText } from '../popover/StrongsTags';
import { StrongsWordPopover, type StrongsWordPopoverHandle } from '../popover/StrongsWordPopover';
import { originalLanguageOfReference, readVerseReference } from '../tagged/originalPassage';
import { useLookup } from '../useLookup';
import { OfflineOriginalLanguageProvider } from '../windows/OfflineOriginalLanguageProvider';
import { type PaneView, ResourceSection } from './ResourceSection';
import { readAnalysisVerses, useInstalledResources } from './resourceLookup';

interface PassageSectionProps {
  reference: string;
  onReference(reference: string): void;
  onOpenStrong(strong: string, anchorRect: DOMRect): void;
  field: RefObject<HTMLInputElement | null>;
}

function PassageSection({ reference, onReference, onOpenStrong, field }: PassageSectionProps) {
  const { passage: texts, lookUp } = useTexts(originalTexts).screen;
  const { locale } = useI18n();
  const [typed, setTyped] = useState('');
  const [isWrong, setIsWrong] = useState(false);
  const passage = readVerseReference(reference);
  const lang = originalLanguageOfReference(reference);
  const analysis = useLookup(passage && reference, async () => passage && readAnalysisVerses(passage)).value;
  function show(event: FormEvent) {
    event.preventDefault();
    const namesVerse = readVerseReference(typed) !== null;
    setIsWrong(!namesVerse);
    onReference(namesVerse ? typed.trim() : '');
  }
  return (
    <section className="hv-card original-screen__passage">
      <header className="hv-head">
        <h2 className="hv-head__title">{texts.title}</h2>
        <p className="hv-head__guide">{texts.guide}</p>
      </header>
      <form className="original-screen__form" onSubmit={show}>
        <input
          ref={field}
          className="hvi-input"
          aria-label={texts.placeholder}
          aria-invalid={isWrong}
          placeholder={texts.placeholder}
          value={typed}
          onChange={(event) => {
            setTyped(event.target.value);
            setIsWrong(false);
          }}
        />
        <Button type="submit">{lookUp}</Button>
      </form>
      {isWrong && (
        <p className="hvi-error" role="alert">
          {texts.needsVerse}
        </p>
      )}
      {!passage && !isWrong && <p className="original-screen__help">{texts.help}</p>}
      {passage && lang && (
        <>
          <h3 className="original-screen__reference">
            {formatReferenceParts(passage, locale)} <small>· {texts[lang]}</small>
          </h3>
          <div key={reference} className="original-screen__text">
            <KvTaggedOriginalBridge reference={reference} lang={lang} fontSize={18} />
          </div>
        </>
      )}
      {analysis && (
        <>
          <h3 className="original-screen__reference">{analysis.title}</h3>
          <div className="original-screen__text">
            {analysis.verses.map(({ verse, text }) => (
              <p key={verse} className="tagged-verse">
                <span className="tagged-verse__num">{String(verse).padStart(2, '0')}</span>{' '}
                {renderStrongsTaggedText(text, onOpenStrong, `wonjeon-${verse}`, {
                  boldOriginalAndTransliteration: true,
                })}
              </p>
            ))}
          </div>
        </>
      )}
    </section>
  );
}

/** The screen "원어 & 주석": a passage in the original, the installed dictionaries and commentaries, and reading a photo. */
export default function OriginalLanguagePanel() {
  const { photo } = useTexts(originalTexts).screen;
  const [reference, setReference] = useState('');
  const [view, setView] = useState<PaneView>('single');
  const installed = useInstalledResources();
  const popover = useRef<StrongsWordPopoverHandle>(null);
  const openStrong = (strong: string, anchorRect: DOMRect) =>
    popover.current?.openForWords([{ word: '', strong }], anchorRect);
  const passage = useRef<HTMLInputElement>(null);
  const resource = useRef<HTMLInputElement>(null);
  const camera = useRef<HTMLElement>(null);

  const count = (kind: string) => installed?.filter((one) => one.kind === kind).length;
  useScreenGuideContext('original', {
    view,
    hasReference: reference !== '',
    dictCount: count('dictionary'),
    commCount: count('commentary'),
  });
  useScreenGuideAction('original', (id) => {
    const target = { passage, resource, camera }[id]?.current;
    target?.closest('.hv-card')?.scrollIntoView({ behavior: 'smooth', block: 'start' });
    target?.focus({ preventScroll: true });
  });
  useEffect(() => void loadReadingFaces('0123456789'), []);

  return (
    <OfflineOriginalLanguageProvider>
      <ScreenHead screenId="original" hideTasks />
      <div className="original-screen">
        <PassageSection reference={reference} onReference={setReference} onOpenStrong={openStrong} field={passage} />
        <ResourceSection installed={installed} view={view} onView={setView} field={resource} />
        <section ref={camera} className="hv-card">
          <header className="hv-head">
            <h2 className="hv-head__title">{photo.title}</h2>
            <Badge text={photo.usesAi} tone="info" />
          </header>
          <OriginalScriptCameraPanel onOpenStrong={openStrong} />
        </section>
      </div>
      <StrongsWordPopover ref={popover} />
    </OfflineOriginalLanguageProvider>
  );
}
