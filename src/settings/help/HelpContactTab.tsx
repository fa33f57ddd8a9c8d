/*
 * Shows how to reach support, followed by notes about the app. The two support constants decide
 * the layout: each one that is set gets its own card, and if both are empty the cards give way to
 * a different introduction. The notes appear in either case.
 */
import { ArrowRight, Info, Mail, Phone } from 'lucide-react';
import { helpUiTexts } from '../../i18n';
import { fillAppVersion, SUPPORT_EMAIL, SUPPORT_PHONE, useAppVersion, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { openHelpLink, openSupportMail } from './helpLinks';
import { useHelpContent } from './useHelpContent';

/**
 * The call button keeps only digits, plus and hyphen for its tel: link, since spaces and brackets
 * are there for reading: "+1 (0) 23-45" becomes "+1023-45". The card still shows the number as
 * written.
 */
export function HelpContactTab() {
  const { contactGuide: t } = useTexts(helpUiTexts);
  const { CONTACT_GUIDE: guide } = useHelpContent();
  // Filled into each note while rendering. The unfilled note is the key, so the list entries stay
  // the same elements when the version changes.
  const { version } = useAppVersion();
  // One of the two is enough: with only a phone number the usual introduction stays and the mail
  // card is left out.
  const hasDesk = Boolean(SUPPORT_EMAIL || SUPPORT_PHONE);
  return (
    <>
      <header className="hv-help__intro">
        <p className="hv-help__kicker">Contact</p>
        <h2>{guide.title}</h2>
        <p>{hasDesk ? guide.intro : guide.noDesk}</p>
      </header>
      {hasDesk && (
        <div className="hv-help__cards">
          {SUPPORT_EMAIL && (
            <section className="hv-help__contact">
              <Mail size={20} aria-hidden />
              <h3>{guide.email.label}</h3>
              <b>{SUPPORT_EMAIL}</b>
              <p>{guide.email.hint}</p>
              <Button variant="secondary" onClick={() => void openSupportMail()}>
                {t.sendEmail}
                <ArrowRight className="hvi-flip" size={16} aria-hidden />
              </Button>
            </section>
          )}
          {SUPPORT_PHONE && (
            <button
              type="button"
              className="hv-help__contact"
              onClick={() => void openHelpLink(`tel:${SUPPORT_PHONE.replace(/[^\d+-]/g, '')}`)}
            >
              <Phone size={20} aria-hidden />
              <span>{guide.phone.label}</span>
              <b>{SUPPORT_PHONE}</b>
              <span className="hv-line">
                {t.callPhone}
                <ArrowRight className="hvi-flip" size={16} aria-hidden />
              </span>
            </button>
          )}
        </div>
      )}
      <section className="hv-help__notes">
        <h3 className="hv-line">
          <Info size={18} aria-hidden />
          {t.notesTitle}
        </h3>
        <ul>
          {guide.notes.map((note) => (
            <li key={note}>{fillAppVersion(note, version)}</li>
          ))}
        </ul>
      </section>
    </>
  );
}
