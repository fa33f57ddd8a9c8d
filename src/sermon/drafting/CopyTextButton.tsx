import { Check, Copy } from 'lucide-react';
import { useEffect, useState } from 'react';
import { sermonTexts } from '../../i18n';
import { copyTextToClipboard, showAlertDialog, useTexts } from '../../platform';
import { Button } from '../../platform/ui';

const CONFIRMED_MS = 1500;

export function CopyTextButton({ getText }: { getText(): string }) {
  const t = useTexts(sermonTexts);
  const [isCopied, setIsCopied] = useState(false);
  useEffect(() => {
    const timer = isCopied ? setTimeout(setIsCopied, CONFIRMED_MS, false) : undefined;
    return () => clearTimeout(timer);
  }, [isCopied]);

  function copy() {
    const text = getText().trim();
    if (text)
      copyTextToClipboard(text).then(
        () => setIsCopied(true),
        () => showAlertDialog(t.alerts.copyFailed),
      );
  }

  return (
    <Button variant="ghost" size="sm" onClick={copy}>
      {isCopied ? <Check size={15} aria-hidden /> : <Copy size={15} aria-hidden />}
      {isCopied ? t.buttons.copied : t.buttons.copy}
    </Button>
  );
}
