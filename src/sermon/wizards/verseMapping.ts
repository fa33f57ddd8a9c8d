import { fieldsOf, listOf } from '../../platform';
import type { ProjectItem } from '../outline';

/** The verses that a candidate names for itself. */
export const mappingOf = (value: unknown): ProjectItem[] => listOf(value).map((row) => ({ ...fieldsOf(row) }));
