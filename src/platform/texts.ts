/** Fills `{name}` placeholders; one without a value stays, so that a slip can be seen. */
export const fillTextPlaceholders = (text: string, values: Readonly<Record<string, unknown>>): string =>
  text.replace(/\{(\w+)\}/g, (placeholder, name: string) =>
    Object.hasOwn(values, name) && values[name] != null ? String(values[name]) : placeholder,
  );
