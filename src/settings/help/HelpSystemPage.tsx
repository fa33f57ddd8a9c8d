/*
 * Builds the overview page of the help: cards that lead into the manual, then detailed blocks on
 * data, backup, trash, search and stores. All content comes from useHelpContent, and the page
 * hands the guides down to the blocks, which add interface labels from helpUiTexts. Dots, Panel
 * and Block are the shared frames that give the blocks one look. Control leaves the page only
 * through onManual, called with a card's menu.
 */
import { ArrowDown, ArrowRight, ArrowUpRight } from 'lucide-react';
import { Fragment, type ReactNode } from 'react';
import { helpUiTexts } from '../../i18n';
import { fillTextPlaceholders, useTexts } from '../../platform';
import type { MenuId } from './content/shapes';
import { CORE_FEATURE_ICONS, INFO_CARD_ICONS } from './icons';
import { Landscape } from './Landscape';
import { StoreList } from './StoreList';
import { type HelpContent, useHelpContent } from './useHelpContent';

/**
 * The text of an entry is its key, so a list must not hold the same text twice.
 */
const Dots = ({ items }: { items: readonly string[] }) => (
  <ul className="hv-help__dots">
    {items.map((item) => (
      <li key={item}>{item}</li>
    ))}
  </ul>
);

const Panel = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="hv-help__panel">
    <h4>{title}</h4>
    {children}
  </section>
);

interface BlockProps {
  /**
   * Small line above the heading; left out when missing, as in the search block.
   */
  label?: string;
  title: string;
  intro: string;
  children: ReactNode;
}

/**
 * Uses h3 for its title and Panel uses h4, so panels belong inside a block to keep the heading
 * levels in order.
 */
const Block = ({ label, title, intro, children }: BlockProps) => (
  <section className="hv-help__block">
    {label && <p className="hv-help__kicker">{label}</p>}
    <h3>{title}</h3>
    <p>{intro}</p>
    {children}
  </section>
);

/**
 * One panel per platform. The type is taken from the content itself, so a changed shape shows up
 * here when compiling.
 */
function PlatformSpecCards({ platforms }: { platforms: HelpContent['HELP_PLATFORM_SPECS'] }) {
  return (
    <div className="hv-help__cards">
      {platforms.map(({ id, label, subtitle, items }) => (
        <Panel key={id} title={label}>
          <p>{subtitle}</p>
          <Dots items={items} />
        </Panel>
      ))}
    </div>
  );
}

function BackupBlock({ guide }: { guide: HelpContent['AUTO_BACKUP_GUIDE'] }) {
  const { backupGuide: t } = useTexts(helpUiTexts);
  const { triggers, includes, storage, restore, safety } = guide;
  // Two rows of cards: the first grows with the number of triggers, the second has three fixed
  // panels for contents, storage and restoring.
  return (
    <Block label="Auto Backup" title={guide.title} intro={guide.intro}>
      <div className="hv-help__cards">
        {triggers.map(({ label, desc }) => (
          <Panel key={label} title={label}>
            <p>{desc}</p>
          </Panel>
        ))}
      </div>
      <div className="hv-help__cards">
        <Panel title={t.zipItemsTitle}>
          <Dots items={includes} />
        </Panel>
        <Panel title={t.storageTitle}>
          <p>{storage.place}</p>
          <p>
            {t.filenameLabel}
            <code>{storage.pattern}</code>
          </p>
          <p>{storage.retention}</p>
        </Panel>
        <Panel title={t.restoreTitle}>
          <p>{restore}</p>
          <p>{safety}</p>
        </Panel>
      </div>
    </Block>
  );
}

