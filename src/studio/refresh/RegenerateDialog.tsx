import { studioTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Button, ModalFrame } from '../../platform/ui';
import { useAi, useAiAccount } from '../ai/aiState';
import { useDeck, useOpenDeck } from '../session/useDeck';

export function RegenerateDialog() {
  const w = useTexts(studioTexts);
  const choose = useDeck(({ chooseRebuild }) => chooseRebuild);
  const { signedIn, planUnavailable } = useAiAccount();
  const { phase } = useAi(useOpenDeck());
  if (!choose) return null;
  const aiAvailable = signedIn && !planUnavailable && phase === 'idle';
  return (
    <ModalFrame
      className="hvi-dialog"
      role="alertdialog"
      aria-label={w.aiRegenTitle}
      aria-describedby="hv-pw-regen"
      data-testid="ppt-regen-dialog"
      onClose={() => choose('cancel')}
    >
      <div className="hvi-dialog__head">
        <h2 className="hvi-dialog__title">{w.aiRegenTitle}</h2>
      </div>
      <div className="hvi-dialog__body">
        <p id="hv-pw-regen">{w.aiRegenMessage}</p>
        {!aiAvailable && <p role="status">{w.aiRegenNoAi}</p>}
      </div>
      <div className="hvi-dialog__foot">
        <Button variant="ghost" data-testid="ppt-regen-cancel" onClick={() => choose('cancel')}>
          {w.cancel}
        </Button>
        <Button variant="secondary" data-testid="ppt-regen-rules" data-autofocus onClick={() => choose('rules')}>
          {w.aiRegenRules}
        </Button>
        <Button data-testid="ppt-regen-ai" disabled={!aiAvailable} onClick={() => choose('ai')}>
          {w.aiRegenAi}
        </Button>
      </div>
    </ModalFrame>
  );
}
