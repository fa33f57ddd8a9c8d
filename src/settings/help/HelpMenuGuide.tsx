/*
 * Shows the manual: a menu list and, for the chosen menu, tables of its functions. Texts that name
 * an AI provider are handled in two ways: a row is dropped, but a title, introduction or table
 * caption is replaced by a neutral text, because the layout needs something in its place. The
 * chosen menu belongs to the parent, which gets each press through onChange.
 */
import { helpUiTexts } from '../../i18n';
import { isBooksFeatureEnabled, useI18n, useTexts } from '../../platform';
import type { MenuId } from './content/shapes';
import { mentionsAiProvider } from './helpFilter';
import { useHelpContent } from './useHelpContent';

/** What stands in place of a text that names a provider. */
const INSTEAD = {
  title: { ko: 'AI 서비스 안내', en: 'AI service guide' },
  intro: {
    ko: 'AI 기능을 쓰려면 AI 서버와 로그인이 필요합니다.',
    en: 'AI features need an AI server and sign-in.',
  },
  group: { ko: 'AI 서비스', en: 'AI service' },
};

export function HelpMenuGuide({ menuId }: { menuId: MenuId }) {
  const { locale } = useI18n();
  const t = useTexts(helpUiTexts).manualGuide;
  const { MENU_MANUALS, MANUAL_MENUS } = useHelpContent();
  const { title, intro, groups } = MENU_MANUALS[menuId];
  // The kind picks the replacement, the locale its language; a text without a mention passes
  // unchanged.
  const shown = (text: string, kind: keyof typeof INSTEAD) => (mentionsAiProvider(text) ? INSTEAD[kind][locale] : text);
  // A mention in any of the four fields removes the row. A group left without rows goes as well,
  // so no table has a heading and nothing under it.
  const rows = groups
    .map(({ group, items }) => ({
      group,
      items: items.filter(({ name, where, desc, tip }) => !mentionsAiProvider(name, where, desc, tip)),
    }))
    .filter(({ items }) => items.length > 0);
  // Same colour as the menu's button in the list, with emerald if the list has no such entry.
  const accent = MANUAL_MENUS.find(({ id }) => id === menuId)?.accent ?? 'emerald';
  return (
    <article className={`hv-help__guide hv-help--${accent}`}>
      <header>
        <h2>{shown(title, 'title')}</h2>
        <p>{shown(intro, 'intro')}</p>
      </header>
      {rows.map(({ group, items }) => (
        <table key={group}>
          <caption>{shown(group, 'group')}</caption>
          <thead>
            <tr>
              <th scope="col">{t.colName}</th>
              <th scope="col">{t.colLocation}</th>
              <th scope="col">{t.colDescription}</th>
            </tr>
          </thead>
          <tbody>
            {items.map(({ name, where, desc, tip }) => (
              <tr key={name}>
                <th scope="row">{name}</th>
                <td>{where}</td>
                <td>
                  {desc}
                  {tip && <small className="hv-help__tip">Tip: {tip}</small>}
                </td>
              </tr>
            ))}
          </tbody>
        </table>
      ))}
    </article>
  );
}

interface ManualPageProps {
  menu: MenuId;
  onChange(menu: MenuId): void;
}

/** All menus of the app, and the guide to one of them. */
export function HelpManualPage({ menu, onChange }: ManualPageProps) {
  const { locale } = useI18n();
  const { MANUAL_MENUS } = useHelpContent();
  // The books entry is listed only while that feature is enabled. The guide is keyed by menu, so
  // another choice mounts a new guide instead of updating the old one.
  return (
    <>
      <nav className="hv-help__menus" aria-label={locale === 'ko' ? '도움말 목차' : 'Help topics'}>
        {MANUAL_MENUS.filter(({ id }) => id !== 'books' || isBooksFeatureEnabled()).map(({ id, label, accent }) => (
          <button
            key={id}
            type="button"
            className={`hv-help--${accent}`}
            aria-current={id === menu ? 'page' : undefined}
            onClick={() => onChange(id)}
          >
            {label}
          </button>
        ))}
      </nav>
      <HelpMenuGuide key={menu} menuId={menu} />
    </>
  );
}
