import { useEffect, useState } from 'react';
import { bibleTexts, moduleManagerTexts } from '../../i18n';
import { type AppLocale, inBackground, onAppEvent, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { ownBibles } from '../../scripture';
import { requestGuideNavigation } from '../../shell';

export function FreeBiblesButton({ className, onLeave }: { className?: string; onLeave?(): void }) {
  const { freeBibles } = useTexts(moduleManagerTexts);
  return (
    <Button
      variant="secondary"
      size="sm"
      className={className}
      onClick={() => {
        onLeave?.();
        requestGuideNavigation('bible-versions');
      }}
    >
      {freeBibles}
    </Button>
  );
}

/** Says which translation isn't here, and offers those that can be installed. */
export const FreeBiblesNote = ({ text }: { text: string }) => (
  <p className="hvi-note mb-4 flex-wrap items-center" role="status">
    <span className="min-w-48 flex-1">{text}</span>
    <FreeBiblesButton className="hv-end" />
  </p>
);

/** The same where verses are taken from the user's own Bible: in English there may be none. */
export function NoEnglishBibleNote({ language }: { language: AppLocale }) {
  const { noEnglish } = useTexts(bibleTexts).reader;
  const [isMissing, setMissing] = useState(false);
  useEffect(() => {
    const look = () =>
      inBackground('English Bibles', async () => setMissing(language === 'en' && !(await ownBibles('en')).length));
    look();
    return onAppEvent('halvenmoor-bible-catalog-updated', look);
  }, [language]);
  return isMissing && <FreeBiblesNote text={noEnglish} />;
}
