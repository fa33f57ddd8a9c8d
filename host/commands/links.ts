const unsupported = () => new Error('unsupported_url');

export function webLink(link: string): string {
  const url = URL.canParse(link) ? new URL(link) : null;
  if (url?.protocol !== 'http:' && url?.protocol !== 'https:') throw unsupported();
  return url.href;
}

const MAIL = /^mailto:[\w.+-]+@[\w-]+(\.[\w-]+)+$/i;
const TELEPHONE = /^tel:\+?\d[\d-]*$/i;

/** A plain mail address or telephone number; further fields of a mail could attach files. */
export function contactLink(link: string): string {
  if (!MAIL.test(link) && !TELEPHONE.test(link)) throw unsupported();
  return link;
}

/** Only for links that passed one of the checks above: any other kind could start a program. */
export async function openWithSystem(link: string): Promise<void> {
  const { default: open } = await import('open');
  await open(link);
}
