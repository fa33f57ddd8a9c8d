import { useEffect, useState } from 'react';
import { importScreenTexts } from '../i18n';
import { type DuplicateImportPrompt, setModuleDuplicatePrompt, shownSourceName } from '../modules';
import { taskQueue, useTexts } from '../platform';
import { Button, Dialog } from '../platform/ui';
import { Facts } from './Facts';

type Answer = 'skip' | 'overwrite';

/** Asks for every import that meets a taken code, one after another. Once it is gone, all of them keep what is there. */
export function DuplicateImportDialog() {
  const t = useTexts(importScreenTexts).duplicate;
  const [asked, setAsked] = useState<(DuplicateImportPrompt & { answer(answer: Answer): void }) | null>(null);
  useEffect(() => {
    const inTurn = taskQueue();
    let leave = () => {};
    const left = new Promise<Answer>((resolve) => {
      leave = () => resolve('skip');
    });
    const ask = (question: DuplicateImportPrompt) =>
      Promise.race([left, new Promise<Answer>((answer) => setAsked({ ...question, answer }))]).finally(() =>
        setAsked(null),
      );
    const unregister = setModuleDuplicatePrompt((question) => inTurn(() => ask(question)));
    return () => {
      unregister();
      leave();
    };
  }, []);
  if (!asked) return null;
  return (
    <Dialog
      title={t.title}
      onClose={() => asked.answer('skip')}
      actions={
        <>
          <Button variant="secondary" data-autofocus onClick={() => asked.answer('skip')}>
            {t.skip}
          </Button>
          <Button variant="danger" onClick={() => asked.answer('overwrite')}>
            {t.overwrite}
          </Button>
        </>
      }
    >
      <div className="hv-import__stack">
        <p>{t.question}</p>
        <Facts
          facts={[
            [t.existing, `${asked.existingTitle} (${asked.existingCode})`],
            [t.incoming, `${asked.incomingTitle} (${asked.incomingCode})`],
          ]}
        />
        <p className="hvi-hint">{shownSourceName(asked.sourceFileName ?? '')}</p>
      </div>
    </Dialog>
  );
}
