/*
 * Lists the frequently asked questions with a topic filter, a word search and picture guides.
 * Questions that mention an AI provider are taken out first, so counts, topics and results all
 * work on the same reduced list. Topic and search then narrow it together, while pictures appear
 * only for a chosen topic without a search. The tab owns the open card and the open picture;
 * cards, figures and viewer receive values and report back through callbacks.
 */
import {
  Archive,
  BookOpen,
  BookOpenText,
  ChevronDown,
  ChevronRight,
  CircleQuestionMark,
  ClipboardCheck,
  FolderOpen,
  Layers,
  Lightbulb,
  type LucideIcon,
  NotebookPen,
  Search,
  ShieldCheck,
  Sparkles,
  Wrench,
  X,
} from 'lucide-react';
import { useState } from 'react';
import { searchForm } from '../../platform';
import { Button, IconButton } from '../../platform/ui';
import type { FaqItem, FaqShot, FaqTopicId, MenuId } from './content/shapes';
import { FaqShotFigure, FaqShotViewer } from './FaqShots';
import { mentionsAiProvider } from './helpFilter';
import { useHelpContent } from './useHelpContent';

/**
 * Complete by type, so a new topic needs an icon. The manual targets below are partial, and a
 * topic may lack one.
 */
const FAQ_CATEGORY_ICONS: Readonly<Record<FaqTopicId, LucideIcon>> = {
  start: Archive,
  write: NotebookPen,
  manage: Layers,
  analysis: ClipboardCheck,
  study: BookOpen,
  ai: Sparkles,
  materials: FolderOpen,
  data: ShieldCheck,
  trouble: Wrench,
};

/** The menu guide that says more about a topic. */
const FAQ_MANUAL_TARGETS: Readonly<Partial<Record<FaqTopicId, MenuId>>> = {
  start: 'basics',
  write: 'sermon',
  manage: 'library',
  analysis: 'sermon-analysis',
  study: 'bible',
  ai: 'settings',
  materials: 'library',
  data: 'settings',
};

type Item = FaqItem<string>;
/**
 * One string for both the provider check and the search, so a word in any of these fields counts.
 * The spaces keep the last word of one field from running into the first of the next.
 */
const textOf = ({ q, when, a, tip = '', steps, path }: Item) => [q, when, a, tip, ...steps, ...path].join(' ');

interface CardProps {
  item: Item;
  accent: string;
  /**
   * Decided by the tab, not by the card, which is how opening one card closes another.
   */
  isOpen: boolean;
  onToggle(): void;
  onManual(menu: MenuId): void;
}

function FaqItemCard({ item, accent, isOpen, onToggle, onManual }: CardProps) {
  const { FAQ_HERO: t } = useHelpContent();
  // Undefined for "trouble", which has no target; the button to the manual is then left out.
  const manual = FAQ_MANUAL_TARGETS[item.category];
  return (
    <li className={`hv-help__faq hv-help--${accent}`}>
      <h3>
        <button type="button" aria-expanded={isOpen} onClick={onToggle}>
          <span className="hv-help__num" aria-hidden>
            Q
          </span>
          <span className="hv-help__question">
            <b>{item.q}</b>
            <small>
              {t.whenLabel} · {item.when}
            </small>
          </span>
          <ChevronDown size={18} aria-hidden />
        </button>
      </h3>
      {isOpen && (
        <div className="hv-help__answer">
          <p>{item.a}</p>
          <h4>{t.stepsLabel}</h4>
          <ol>
            {item.steps.map((step) => (
              <li key={step}>{step}</li>
            ))}
          </ol>
          <h4>{t.pathLabel}</h4>
          <p className="hv-help__path">
            {item.path.map((place, index) => (
              <span key={place}>
                {index > 0 && <ChevronRight className="hvi-flip" size={14} aria-hidden />}
                <span className="hvi-badge">{place}</span>
              </span>
            ))}
          </p>
          {item.tip && (
            <p className="hvi-note">
              <Lightbulb size={16} aria-hidden />
              <span>
                <b>{t.tipLabel}</b> {item.tip}
              </span>
            </p>
          )}
          {manual && (
            <Button variant="ghost" size="sm" onClick={() => onManual(manual)}>
              <BookOpenText size={16} aria-hidden />
              {t.manualButton}
            </Button>
          )}
        </div>
      )}
    </li>
  );
}

/**
 * The picture in the viewer. The whole shot is kept, so changing sides replaces only the index.
 */
interface OpenShot {
  shot: FaqShot<string>;
  index: number;
}

