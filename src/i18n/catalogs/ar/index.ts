/*
 * Re-exports the Arabic namespaces by name and hands them together to catalogOf.
 */
import { catalogOf } from '../catalog';
import * as namespaces from './namespaces';

export * from './namespaces';
export default catalogOf(namespaces);
