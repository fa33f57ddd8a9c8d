import '../updates/updates.css';
import { helpUiTexts, updateNoticeTexts } from '../../i18n';
import { isCommandHostApp, isPhoneShellApp, useTexts } from '../../platform';
import { SectionHead } from '../../platform/ui';
import { ProgramUpdatePanel } from '../updates/ProgramUpdatePanel';
import { AttributionSection } from './AttributionSection';

/** Whether there is a newer program, and what this one is made of. */
export default function UpdateSettings() {
  const t = useTexts(updateNoticeTexts);
  const { unsupportedWeb } = useTexts(helpUiTexts).appUpdate;
  return (
    <>
      <SectionHead id="hvi-set-update" title={t.categoryTitle} guide={t.categoryGuide} />
      {isCommandHostApp() || isPhoneShellApp() ? <ProgramUpdatePanel /> : <p>{unsupportedWeb}</p>}
      <AttributionSection />
    </>
  );
}