function TrashBlock({ guide }: { guide: HelpContent['TRASH_GUIDE'] }) {
  const { trashGuide: t } = useTexts(helpUiTexts);
  const { softDelete, autoPurge, emptyTrash, settingsOption, notIncluded } = guide;
  // A number in one language's content is one in both; zero days mean that nothing is ever purged.
  const isPurged = autoPurge.days > 0;
  // With 30 days the threshold line is filled with 30, and the settings panel says whether purging
  // is on by default. With 0 both lines are left out, since they would describe something that
  // does not happen; the other texts stay. The places in emptyTrash.locations become panels of
  // their own in the same row.
  return (
    <Block label="Trash Management" title={guide.title} intro={guide.intro}>
      <div className="hv-help__cards">
        <Panel title={softDelete.title}>
          <Dots items={softDelete.items} />
        </Panel>
        <Panel title={autoPurge.title}>
          <p>{autoPurge.desc}</p>
          <p>{autoPurge.schedule}</p>
          {isPurged && <p>{fillTextPlaceholders(t.threshold, { days: autoPurge.days })}</p>}
        </Panel>
        <Panel title={emptyTrash.title}>
          <p>{emptyTrash.desc}</p>
          <Dots items={emptyTrash.targets} />
          <p>{emptyTrash.vacuumNote}</p>
        </Panel>
        <Panel title={settingsOption.title}>
          <p>{settingsOption.desc}</p>
          <p>{settingsOption.note}</p>
          {isPurged && <p>{settingsOption.defaultEnabled ? t.defaultEnabled : t.defaultDisabled}</p>}
        </Panel>
        {emptyTrash.locations.map(({ place, detail }) => (
          <Panel key={place} title={place}>
            <p>{detail}</p>
          </Panel>
        ))}
        <Panel title={t.notAffected}>
          <Dots items={notIncluded} />
        </Panel>
      </div>
    </Block>
  );
}

/**
 * Takes two separate parts of the content: the flow becomes a chain of steps, and the comparison a
 * list that sets word search beside similarity search for each label.
 */
function SearchBlock({ flow, compare }: { flow: HelpContent['RAG_FLOW']; compare: HelpContent['RAG_COMPARE'] }) {
  const { ragGuide: t } = useTexts(helpUiTexts);
  // An arrow goes before each step but the first, so four steps have three arrows. Arrows are list
  // items too, because an ol may hold nothing else, and are hidden from screen readers. Each holds
  // a right and a down icon, marked hv-wide and hv-narrow for the stylesheet. The Fragment carries
  // the key, as one step can yield two items.
  return (
    <Block title={flow.title} intro={flow.intro}>
      <ol className="hv-help__chain">
        {flow.steps.map(({ num, title, desc }, index) => (
          <Fragment key={num}>
            {index > 0 && (
              <li aria-hidden className="hv-help__arrow">
                <ArrowRight className="hvi-flip hv-wide" size={16} />
                <ArrowDown className="hv-narrow" size={16} />
              </li>
            )}
            <li>
              <span className="hv-help__num">{num}</span>
              <h4>{title}</h4>
              <p>{desc}</p>
            </li>
          </Fragment>
        ))}
      </ol>
      <ul className="hv-help__compare">
        {compare.map(({ label, fts, vector, when }) => (
          <li key={label}>
            <b>{label}</b>
            <span>
              {t.wordsLabel} {fts} · {t.similarLabel} {vector}
            </span>
            <span>{when}</span>
          </li>
        ))}
      </ul>
      <p className="hvi-note">{flow.settingsNote}</p>
    </Block>
  );
}

