/*
 * Fills the app's storage with made-up planner data and times how long two sermon lists take to
 * read. Both functions hang on window.planner, so that code driving the page can call them.
 * Sermons go in by one SQL statement, events into localStorage, and photos as blobs ahead of the
 * notes that name them.
 */
import { dbRun, ideaTables } from '../../src/storage';

export interface Stock {
  /** The first 30 sermons and events lie in the coming month, the others in earlier years. */
  sermons: number;
  events: number;
  notes: number;
  photos: number;
}

const now = new Date();
/**
 * Indexes 28 and 29 fall on the 1st and 2nd again, so that the day exists in every month. Index 30
 * gives 2015-01-30, and 1500 runs on to 2019-02-08.
 */
const dayOf = (at: number) =>
  new Date(at < 30 ? Date.UTC(now.getFullYear(), now.getMonth() + 1, (at % 28) + 1) : Date.UTC(2015, 0, at))
    .toISOString()
    .slice(0, 10);

export async function fillPlanner({ sermons, events, notes, photos }: Stock): Promise<void> {
  // json_each turns the list of dates into rows: key is the index that makes the id, value the
  // date.
  await dbRun(
    'sermons',
    `INSERT INTO sermons (id, title, content, created_at, updated_at, extra_json)
     SELECT 's' || key, '설교 ' || key, ?2, value, value, json_object('sermon_date', value) FROM json_each(?1)`,
    [JSON.stringify(Array.from({ length: sermons }, (_, at) => dayOf(at))), '<p>은혜로 부르십니다.</p>'.repeat(600)],
  );
  const event = (at: number) => ({
    id: `e${at}`,
    title: `심방 ${at}`,
    start_date: dayOf(at),
    end_date: dayOf(at),
    all_day: true,
  });
  localStorage.setItem(
    'halvenmoor.mobile.scheduleEvents',
    JSON.stringify(Array.from({ length: events }, (_, at) => event(at))),
  );
  const imageOf = (at: number) => ({
    filePath: `idea-bank/images/${at}.jpg`,
    thumbDataUrl: `data:image/jpeg;base64,${'A'.repeat(12_000)}`,
  });
  for (let at = 0; at < photos; at++) await ideaTables.putBlob(imageOf(at).filePath, new Uint8Array(900_000).fill(at));
  const note = (at: number) => ({
    id: `n${at}`,
    title: `메모 ${at}번`,
    body: '떠오른 생각. '.repeat(40),
    images: at < photos ? [imageOf(at)] : [],
    updatedAt: '',
    deletedAt: '',
    kind: 'idea',
    year: 2020,
    month: 1,
  });
  await ideaTables.change({ put: Array.from({ length: notes }, (_, at) => note(at)) });
}

declare global {
  interface Window {
    planner: { fill: typeof fillPlanner; readBothLists(): Promise<number> };
  }
}

window.planner = {
  fill: fillPlanner,
  async readBothLists() {
    // Not through `api`: outside the app it would ask a backend.
    const { getSermons } = await import('../../src/sermon/records/sermons');
    const { getAnalysisSermons } = await import('../../src/sermon/records/analysisSermons');
    // Taken after both imports, so that loading the modules does not count. The reads run
    // together, so the slower one sets the time.
    const start = performance.now();
    await Promise.all([getSermons(), getAnalysisSermons()]);
    return performance.now() - start;
  },
};
