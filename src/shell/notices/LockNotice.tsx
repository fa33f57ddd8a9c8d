import { frameTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Button, ModalFrame } from '../../platform/ui';
import { useNavigation } from '../navigation/navigation';

const hide = () => useNavigation.setState({ lockNoticeShown: false });

/** Tells why the user can't leave the screen now. */
export function LockNotice() {
  const shown = useNavigation((state) => state.lockNoticeShown);
  const texts = useTexts(frameTexts).stayOnScreen;
  if (!shown) return null;
  return (
    <ModalFrame
      onClose={hide}
      layerClassName="hvi-scrim hvi-scrim--notice"
      className="hvi-dialog"
      aria-labelledby="hv-stay-title"
    >
      <div className="hvi-dialog__head">
        <h2 className="hvi-dialog__title" id="hv-stay-title">
          {texts.title}
        </h2>
      </div>
      <p className="hvi-dialog__body">{texts.body}</p>
      <div className="hvi-dialog__foot">
        <Button data-autofocus onClick={hide}>
          {texts.confirm}
        </Button>
      </div>
    </ModalFrame>
  );
}
