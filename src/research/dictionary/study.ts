import { createStore } from 'zustand';
import { readRecord } from '../../library/records';
import { hasErrorCode, holdPage, inBackground, taskQueue } from '../../platform';
import { registerBeforeExitHook } from '../../shell';
import {
  fetchRecord,
  picturesOf,
  readSavedDictionaryRecord,
  type SavedRecord,
  type StudyContent,
  saveDictionaryStudy,
} from './savedStudies';
import { firstText } from './studyResult';

/** Studies that are being saved or drawn for: what their record says now will soon be out of date. */
const atWork: Study[] = [];
/** What the store has refused. It was paid for, and is saved with the next study or at the exit. */
const refused = new Set<Study>();
let opened = 0;

const isDeleted = (recordId: string): Promise<boolean> =>
  readRecord(recordId).then(
    () => false,
    (error) => hasErrorCode(error, 'RECORD_GONE'),
  );

/** One opened entry with its record and pictures. Work on it goes on when another entry is shown, and touches no other. */
export class Study {
  /** Tells it from the study that was shown before. */
  readonly key = ++opened;
  readonly store;
  private readonly saves = taskQueue();
  /** With the pictures that the record had last. */
  private known: StudyContent;

  constructor(content: StudyContent) {
    this.store = createStore(() => content);
    this.known = content;
  }

  get content(): StudyContent {
    return this.store.getState();
  }

  change(changes: Partial<StudyContent>): void {
    this.store.setState(changes);
  }

  async work<Result>(task: () => Promise<Result>): Promise<Result> {
    atWork.push(this);
    return task().finally(() => atWork.splice(atWork.indexOf(this), 1));
  }

  /** One after the other, each with the content of the moment when its turn comes. */
  async save(): Promise<void> {
    try {
      await this.work(() =>
        this.saves(async () => {
          await this.catchUp();
          const { content } = this;
          await saveDictionaryStudy(content, (recordId) => this.change({ recordId, isSaved: false }));
          this.known = content;
          this.change({ isSaved: true });
        }),
      );
      refused.delete(this);
      inBackground('dictionary', saveRefused);
    } catch (error) {
      refused.add(this);
      throw error;
    } finally {
      holdPage(refused, refused.size > 0);
    }
  }

  /** The library may have corrected the record since. Only the mark of a favorite and the pictures are changed here. */
  private async catchUp(): Promise<void> {
    const { recordId, isSaved } = this.content;
    const record = recordId && isSaved ? await fetchRecord(recordId).catch(() => null) : null;
    // A save would take one out of the trash: the entry gets a new record.
    if (recordId && !record && (await isDeleted(recordId))) this.change({ recordId: null, isSaved: false });
    const entry = record && readSavedDictionaryRecord(record, this.content.entry.term);
    if (!entry) return;
    const { content, known } = this;
    const there = picturesOf(record, entry);
    const isNew = (image: string) => !known.images.includes(image);
    const kept = there.images.filter((image) => isNew(image) || content.images.includes(image));
    this.change({
      entry: { ...entry, favorite: content.entry.favorite },
      images: [...new Set([...kept, ...content.images.filter(isNew)])],
      image: content.image === known.image ? there.image : content.image,
      engine: content.engine === known.engine ? there.engine : content.engine,
    });
  }
}

const saveRefused = () => Promise.all([...refused].map((study) => study.save()));
registerBeforeExitHook(saveRefused);

/** Null when the record holds no entry. */
export function studyOfRecord(record: SavedRecord): Study | null {
  const entry = readSavedDictionaryRecord(record, firstText(record.query));
  if (!entry) return null;
  const recordId = entry.id || null;
  const busy = recordId && [...atWork, ...refused].find(({ content }) => content.recordId === recordId);
  return busy || new Study({ entry, recordId, isSaved: true, ...picturesOf(record, entry) });
}
