import { FileInput, Library, ListChecks, PenLine, Play, Sparkles } from 'lucide-react';
import { sermonTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { StepList, Tile, TileGrid } from '../../platform/ui';
import { ScreenHead } from '../../shell/ui';
import { goToSection, showSermon } from '../list/sections';
import { useChoices } from '../open/choices';

const WAYS = [
  { section: 'manual', icon: PenLine, dataHelp: 'sermon.write' },
  { section: 'ai', icon: Sparkles, dataHelp: 'sermon.ai' },
  { section: 'import', icon: FileInput, dataHelp: 'sermon.import' },
] as const;

const PLACES = [
  { section: 'database', icon: Library },
  { section: 'analysis', icon: ListChecks, dataHelp: 'sermon.analysis' },
] as const;

export function StartPage() {
  const t = useTexts(sermonTexts).start;
  const lastClosed = useChoices((choices) => choices.lastClosed);
  return (
    <>
      <ScreenHead screenId="sermon" />
      <div className="hv-start">
        <h2 className="hv-greeting__title">{t.title}</h2>
        {lastClosed && (
          <Tile
            icon={Play}
            title={t.goOn}
            hint={lastClosed.name}
            onClick={() => showSermon({ id: lastClosed.id, workspace: 'management' })}
          />
        )}
        <TileGrid label={t.ways}>
          {WAYS.map(({ section, ...tile }) => (
            <Tile
              key={section}
              size="lg"
              layout="stacked"
              {...tile}
              {...t.tiles[section]}
              onClick={() => goToSection(section)}
            />
          ))}
        </TileGrid>
        <TileGrid label={t.places} kind="wide">
          {PLACES.map(({ section, ...tile }) => (
            <Tile key={section} {...tile} {...t.tiles[section]} onClick={() => goToSection(section)} />
          ))}
        </TileGrid>
        <header className="hv-head">
          <h3 className="hv-head__title">{t.order}</h3>
          <p className="hv-head__guide">{t.orderGuide}</p>
        </header>
        <StepList
          title=""
          ariaLabel={t.order}
          variant="boxes"
          steps={Object.entries(t.steps).map(([id, step]) => ({ id, ...step, state: 'todo' }))}
        />
      </div>
    </>
  );
}
