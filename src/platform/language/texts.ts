import { chooseParticles } from './particles';

/**
 * Fills `{name}` placeholders; one without a value stays, so that a slip can be seen.
 * `{count sermon|sermons}` gives "1 sermon" and "2 sermons".
 */
export const fillTextPlaceholders = (text: string, values: Readonly<Record<string, unknown>>): string => {
  const filled = text.replace(
    /\{(\w+)(?: ([^|}]+)\|([^}]+))?\}/g,
    (placeholder, name: string, one?: string, many?: string) => {
      const value = Object.hasOwn(values, name) ? values[name] : null;
      if (value == null) return placeholder;
      return one ? `${value} ${Number(value) === 1 ? one : many}` : String(value);
    },
  );
  return chooseParticles(filled);
};

/** Whole books pass through here: matching the single blanks as well would take most of the time. */
export const collapseSpaces = (text: string): string => text.replace(/\s{2,}|[^\S ]/g, ' ').trim();

/** Counts whole characters, so that none is cut in half. */
export function truncateWithEllipsis(text: string, most: number): string {
  const characters = Array.from(text);
  return characters.length <= most ? text : `${characters.slice(0, Math.max(0, most - 1)).join('')}…`;
}
