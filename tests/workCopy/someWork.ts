// These run in the page.

/** A little of each kind of work, in the copy when this resolves. */
export async function saveSomeWork(): Promise<void> {
  const { storage } = window;
  const noise = (length: number) =>
    Array.from({ length }, () => String.fromCharCode(Math.floor(Math.random() * 256))).join('');
  const picture = () => `data:image/png;base64,${btoa(noise(90_000))}`;
  await storage.ensureDeferredSqliteMaintenanceReady();
  const insert = "INSERT INTO sermons (id, content, created_at, updated_at) VALUES (?, ?, '', '')";
  for (const id of ['in the image', 'in the blocks']) {
    await storage.closeMobileDomainDatabases();
    await storage.insertBrowserRecordSnapshot('sermons', 'sermons', id, insert, [id, btoa(noise(90_000))]);
  }
  await storage.writeRawOverrideRecords([{ kind: 'of a later release', text: '고친 본문' }]);
  await storage.mobileResearchRecordStore.saveRecord({ id: 'study', content: noise(200_000), visual_image: picture() });
  await storage.mobileResearchRecordStore.saveRecord({ id: 'word', type: 'dictionary', visual_image: picture() });
  await storage.mobileResearchRecordStore.getRecordDetails('word');
  await storage.moduleDbInsertVersesBatch('mine', [
    { book: '창세기', chapter: 1, verse: 1, text: btoa(noise(90_000)) },
  ]);
  await storage.saveMobileSermonTodo({ id: 'todo', title: '심방' });
  localStorage.setItem('secure:pin', 'never in the copy');
  await storage.flushBrowserSqlite();
  await storage.completeWorkCopy();
}

export async function readSomeWork() {
  const { storage } = window;
  const records = storage.mobileResearchRecordStore;
  const word = (await records.getRecordDetails('word')).data;
  const credits = { versionName: '', source: '', copyright: '' };
  return {
    sermons: await storage.dbQuery('sermons', 'SELECT * FROM sermons'),
    edits: await storage.readRawOverrideRecordsStrict(),
    study: (await records.getRecordDetails('study')).data,
    wordPicture: await (await storage.readDictionaryImageFile(String(word.visual_image))).text(),
    bible: await storage.moduleDbRebuildBibleBundleFromVerses('mine', credits),
    todos: (await storage.getMobileSermonTodos()).data,
  };
}
