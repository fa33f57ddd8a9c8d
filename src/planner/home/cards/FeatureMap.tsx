import { dashboardTexts } from '../../../i18n';
import { useI18n, useTexts } from '../../../platform';
import { Tile, TileGrid } from '../../../platform/ui';
import { navigate, SCREEN_REGISTRY, SCREEN_SECTIONS, SECTION_DESCRIPTIONS } from '../../../shell';

export function FeatureMap() {
  const { featureMap } = useTexts(dashboardTexts);
  const { locale } = useI18n();
  return (
    <section className="hv-feature-map">
      <div>
        <h2 className="hv-head__title">{featureMap.title}</h2>
        <p className="hv-cap">{featureMap.guide}</p>
      </div>
      {SCREEN_SECTIONS.filter(({ id }) => id !== 'home').map(({ id: section, label }) => (
        <div key={section}>
          <div className="hv-head">
            <h3 className="hv-stat__label">{label[locale]}</h3>
            <span className="hv-head__guide">{SECTION_DESCRIPTIONS[section][locale]}</span>
          </div>
          <TileGrid label={label[locale]}>
            {SCREEN_REGISTRY.listed().map(
              ({ id, icon, label, description, section: own }) =>
                own === section && (
                  <Tile
                    key={id}
                    size="sm"
                    icon={icon}
                    title={label[locale]}
                    hint={description[locale]}
                    dataHelp={`menu.${id}`}
                    onClick={() => navigate(id)}
                  />
                ),
            )}
          </TileGrid>
        </div>
      ))}
    </section>
  );
}
