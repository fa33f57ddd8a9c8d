/*
 * Runs both study wizards against a scripted AI, from an analysis through a stored draft to the
 * rendered page. The first test gathers the text of the steps and compares it with what the
 * analysis returned, so that nothing is asked of the AI that the preacher never sees. The second
 * sends the clicks of a double click to one button and follows the current step. In both, the
 * gateway must be scripted before the analysis, and the draft is saved before the wizard opens on
 * it.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { strong } from '../../../tests/ai/models';
import { scriptGateway } from '../../../tests/ai/scriptedGateway';
import { textsIn } from '../../platform';
import { onThisDevice } from '../../platform/testing';
import { I18nProvider } from '../../platform/ui';
import { analyzeOstrelBigIdea, analyzePellisandPericope } from '../ai/preachingMethods';
import { BigIdeaWizard } from './BigIdeaWizard';
import { bigIdeaMethod } from './bigIdeaMethod';
import { PericopeWizard } from './PericopeWizard';
import { pericopeMethod } from './pericopeMethod';
import { saveStudy } from './studyDrafts';

onThisDevice();

/** A choice has a name of its own, what belongs to a candidate is shown once that is chosen, and a claim after approval. */
const isShownElsewhere = (name: string) =>
  /^(?:role|level|verseMapping|textMapping|divineDemand|claim|analyzedAt)$/.test(name);

test.each([
  [bigIdeaMethod, BigIdeaWizard, analyzeOstrelBigIdea],
  [pericopeMethod, PericopeWizard, analyzePellisandPericope],
] as const)('what the AI is asked for in a study is shown in its steps: $kind', async (method, Wizard, analyze) => {
  scriptGateway(strong);
  const { project } = (await analyze({ pericope: '요 3:16-18' })).data;
  let shown = '';
  // Steps 2 to 6 are those that present the analysis; in the pericope wizard they run from
  // 'pericope' to 'map'.
  for (let step = 2; step < 7; step++) {
    // Five points are chosen instead of the first three, so that details shown only for chosen
    // points appear as well.
    const wizardState = { ...method.firstChoices, pointIndices: [0, 1, 2, 3, 4], step };
    const initialDraft = {
      id: `${method.kind} ${step}`,
      pericope: '요 3:16-18',
      project,
      wizardState,
      status: 'in_progress',
    };
    await saveStudy(method.kind, initialDraft);
    const page = render(
      <Wizard pericope="요 3:16-18" initialDraft={initialDraft} onClose={() => {}} onApproved={() => {}} />,
      { wrapper: I18nProvider },
    );
    await screen.findByRole('button', { name: '다음' });
    // The null stands for the page as it opens, before a tab is clicked; a step without tabs is
    // read just once.
    for (const tab of [null, ...screen.queryAllByRole('tab')]) {
      if (tab) fireEvent.click(tab);
      shown += document.body.textContent;
    }
    // Otherwise the next round would find the buttons and tabs of this page too.
    page.unmount();
  }
  // A replacer that returns undefined drops the property with all that is nested in it.
  const asked = JSON.parse(JSON.stringify(project, (name, value) => (isShownElsewhere(name) ? undefined : value)));
  // Comparing the list with an empty one makes a failure name the texts that are missing.
  expect(textsIn(asked).filter((text) => !shown.includes(text))).toEqual([]);
});

test('a double click on the next step skips none', async () => {
  scriptGateway(strong);
  const { project } = (await analyzeOstrelBigIdea({ pericope: '요 3:16-18' })).data;
  const initialDraft = {
    id: 'double click',
    pericope: '요 3:16-18',
    project,
    wizardState: { ...bigIdeaMethod.firstChoices, step: 2 },
    status: 'in_progress',
  };
  await saveStudy(bigIdeaMethod.kind, initialDraft);
  render(<BigIdeaWizard pericope="요 3:16-18" initialDraft={initialDraft} onClose={() => {}} onApproved={() => {}} />, {
    wrapper: I18nProvider,
  });
  const next = await screen.findByRole('button', { name: '다음' });
  // The browser counts quick clicks in detail, so a double click arrives as 1 and then 2. Only the
  // first may move the wizard on.
  for (const detail of [1, 2]) fireEvent.click(next, { detail });
  expect(document.querySelector('[aria-current=step]')?.textContent).toContain('빅아이디어');
  fireEvent.click(next, { detail: 1 });
  expect(document.querySelector('[aria-current=step]')?.textContent).toContain('신학');
});
