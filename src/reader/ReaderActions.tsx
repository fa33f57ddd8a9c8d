import { Columns2, Copy, Download, ListMusic, PencilLine, RectangleVertical, Volume2 } from 'lucide-react';
import { type ReactNode, useEffect } from 'react';
import { bibleTexts, readAloudTexts, verseEditTexts } from '../i18n';
import { copyTextToClipboard, errorMessage, fillTextPlaceholders, notify, useTexts } from '../platform';
import { Button, MenuButton, MenuItem } from '../platform/ui';
import type { VersionPassage } from '../scripture';
import { readShownPassage, waitForSpeechVoices } from '../speech';
import { useEditSwitch } from './edits/views/VerseEditing';
import { formatVersionPassageForInsert } from './passage/versionPassageText';

interface ReaderActionsProps {
  reference: string;
  passages: readonly VersionPassage[];
  isCompared: boolean;
  onToggleLayout(): void;
  /** `MenuItem`s that take the passage out of the app. */
  exportItems: ReactNode;
  /** All under ⋯, together with what the head of each translation offers where there is room. */
  inMenu: boolean;
}

/** What can be done with the passage that is shown. */
export function ReaderActions({
  reference,
  passages,
  isCompared,
  onToggleLayout,
  exportItems,
  inMenu,
}: ReaderActionsProps) {
  const t = useTexts(bibleTexts);
  const aloud = useTexts(readAloudTexts);
  const edits = useTexts(verseEditTexts);
  const editing = useEditSwitch(passages);
  // Asked for early, the voices are there when they are needed.
  useEffect(() => void waitForSpeechVoices(), []);

  const versions = passages.map(({ version }) => version);
  const areSeveral = versions.length > 1;
  const icons = {
    edit: <PencilLine size={16} aria-hidden />,
    layout: isCompared ? <RectangleVertical size={16} aria-hidden /> : <Columns2 size={16} aria-hidden />,
    inTurn: <ListMusic size={16} aria-hidden />,
  };
  const layoutName = isCompared ? t.reader.viewSingle : t.reader.viewCompare;
  const readInTurn = () => readShownPassage(reference, versions);
  const copy = ({ version, verses }: VersionPassage) =>
    copyTextToClipboard(formatVersionPassageForInsert(version, reference, verses)).then(
      () => notify({ type: 'success', message: t.export.copied }),
      (error) => notify({ type: 'error', message: errorMessage(error) }),
    );

  if (inMenu) {
    return (
      <MenuButton className="hv-passage-bar__more" name={t.reader.more}>
        {editing && (
          <MenuItem icon={icons.edit} onSelect={editing.toggle}>
            {editing.isOn ? edits.end : edits.toggle}
          </MenuItem>
        )}
        {areSeveral && (
          <MenuItem icon={icons.layout} onSelect={onToggleLayout}>
            {layoutName}
          </MenuItem>
        )}
        {(editing || areSeveral) && <hr />}
        {versions.map((version) => (
          <MenuItem
            key={version}
            icon={<Volume2 size={16} aria-hidden />}
            onSelect={() => readShownPassage(reference, [version])}
          >
            {fillTextPlaceholders(aloud.playTranslation, { version })}
          </MenuItem>
        ))}
        {areSeveral && (
          <MenuItem icon={icons.inTurn} onSelect={readInTurn}>
            {aloud.playInTurn}
          </MenuItem>
        )}
        <hr />
        {passages.map((passage) => (
          <MenuItem key={passage.version} icon={<Copy size={16} aria-hidden />} onSelect={() => copy(passage)}>
            {fillTextPlaceholders(t.reader.copyNamed, { version: passage.version })}
          </MenuItem>
        ))}
        <hr />
        {exportItems}
      </MenuButton>
    );
  }
  return (
    <div className="hv-line">
      {editing && (
        <Button
          variant="ghost"
          size="sm"
          aria-pressed={editing.isOn}
          data-tooltip={edits.toggleHint}
          onClick={editing.toggle}
        >
          {icons.edit}
          {edits.toggle}
        </Button>
      )}
      {areSeveral && (
        <>
          <Button variant="ghost" size="sm" onClick={onToggleLayout}>
            {icons.layout}
            {layoutName}
          </Button>
          <Button
            variant="ghost"
            size="sm"
            icon
            aria-label={aloud.playInTurn}
            title={aloud.playInTurnHint}
            onClick={readInTurn}
          >
            {icons.inTurn}
          </Button>
        </>
      )}
      <MenuButton size="sm" name={t.export.menu} icon={<Download size={16} aria-hidden />}>
        {exportItems}
      </MenuButton>
    </div>
  );
}
