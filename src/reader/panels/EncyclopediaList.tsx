import { referencePanelTexts, resourceListTexts } from '../../i18n';
import { DownloadButton } from '../../modules/ui';
import { fillTextPlaceholders, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import type { ReferenceResources } from '../resources/useReferenceResources';

interface EncyclopediaListProps {
  resources: ReferenceResources;
  /** Makes room for what was found. */
  isFolded: boolean;
  onOpen(code: string): void;
}

/** The encyclopedias and books to ask, also those that are not on this device. */
export function EncyclopediaList({ resources, isFolded, onOpen }: EncyclopediaListProps) {
  const t = useTexts(referencePanelTexts);
  const { selectAll, clearAll } = useTexts(resourceListTexts);
  const all = resources.lists.encyclopedia;
  const chosen = resources.chosen.encyclopedia;
  const installed = all.filter(({ state }) => state !== 'missing').map(({ code }) => code);
  const choose = (codes: readonly string[]) => resources.choose('encyclopedia', codes);
  const hasAll = installed.length > 0 && chosen.length === installed.length;
  if (!all.length) return null;
  return (
    <details className="hv-reference__list" open={!isFolded}>
      <summary>
        {fillTextPlaceholders(t.encyclopedia.list, { chosen: chosen.length, installed: installed.length })}
      </summary>
      {installed.length > 0 && (
        <Button variant="ghost" size="sm" onClick={() => choose(hasAll ? [] : installed)}>
          {hasAll ? clearAll : selectAll}
        </Button>
      )}
      <ul>
        {all.map(({ code, name, state, isOutdated }) => (
          <li key={code} className="hvi-row">
            <label className="hvi-check">
              <input
                type="checkbox"
                checked={chosen.includes(code)}
                disabled={state === 'missing'}
                onChange={({ target }) =>
                  choose(target.checked ? [...chosen, code] : chosen.filter((other) => other !== code))
                }
              />
              {name} <span className="hvi-badge">{t.badges[state]}</span>
            </label>
            {state === 'book' && (
              <Button variant="secondary" size="sm" onClick={() => onOpen(code)}>
                {t.encyclopedia.viewPdf}
              </Button>
            )}
            {state === 'missing' && (
              <DownloadButton code={code} title={name} onDone={() => resources.add('encyclopedia', code)} />
            )}
            {isOutdated && <DownloadButton isUpdate code={code} title={name} />}
          </li>
        ))}
      </ul>
    </details>
  );
}
