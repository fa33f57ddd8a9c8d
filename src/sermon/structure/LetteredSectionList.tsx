import type { SermonRecord } from '../../api';
import { sermonOutlineTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { editOutline, letterForIndex, sectionsOf, setSectionBody, setSectionOutline } from './mainPoints';
import { OutlineField } from './OutlineField';

interface LetteredSectionListProps {
  sermon: SermonRecord;
  point: number;
  illustrationSectionIndex?: number;
}

export function LetteredSectionList({ sermon, point, illustrationSectionIndex }: LetteredSectionListProps) {
  const t = useTexts(sermonOutlineTexts);
  return sectionsOf(sermon, point).map(({ title, minor_points, section_content }, section) => {
    const letter = letterForIndex(section + 1);
    const isIllustration = section === illustrationSectionIndex;
    return (
      <fieldset key={letter} className="hv-fields hv-outline__section" data-illustration={isIllustration || undefined}>
        <legend>{/^[A-Z]\./.test(title.trim()) ? title : `${letter}. ${title}`}</legend>
        <OutlineField
          isLabelHidden
          label={t.outlineLine}
          placeholder={t.outlineLine}
          value={minor_points.join('\n')}
          onChange={(text) => editOutline(sermon, (now) => setSectionOutline(now, { point, section }, text))}
        />
        <OutlineField
          isLabelHidden
          label={t.sectionBody}
          placeholder={isIllustration ? t.illustrationPlaceholder : t.sectionBody}
          rows={3}
          value={section_content}
          onChange={(text) => editOutline(sermon, (now) => setSectionBody(now, { point, section }, text))}
        />
      </fieldset>
    );
  });
}
