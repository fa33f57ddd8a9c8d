import { Check, Copy } from 'lucide-react';
import { useEffect, useState } from 'react';
import { copyTextToClipboard } from '../platform';
import { Button } from '../platform/ui';

const COPIED_MS = 2000;

interface CopyButtonProps {
  name: string;
  /** What it's called for a moment after it was pressed. */
  doneName: string;
  text(): string;
}

export function CopyButton({ name, doneName, text }: CopyButtonProps) {
  const [copied, setCopied] = useState(false);
  useEffect(() => {
    if (!copied) return;
    const timer = setTimeout(() => setCopied(false), COPIED_MS);
    return () => clearTimeout(timer);
  }, [copied]);
  const copy = async () => {
    await copyTextToClipboard(text());
    setCopied(true);
  };
  const label = copied ? doneName : name;
  return (
    <Button variant="ghost" size="sm" icon aria-label={label} title={label} onClick={copy}>
      {copied ? <Check size={15} aria-hidden /> : <Copy size={15} aria-hidden />}
    </Button>
  );
}
