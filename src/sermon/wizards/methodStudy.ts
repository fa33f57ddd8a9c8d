// One study of a passage by a preaching method. It outlives its wizard: what is on the screen is in its draft, and
// nothing but its own next change ever overwrites it.

import { create } from 'zustand';
import { randomUuid } from '../../api';
import { methodStudyTexts } from '../../i18n';
import {
  type Cancelable,
  errorMessage,
  type Fields,
  fieldsOf,
  inBackground,
  notify,
  pickTexts,
  savingRhythm,
  showConfirmDialog,
  taskQueue,
  textOf,
} from '../../platform';
import { registerBeforeExitHook } from '../../shell';
import type { PreachingMethod } from '../open/methodResults';
import {
  forgetUnsavedStudy,
  keepUnsavedStudy,
  listStudies,
  readStudy,
  recoverUnsavedStudies,
  type StoredMethodStudy,
  saveStudy,
} from './studyDrafts';

export interface StudySetup {
  pericope: string;
  userBrief: string;
  audience: string;
  targetMinutes: number;
  sermonId: string | null;
}

/** What the preacher has chosen and typed, with the step that they are at. */
export type Choices = Fields & { step: number };

export interface StudyMethod<Project extends Fields, Chosen extends Choices> {
  kind: PreachingMethod;
  steps: readonly string[];
  firstChoices: Chosen;
  /** The choices that the fidelity check judges. */
  judged: readonly (keyof Chosen & string)[];
  readProject(value: unknown): Project;
  /** What a new analysis starts with: typed texts stay, choices and confirmations don't. */
  choicesFor(project: Project, before: Chosen): Chosen;
  analyze(setup: StudySetup, options: Required<Cancelable>): Promise<unknown>;
  /** Gives the new verdict. */
  check(project: Project, choices: Chosen): Promise<unknown>;
  approve(project: Project, choices: Chosen): Promise<unknown>;
  mayGoOn(step: string, project: Project, choices: Chosen): boolean;
}

export interface StudyState<Project, Chosen> {
  project: Project | null;
  choices: Chosen;
  status: 'in_progress' | 'approved';
  work: 'analysis' | 'check' | 'approval' | null;
  error: string;
  saving: 'idle' | 'saving' | 'saved' | 'failed';
}

export interface MethodStudyResult {
  project: Fields;
  approved: Fields;
  draftId: string;
}

const WAIT_MS = { afterTyping: 700, whileTyping: 3000 };

const textsOf = () => pickTexts(methodStudyTexts);

const isSameJson = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);

interface LivingStudy {
  readonly isUnsaved: boolean;
  save(): Promise<boolean>;
  keepCopy(): void;
}

/** Those that are shown, at work or not yet saved. */
const living = new Map<string, LivingStudy>();

export class MethodStudy<Project extends Fields, Chosen extends Choices> implements LivingStudy {
  readonly use;
  private readonly inQueue = taskQueue();
  private readonly rhythm = savingRhythm({
    copy: () => this.keepCopy(),
    save: () => this.save(),
    saveAtLatestMs: WAIT_MS.whileTyping,
  });
  private changes = 0;
  private savedChanges = 0;
  /** A wizard shows it. */
  isShown = true;
  private analysis = new AbortController();
  onSaved = () => {};

  constructor(
    readonly method: StudyMethod<Project, Chosen>,
    readonly setup: StudySetup,
    readonly id: string = randomUuid(),
    draft: Partial<StudyState<Project, Chosen>> = {},
  ) {
    this.use = create<StudyState<Project, Chosen>>(() => ({
      project: null,
      choices: method.firstChoices,
      status: 'in_progress',
      work: null,
      error: '',
      saving: draft.project ? 'saved' : 'idle',
      ...draft,
    }));
    this.live();
  }

  get state(): StudyState<Project, Chosen> {
    return this.use.getState();
  }

  get stepId(): string {
    return this.method.steps[this.state.choices.step] ?? '';
  }

  get isUnsaved(): boolean {
    return this.state.project !== null && this.changes > this.savedChanges;
  }

  /** Another candidate, or words of one's own in its place, take the verdict on the old one with them. */
  choose(chosen: Partial<Chosen>): void {
    const { choices, project } = this.state;
    if (Object.entries(chosen).every(([name, value]) => isSameJson(value, choices[name]))) return;
    const isOther = this.method.judged.some((name) => name in chosen && chosen[name] !== choices[name]);
    this.use.setState({
      choices: { ...choices, ...chosen },
      project: isOther && project ? { ...project, validation: undefined } : project,
      status: 'in_progress',
    });
    this.noteChange();
  }

