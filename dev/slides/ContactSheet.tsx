import { type DragEvent, useMemo, useState } from 'react';
import { countHardWarnings, importPotxTheme, SLIDE_TEMPLATES, summarizeWarnings, TEMPLATE_IDS } from '../../src/deck';
import { SlideSvg } from '../../src/deck/ui';
import { errorMessage } from '../../src/platform';
import { BRAND_COLORS, type Look, pictureUrl, scenesOf } from './look';
import { sampleSermon } from './sermon';

const CHOICES: Record<Exclude<keyof Look, 'imported'>, readonly string[]> = {
  template: TEMPLATE_IDS,
  slide: ['all', ...sampleSermon('ko').map(({ id }) => id)],
  variant: ['light', 'dark'],
  locale: ['ko', 'en'],
  fontScale: ['small', 'normal', 'large'],
  logo: ['none', 'top-left', 'top-right'],
  picture: ['none', 'background', 'right'],
  brand: ['none', ...Object.keys(BRAND_COLORS)],
};

export function ContactSheet({ first }: { first: Look }) {
  const [look, setLook] = useState(first);
  const [report, setReport] = useState('Drop a .potx or .pptx here to try its colours.');
  const scenes = useMemo(() => scenesOf(look), [look]);

  async function importDropped(event: DragEvent) {
    event.preventDefault();
    const file = event.dataTransfer.files[0];
    if (!file) return;
    try {
      const imported = await importPotxTheme(new Uint8Array(await file.arrayBuffer()), file.name);
      const { kit, applied, ignored, suggestedTheme } = imported;
      setLook((now) => ({ ...now, imported, variant: suggestedTheme ?? now.variant }));
      setReport(
        `${file.name}: primary ${kit.primary}, accent ${kit.accent}; applied ${applied.join(' ')}; ignored ${ignored.join(' ') || 'nothing'}`,
      );
    } catch (error) {
      setReport(`${file.name} was refused: ${errorMessage(error)}`);
    }
  }

  return (
    <main onDragOver={(event) => event.preventDefault()} onDrop={importDropped}>
      <header>
        <a href="?decks">whole decks</a>
        {Object.entries(CHOICES).map(([name, values]) => (
          <label key={name}>
            {name}
            <select
              name={name}
              value={look[name as keyof typeof CHOICES]}
              onChange={({ target }) =>
                setLook({ ...look, [name]: target.value, ...(name === 'brand' && { imported: undefined }) })
              }
            >
              {values.map((value) => (
                <option key={value}>{value}</option>
              ))}
            </select>
          </label>
        ))}
        <p role="status">{report}</p>
      </header>
      {look.slide === 'all' && <h1>{SLIDE_TEMPLATES[look.template]?.description[look.locale]}</h1>}
      {/* Drawn anew for another file, whose pictures have the same ids. */}
      <div className="slides" key={look.imported?.kit.source.importedAt}>
        {scenes.map(({ name, scene }) => (
          <figure key={name}>
            <SlideSvg scene={scene} resolveImageUrl={(id) => pictureUrl(look, id)} />
            <figcaption>
              {name} · {scene.drawnBy}{' '}
              <span className={countHardWarnings(scene.warnings) ? 'hard' : undefined}>
                {summarizeWarnings(scene.warnings, 'en')}
              </span>
            </figcaption>
          </figure>
        ))}
      </div>
    </main>
  );
}
