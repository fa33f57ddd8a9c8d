import { Cloud, HardDrive } from 'lucide-react';
import { onePassTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Tile, TileGrid } from '../../platform/ui';
import type { SetupPlace } from './setupActions';

interface Props {
  hasGoogleClient: boolean;
  busy: boolean;
  onChoose(place: SetupPlace): void;
}

export function PlaceStep({ hasGoogleClient, busy, onChoose }: Props) {
  const t = useTexts(onePassTexts);
  const { drive, nas, note } = t.place;
  return (
    <div className="hv-onepass__part">
      <TileGrid label={t.step.place} kind="wide">
        <Tile
          icon={Cloud}
          title={drive.title}
          hint={hasGoogleClient ? drive.desc : drive.noClient}
          recommended={hasGoogleClient}
          disabled={busy}
          onClick={() => onChoose('drive')}
        />
        <Tile icon={HardDrive} title={nas.title} hint={nas.desc} disabled={busy} onClick={() => onChoose('nas')} />
      </TileGrid>
      <p className="hvi-hint">{note}</p>
    </div>
  );
}
