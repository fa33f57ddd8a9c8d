import { CodedError } from '../../platform';

// biome-ignore format: reads as a list
export type PotxErrorCode =
  | 'too_large' | 'not_zip' | 'too_many_entries' | 'unsafe_path' | 'encrypted'
  | 'macro' | 'entry_too_large' | 'dtd_forbidden' | 'bad_xml' | 'no_theme';

/** Why a PowerPoint file was refused. */
export class PotxError extends CodedError {
  constructor(code: PotxErrorCode, message: string = code) {
    super(code, message);
    this.name = 'PotxError';
  }
}

export function refuse(code: PotxErrorCode): never {
  throw new PotxError(code);
}

const MIB = 1024 * 1024;
export const POTX_LIMITS = {
  fileBytes: 25 * MIB,
  entries: 3000,
  xmlBytes: 2 * MIB,
  imageBytes: 10 * MIB,
  ratio: 1000,
  imagePixels: 40_000_000,
  imageSide: 8192,
};
