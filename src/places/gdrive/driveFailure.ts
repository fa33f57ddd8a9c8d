import { googleDriveTexts } from '../../i18n';
import { fillTextPlaceholders, pickTexts } from '../../platform';

// Drive's own words for a refusal.
const FULL = ['storageQuotaExceeded', 'quotaExceeded', 'teamDriveFull', 'driveFull'];
const BUSY = ['rateLimitExceeded', 'userRateLimitExceeded', 'dailyLimitExceeded', 'sharingRateLimitExceeded'];
const NOT_ALLOWED = [
  'insufficientPermissions',
  'appNotAuthorizedToFile',
  'forbidden',
  'authError',
  'insufficientFilePermissions',
  'domainPolicy',
];
/** The user's own Google client lacks it. */
const API_OFF = 'accessNotConfigured';

type DriveProblem = keyof ReturnType<typeof googleDriveTexts>['problems'];

/** "refused": Drive doesn't say why. */
function problemOf(status: number, reason: string) {
  if (status === 401) return 'signedOut';
  if (status === 404) return 'gone';
  if (FULL.includes(reason)) return 'full';
  if (reason === API_OFF) return 'apiOff';
  if (NOT_ALLOWED.includes(reason)) return 'notAllowed';
  return BUSY.includes(reason) || status === 408 || status === 429 || status >= 500 ? 'busy' : 'refused';
}

/** Why it went wrong, and what to do next. */
const textOf = (problem: DriveProblem, values = {}) =>
  fillTextPlaceholders(pickTexts(googleDriveTexts).problems[problem], values);

export const driveError = (problem: DriveProblem, cause?: unknown): Error => new Error(textOf(problem), { cause });

/** Drive refused. */
export class DriveStatusError extends Error {
  override name = 'DriveStatusError';
  readonly problem: ReturnType<typeof problemOf>;
  constructor(
    readonly status: number,
    /** Drive's own word; empty where it has none. */
    readonly reason = '',
  ) {
    const problem = problemOf(status, reason);
    super(textOf(problem, { status }));
    this.problem = problem;
  }
}

/** A `TypeError`, as the failure of a plain `fetch` is. */
export class DriveNetworkError extends TypeError {
  override name = 'DriveNetworkError';
  constructor(options?: ErrorOptions) {
    super(textOf('unreached'), options);
  }
}
