import { access, constants } from 'node:fs/promises';
import { homedir } from 'node:os';
import { delimiter, join } from 'node:path';

const NAMES = [
  'google-chrome-stable',
  'google-chrome',
  'chromium',
  'chromium-browser',
  'microsoft-edge-stable',
  'microsoft-edge',
];

function candidates(): string[] {
  const { PATH = '', ProgramFiles, 'ProgramFiles(x86)': ProgramFiles32, LOCALAPPDATA } = process.env;
  if (process.platform === 'darwin')
    return ['Google Chrome', 'Chromium', 'Microsoft Edge'].flatMap((name) =>
      ['/Applications', join(homedir(), 'Applications')].map((apps) =>
        join(apps, `${name}.app`, 'Contents/MacOS', name),
      ),
    );
  if (process.platform === 'win32') {
    const folders = [ProgramFiles, ProgramFiles32, LOCALAPPDATA].filter((folder) => folder !== undefined);
    return ['Google\\Chrome\\Application\\chrome.exe', 'Microsoft\\Edge\\Application\\msedge.exe'].flatMap((path) =>
      folders.map((folder) => join(folder, path)),
    );
  }
  const folders = PATH.split(delimiter).filter(Boolean);
  const programs = NAMES.flatMap((name) => folders.map((folder) => join(folder, name)));
  return [...programs.filter((path) => !isSnap(path)), ...programs.filter(isSnap)];
}

const isSnap = (program: string) => program.startsWith('/snap/');

/** A browser from a Snap package can't read hidden folders, where the app keeps its data. */
export const profileFolder = (program: string, dataFolder: string): string =>
  isSnap(program) ? join(homedir(), 'snap/chromium/common/halvenmoor') : join(dataFolder, 'profile');

/** The program of an installed browser that can show the app. The one that made the profile comes first. */
export async function findBrowser(recorded: string | null = null): Promise<string | null> {
  for (const path of recorded ? [recorded, ...candidates()] : candidates()) {
    const runs = await access(path, constants.X_OK).then(
      () => true,
      () => false,
    );
    if (runs) return path;
  }
  return null;
}
