// By itself, so that loading it on demand doesn't load all of the import engine.
import { adoptModuleDatabase } from '../engine/sqlite/outsideModule';

export interface AdoptionJob {
  bytes: Uint8Array;
  code: string;
  category: string;
}

export const checkModule = ({ bytes, ...module }: AdoptionJob) => adoptModuleDatabase(bytes, module);
