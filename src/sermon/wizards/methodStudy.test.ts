/*
 * Runs studies against the device's draft store, with the analyses replaced by prepared answers.
 * Most tests open a study, let an analysis answer, change something, and then read the store to
 * see what survived. Saving is delayed after typing, so the tests call mayClose or save before
 * they look, except where the delay itself is under test. The later tests call the rules of the
 * two methods directly, or the listing of drafts.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { api } from '../../api';
import { unsavedCopies } from '../../platform';
import { onThisDevice } from '../../platform/testing';
import { saveEverything } from '../../shell';
import { validateOstrelBigIdea } from '../ai/preachingMethods';
import { bigIdeaMethod } from './bigIdeaMethod';
import { openStudy, type StudySetup, studyUnderWay } from './methodStudy';
import { highestReachableStep, pericopeMethod } from './pericopeMethod';
import { deleteStudy, listStudies, saveStudy } from './studyDrafts';

onThisDevice();

const setup = (pericope: string): StudySetup => ({
  pericope,
  userBrief: '',
  audience: '장년',
  targetMinutes: 30,
  sermonId: null,
});
/**
 * The complement is a single character on purpose: the last check of a big idea needs one that is
 * too short.
 */
const idea = (subject: string) => ({ subject, complement: '답', exegeticalIdea: `${subject} 생각`, verseMapping: [] });
const research = (name: string) => ({
  exegeticalIdeaCandidates: [idea(`${name} 하나?`), idea(`${name} 둘?`)],
  homileticalIdeaCandidates: [{ homileticalIdea: name }],
});
/**
 * An empty passage lists the drafts of all passages.
 */
const stored = async (pericope = '') => listStudies('ostrel', pericope);

/** Analyses answer when they are told to. */
function slowAnalyses() {
  // Kept in the order of the calls, so answers[1] settles the second analysis even while the first
  // is still waiting.
  const answers: ((name: string) => void)[] = [];
  vi.spyOn(api, 'analyzeOstrelBigIdea').mockImplementation(
    () => new Promise((resolve) => answers.push((name) => resolve({ data: { project: research(name) } }))),
  );
  return answers;
}

beforeEach(async () => {
  vi.restoreAllMocks();
  // Drafts stay in the store between tests, and several tests expect an exact number of them.
  for (const { id } of await stored()) await deleteStudy('ostrel', id);
});

test('a late analysis lands in its own draft, whatever is open by then', async () => {
  const answers = slowAnalyses();
  const first = await openStudy(bigIdeaMethod, setup('요 3:16'), null);
  const analysis = first.analyze();
  // There is no project yet, hence nothing unsaved and no question. The study stays in memory
  // because its analysis is still running.
  expect(await first.mayClose()).toBe(true);
  const second = await openStudy(bigIdeaMethod, setup('롬 8:1'), null);
  const other = second.analyze();
  // The second study is answered first, so an answer that went to whatever is open would show up
  // in the wrong draft.
  answers[1]?.('로마서');
  await other;
  second.choose({ customSubject: '나의 질문' });
  answers[0]?.('요한복음');
  await analysis;
  // Typing alone would be saved only after a pause of 700 ms; closing saves at once.
  await second.mayClose();
  expect(await stored()).toHaveLength(2);
  expect(await stored('요 3:16')).toMatchObject([
    { project: research('요한복음'), wizardState: { customSubject: '' } },
  ]);
  expect(await stored('롬 8:1')).toMatchObject([
    { project: research('로마서'), wizardState: { step: 2, customSubject: '나의 질문' } },
  ]);
});

test('a new analysis is a new draft with the typed texts and fresh choices', async () => {
  const answers = slowAnalyses();
  const first = await openStudy(bigIdeaMethod, setup('요 3:16'), null);
  const analysis = first.analyze();
  answers[0]?.('처음');
  await analysis;
  // another() copies both choices. The new analysis then resets exeIdx to 0 but keeps the typed
  // sentence, which is what the two expected drafts differ and agree in.
  first.choose({ exeIdx: 1, customBigIdea: '내 문장' });
  await first.mayClose();
  const next = first.another();
  const again = next.analyze();
  answers[1]?.('다시');
  await again;
  // Both may be saved within one millisecond, so in any order.
  const drafts = (await stored()).map(({ project, wizardState }) => ({ project, wizardState }));
  expect(drafts).toHaveLength(2);
  for (const [name, exeIdx] of [
    ['다시', 0],
    ['처음', 1],
  ] as const)
    expect(drafts).toContainEqual({
      project: expect.objectContaining(research(name)),
      wizardState: expect.objectContaining({ exeIdx, customBigIdea: '내 문장' }),
    });
});

