import { describeImportSelection } from '../../modules';
import { toNfc } from '../../platform';
import { relativePathOf } from '../../platform/picker';

/** A file with its names, which it would lose on the way to a worker. */
export interface SourceFile {
  file: File;
  name: string;
  relativePath: string;
}

/** What becomes one module: a file, a set of texts, or a Bible in USFM, OSIS or JSON with a file for each book. */
export interface ImportSource {
  kind: 'file' | 'texts' | 'books';
  label: string;
  files: readonly SourceFile[];
}

export const importSourceOf = (
  kind: ImportSource['kind'],
  files: readonly File[],
  label = describeImportSelection(files),
): ImportSource => ({
  kind,
  label,
  files: files.map((file) => ({ file, name: toNfc(file.name), relativePath: relativePathOf(file) })),
});

export const fileSource = (file: File): ImportSource => importSourceOf('file', [file], toNfc(file.name));
