import { pickLocaleText, trimmedTextOf } from '../../platform';

export const SERMON_CATEGORY_LABELS_EN: ReadonlyMap<string, string> = new Map(
  Object.entries({
    주일예배: 'Sunday Service',
    수요예배: 'Wednesday Service',
    새벽예배: 'Dawn Service',
    금요예배: 'Friday Service',
    절기: 'Church Seasons',
    강해설교: 'Expository Sermon',
    책별설교: 'Book Series Sermon',
    주제설교: 'Topical Sermon',
    장례: 'Funeral',
    결혼: 'Wedding',
    이사: 'Farewell / Relocation',
    축하: 'Celebration',
    심방: 'Pastoral Visit',
    위로: 'Comfort & Consolation',
    새벽기도: 'Dawn Prayer Service',
    부흥: 'Revival',
    수세: 'Baptism Service',
    성찬: 'Communion',
    감사: 'Thanksgiving',
    전도: 'Evangelism',
    선교: 'Missions',
    임직·안수: 'Ordination & Laying on of Hands',
    청년: 'Youth',
    어린이·유년: 'Children',
    가정·가정예배: 'Family / Home Worship',
    추수감사: 'Harvest Thanksgiving',
    성탄: 'Christmas',
    부활: 'Easter / Resurrection',
    송구영신·신년: 'Watch Night / New Year',
    세례·입교: 'Baptism & Church Membership',
    견진·확신: 'Confirmation / Affirmation of Faith',
    환영·작별: 'Welcome & Farewell',
    특별기도회: 'Special Prayer Meeting',
    수련회·캠프: 'Retreat / Camp',
    성령강림: 'Pentecost',
    종려·고난주: 'Palm Sunday & Holy Week',
    맥추·추신: 'Pentecost Season & Thanksgiving',
    교회창립·기념: 'Church Anniversary',
    봉헌·헌당: 'Dedication / Building Dedication',
    은퇴·정년: 'Retirement',
    기타: 'Other',
    설교분석: 'Sermon Analysis',
    '대지 재구성': 'Multi-Point Restructuring',
    '원포인트 재구성': 'One-Point Restructuring',
    '가져온 원고': 'Imported Manuscript',
  }),
);

export const ANALYSIS_CATEGORY_LABELS_EN: ReadonlyMap<string, string> = new Map(
  Object.entries({
    설교분석: 'Sermon analysis',
    '대지 재구성': 'Main point rebuild',
    '원포인트 재구성': 'One-point rebuild',
    '가져온 원고': 'Imported manuscript',
    기타: 'Other',
  }),
);

export const BUILT_IN_ANALYSIS_CATEGORIES = [...ANALYSIS_CATEGORY_LABELS_EN.keys()];

export function sermonCategoryLabel(stored: unknown, language: string): string {
  const name = trimmedTextOf(stored);
  return (language === 'en' && SERMON_CATEGORY_LABELS_EN.get(name)) || name;
}

export const isBuiltInAnalysisCategory = (name: string): boolean => ANALYSIS_CATEGORY_LABELS_EN.has(name.trim());

export const analysisCategoryLabel = (name: string): string =>
  pickLocaleText(name, ANALYSIS_CATEGORY_LABELS_EN.get(name) ?? name);
