import { HardDrive, Sparkles } from 'lucide-react';
import { useState } from 'react';
import { bibleTexts, studyGuideTexts } from '../../i18n';
import { getUiTheme, isModernUi, storedValue, useTexts } from '../../platform';
import { InfoButton } from '../../platform/ui';

/** Where an answer comes from: the resources on this device, or the AI of a server. */
export type AnswerSourceKind = 'local' | 'ai';

const ICONS = { local: HardDrive, ai: Sparkles };

export function SourceKindBadge({
  kind,
  title,
  iconOnly,
}: {
  kind: AnswerSourceKind;
  title?: string;
  iconOnly?: boolean;
}) {
  const t = useTexts(studyGuideTexts);
  const Icon = ICONS[kind];
  return (
    <span className="hv-source" title={title ?? t.tooltips[kind]}>
      <Icon size={12} aria-hidden />
      <span className={iconOnly ? 'hvi-sr' : undefined}>{t.kinds[kind]}</span>
    </span>
  );
}

function SourceKindsList() {
  const { note } = useTexts(studyGuideTexts);
  return (
    <>
      <dl className="hv-source-kinds">
        {(['local', 'ai'] as const).map((kind) => (
          <div key={kind}>
            <dt>
              <SourceKindBadge kind={kind} />
            </dt>
            <dd>{note[kind]}</dd>
          </div>
        ))}
      </dl>
      <p className="hvi-hint">{note.check}</p>
    </>
  );
}

/** What the tabs are for, and what their marks mean. */
export function AboutViews() {
  const { title, guide } = useTexts(bibleTexts).viewChooser;
  const { note } = useTexts(studyGuideTexts);
  return (
    <InfoButton className="hv-wide" name={title}>
      <h2>{title}</h2>
      <p>{guide}</p>
      <hr />
      <h2>{note.title}</h2>
      <SourceKindsList />
    </InfoButton>
  );
}

const noteState = storedValue<'open' | 'closed' | null>({
  key: 'halvenmoor.ui.bibleSourceNote',
  read: (text) => (text === 'closed' ? 'closed' : 'open'),
  fallback: null,
});

/** Tells what works without the internet; stays as the user left it. Wider windows have it behind ⓘ. */
export function SourceKindsNote() {
  const { note } = useTexts(studyGuideTexts);
  const [isOpen, setIsOpen] = useState(
    () => (noteState.get() ?? (getUiTheme() === 'quiet' ? 'closed' : 'open')) === 'open',
  );
  if (!isModernUi()) return null;
  return (
    <details
      className="hv-source-note hv-narrow"
      open={isOpen}
      onToggle={({ currentTarget: { open } }) => {
        if (open === isOpen) return;
        setIsOpen(open);
        noteState.set(open ? 'open' : 'closed');
      }}
    >
      <summary>{note.title}</summary>
      <SourceKindsList />
    </details>
  );
}
