import { type Reader, readFields } from '../../nodeKit/fields';

export type Command = (args: unknown) => unknown;

/** A command that takes exactly these fields. */
export function command<F extends Record<string, Reader<unknown>>>(
  fields: F,
  run: (args: { [Name in keyof F]: ReturnType<F[Name]> }) => unknown,
): Command {
  return (args) => run(readFields(fields, args));
}
