import { wait } from '../async';
import { pickLocaleText } from '../language/appLocale';
import { getPhoneShell, loadPhonePlugin, type PhonePlugins, requirePhonePlugin } from '../phone/phoneShell';
import { isPhoneShellApp } from '../runtime/runtime';
import { suspendAppRelock } from '../settings/appLock';

/** Lets the user choose files in the browser; none when the dialog is dismissed. */
export function pickLocalFiles(accept = '*/*', multiple = false): Promise<File[]> {
  const input = document.createElement('input');
  Object.assign(input, { type: 'file', accept, multiple, hidden: true });
  // Some engines drop an input outside the page while its dialog is open.
  document.body.append(input);
  return new Promise((resolve) => {
    const finish = () => {
      input.remove();
      resolve([...(input.files ?? [])]);
    };
    input.addEventListener('change', finish);
    input.addEventListener('cancel', finish);
    input.click();
  });
}

/** The text that the phone kept from the last pick, once. */
export async function consumePickedText(): Promise<string | null> {
  try {
    const kept = await loadPhonePlugin('SaveDownload')?.takeLastPickedText();
    return kept?.found ? String(kept.text ?? '') : null;
  } catch {
    return null;
  }
}

/** How long the phone needs after the app is back until it has kept the picked text. */
const RETURN_DELAY_MS = 250;

/**
 * The plugin's answer can get lost while the phone's file picker covers the app.
 * So the text that the phone kept counts too; it is looked up whenever the app is back in front.
 */
async function pickTextOnPhone(phone: PhonePlugins['SaveDownload']): Promise<string | null> {
  let finished = false;
  const answered = async (): Promise<string | null> => {
    try {
      const answer = await phone.pickText();
      if (finished) return null;
      const kept = await consumePickedText();
      return answer.canceled ? null : (answer.text ?? kept);
    } catch (error) {
      const kept = finished ? null : await consumePickedText();
      if (kept === null) throw error;
      return kept;
    }
  };
  let foundOnReturn: (text: string) => void = () => {};
  const returned = new Promise<string>((resolve) => {
    foundOnReturn = resolve;
  });
  const listening = await loadPhonePlugin('App')?.addListener('appStateChange', async ({ isActive }) => {
    if (!isActive) return;
    await wait(RETURN_DELAY_MS);
    const kept = finished ? null : await consumePickedText();
    if (kept !== null) foundOnReturn(kept);
  });
  try {
    return await Promise.race([answered(), returned]);
  } finally {
    finished = true;
    await listening?.remove();
  }
}

/** The text of a file that the user chooses; null when they choose none. */
export async function pickTextFile(accept = '*/*'): Promise<string | null> {
  const phone = loadPhonePlugin('SaveDownload');
  if (phone) return pickTextOnPhone(phone);
  const [file] = await pickLocalFiles(accept);
  return file ? file.text() : null;
}

/** A module file chosen on the phone: a copy in the app's cache, or only its address. */
export interface PickedModuleSource {
  name: string;
  cacheName?: string;
  uri?: string;
}

/** The module files that the user chooses on the phone; null when they choose none, or elsewhere. */
export async function pickPortableModuleSources(): Promise<PickedModuleSource[] | null> {
  if (!isPhoneShellApp()) return null;
  const allowRelock = suspendAppRelock();
  try {
    const { canceled, files = [] } = await requirePhonePlugin('SaveDownload').pickPortableModules();
    return canceled ? null : files.map(({ name, cacheName, uri }) => ({ name, cacheName, uri }));
  } finally {
    allowRelock();
  }
}

async function cacheCopyOf({ name, cacheName, uri }: PickedModuleSource): Promise<string> {
  if (cacheName) return cacheName;
  if (!uri) throw new Error(pickLocaleText(`${name} 파일을 읽지 못했습니다.`, `Could not read the file ${name}.`));
  const copy = await requirePhonePlugin('SaveDownload').copyPortableModule({ uri, name });
  if (!copy.cacheName)
    throw new Error(pickLocaleText(`${name} 파일을 복사하지 못했습니다.`, `Could not copy the file ${name}.`));
  return copy.cacheName;
}

export async function readPickedPortableModuleFile(source: PickedModuleSource): Promise<File> {
  const place = { path: await cacheCopyOf(source), directory: 'CACHE' } as const;
  const files = requirePhonePlugin('Filesystem');
  try {
    const { uri } = await files.getUri(place);
    const response = await fetch(getPhoneShell()?.convertFileSrc?.(uri) ?? uri);
    if (!response.ok) throw new Error(pickLocaleText('파일을 읽지 못했습니다.', 'Could not read the file.'));
    // Too large for the memory: the browser puts it on the disk, and calls a full one a lost connection.
    const bytes = await response.blob().catch((cause) => {
      const message = pickLocaleText(
        '파일을 읽지 못했습니다. 저장 공간이 넉넉한지 확인해 주세요.',
        'Could not read the file. Check that the device has room.',
      );
      throw new Error(message, { cause });
    });
    return new File([bytes], source.name, { type: 'application/octet-stream' });
  } finally {
    await files.deleteFile(place).catch(() => {});
  }
}

/** @public */
export async function pickPortableModuleFiles(): Promise<File[] | null> {
  const sources = await pickPortableModuleSources();
  if (!sources) return null;
  const files: File[] = [];
  // One after another: several large modules at once would not fit into a phone's memory.
  for (const source of sources) files.push(await readPickedPortableModuleFile(source));
  return files;
}
