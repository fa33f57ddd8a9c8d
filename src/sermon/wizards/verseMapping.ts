import { listOf } from '../../platform';
import type { ProjectItem } from '../outline';
import { fieldsOf } from './studyDrafts';

/** The verses that a candidate names for itself. */
export const mappingOf = (value: unknown): ProjectItem[] => listOf(value).map((row) => ({ ...fieldsOf(row) }));