export function HelpFaqTab({ onManual }: { onManual(menu: MenuId): void }) {
  const content = useHelpContent();
  const t = content.FAQ_HERO;
  const [topic, setTopic] = useState<FaqTopicId | 'all'>('all');
  const [search, setSearch] = useState('');
  // A single id, so at most one answer is open. Pressing the open card sets it back to null.
  const [openId, setOpenId] = useState<string | null>(null);
  const [picture, setPicture] = useState<OpenShot | null>(null);

  // One mention in any field removes the whole question, also from the total in the header.
  const items = content.FAQ_ITEMS.filter((item) => !mentionsAiProvider(textOf(item)));
  // Counts ignore the search, so the numbers on the topic buttons stay put while the user types.
  const countOf = (id: FaqTopicId | 'all') =>
    id === 'all' ? items.length : items.filter(({ category }) => category === id).length;
  // A topic whose questions were all filtered out gets no button.
  const topics = content.FAQ_CATEGORIES.filter(({ id }) => countOf(id) > 0);
  // Splitting an empty or padded text yields empty strings; filter(Boolean) drops them, so a blank
  // search has no words at all.
  const words = searchForm(search).split(/\s+/).filter(Boolean);
  // Each word must occur somewhere in the item, in any order and also inside a longer word. Both
  // sides go through searchForm so that they are compared in the same form. With no words, every()
  // is true and nothing is filtered out.
  const isAbout = (item: (typeof items)[number]) => words.every((word) => searchForm(textOf(item)).includes(word));
  const shown = items.filter((item) => (topic === 'all' || item.category === topic) && isAbout(item));
  // Empty for "all", during a search and for a topic without pictures, which hides the whole
  // picture section.
  const shots: readonly FaqShot<string>[] = topic === 'all' || words.length ? [] : (content.FAQ_SHOTS[topic] ?? []);
  // Keeps the hint about pictures under "all" from appearing when the content has none.
  const hasShots = Object.keys(content.FAQ_SHOTS).length > 0;

  // Closes the open answer, which may not belong to the new topic. The search text stays and goes
  // on filtering within that topic.
  function choose(id: FaqTopicId | 'all'): void {
    setTopic(id);
    setOpenId(null);
  }
  // The const assertion keeps 'all' a literal type, so the check for it below leaves only real
  // topic ids for the icon lookup. Its empty description makes the button show just the count.
  const choices = [{ id: 'all' as const, label: t.allLabel, desc: '', accent: 'emerald' }, ...topics];
  // The viewer is mounted only while a picture is set. Closing it sets null, and the next opening
  // therefore starts with a new dialog at the smallest size.
  return (
    <>
      <header className="hv-help__intro">
        <p className="hv-help__kicker">
          {t.badge} · {items.length}
          {t.countSuffix}
        </p>
        <h2>{t.title}</h2>
        <p>{t.desc}</p>
        <div className="hvi-search" role="search">
          <Search size={18} aria-hidden />
          <input
            type="text"
            value={search}
            placeholder={t.searchPlaceholder}
            aria-label={t.searchPlaceholder}
            onChange={(event) => setSearch(event.target.value)}
          />
          {search && <IconButton icon={X} name={t.clear} onClick={() => setSearch('')} />}
        </div>
      </header>
      <div className="hv-help__topics">
        {choices.map(({ id, label, desc, accent }) => {
          const Icon = id === 'all' ? CircleQuestionMark : FAQ_CATEGORY_ICONS[id];
          return (
            <button
              key={id}
              type="button"
              className={`hv-help--${accent}`}
              aria-pressed={topic === id}
              onClick={() => choose(id)}
            >
              <Icon size={18} aria-hidden />
              <b>{label}</b>
              <small>{desc ? `${desc} · ${countOf(id)}` : countOf(id)}</small>
            </button>
          );
        })}
      </div>
      {shots.length > 0 && (
        <section>
          <h3>{t.shotsLabel}</h3>
          {shots.map((shot) => (
            <FaqShotFigure key={shot.title} shot={shot} onOpen={(index) => setPicture({ shot, index })} />
          ))}
          <h3>{t.questionsLabel}</h3>
        </section>
      )}
      {hasShots && topic === 'all' && !words.length && <p className="hvi-hint">{t.shotsAllHint}</p>}
      {shown.length > 0 ? (
        <ul className="hv-help__faqs">
          {shown.map((item) => (
            <FaqItemCard
              key={item.id}
              item={item}
              accent={topics.find(({ id }) => id === item.category)?.accent ?? 'sky'}
              isOpen={openId === item.id}
              onToggle={() => setOpenId(openId === item.id ? null : item.id)}
              onManual={onManual}
            />
          ))}
        </ul>
      ) : (
        <p className="hvi-empty hvi-empty--compact">{t.empty}</p>
      )}
      {picture && (
        <FaqShotViewer
          {...picture}
          onIndex={(index) => setPicture({ ...picture, index })}
          onClose={() => setPicture(null)}
        />
      )}
    </>
  );
}
