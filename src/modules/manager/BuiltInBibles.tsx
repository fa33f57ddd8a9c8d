import { useState } from 'react';
import { bibleTexts } from '../../i18n';
import { errorMessage, fillTextPlaceholders, useTexts } from '../../platform';
import { Badge, Button } from '../../platform/ui';
import { type LocalBibleVerifyResult, verifyLocalBibleCatalog } from '../../scripture';
import { ModuleRow, SermonButton } from './ModuleRow';
import { failure, type Manager, success } from './useManager';

const ALL = '__all__';

/** The Bibles that come with the app, and whether they can be read without a connection. */
export function BuiltInBibles({ manager }: { manager: Manager }) {
  const panel = useTexts(bibleTexts).importPanel;
  const t = panel.verify;
  const [results, setResults] = useState<readonly LocalBibleVerifyResult[]>([]);
  /** With the code that is being repaired, if any. */
  const [running, setRunning] = useState<{ repair?: string } | null>(null);

  const check = (repair?: string) =>
    manager.run(
      async () => {
        setRunning({ repair });
        try {
          if (repair) await manager.reload();
          const { ok, results: found } = await verifyLocalBibleCatalog();
          setResults(found);
          if (repair) return ok ? success(t.repairSuccess) : failure(t.repairFailed);
          return ok ? null : failure(t.partialFail);
        } catch (error) {
          return failure(errorMessage(error) || (repair ? t.repairFailed : t.failed));
        } finally {
          setRunning(null);
        }
      },
      { changesLists: false, blocks: false },
    );

  const isWell = results.length > 0 && results.every(({ ok }) => ok);
  return (
    <section className="hv-card" aria-label={panel.serverBundledTitle}>
      <header className="hv-modules__head">
        <h2 data-tooltip={panel.serverBundledHint}>{panel.serverBundledTitle}</h2>
        {running ? (
          <Badge text={t.running} />
        ) : isWell ? (
          <Badge tone="ok" text={t.allOk} />
        ) : (
          // Before a check there is nothing to tell.
          results.length > 0 && <Badge tone="warn" text={t.needsAttention} />
        )}
        <span className="hv-line hv-end">
          <Button variant="ghost" size="sm" disabled={running !== null} onClick={() => check()}>
            {t.run}
          </Button>
          <Button variant="ghost" size="sm" disabled={running !== null} onClick={() => check(ALL)}>
            {t.repairAll}
          </Button>
        </span>
      </header>
      <ul>
        {manager.snapshot.catalog
          .filter(({ source }) => source === 'bundled')
          .map((bible) => {
            const result = results.find(({ code }) => code === bible.code);
            const isReady = result?.ok !== false;
            const facts = [
              bible.code.toUpperCase(),
              bible.language.toUpperCase(),
              result &&
                (result.ok
                  ? fillTextPlaceholders(t.lookupOk, { query: result.verifyQuery })
                  : (result.error ?? panel.unavailable)),
              result?.stats &&
                `${result.stats.books}${t.booksUnit} ${result.stats.verses.toLocaleString()}${t.versesUnit}`,
              isReady && t.offlineReady,
            ];
            return (
              <ModuleRow
                key={bible.code}
                title={bible.title}
                facts={facts}
                badge={!isReady && <Badge tone="bad" text={t.offlineFail} />}
              >
                {isReady ? (
                  <SermonButton bible={bible} manager={manager} />
                ) : (
                  <Button variant="secondary" size="sm" disabled={running !== null} onClick={() => check(bible.code)}>
                    {running?.repair === bible.code && <span className="hvi-spinner" />}
                    {t.repairOne}
                  </Button>
                )}
              </ModuleRow>
            );
          })}
      </ul>
    </section>
  );
}