test('a study goes on where it was left, also while the AI is at work, until it is approved', async () => {
  const answers = slowAnalyses();
  const wanted = setup('막 4:30');
  const underWay = async (change: Partial<StudySetup> = {}) =>
    (await studyUnderWay('ostrel', { ...wanted, ...change }))?.id;
  const study = await openStudy(bigIdeaMethod, { ...wanted, userBrief: '위로', sermonId: 'a' }, null);
  // Nothing is stored before the first answer, so this finds the study among the living ones.
  expect(await underWay()).toBe(study.id);
  const analysis = study.analyze();
  await study.mayClose();
  // Closing the wizard doesn't drop a study that is at work, so it can still be found.
  expect(await underWay()).toBe(study.id);
  answers[0]?.('요한');
  await analysis;
  // The closed study left memory once its answer was saved, so this one is rebuilt from the store,
  // at step 2.
  expect(await openStudy(bigIdeaMethod, wanted, { id: await underWay() })).toMatchObject({ stepId: 'research' });
  // An empty brief or sermon in the request matches any study; a given one has to agree. The last
  // request differs only in its method.
  expect([
    await underWay({ userBrief: '위로', sermonId: 'a' }),
    await underWay({ userBrief: '소망' }),
    await underWay({ sermonId: 'b' }),
    await underWay({ pericope: '요 3:17' }),
    (await studyUnderWay('pellisand', wanted))?.id,
  ]).toEqual([study.id, undefined, undefined, undefined, undefined]);
  // This writes to the store past the living study, which would still count as in progress.
  // mayClose removes the entry with this id, so the next search reads the stored status.
  await saveStudy('ostrel', { id: study.id, status: 'approved', pericope: '막 4:30' });
  await study.mayClose();
  expect(await underWay()).toBeUndefined();
});

async function savedStudy() {
  vi.spyOn(api, 'analyzeOstrelBigIdea').mockResolvedValue({ data: { project: research('요한') } });
  const study = await openStudy(bigIdeaMethod, setup('요 3:16'), null);
  // analyze waits for its own save, so the study returned here is already stored.
  await study.analyze();
  return study;
}

test('looking at an approved study leaves it approved; a change of its content does not', async () => {
  const study = await savedStudy();
  vi.spyOn(api, 'approveOstrelBigIdea').mockImplementation(async ({ project }) => ({
    data: { project, approved: {} },
  }));
  // Step 7 is 'approve'. Moving there is saved too, and the save queue keeps it ahead of the
  // approval.
  study.goTo(7);
  await study.approve();
  await study.mayClose();
  const [before] = await stored();
  expect(before).toMatchObject({ status: 'approved', wizardState: { step: 7 } });

  const opened = await openStudy(bigIdeaMethod, setup(''), before ?? null);
  await opened.mayClose();
  // Compared as a whole, because a save without a change would already be wrong here.
  expect(await stored()).toEqual([before]);
  const again = await openStudy(bigIdeaMethod, setup(''), before ?? null);
  again.goTo(3);
  await again.save();
  expect(await stored()).toMatchObject([{ status: 'approved', wizardState: { step: 3 } }]);
  // Puts in a verdict so that the next line has one to remove: exeIdx is among the judged choices,
  // and changing it clears the validation.
  again.changeProject({ validation: { overallPass: true } });
  again.choose({ exeIdx: 1 });
  await again.save();
  const [changed] = await stored();
  expect(changed).toMatchObject({ status: 'in_progress', wizardState: { exeIdx: 1 } });
  expect(changed?.project).not.toHaveProperty('validation.overallPass');
});

test('what was typed a moment ago is saved at the exit, and a refused save holds both the exit and the wizard', async () => {
  const study = await savedStudy();
  study.choose({ customSubject: '첫 문장' });
  // Comes before the 700 ms are over, so the text can't have been saved by the typing delay.
  await saveEverything();
  expect(await stored()).toMatchObject([{ wizardState: { customSubject: '첫 문장' } }]);

  const save = vi.spyOn(api, 'saveOstrelResearchDraft').mockRejectedValue(new Error('full'));
  // Declines to close with unsaved text, so mayClose has to answer false.
  vi.stubGlobal('confirm', () => false);
  study.choose({ customSubject: '둘째 문장' });
  await expect(saveEverything()).rejects.toThrow();
  expect([await study.mayClose(), study.state.saving]).toEqual([false, 'failed']);
  // A refused save leaves the change counted as unsaved, so the next mayClose tries again with the
  // same text.
  save.mockRestore();
  await study.mayClose();
  expect(await stored()).toMatchObject([{ wizardState: { customSubject: '둘째 문장' } }]);
});

test('typing without a pause is saved every three seconds', async () => {
  const study = await savedStudy();
  // Only the timeouts are faked, and only after the study is stored.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const save = vi.spyOn(api, 'saveOstrelResearchDraft');
  // Seven changes 500 ms apart never leave the 700 ms pause that triggers a save. They cover 3500
  // ms, so the limit of 3000 ms is reached exactly once.
  for (let typed = 0; typed < 7; typed++) {
    study.choose({ customSubject: '가'.repeat(typed + 1) });
    vi.advanceTimersByTime(500);
  }
  vi.useRealTimers();
  await vi.waitFor(() => expect(save).toHaveBeenCalledOnce());
  await study.mayClose();
  expect(save.mock.lastCall?.[0]).toMatchObject({ wizardState: { customSubject: '가'.repeat(7) } });
});

