import { base64, flag, orNull, text } from '../../nodeKit/fields';
import type { Secrets } from '../../nodeKit/secrets';
import { type Command, command } from './command';
import type { ExportFiles } from './files';
import type { GoogleSignIn } from './google';
import type { HeldBytes } from './heldBytes';
import { contactLink, webLink } from './links';
import { secretCommands } from './secretSlots';
import { webDavCommands } from './webdav';
import { fetchWebPicture } from './webPicture';

export interface CommandParts {
  files: ExportFiles;
  bytes: HeldBytes;
  secrets: Secrets;
  google: GoogleSignIn;
  openLink(url: string): Promise<unknown>;
  /** The PDF of an HTML document as Base64; empty where no browser can make one. */
  printPdf(html: string): Promise<string>;
  /** The app's own browser window; null while the user looks at it in a browser of their own. */
  window(): AppWindow | null;
  /** What the disk with the user's data still takes. */
  freeBytes(): Promise<number>;
  /** Another one for a copy of the user's data, on whichever computer. */
  computerMark: string;
  /** Ends the program once the answer to the page is out. */
  exit(): void;
}

/** What the commands ask of the window. */
export interface AppWindow {
  letPageHoldClose(): Promise<void>;
  heldReload(): boolean;
  finishClose(): Promise<void>;
  setFullscreen(on: boolean): Promise<void>;
  coverMonitorWithAudience(): Promise<void>;
}

/** The commands that the page may give. The shim answers a few more by itself. */
export function hostCommands(parts: CommandParts): (name: string, args: unknown) => Promise<unknown> {
  const { files, bytes, secrets, google, openLink, printPdf, window, freeBytes, computerMark, exit } = parts;
  let showPackage = '';

  const commands = new Map<string, Command>(
    Object.entries({
      save_export_file: command(
        { fileName: text, base64Data: orNull(base64), bytesId: orNull(text) },
        ({ fileName, base64Data, bytesId }) => files.save(fileName, base64Data ?? bytes.take(bytesId ?? '')),
      ),
      pick_kvmodule_directory: command({}, () => files.pickModuleFolder()),
      write_kvmodule_to_directory: command(
        { directory: text, fileName: text, base64Data: base64 },
        ({ directory, fileName, base64Data }) => files.writeModule(directory, fileName, base64Data),
      ),
      disk_free_bytes: command({}, () => freeBytes()),
      computer_mark: command({}, () => computerMark),
      html_to_pdf: command({ html: text }, ({ html }) => printPdf(html)),

      set_close_backup_armed: command({ armed: flag }, ({ armed }) => armed && window()?.letPageHoldClose()),
      held_reload: command({}, () => window()?.heldReload() ?? false),
      finish_close_backup: command({}, async () => {
        await window()?.finishClose();
        return window() === null;
      }),
      exit_after_cleanup: command({}, () => {
        exit();
        return window() === null;
      }),

      slideshow_fullscreen: command({ on: flag }, ({ on }) => {
        const shown = window();
        if (!shown) throw new Error('The page can only ask its browser for this');
        return shown.setFullscreen(on);
      }),
      slideshow_cover_monitor: command({}, () => window()?.coverMonitorWithAudience()),
      slideshow_stage_package: command({ json: text }, ({ json }) => {
        showPackage = json;
      }),
      slideshow_read_package: command({}, () => showPackage),
      slideshow_clear_package: command({}, () => {
        showPackage = '';
      }),

      fetch_web_picture: command({ url: text }, ({ url }) => fetchWebPicture(url)),
      open_map_url: command({ url: text }, ({ url }) => openLink(webLink(url))),
      open_contact_link: command({ url: text }, ({ url }) => openLink(contactLink(url))),

      ...secretCommands(secrets),
      ...webDavCommands(bytes),
      google_drive_authorize: command({ clientId: text, state: text, challenge: text }, (asked) =>
        google.authorize(asked),
      ),

      // There is no signed release to install; the app then offers the download page.
      check_desktop_update: command({}, () => null),
    }),
  );

  return async (name, args) => {
    const run = commands.get(name);
    if (!run) throw new Error('unknown command');
    return run(args);
  };
}
