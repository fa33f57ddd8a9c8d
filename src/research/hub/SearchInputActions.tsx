import { Search } from 'lucide-react';
import { IconButton } from '../../platform/ui';
import { VoiceInputButton } from '../../speech/ui';

export interface SpeechProps {
  isListening?: boolean;
  listeningTarget?: string | null;
  onToggleSpeech?(target: string): void;
}

interface SearchInputActionsProps extends SpeechProps {
  speechTarget: string;
  searchTitle: string;
  searchTooltip: string;
  micTooltip: string;
}

/** The microphone and the search button inside a search field. */
export function SearchInputActions({
  speechTarget,
  isListening,
  listeningTarget,
  onToggleSpeech,
  ...texts
}: SearchInputActionsProps) {
  return (
    <>
      {onToggleSpeech && (
        <VoiceInputButton
          listening={Boolean(isListening) && listeningTarget === speechTarget}
          label={texts.micTooltip}
          onToggle={() => onToggleSpeech(speechTarget)}
        />
      )}
      <IconButton type="submit" variant="primary" icon={Search} name={texts.searchTitle} title={texts.searchTooltip} />
    </>
  );
}