test('what was typed before a page was killed is there after the next start', async () => {
  const study = await savedStudy();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  study.choose({ customSubject: '마지막 문장' });
  // Less than the 700 ms before a save: the copy exists by now, while the store still holds the
  // empty text.
  vi.advanceTimersByTime(300);
  vi.useRealTimers();
  const copies = unsavedCopies<{ id: string }>('halvenmoor-unsaved-method-studies');
  await vi.waitFor(async () => expect(await copies.all()).toMatchObject([{ id: study.id }]));
  expect(await stored()).toMatchObject([{ wizardState: { customSubject: '' } }]);

  // A freshly loaded module has no memory of this run, as after a restart. Listing the studies
  // must bring the copy into the store and then remove it.
  vi.resetModules();
  const nextRun = await import('./studyDrafts');
  expect(await nextRun.listStudies('ostrel', '')).toMatchObject([{ wizardState: { customSubject: '마지막 문장' } }]);
  expect(await copies.all()).toEqual([]);
});

test('the pericope study opens step by step, and its own words are approved', async () => {
  const project = pericopeMethod.readProject({
    textSays: ['말한다'],
    textDoes: ['부른다'],
    pericopalTheologyCandidates: [{ statement: '후보 신학' }],
    sermonMap: { divineDemand: '지도의 요구' },
    pointCandidates: ['하나', '둘'],
  });
  const start = pericopeMethod.choicesFor(project, pericopeMethod.firstChoices);
  expect(start.pointIndices).toEqual([0, 1]);
  const confirmed = { ...start, theologyConfirmed: true, customTheology: '나의 신학' };
  // In turn: no project reaches 1, unconfirmed theology 4, confirmed theology 7, and any verdict,
  // even an empty one, 8. Without point candidates it ends at 6, although the chosen indices are
  // still there.
  expect([
    highestReachableStep(null, start),
    highestReachableStep(project, start),
    highestReachableStep(project, confirmed),
    highestReachableStep({ ...project, validation: {} }, confirmed),
    highestReachableStep({ ...project, pointCandidates: [] }, confirmed),
  ]).toEqual([1, 4, 7, 8, 6]);
  const approve = vi.spyOn(api, 'approvePellisandPericope').mockResolvedValue({ data: {} });
  await pericopeMethod.approve(project, confirmed);
  // No demand was typed, so the one from the sermon map is approved.
  expect(approve.mock.calls[0]?.[0]).toMatchObject({ customTheology: '나의 신학', customDemand: '지도의 요구' });
});

test('whoever puts words of their own in place of a candidate gets no verdict on the candidate', async () => {
  const draft = { id: 'checked', project: { validation: { overallPass: true } } };
  const study = await openStudy(pericopeMethod, setup('눅 15:11-24'), draft);
  // A change of step is not a judged choice, so the verdict has to survive it.
  study.choose({ step: 3 });
  expect(study.state.project).toHaveProperty('validation.overallPass');
  study.choose({ customTheology: '사랑' });
  expect(study.state.project).not.toHaveProperty('validation.overallPass');
});

test('the check of a big idea judges the words that will be approved', async () => {
  // Runs the real check in place of the call, so the message depends on the words that were sent.
  vi.spyOn(api, 'validateOstrelBigIdea').mockImplementation(validateOstrelBigIdea);
  const project = bigIdeaMethod.readProject(research('요한'));
  const check = (own = {}) => bigIdeaMethod.check(project, { ...bigIdeaMethod.firstChoices, exeIdx: 1, ...own });
  const tooShort = { summary: expect.stringContaining('대답이 너무 짧습니다') };
  expect(await check()).toMatchObject(tooShort);
  // Shows only that the complaint about length is gone, not that the idea passes.
  expect(await check({ customComplement: '아들을 아끼지 않고 내어 주신 그 사랑이다' })).not.toMatchObject(tooShort);
});

test('every saved study is listed, however many came later', async () => {
  for (let week = 1; week <= 21; week++) await api.saveOstrelResearchDraft({ id: `week ${week}`, pericope: '요 3:16' });
  expect(await stored()).toHaveLength(21);
});

test.each([
  ['요한복음 3:16-18', 'John 3:16-18'],
  ['Psalms 23:1-3,6', '시편 23:1-3,6절'],
])('a study of %s is listed under its passage in the other language, too', async (begun, now) => {
  await saveStudy('ostrel', { id: 'a', pericope: begun });
  // A draft of another passage, to prove that the listing filters instead of returning everything.
  await saveStudy('ostrel', { id: 'b', pericope: '로마서 5:6-11' });
  expect((await stored(now)).map(({ id }) => id)).toEqual(['a']);
});