  changeProject(change: Partial<Project>): void {
    const { project } = this.state;
    if (!project) return;
    this.use.setState({ project: { ...project, ...change }, status: 'in_progress' });
    this.noteChange();
  }

  /** Going elsewhere is no change of the content: an approved study stays approved. */
  goTo(step: number): void {
    const { choices } = this.state;
    if (step === choices.step || !this.method.steps[step]) return;
    this.use.setState({ choices: { ...choices, step } });
    this.changes++;
    void this.save();
    void this.checkIfAsked();
  }

  /** A new study of the same passage, with what was typed in this one. */
  another(): MethodStudy<Project, Chosen> {
    const next = new MethodStudy(this.method, this.setup, randomUuid(), { choices: this.state.choices });
    next.onSaved = this.onSaved;
    return next;
  }

  /** The answer belongs to this study, whatever is on the screen by then. False when there is none. */
  async analyze(): Promise<boolean> {
    const { method, setup } = this;
    const step = (id: number) => ({ ...this.state.choices, step: id });
    this.analysis = new AbortController();
    const { signal } = this.analysis;
    this.use.setState({ work: 'analysis', error: '', choices: step(1) });
    try {
      const project = method.readProject(fieldsOf(await method.analyze(setup, { signal })).project);
      this.use.setState({ project, choices: { ...method.choicesFor(project, this.state.choices), step: 2 } });
      this.changes++;
      await this.save();
      return true;
    } catch (error) {
      if (signal.aborted) this.use.setState({ choices: step(0) });
      else this.fail(error, textsOf().errors.analyzeFailed);
      return false;
    } finally {
      this.rest();
    }
  }

  cancelAnalysis(): void {
    this.analysis.abort();
  }

  async approve(): Promise<MethodStudyResult | null> {
    const { project, choices } = this.state;
    if (!project) return null;
    this.use.setState({ work: 'approval', error: '' });
    try {
      const answer = fieldsOf(await this.method.approve(project, choices));
      this.use.setState({ project: this.method.readProject(answer.project), status: 'approved' });
      this.changes++;
      await this.save();
      return { project: this.state.project ?? project, approved: fieldsOf(answer.approved), draftId: this.id };
    } catch (error) {
      this.fail(error, textsOf().errors.approveFailed);
      return null;
    } finally {
      this.rest();
    }
  }

  /** Runs the fidelity check where its step is shown without a verdict, and each time that step is entered. */
  async checkIfAsked(): Promise<void> {
    const { project, choices } = this.state;
    if (this.stepId !== 'fidelity' || !project) return;
    this.use.setState({ work: 'check', error: '' });
    const isStillAsked = () => this.stepId === 'fidelity' && this.state.work === 'check';
    try {
      const validation = await this.method.check(project, choices);
      if (!isStillAsked()) return;
      const checked = this.method.readProject({ ...this.state.project, validation });
      const isNews = !isSameJson(checked.validation, project.validation);
      this.use.setState({ project: checked });
      if (isNews) this.noteChange();
    } catch (error) {
      if (isStillAsked()) this.fail(error, textsOf().errors.validateFailed);
    } finally {
      if (this.state.work === 'check') this.rest();
    }
  }

  /** One save after the other, each with the newest state. False when the store refuses. */
  save(): Promise<boolean> {
    this.rhythm.stopSave();
    return this.inQueue(async () => {
      if (!this.isUnsaved) return true;
      const { changes } = this;
      this.use.setState({ saving: 'saving' });
      try {
        await saveStudy(this.method.kind, this.record());
        this.savedChanges = changes;
        this.keepCopy();
        this.use.setState({ saving: 'saved' });
        this.onSaved();
        this.leaveIfDone();
        return true;
      } catch (error) {
        console.warn('[method study]', error);
        this.use.setState({ saving: 'failed' });
        return false;
      }
    });
  }

  /** Whether the wizard may go: all is saved, or the preacher gives up what isn't. */
  async mayClose(): Promise<boolean> {
    const { closeUnsaved, closeAnyway } = textsOf().wizard;
    const mayGo =
      (await this.save()) ||
      (await showConfirmDialog({ message: closeUnsaved, confirmLabel: closeAnyway, tone: 'danger' }));
    if (!mayGo) return false;
    this.isShown = false;
    if (this.isUnsaved) this.keepCopy();
    if (!this.state.work) living.delete(this.id);
    return true;
  }

