import { analysisReportTexts } from '../../i18n';

type Labels = ReturnType<typeof analysisReportTexts>;
export type ReportLabel = keyof Labels['export'];

const labelIn = (labels: Readonly<Record<string, string>>, key: string): string => labels[key] ?? key;

/** The words of a report in one language. */
export function analysisReportLabels(locale: string) {
  const texts = analysisReportTexts(locale === 'en' ? 'en' : 'ko');
  return {
    ...texts,
    labelCriteriaKey: (key: string) => labelIn(texts.criteria, key),
    labelStructureGuess: (guess: string) => labelIn(texts.structure, guess.trim()),
    /** A label without the signs that it has in the text file. */
    plain: (label: ReportLabel) => texts.export[label].replace(/^[■▶]\s*|^\[|\]$|:$/g, ''),
  };
}

export type ReportLabels = ReturnType<typeof analysisReportLabels>;
