/*
 * Runs the sermon services against a database and checks what a later read, list or event shows.
 * The first group repeats its tests on two kinds of storage, a computer's and a phone's; the
 * second stays in browser storage, where it also covers revisions, snapshots and changes waiting
 * for the sync. Lists are cached in module state that outlives a test, so both groups announce a
 * change of unknown extent before each one.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { onAppEvent } from '../../platform';
import {
  acknowledgeBrowserSermonTransfer,
  closeMobileDomainDatabases,
  dbRun,
  listPendingBrowserSermonChanges,
  readDomainDbSnapshot,
  readPendingBrowserSermonTransfer,
  replaceDomainDbSnapshot,
} from '../../storage';
import { fakePhoneDatabases, newInstallation } from '../../storage/testing';
import * as analysed from './analysisSermons';
import { categoryDisplayName } from './categories';
import {
  createBrowserSermonWithRevision,
  getBrowserSermonWithRevision,
  updateBrowserSermonWithRevision,
} from './sermonRevisions';
import * as sermons from './sermons';
import { notifySermonsChanged } from './sermonTables';

const read = async (id: string) => (await sermons.getSermon(id)).data;
const idsOf = ({ data }: { data: readonly { id: string }[] }) => data.map(({ id }) => id);
/**
 * The id of the default category that starts out with the name 주일예배.
 */
const SUNDAY = 'default-sermon-category-0';

afterEach(() => vi.unstubAllGlobals());

describe.each(['a computer', 'a phone'])('on %s', (device) => {
  beforeEach(async () => {
    if (device === 'a phone') fakePhoneDatabases();
    else await newInstallation();
    // Empties the cached list items, which would otherwise still describe the rows of the test
    // before.
    notifySermonsChanged();
    // Returned and not called: Vitest runs a function that beforeEach returns as the cleanup after
    // the test.
    return closeMobileDomainDatabases;
  });

  test('a save keeps what it leaves out, clears what it empties, and records each change of status', async () => {
    const first = {
      title: '목자',
      topic: '양',
      content: '<p>글</p>',
      tags: '믿음, 소망',
      series_id: 's',
      __workspace: 'x',
    };
    const { id } = (await sermons.saveSermon(first)).data;
    // An empty topic clears the stored one, while content given as undefined counts as left out.
    // The empty status_history must not wipe the recorded one.
    await sermons.saveSermon({ id, topic: '', content: undefined, completion_status: 'ready', status_history: [] });
    const sermon = await read(id);
    expect(sermon).toMatchObject({
      title: '목자',
      topic: '',
      content: '<p>글</p>',
      tags: '믿음, 소망',
      series_id: 's',
    });
    expect(sermon).not.toHaveProperty('__workspace');
    // The array must match in length too: creation accounts for the two entries from null, the
    // second save for the third.
    expect(sermon.status_history).toMatchObject([{ from: null }, { from: null }, { from: 'preparing', to: 'ready' }]);
  });

  test('saves at the same moment all arrive', async () => {
    // Each change holds a single field of the same id. Saves that all started from the same stored
    // record would overwrite one another, and only the last field would remain.
    const changes = [{ title: '하나' }, { topic: '둘' }, { note: '셋' }].map((fields) => ({ id: 'a', ...fields }));
    // Both tables get the id at once; their turns are kept apart by table and id.
    await Promise.all(changes.flatMap((fields) => [sermons.saveSermon(fields), analysed.saveAnalysisSermon(fields)]));
    for (const record of [await read('a'), (await analysed.getAnalysisSermon('a')).data])
      expect(record).toMatchObject({ title: '하나', topic: '둘', note: '셋' });
  });

  test('a trashed sermon stays there until it is asked back', async () => {
    // Were restore stored with the sermon, saving the trashed item again further down would bring
    // it back instead of failing.
    await sermons.saveSermon({ id: 'a', restore: true });
    // Longer than the 4000 characters of a preview, and with a field that is too heavy for a list.
    await sermons.saveSermon({ id: 'b', content: '가'.repeat(5000), earlier_studies: [{}] });
    // The count of requested ids includes the repeated and the unknown one; only one sermon goes
    // to the trash.
    expect((await sermons.bulkDeleteSermons(['a', 'a', 'none'])).data).toMatchObject({ deleted: 1, requested: 3 });
    await expect(read('a')).rejects.toThrow('설교를 찾을 수 없습니다.');
    const [trashed] = (await sermons.getDeletedSermons()).data;
    await expect(sermons.saveSermon({ ...trashed })).rejects.toThrow('휴지통에 있는 설교는 저장할 수 없습니다');
    const { data: live } = await sermons.getSermons();
    expect(live.map((item) => [item.id, item.content_preview.length])).toEqual([['b', 4000]]);
    for (const heavy of ['content', 'earlier_studies']) expect(live[0]).not.toHaveProperty(heavy);

    await sermons.restoreSermon('a');
    await sermons.deleteSermon('b');
    const erased = vi.fn();
    const stop = onAppEvent('halvenmoor:sermons-erased', erased);
    expect((await sermons.emptySermonTrash()).data.deleted).toBe(1);
    stop();
    // One event, naming b alone: a was taken out of the trash before it was emptied.
    expect(erased.mock.calls.map(([{ ids }]) => ids)).toEqual([['b']]);
    expect([idsOf(await sermons.getSermons()), idsOf(await sermons.getDeletedSermons())]).toEqual([['a'], []]);
  });

  test('a sermon follows its category through a new name, and loses it with the category', async () => {
    // One sermon refers to the category by id and the other by name; the new name has to reach
    // both, hence the count of 2.
    await sermons.saveSermon({ id: 'byId', category: SUNDAY });
    await sermons.saveSermon({ id: 'byName', category: '주일예배' });
    await sermons.renameSermonCategory(SUNDAY, ' 주일 낮 ');
    const { data: categories } = await sermons.getSermonCategories();
    expect(categories[0]).toMatchObject({ name: '주일 낮', previous_names: ['주일예배'], sermon_count: 2 });
    // The old name still leads to the category through its previous_names.
    expect(categoryDisplayName('주일예배', categories)).toBe('주일 낮');
    await expect(sermons.renameSermonCategory(SUNDAY, '수요예배')).rejects.toThrow('같은 이름의 분류가 이미');
    await sermons.deleteSermonCategory(SUNDAY);
    expect((await sermons.getSermons()).data.map(({ category }) => category)).toEqual([null, null]);
    await expect(sermons.renameSermonCategory(SUNDAY, 'x')).rejects.toThrow('분류를 찾을 수 없습니다.');
  });

  test('a sermon stays in its renamed category when another one gets the old name', async () => {
    const add = async (name: string) => (await sermons.addSermonCategory(name)).data.id;
    const first = await add('수련회');
    await sermons.saveSermon({ id: 'a', category: '수련회' });
    await sermons.renameSermonCategory(first, '수련회 2026');
    const second = await add('수련회');
    await sermons.saveSermon({ id: 'b', category: '수련회' });
    await sermons.renameSermonCategory(second, '수련회 2027');
    // By now 수련회 has been the name of three categories, so the bare name no longer tells where a
    // sermon belongs. Each must have stayed with the category that bore the name when it was
    // saved.
    await sermons.renameSermonCategory(await add('새 수련회'), '수련회');
    const { data: categories } = await sermons.getSermonCategories();
    const shown = (await sermons.getSermons()).data.map(({ id, category }) => [
      id,
      categoryDisplayName(category, categories),
    ]);
    // Compared as an object, because the order of the list depends on which sermon changed last.
    expect(Object.fromEntries(shown)).toEqual({ a: '수련회 2026', b: '수련회 2027' });
  });
});

