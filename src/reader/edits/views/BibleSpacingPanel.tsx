/*
 * Lets the user pick a Korean Bible and shows its settings, the automatic spacing, the stored rule
 * runs and the edited verses. The panel itself holds the list of Bibles, the choice and the busy
 * flag; the rest belongs to the chosen Bible and starts afresh with another. Deleting or restoring
 * doesn't touch the drawn lists: they follow when `subscribeOverrides` reports a change and
 * `useBibleEdits` reads again. What the actions have to say ends up in a single message line.
 */
import './BibleSpacingPanel.css';
import { useEffect, useMemo, useState } from 'react';
import { bibleSpacingTexts, verseEditTexts } from '../../../i18n';
import {
  errorMessage,
  fillTextPlaceholders,
  getAppLocale,
  onAppEvent,
  showConfirmDialog,
  useTexts,
} from '../../../platform';
import { Button, ChoiceSelect } from '../../../platform/ui';
import { localizeBookName } from '../../../scripture/references';
import type { EditedPlace, SpacingEdit } from '../bibleEditRecord';
import {
  type BibleEdits,
  changeVersionSettings,
  deleteVerseOverrides,
  deleteVerseTextEdits,
  loadOverrides,
  saveVerseEdit,
} from '../bibleTextOverrideStore';
import { sortByPlace } from '../editExport';
import { subscribeOverrides } from '../editNews';
import { type KoreanVersion, listKoreanVersions } from '../koreanVersions';
import { AutoSpacing } from './AutoSpacing';
import { EditTime, RewordedVerses, SpacedVerses } from './EditedVerses';
import { ExportEdits } from './ExportEdits';
import { VersionSettings } from './VersionSettings';

/** Where the user looks after the corrected text of their Korean Bibles. */
export default function BibleSpacingPanel() {
  const texts = useTexts(bibleSpacingTexts);
  const [versions, setVersions] = useState<readonly KoreanVersion[] | null>(null);
  const [chosen, setChosen] = useState('');
  // Held here and not in `VersionEdits` because it locks the picker too: another choice would
  // unmount `VersionEdits` in the middle of a run of the rules.
  const [isBusy, setIsBusy] = useState(false);
  useEffect(() => {
    const load = () =>
      void listKoreanVersions().then(setVersions, (error) => {
        console.warn('[bible edits] the Korean Bibles could not be listed', error);
        // An empty list, unlike null, ends the wait, so the panel can say that there are no Bibles
        // instead of staying blank.
        setVersions([]);
      });
    load();
    // What `onAppEvent` gives back is the effect's cleanup and ends the listening on unmount.
    return onAppEvent('halvenmoor-bible-catalog-updated', load);
  }, []);

  if (!versions) return null;
  // A code that isn't in the list, as before the first pick or when the chosen Bible has left the
  // catalog, falls back to the first Bible. With an empty list this is undefined and the hint is
  // drawn instead.
  const version = versions.find(({ code }) => code === chosen) ?? versions[0];
  return (
    <div className="hv-spacing" data-baptism-preserve="true">
      <p className="hvi-hint">{texts.about}</p>
      {version ? (
        <>
          <ChoiceSelect
            label={texts.version}
            value={version.code}
            disabled={isBusy}
            onChange={setChosen}
            options={versions.map(({ code, title }) => ({ value: code, label: title }))}
          />
          <VersionEdits
            key={version.code}
            version={version}
            isBusy={isBusy}
            onBusy={setIsBusy}
            titleOf={(wanted) => versions.find(({ code }) => code === wanted)?.title ?? wanted}
          />
        </>
      ) : (
        <p className="hvi-empty hvi-empty--compact">{texts.noVersions}</p>
      )}
    </div>
  );
}

/** The edits of a Bible, also when they change; null until they are read. */
function useBibleEdits(versionCode: string, onError: (error: unknown) => void): BibleEdits | null {
  const [edits, setEdits] = useState<BibleEdits | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: how an error is told doesn't change what is read.
  useEffect(() => {
    // Each run of the effect has its own flag. The cleanup clears it, so a slow answer for the
    // former Bible, or one that comes after unmount, can't replace the edits shown now.
    let isCurrent = true;
    const load = async () => {
      try {
        const loaded = await loadOverrides(versionCode);
        if (isCurrent) setEdits(loaded);
      } catch (error) {
        // A failed read leaves the edits of the last good one in place; only the message tells of
        // it.
        if (isCurrent) onError(error);
      }
    };
    void load();
    // News without a version code may concern this Bible as well, so it also leads to a read; news
    // that names another Bible is passed over.
    const stop = subscribeOverrides((changed) => {
      if (!changed || changed === versionCode) void load();
    });
    return () => {
      isCurrent = false;
      stop();
    };
  }, [versionCode]);
  return edits;
}

/** The runs of the spacing rules that are still there, the newest first. */
function groupSpacingBatches(edits: Iterable<SpacingEdit>) {
  const batches = new Map<string, { id: string; count: number; updatedAt: number }>();
  for (const { batchId, updatedAt } of edits) {
    // An edit without a batch id came from no run, so it can't be taken back with one and isn't
    // counted here.
    if (!batchId) continue;
    // Two edits of one batch with the times 5 and 9 give first count 1 and time 5, then count 2
    // and time 9. The starting time 0 loses to the first real one.
    const { count, updatedAt: newest } = batches.get(batchId) ?? { count: 0, updatedAt: 0 };
    batches.set(batchId, { id: batchId, count: count + 1, updatedAt: Math.max(newest, updatedAt) });
  }
  return [...batches.values()].sort((a, b) => b.updatedAt - a.updatedAt);
}

