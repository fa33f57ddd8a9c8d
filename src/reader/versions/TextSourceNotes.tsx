import { HardDrive } from 'lucide-react';
import { bibleTexts } from '../../i18n';
import { useTexts } from '../../platform';
import type { VersionPassage } from '../../scripture';

const TEXT_SOURCES = {
  offline: ['textSourceOffline', 'textSourceOfflineHint'],
  api: ['textSourceOnline', 'textSourceOnlineHint'],
  llm: ['textSourceAi', 'textSourceAiHint'],
} as const;

/** Names the texts that aren't from a Bible of this device: a saved study may hold one that an AI wrote. */
export function TextSourceNotes({ passages }: { passages: readonly VersionPassage[] }) {
  const t = useTexts(bibleTexts).reader;
  return passages.map(({ version, textSource = 'offline' }) => {
    const [label, hint] = TEXT_SOURCES[textSource];
    return (
      textSource !== 'offline' && (
        <p key={version} className={`hvi-note mb-4 ${textSource === 'llm' ? 'hvi-note--warn' : ''}`}>
          {version} · {t[label]}: {t[hint]}
        </p>
      )
    );
  });
}

/** Stands beside the name of a translation of this device. */
export function OfflineMark({ passage }: { passage: VersionPassage }) {
  const t = useTexts(bibleTexts).reader;
  if (passage.textSource !== 'offline') return null;
  return (
    <span className="hv-source" title={t.textSourceOfflineHint}>
      <HardDrive size={12} aria-hidden />
      <span>{t.textSourceOffline}</span>
    </span>
  );
}
