// A resource file that this program saved says itself what it is.
import {
  decodePortableModuleFile,
  importPortableModuleFile,
  loadUserImportReportByModuleId,
  titleFromFileName,
} from '../../modules';
import { type ImportModuleKind, isImportModuleKind } from '../../modules/engine';
import { kindOfCategory } from '../../storage';
import {
  analyzeImportFile,
  type ImportPreview,
  type ImportSource,
  labelled,
  type ModuleImportResult,
} from '../pipeline';

function kindOf(category: string): ImportModuleKind | undefined {
  const kind = kindOfCategory(category);
  return isImportModuleKind(kind) ? kind : undefined;
}

export async function previewPortableFile({ label, files }: ImportSource): Promise<ImportPreview> {
  const { resource } = await decodePortableModuleFile(files[0]?.file ?? new Blob());
  const kind = kindOf(resource.category) ?? 'bible';
  return {
    sourceLabel: label,
    code: resource.code,
    title: resource.title || titleFromFileName(label),
    analysis: {
      ...analyzeImportFile(new Uint8Array(), label),
      ...labelled('sqlite', kind),
      formatLabelKo: '자료 파일 (.kvmodule)',
      formatLabelEn: 'Resource file (.kvmodule)',
    },
    detectedFormat: 'sqlite',
    detectedCategory: kind,
    canImport: true,
  };
}

export async function convertPortableFile({ files }: ImportSource): Promise<ModuleImportResult> {
  const { code, moduleId, category, skipped } = await importPortableModuleFile(files[0]?.file ?? new File([], ''));
  const report = (await loadUserImportReportByModuleId(moduleId)) ?? undefined;
  return {
    ok: true,
    code,
    skipped,
    report,
    detectedCategory: kindOf(category),
    verseCount: report?.indexedVerseCount ?? report?.verseCount,
    entryCount: report?.indexedEntryCount ?? report?.entryCount,
    bibleValidation: report?.bibleValidation,
  };
}
