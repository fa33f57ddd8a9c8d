import './VoiceInputButton.css';
import { Mic } from 'lucide-react';
import { dictationTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Button } from '../../platform/ui';

interface VoiceInputButtonProps {
  listening: boolean;
  onToggle(): void;
  label?: string;
}

/** Starts and ends dictation into the field beside it. */
export function VoiceInputButton({ listening, onToggle, label }: VoiceInputButtonProps) {
  const t = useTexts(dictationTexts);
  const name = label ?? t.voiceInput;
  return (
    <Button
      variant="ghost"
      size="sm"
      icon
      className="hv-voice-input"
      aria-pressed={listening}
      aria-label={name}
      title={name}
      onClick={onToggle}
    >
      <Mic size={16} aria-hidden />
    </Button>
  );
}
