/** Web pages open in the user's own browser; every other kind of link could start a program. */
export async function openInSystemBrowser(link: string): Promise<void> {
  const url = URL.canParse(link) ? new URL(link) : null;
  if (url?.protocol !== 'http:' && url?.protocol !== 'https:') throw new Error('unsupported_url');
  const { default: open } = await import('open');
  await open(url.href);
}
