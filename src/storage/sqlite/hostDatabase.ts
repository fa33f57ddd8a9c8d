import { CodedError, getElectronAPI, type HostOperations } from '../../platform';

/** The operations of a database that the IPC host keeps in a file of its own; null everywhere else. */
export const hostDatabase = (name: 'sqlite' | 'aiDb'): HostOperations | null => getElectronAPI()?.[name] ?? null;

/** Each operation of the host answers as the page's own of the same name does. */
export async function callHost<Answer>(host: HostOperations, operation: string, args: unknown[] = []): Promise<Answer> {
  const run = host[operation];
  if (!run) throw new CodedError('NOT_SUPPORTED', `This desktop program can't do "${operation}" yet.`);
  return (await run.apply(host, args)) as Answer;
}
