import { importScreenTexts } from '../../i18n';
import { importFormatLabel } from '../../modules/engine';
import { fillTextPlaceholders as fill, getAppLocale, pickTexts } from '../../platform';
import { dotted } from '../fieldHelp';
import type { ModuleImportResult } from '../pipeline';
import type { ImportOutcome } from '../useImportScreen';

function newsOfConversion(result: ModuleImportResult, chosenFormat?: string): string {
  const { result: t, duplicate } = pickTexts(importScreenTexts);
  const { code, report, verseCount = 0, entryCount = 0, bibleValidation, detectedFormat, detectedCategory } = result;
  if (result.skipped) return fill(duplicate.skipped, { code });
  const counts = [verseCount && fill(t.verses, { verseCount }), entryCount && fill(t.entries, { entryCount })].filter(
    Boolean,
  );
  return dotted(
    counts.length ? `${t.saved}: ${counts.join(', ')}` : t.saved,
    bibleValidation && fill(t.structure, { ...bibleValidation }),
    detectedFormat &&
      detectedFormat !== chosenFormat &&
      `${t.format} ${importFormatLabel(detectedFormat, getAppLocale())}`,
    report?.storageKind === 'electron_file' && `${t.path} ${report.storagePath}`,
    detectedCategory && t[detectedCategory],
  );
}

export const outcomeOfConversion = (result: ModuleImportResult, chosenFormat?: string): ImportOutcome =>
  result.ok
    ? { report: result.report, message: () => newsOfConversion(result, chosenFormat) }
    : { report: result.report, error: result.error || (() => pickTexts(importScreenTexts).result.failed) };
