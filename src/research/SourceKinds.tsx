import { HardDrive, Sparkles } from 'lucide-react';
import { useState } from 'react';
import { studyGuideTexts } from '../i18n';
import { getUiTheme, isModernUi, storedValue, useTexts } from '../platform';

/** Where an answer comes from: the resources on this device, or the AI of a server. */
export type SourceKind = 'local' | 'ai';

const ICONS = { local: HardDrive, ai: Sparkles };

export function SourceKindBadge({ kind, title }: { kind: SourceKind; title?: string }) {
  const t = useTexts(studyGuideTexts);
  const Icon = ICONS[kind];
  return (
    <span className="hv-source" title={title ?? t.tooltips[kind]}>
      <Icon size={11} aria-hidden />
      {t.kinds[kind]}
    </span>
  );
}

const noteState = storedValue<'open' | 'closed' | null>({
  key: 'halvenmoor.ui.bibleSourceNote',
  read: (text) => (text === 'closed' ? 'closed' : 'open'),
  fallback: null,
});

/** Tells what works without the internet; stays as the user left it. */
export function SourceKindsNote() {
  const { note } = useTexts(studyGuideTexts);
  const [isOpen, setIsOpen] = useState(
    () => (noteState.get() ?? (getUiTheme() === 'quiet' ? 'closed' : 'open')) === 'open',
  );
  if (!isModernUi()) return null;
  return (
    <details
      className="hv-source-note"
      open={isOpen}
      onToggle={({ currentTarget: { open } }) => {
        if (open === isOpen) return;
        setIsOpen(open);
        noteState.set(open ? 'open' : 'closed');
      }}
    >
      <summary>{note.title}</summary>
      <dl>
        {(['local', 'ai'] as const).map((kind) => (
          <div key={kind}>
            <dt>
              <SourceKindBadge kind={kind} />
            </dt>
            <dd>{note[kind]}</dd>
          </div>
        ))}
      </dl>
      <p>{note.check}</p>
    </details>
  );
}
