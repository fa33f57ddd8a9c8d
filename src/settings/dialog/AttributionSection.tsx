import { ExternalLink, Scale } from 'lucide-react';
import type { ReactNode } from 'react';
import { updateNoticeTexts } from '../../i18n';
import { useCatalogTranslation, useTexts } from '../../platform';
import { Badge, OptionFold } from '../../platform/ui';
import { BIBLE_SOURCE_NOTICES, isKjvRestrictedRegion } from '../../scripture';
import { KjvUkAvailabilityNotice } from '../../scripture/ui';

const OutsideLink = ({ href, children }: { href: string; children: ReactNode }) => (
  <a className="hvi-link hv-line" href={href} target="_blank" rel="noopener noreferrer">
    {children}
    <ExternalLink size={13} aria-hidden />
  </a>
);

/** Where the texts that come with the app are from, and under which licences. */
export function AttributionSection() {
  const { t } = useCatalogTranslation();
  const { originalLicenses, openSourceLicenses } = useTexts(updateNoticeTexts);
  const notices = BIBLE_SOURCE_NOTICES.filter(({ id }) => id !== 'kjv' || !isKjvRestrictedRegion());
  return (
    <>
      <KjvUkAvailabilityNotice />
      <OptionFold
        name={
          <span className="hv-line">
            <Scale size={15} aria-hidden />
            {t('third_party_attribution.section_title')}
          </span>
        }
      >
        <p className="hvi-hint">{t('third_party_attribution.section_hint')}</p>
        <p className="hv-credits__files">
          <OutsideLink href="./ORIGINAL_LANGUAGE_LICENSES.txt">{originalLicenses}</OutsideLink>
          <OutsideLink href="./THIRD_PARTY_NOTICES.txt">{openSourceLicenses}</OutsideLink>
        </p>
        <ul className="hv-credits">
          {notices.map(({ id, title, license, lines, url }) => (
            <li key={id}>
              <h3>
                {title} <Badge text={license} />
              </h3>
              <ul>
                {lines.map((line) => (
                  <li key={line}>{line}</li>
                ))}
              </ul>
              <OutsideLink href={url}>{t('third_party_attribution.source_link')}</OutsideLink>
            </li>
          ))}
        </ul>
      </OptionFold>
    </>
  );
}