/** What the app does, then how it keeps the user's work. */
export function HelpSystemPage({ onManual }: { onManual(menu: MenuId): void }) {
  const content = useHelpContent();
  // The two groups with their own kicker and title are split off; labels keeps the remaining
  // entries.
  const { news, traits, ...labels } = content.OVERVIEW_LABELS;
  return (
    <>
      <header className="hv-help__hero">
        <Landscape />
        <p className="hv-help__kicker">HELP &amp; MANUAL</p>
        <h2>{content.SYSTEM_HERO.title}</h2>
        <p>{labels.intro}</p>
      </header>
      <section>
        <p className="hv-help__kicker">{news.kicker}</p>
        <h3>{news.title}</h3>
        <div className="hv-help__cards">
          {content.HELP_NEW_FEATURES.map(({ icon, title, desc, menu }) => {
            // The content names its icon by a key, and the component is looked up here. The
            // capital letter matters: JSX would take a lower-case name for an HTML tag.
            const Icon = INFO_CARD_ICONS[icon];
            return (
              <button key={title} type="button" className="hv-help__card" onClick={() => onManual(menu)}>
                <span className="hv-line">
                  <Icon size={20} aria-hidden />
                  <span className="hvi-badge hvi-badge--info">NEW</span>
                </span>
                <b>{title}</b>
                <span>{desc}</span>
                <span className="hvi-sr">{labels.openGuide}</span>
              </button>
            );
          })}
        </div>
      </section>
      <section>
        <p className="hv-help__kicker">{traits.kicker}</p>
        <h3>{traits.title}</h3>
        <ul className="hv-help__traits">
          {content.HELP_TRAITS.map(({ icon, title, desc }) => {
            // The same icon map as for the new features, but these entries lead nowhere and are
            // therefore list items, not buttons.
            const Icon = INFO_CARD_ICONS[icon];
            return (
              <li key={title}>
                <Icon size={20} aria-hidden />
                <div>
                  <h4>{title}</h4>
                  <p>{desc}</p>
                </div>
              </li>
            );
          })}
        </ul>
      </section>
      <section>
        <h3>{content.SYSTEM_HERO.badge}</h3>
        <div className="hv-help__cards">
          {content.SYSTEM_CORE_FEATURES.map(({ icon, title, desc, menu }) => {
            // Core features have an icon map of their own, so their keys are not interchangeable
            // with those of the cards above.
            const Icon = CORE_FEATURE_ICONS[icon];
            // Keyed by menu, so two core features must not lead to the same one. The hidden text
            // at the end tells screen readers that the card opens a guide, which the arrow shows
            // only to the eye.
            return (
              <button
                key={menu}
                type="button"
                className="hv-help__card"
                data-tooltip={labels.openGuideHint}
                onClick={() => onManual(menu)}
              >
                <span className="hv-line">
                  <Icon size={20} aria-hidden />
                  <ArrowUpRight className="hv-end hvi-flip" size={16} aria-hidden />
                </span>
                <b>{title}</b>
                <span>{desc}</span>
                <span className="hvi-sr">{labels.openGuide}</span>
              </button>
            );
          })}
        </div>
      </section>
      <p className="hv-help__hero hv-help__banner">
        <Landscape />
        <b>{labels.banner}</b>
        <small>WORD · STUDY · INSIGHT · LIFE</small>
      </p>
      <section>
        <h2>{labels.details}</h2>
        <Block label="Local Data" title={content.HELP_USER_DATA_GUIDE.title} intro={content.HELP_USER_DATA_GUIDE.intro}>
          <PlatformSpecCards platforms={content.HELP_PLATFORM_SPECS} />
          <p>{content.HELP_USER_DATA_GUIDE.note}</p>
        </Block>
        <BackupBlock guide={content.AUTO_BACKUP_GUIDE} />
        <TrashBlock guide={content.TRASH_GUIDE} />
        <SearchBlock flow={content.RAG_FLOW} compare={content.RAG_COMPARE} />
        <Stores />
        <div className="hv-help__cards">
          {[content.BOOK_ANALYSIS, content.SERMON_PIPELINE].map(({ title, bullets }) => (
            <Panel key={title} title={title}>
              <Dots items={bullets} />
            </Panel>
          ))}
        </div>
      </section>
    </>
  );
}

/**
 * Used above its definition, which works because function declarations are hoisted; a const arrow
 * function like Block is set only once its line has run.
 */
function Stores() {
  const { architectureGuide: t } = useTexts(helpUiTexts);
  // The heading takes its number from the length of DB_TRIPLE, so it follows the content: three
  // entries put 3 in the title. The entries themselves are not listed from here; StoreList is
  // rendered without props.
  const { DB_TRIPLE, STORES_NOTE, DATA_FOLDERS } = useHelpContent();
  return (
    <section className="hv-help__block">
      <h3>{fillTextPlaceholders(t.tripleDbTitle, { count: DB_TRIPLE.length })}</h3>
      <p>{STORES_NOTE}</p>
      <ul className="hv-help__dots">
        {DATA_FOLDERS.map(({ system, path }) => (
          <li key={system}>
            {system}: <code>{path}</code>
          </li>
        ))}
      </ul>
      <StoreList />
    </section>
  );
}