interface VersionEditsProps {
  version: KoreanVersion;
  /** The rules are being tried or stored. */
  isBusy: boolean;
  onBusy(isBusy: boolean): void;
  /**
   * Gives the code itself for a Bible that isn't in the list, so an export across Bibles has a
   * name for that one too.
   */
  titleOf(versionCode: string): string;
}

function VersionEdits({ version, isBusy, onBusy, titleOf }: VersionEditsProps) {
  const texts = useTexts(bibleSpacingTexts);
  const { askRestore, restore: confirmLabel } = useTexts(verseEditTexts);
  // The panel mounts this component with the version's code as its key, so a message about one
  // Bible is gone once another is chosen.
  const [message, setMessage] = useState('');
  const { code, title } = version;
  const edits = useBibleEdits(code, () => setMessage(texts.notRead));
  // Until the edits are read the three lists are built from nothing, so the sections are drawn as
  // empty rather than held back.
  const spaced = useMemo(() => sortByPlace(edits?.verses.values() ?? []), [edits]);
  const reworded = useMemo(() => sortByPlace(edits?.texts.values() ?? []), [edits]);
  const batches = useMemo(() => groupSpacingBatches(spaced), [spaced]);

  /** Runs a change; its answer, or why it failed, is the message. */
  async function change(task: () => Promise<string>, failed: string) {
    try {
      // A task with nothing to say answers with an empty string, which also clears what an earlier
      // action left in the message line.
      setMessage(await task());
    } catch (error) {
      // The failure ends here as a message; the fallback text serves errors that bring none of
      // their own.
      setMessage(errorMessage(error) || failed);
    }
  }

  async function remove(asked: string, done: string, n: number, task: () => Promise<number>) {
    // The question counts the edits drawn now, the closing message those that the task reports. If
    // the store has changed in between, the two numbers can differ.
    const message = fillTextPlaceholders(asked, { title, n });
    // The question itself tells the cases apart: the one about a batch gets the label for
    // reverting, the others that for deleting all.
    const confirmLabel = asked === texts.batches.askRevert ? texts.batches.revert : texts.deleteAll;
    if (!(await showConfirmDialog({ message, confirmLabel, tone: 'danger' }))) return;
    await change(async () => fillTextPlaceholders(done, { n: await task() }), texts.preview.failed);
  }

  const restore = (place: EditedPlace) =>
    change(async () => {
      // `null` in place of an edit sends the verse back to the Bible's own text; the edit dialog
      // restores with the same call.
      await saveVerseEdit(place, '', null);
      return '';
    }, texts.preview.failed);

  // The disabled fieldset switches off the form controls within it while the rules run, so no
  // batch or verse is deleted meanwhile. Settings and automatic spacing stand outside it.
  return (
    <>
      <VersionSettings
        versionCode={code}
        stored={edits?.settings ?? null}
        onChange={(changed) =>
          change(async () => {
            await changeVersionSettings(code, changed);
            return '';
          }, texts.settings.failed)
        }
      />
      <AutoSpacing {...{ version, isBusy, onBusy }} onMessage={setMessage} />
      {message && (
        <p className="hvi-note" role="status">
          {message}
        </p>
      )}
      <fieldset className="hv-spacing" disabled={isBusy}>
        <section className="hv-spacing__group">
          <h3 className="hvi-label">{texts.batches.title}</h3>
          {batches.length ? (
            <ul className="hvi-list hvi-list--lines">
              {batches.map(({ id, count, updatedAt }) => (
                <li key={id} className="hvi-row">
                  <span className="hvi-row__text">
                    <span className="hvi-row__title">{fillTextPlaceholders(texts.batches.size, { n: count })}</span>
                    <span className="hvi-row__sub">
                      <EditTime at={updatedAt} />
                    </span>
                  </span>
                  <Button
                    variant="ghost"
                    size="sm"
                    onClick={() =>
                      remove(texts.batches.askRevert, texts.batches.reverted, count, () =>
                        deleteVerseOverrides(code, id),
                      )
                    }
                  >
                    {texts.batches.revert}
                  </Button>
                </li>
              ))}
            </ul>
          ) : (
            <p className="hvi-hint">{texts.batches.none}</p>
          )}
        </section>
        <RewordedVerses
          edits={reworded}
          onDelete={async (edit) => {
            // The user's own words are nowhere else.
            const title = `${localizeBookName(edit.book, getAppLocale())} ${edit.chapter}:${edit.verse}`;
            // Only this list asks before a single deletion; `SpacedVerses` below gets `restore`
            // directly.
            if (await showConfirmDialog({ title, message: askRestore, confirmLabel, tone: 'danger' }))
              await restore(edit);
          }}
          onDeleteAll={() =>
            remove(texts.letters.askDeleteAll, texts.letters.deleted, reworded.length, () => deleteVerseTextEdits(code))
          }
        >
          <ExportEdits versionCode={code} titleOf={titleOf} onMessage={setMessage} />
        </RewordedVerses>
        <SpacedVerses
          edits={spaced}
          onDelete={restore}
          onDeleteAll={() =>
            remove(texts.spacing.askDeleteAll, texts.spacing.deleted, spaced.length, () => deleteVerseOverrides(code))
          }
        />
      </fieldset>
    </>
  );
}
