import { resolve } from 'node:path';

/** The file that is named on the command line: npm goes to the program's folder, so it says where its user stands. */
export const typedPath = (path: string): string => resolve(process.env.INIT_CWD ?? '', path);
