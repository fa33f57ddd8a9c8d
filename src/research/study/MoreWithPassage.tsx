import { PenLine, ScanText } from 'lucide-react';
import { studyGuideTexts } from '../../i18n';
import { isModernUi, useTexts } from '../../platform';
import { Tile, TileGrid } from '../../platform/ui';
import type { PassageReference } from '../../scripture/references';
import { writeSermonOn } from '../../shell';

/** Where the work goes on once a passage has been read. */
export function MoreWithPassage({ passage, onAnalyze }: { passage: PassageReference; onAnalyze(): void }) {
  const { more, kinds } = useTexts(studyGuideTexts);
  if (!isModernUi()) return null;
  return (
    <div className="hv-more">
      <TileGrid label={more.title} kind="actions">
        <Tile
          size="sm"
          icon={ScanText}
          title={more.deep}
          hint={more.deepHint}
          badge={{ text: kinds.ai }}
          onClick={onAnalyze}
        />
        <Tile
          size="sm"
          icon={PenLine}
          title={more.sermon}
          hint={more.sermonHint}
          onClick={() => writeSermonOn(passage)}
        />
      </TileGrid>
    </div>
  );
}
