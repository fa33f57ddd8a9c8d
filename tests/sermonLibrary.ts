/*
 * Fills the app with a large, repeatable library of sermons and hands it over running on the built
 * pages. The rows are computed from their index alone, so tests can foretell each one. They are
 * written through a special page that exposes the storage services; afterwards the app is switched
 * to the real pages and restarted, which is why the filling must come first.
 */
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { builtPages } from '../host/server/appFiles';
import { type AppOptions, type OpenedApp, openApp } from './app';
import { buildSermonPage } from './sermonPage/build';

const PASSAGES = [
  '요한복음 3:16',
  '요한1서 4:7-12',
  '로마서 8:28',
  '시편 119:1, 5',
  '이사야 40:1-11',
  '누가복음 15:11-32',
];
const SERVICES = ['sunday', 'wednesday', 'dawn', 'friday'];
const TAGS = ['은혜', '소망', '감사'];
const PARAGRAPH =
  '<p>하나님은 오늘도 우리를 부르십니다. 그 부르심은 <b>사랑</b>입니다. 우리는 믿음으로 응답합니다. 그 길에 기쁨이 있습니다.</p>';

export interface LibrarySermon {
  id: string;
  title: string;
  date: string;
  reference: string;
  service: string;
  tag: string;
  status: 'draft' | 'final';
  series: string | null;
  /** Stands at the very end of the manuscript. */
  lastWords: string;
}

/** One sermon every third day or so, back from the end of 2026. */
export function sermonLibrary(count: number): LibrarySermon[] {
  return Array.from({ length: count }, (_, at) => {
    // Walks round a list by index: sermon 7 gets passage 1, service 3 and tag 1, counted from 0.
    // As 6 is a multiple of 3, a passage from the list keeps the same tag wherever it comes up.
    const of = <T>(list: readonly T[]) => list[at % list.length] as T;
    // The days are spread over 3650 whatever the count, newest first, and Date.UTC carries days
    // below 1 into earlier months. With 1000 sermons, index 1 goes back 3 days to 2026-12-24 and
    // index 100 goes back 365 to 2025-12-27. Above 3650 sermons, some share a date.
    const date = new Date(Date.UTC(2026, 11, 27 - Math.floor((at * 3650) / count))).toISOString().slice(0, 10);
    // Index 11 and index 700 are the odd ones out that a search can look for, so they need a count
    // of at least 12 and 701. Each draft, at every tenth index, also belongs to the series, which
    // takes every fifth.
    return {
      id: `s${at}`,
      title: `${at + 1}번째 설교`,
      date,
      reference: at === 700 ? '창세기 12:1, 4' : of(PASSAGES),
      service: of(SERVICES),
      tag: of(TAGS),
      status: at % 10 ? 'final' : 'draft',
      series: at % 5 ? null : 'letters',
      lastWords: at === 11 ? '마지막 장에서 나그네는 등불을 켰습니다' : '아멘',
    };
  });
}

/** The app with these sermons of some 12,000 characters, and the series "letters"; `fill` may add more to its stores. */
export async function openLibrary(
  sermons: readonly LibrarySermon[],
  { fill, ...options }: AppOptions & { fill?: (page: Page) => Promise<unknown> } = {},
): Promise<OpenedApp> {
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-library-'));
  const pages = await buildSermonPage(folder);
  const app = await openApp({ ...options, pages });
  try {
    await app.page.waitForFunction(() => window.sermonPage);
    await app.page.evaluate(
      async ([rows, text]) => {
        // This function runs in the browser and sees nothing of this module, so rows and text come
        // in as arguments.
        const { storage, api } = window.sermonPage;
        await api.saveSermonSeries({ id: 'letters', title: '편지서', status: 'active', planned_count: rows.length });
        // One statement adds all rows: json_each unfolds the list, and the long text is bound once
        // and not repeated for each sermon.
        await storage.dbRun(
          'sermons',
          `INSERT INTO sermons (id, title, content, status, tags, bible_verses, created_at, updated_at, extra_json)
           SELECT value->>'id', value->>'title', ?2 || '<p>' || (value->>'lastWords') || '</p>', value->>'status',
             json_array(value->>'tag'), '[]', (value->>'date') || 'T00:00:00.000Z', (value->>'date') || 'T00:00:00.000Z',
             json_object('bible_reference', value->>'reference', 'sermon_date', value->>'date', 'service_type',
               value->>'service', 'completion_status', iif(value->>'status' = 'final', 'preached', 'preparing'),
               'sermon_type', iif(key % 2, 'one-point', 'multi-point'), 'series_id', value->>'series')
           FROM json_each(?1)`,
          [JSON.stringify(rows), text],
        );
      },
      [sermons, PARAGRAPH.repeat(170)] as const,
    );
    // Runs before the switch, while `window.sermonPage` is still there for `fill` to use.
    await fill?.(app.page);
    // The real app starts on what was filled in.
    Object.assign(pages, builtPages(['dist', 'public']));
    // The pages object given to openApp was changed in place, so the restart can pick up the new
    // pages without a new app.
    await app.restart();
    return app;
  } finally {
    await rm(folder, { recursive: true, force: true });
  }
}