  show(): this {
    this.isShown = true;
    this.live();
    return this;
  }

  fail(error: unknown, otherwise: string): void {
    const message = errorMessage(error) || otherwise;
    this.use.setState({ error: message });
    if (!this.isShown) notify({ type: 'error', message });
  }

  /** Puts what isn't saved where it outlives the page. */
  keepCopy(): void {
    this.rhythm.stopCopy();
    inBackground('unsaved study', () =>
      this.isUnsaved ? keepUnsavedStudy(this.method.kind, this.record()) : forgetUnsavedStudy(this.id),
    );
  }

  private record(): StoredMethodStudy {
    const { project, choices, status } = this.state;
    const { sermonId, ...setup } = this.setup;
    return { id: this.id, ...setup, ...(sermonId && { sermonId }), project, wizardState: choices, status };
  }

  private noteChange(): void {
    this.changes++;
    if (!this.state.project) return;
    this.rhythm.copySoon();
    this.rhythm.saveAfter(WAIT_MS.afterTyping);
  }

  private live(): void {
    living.set(this.id, this);
  }

  private rest(): void {
    this.use.setState({ work: null });
    this.leaveIfDone();
  }

  private leaveIfDone(): void {
    if (!this.isShown && !this.state.work && !this.isUnsaved) living.delete(this.id);
  }
}

/** The last study of a passage that isn't approved yet, unless it is another sermon's or has another direction. */
export async function studyUnderWay(
  kind: PreachingMethod,
  { pericope, userBrief, sermonId }: Pick<StudySetup, 'pericope' | 'userBrief' | 'sermonId'>,
): Promise<Fields | null> {
  const isIt = (study: Fields) =>
    study.pericope === pericope &&
    study.status !== 'approved' &&
    (!userBrief || textOf(study.userBrief) === userBrief) &&
    (!sermonId || !study.sermonId || study.sermonId === sermonId);
  // While the AI is at work on the first answer, nothing is stored.
  const atWork = [...living.values()].filter((study) => study instanceof MethodStudy && study.method.kind === kind);
  const drafts = (atWork as MethodStudy<Fields, Choices>[]).map(({ id, setup, state }) => ({ id, ...setup, ...state }));
  return drafts.findLast(isIt) ?? (await listStudies(kind, pericope)).find(isIt) ?? null;
}

/** The study that a draft holds, as it is now; a new one without a draft. Opening changes nothing. */
export async function openStudy<Project extends Fields, Chosen extends Choices>(
  method: StudyMethod<Project, Chosen>,
  setup: StudySetup,
  draft: Fields | null,
): Promise<MethodStudy<Project, Chosen>> {
  await recoverUnsavedStudies().catch((error) => console.warn('[unsaved studies]', error));
  const id = textOf(draft?.id);
  if (!draft || !id) return new MethodStudy(method, setup);
  const alive = living.get(id);
  if (alive instanceof MethodStudy) return alive.show();
  const stored = await readStudy(method.kind, { ...draft, id });
  const known = Object.entries(fieldsOf(stored.wizardState)).filter(
    ([name, value]) =>
      typeof value === typeof method.firstChoices[name] && !(Array.isArray(value) && value.length === 0),
  );
  const study = new MethodStudy(
    method,
    {
      pericope: textOf(stored.pericope) || setup.pericope,
      userBrief: textOf(stored.userBrief),
      audience: textOf(stored.audience) || setup.audience,
      targetMinutes: Number(stored.targetMinutes) || setup.targetMinutes,
      sermonId: textOf(stored.sermonId) || setup.sermonId,
    },
    id,
    {
      project: method.readProject(stored.project),
      choices: { ...method.firstChoices, ...Object.fromEntries(known) },
      status: stored.status === 'approved' ? 'approved' : 'in_progress',
    },
  );
  if (!study.state.project?.validation) void study.checkIfAsked();
  return study;
}

async function saveForExit(study: LivingStudy): Promise<void> {
  if (!(await study.save())) throw new Error(textsOf().errors.draftSaveFailed);
}

function keepUnsaved(): void {
  for (const study of living.values())
    if (study.isUnsaved) {
      study.keepCopy();
      void study.save();
    }
}

registerBeforeExitHook(() => Promise.all([...living.values()].map(saveForExit)));
window.addEventListener('pagehide', keepUnsaved);
document.addEventListener('visibilitychange', () => document.hidden && keepUnsaved());
