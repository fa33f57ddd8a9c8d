/** The languages of the user's system, most wanted first, as "ko-KR". */
export function osLanguages(env: NodeJS.ProcessEnv = process.env): string[] {
  const { LANGUAGE = '', LC_ALL = '', LC_MESSAGES = '', LANG = '' } = env;
  const wanted = [...LANGUAGE.split(':'), LC_ALL, LC_MESSAGES, LANG]
    .map((name) => name.replace(/[.@].*$/, '').replaceAll('_', '-'))
    .filter((name) => /^[a-z]{2,3}(-[A-Za-z0-9]+)*$/.test(name));
  return [...new Set([...wanted, new Intl.DateTimeFormat().resolvedOptions().locale])];
}
