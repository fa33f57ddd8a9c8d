import { useState } from 'react';
import { type DeckTemplate, TEMPLATE_GROUPS, type TemplateGroup, templateColors, templateOrClassic } from '../../deck';
import { SlideSvg } from '../../deck/ui';
import { pptTexts } from '../../i18n';
import { storedValue, useI18n, useTexts } from '../../platform';
import { chooseWithArrows, optionsOf, Tabs, Tool } from '../controls';
import { changeSettings } from '../session/openDeck';
import { usePrefs } from '../session/useDeck';
import { useInView } from '../useInView';
import { useThumbnail } from './thumbnails';

const GROUPS: readonly TemplateGroup[] = ['signature', 'basic', 'season', 'creative'];
const TABS = ['all', ...GROUPS] as const;
type Filter = 'all' | 'light' | 'dark' | 'original';

const rememberedTab = storedValue({
  key: 'hv.tplPicker.tab',
  read: (text) => TABS.find((tab) => tab === text),
  fallback: null,
  store: () => sessionStorage,
});

const templatesOf = (group: TemplateGroup, filter: Filter = 'all') =>
  TEMPLATE_GROUPS[group]
    .map(templateOrClassic)
    .filter(({ fixedTheme = 'original' }) => filter === 'all' || filter === fixedTheme);

const noImage = () => '';

function TemplateCard({ template, isTabStop }: { template: DeckTemplate; isTabStop: boolean }) {
  const { badges } = useTexts(pptTexts).picker;
  const { locale } = useI18n();
  const { templateId, theme, titleStyle, brand } = usePrefs();
  const { id, group, fixedTheme, style } = template;
  const [ref, inView] = useInView<HTMLButtonElement>();
  const [cover, points] = useThumbnail({ templateId: id, theme, titleStyle, locale, brand: brand.kit }, inView);
  const marks = [
    (group === 'signature' || group === 'season') && badges[group],
    fixedTheme && badges[fixedTheme],
    style.texture && badges.hanji,
  ].filter(Boolean);
  return (
    <button
      ref={ref}
      type="button"
      role="radio"
      className="hv-pw-template"
      aria-checked={id === templateId}
      tabIndex={isTabStop ? 0 : -1}
      title={template.description[locale]}
      data-template={id}
      onClick={() => changeSettings({ templateId: id })}
    >
      <span className="hv-pw-slide" style={{ background: `#${templateColors(id, theme).background}` }} aria-hidden>
        {cover && <SlideSvg scene={cover} resolveImageUrl={noImage} />}
        {points && <SlideSvg scene={points} resolveImageUrl={noImage} className="hv-pw-inset" />}
      </span>
      <b>{template.name[locale]}</b>
      <small className="hv-cap">{[template.topic[locale], ...marks.slice(0, 2)].join(' · ')}</small>
    </button>
  );
}

export function TemplatePicker() {
  const t = useTexts(pptTexts);
  const { picker } = t;
  const value = usePrefs().templateId;
  const [tab, setTab] = useState(() => rememberedTab.get() ?? templateOrClassic(value).group);
  const [filter, setFilter] = useState<Filter>('all');
  const groupsOf = (each: typeof tab) => (each === 'all' ? GROUPS : [each]);
  const shown = groupsOf(tab).map((group) => ({
    group,
    templates: templatesOf(group, tab === 'basic' ? filter : 'all'),
  }));
  const ids = shown.flatMap(({ templates }) => templates.map(({ id }) => id));
  const tabStop = ids.includes(value) ? value : ids[0];
  return (
    <section className="hv-pw-templates" aria-label={t.template}>
      <Tabs
        label={picker.groupsLabel}
        idPrefix="hv-pw-tpl-"
        value={tab}
        options={TABS.map((each) => [
          each,
          `${picker.groups[each]} ${groupsOf(each).flatMap((group) => TEMPLATE_GROUPS[group]).length}`,
        ])}
        onChange={(chosen) => {
          setTab(chosen);
          rememberedTab.set(chosen);
        }}
      />
      {tab === 'basic' && (
        <div className="hv-pw-wrap" role="group" aria-label={picker.filtersLabel}>
          {optionsOf(picker.filters).map(([each, label]) => (
            <Tool key={each} aria-pressed={each === filter} onClick={() => setFilter(each)}>
              {label} {templatesOf('basic', each).length}
            </Tool>
          ))}
        </div>
      )}
      <div id="hv-pw-tpl-panel" className="kv-scroll" role="tabpanel" aria-labelledby={`hv-pw-tpl-${tab}`}>
        <div className="hv-pw-cards" role="radiogroup" aria-label={t.template} onKeyDown={chooseWithArrows}>
          {shown.flatMap(({ group, templates }) => [
            tab === 'all' && <p key={group}>{picker.groups[group]}</p>,
            ...templates.map((template) => (
              <TemplateCard key={template.id} template={template} isTabStop={template.id === tabStop} />
            )),
          ])}
        </div>
      </div>
    </section>
  );
}
