import {
  getCommandHostInvoke,
  getElectronAPI,
  invokeDesktopCommandQuietly,
  isPhoneShellApp,
  loadPhonePlugin,
  localizePhrase,
  openExternalUrl,
  requirePhonePlugin,
  SUPPORT_EMAIL,
} from '../../platform';

/** In our desktop host the page never leaves for such a link: with the backup at closing armed, that looks like the end. */
function openContactLink(url: string): void {
  if (getCommandHostInvoke()) void invokeDesktopCommandQuietly('open_contact_link', { url });
  else window.location.assign(url);
}

async function composeOnPhone(): Promise<void> {
  try {
    await requirePhonePlugin('OpenMail').compose({ address: SUPPORT_EMAIL });
  } catch {
    const shared = loadPhonePlugin('Share')?.share({
      title: localizePhrase('문의'),
      text: SUPPORT_EMAIL,
      dialogTitle: localizePhrase('메일 보내기'),
    });
    // A user who closes the sheet again ends it with an error.
    await shared?.catch(() => undefined);
  }
}

/** A mail to the support desk of this build. */
export async function openSupportMail(): Promise<void> {
  if (!SUPPORT_EMAIL) return;
  if (isPhoneShellApp()) await composeOnPhone();
  else openContactLink(`mailto:${SUPPORT_EMAIL}`);
}

/** Opens a link of the help. A mail always goes to the support desk, whatever address the link holds. */
export async function openHelpLink(link: string): Promise<void> {
  const url = link.trim();
  if (/^mailto:/i.test(url)) return openSupportMail();
  if (/^tel:/i.test(url)) return openContactLink(url);
  try {
    const open = getElectronAPI()?.shell?.openExternal;
    if (open && /^https?:/i.test(url)) {
      await open(url);
      return;
    }
  } catch {
    // The page can still open it by itself.
  }
  await openExternalUrl(url);
}