describe('in browser storage', () => {
  beforeEach(async () => {
    await newInstallation();
    notifySermonsChanged();
  });

  // In order: a phrase that runs across a closing tag, a word that occurs only as a tag, angle
  // brackets stored as entities, a title in decomposed letters, and a word that is in the content
  // but in no title.
  test.each([
    ['믿음의 길을', 'all', ['bold']],
    ['strong', 'all', []],
    ['<천로역정>', 'all', ['bold']],
    ['은혜', 'title', ['mac']],
    ['믿음', 'title', []],
  ])('the search for %s in %s reads the text and not its markup', async (query, field, expected) => {
    await sermons.saveSermon({ id: 'bold', content: '<p>&lt;천로역정&gt; <strong>믿음</strong>의 길을</p>' });
    // NFD splits each Hangul syllable into its letters, so the stored title differs from the typed
    // query until both are brought to one form.
    await sermons.saveSermon({ id: 'mac', title: '은혜'.normalize('NFD') });
    expect(idsOf(await sermons.searchSermons(query, field))).toEqual(expected);
  });

  test('the list stays the same one until a sermon changes, whoever changes it', async () => {
    await sermons.saveSermon({ id: 'a', title: '전' });
    const { data: first } = await sermons.getSermons();
    // toBe asks for the very same array, not an equal one.
    expect((await sermons.getSermons()).data).toBe(first);
    await sermons.addSermonCategory('청년부');
    expect((await sermons.getSermons()).data).toBe(first);

    const before = await readDomainDbSnapshot(['sermons']);
    await sermons.saveSermon({ id: 'a', title: '후' });
    expect((await sermons.getSermons()).data).toMatchObject([{ title: '후' }]);
    // Puts the whole database back without going through saveSermon; the list must notice this as
    // well.
    await replaceDomainDbSnapshot(before);
    expect((await sermons.getSermons()).data).toMatchObject([{ title: '전' }]);
  });

  test('the list shows what the sync wrote past the service', async () => {
    await sermons.saveSermon({ id: 'a', title: '전' });
    await sermons.getSermons();
    // updated_at stays as it was, so the row keeps its stamp and the cached item would still pass
    // as current. Only the announcement below makes the list read it again.
    await dbRun('sermons', "UPDATE sermons SET title = '후'");
    notifySermonsChanged();
    expect((await sermons.getSermons()).data[0]?.title).toBe('후');
  });

  test('merging and deleting a category reach other devices', async () => {
    const { id: twin } = (await sermons.addSermonCategory('절기')).data;
    // Filed under the id of the added category, the sermon must come out under the default one.
    await sermons.importLegacySermon({ id: 'a', category: twin });
    await sermons.getSermons();
    expect((await read('a')).category).toBe('default-sermon-category-4');
    const [merged] = await listPendingBrowserSermonChanges();
    // Acknowledged, so that the next pending change is the one made by deleting the category. Its
    // parentRevision must then be the revision acknowledged here.
    expect(merged && (await acknowledgeBrowserSermonTransfer(merged))).toBe(true);

    await sermons.deleteSermonCategory('default-sermon-category-4');
    const [deleted] = await listPendingBrowserSermonChanges();
    expect(deleted && (await readPendingBrowserSermonTransfer(deleted))).toMatchObject({
      row: { category: null },
      parentRevision: merged?.revision,
    });
  });

  test('an editor writes only over the revision that it saw', async () => {
    await createBrowserSermonWithRevision('a', { title: '목자', note: '메모' });
    const { revision } = await getBrowserSermonWithRevision('a');
    // Each call uses the revision read at the start, so the first update that succeeds makes the
    // later ones stale.
    const update = (changes: object) => updateBrowserSermonWithRevision('a', revision, changes);
    // A field given as undefined is no change, whereas the null further down is stored as a value.
    // Neither refused call uses up the revision.
    await expect(update({ extraFields: { note: undefined } })).rejects.toThrow('Missing sermon changes');
    await expect(update({ extraFields: { id: 'b' } })).rejects.toThrow('reserved field');
    expect(
      await update({ status: 'final', tags: ['절기'], extraFields: { note: null, status_history: [] } }),
    ).toMatchObject({
      status: 'saved',
      data: { title: '목자', note: null, tags: ['절기'], status_history: [{}, {}, { from: 'draft', to: 'final' }] },
    });

    const heard = vi.fn();
    const stop = onAppEvent('halvenmoor:sermons-changed', heard);
    // Two ways into a conflict: an outdated revision, and creating a sermon under an id that is
    // taken.
    expect([await update({ title: '늦음' }), await createBrowserSermonWithRevision('a', {})]).toMatchObject([
      { code: 'SERMON_REVISION_CONFLICT' },
      { code: 'SERMON_REVISION_CONFLICT' },
    ]);
    stop();
    // A refused write leaves the stored title alone and announces nothing.
    expect([(await read('a')).title, heard.mock.calls]).toEqual(['목자', []]);
  });

  test('analysed sermons follow their category by name, also in the trash', async () => {
    await analysed.saveAnalysisSermon({ id: 'a', classification: '결혼', content: '분석', source_manuscript: '원고' });
    await analysed.deleteAnalysisSermon('a');
    // Renamed while its only sermon is in the trash; after the restore it must carry the new name.
    await analysed.renameAnalysisSermonCategory('default-analysis-category-2', '혼인');
    // The trash of analysed sermons is listed as bare ids, not as items.
    expect((await analysed.getDeletedAnalysisSermons()).data).toEqual(['a']);
    await analysed.restoreAnalysisSermon('a');
    // The preview shows the source manuscript, which goes before the content where there is one.
    expect((await analysed.getAnalysisSermons()).data).toMatchObject([
      { classification: '혼인', content_preview: '원고' },
    ]);
    expect((await analysed.getAnalysisSermonCategories()).data[2]).toMatchObject({ name: '혼인', sermon_count: 1 });
    await expect(analysed.addAnalysisSermonCategory(' 설교분석 ')).rejects.toThrow('이 이름은 쓸 수 없습니다.');
    // Adding and renaming both refuse a name in use, also with spaces around it.
    for (const take of [
      analysed.addAnalysisSermonCategory('혼인'),
      analysed.renameAnalysisSermonCategory('default-analysis-category-1', ' 혼인 '),
    ])
      await expect(take).rejects.toThrow('같은 이름의 분류가 이미 있습니다.');
  });
});
