import { dirname } from 'node:path';
import { FULL_DISK, isFullDisk } from '../scripts/problems.mjs';
import { ownErrorWords } from '../src/platform/codedError';
import { APP_PORT } from './host';

/** Windows lends whole ranges of ports to other parts of itself, at each start of the computer others. */
const RESERVED_PORT = `Windows가 포트 ${APP_PORT}을 다른 데 쓰려고 잡아 두었습니다. 컴퓨터를 다시 시작해 보세요. 그래도 안 되면 "명령 프롬프트"를 관리자 권한으로 열어 다음 세 줄을 차례로 실행하세요.
Windows has reserved port ${APP_PORT} for other uses. Restart the computer. If that doesn't help, open "Command Prompt" as administrator and run these three lines:

  net stop winnat
  netsh int ipv4 add excludedportrange protocol=tcp startport=${APP_PORT} numberofports=1
  net start winnat
`;

const REFUSED = ['EACCES', 'EPERM', 'EROFS', 'ENOENT', 'ENOTDIR', 'EEXIST'];

/** Why the program did not start, and what the user can do. */
export function startProblem(error: unknown): string {
  const { code = '', syscall, path, message } = error as NodeJS.ErrnoException;
  if (isFullDisk({ code, message })) return FULL_DISK;
  // Only Windows refuses a port this high.
  if (code === 'EACCES' && syscall === 'listen') return RESERVED_PORT;
  // A file of ours is first written under a name that tells the user nothing.
  const place = path?.endsWith('.tmp') ? dirname(path) : path;
  if (place && REFUSED.includes(code))
    return `${place}에 쓸 수 없습니다. 쓸 수 있는 폴더를 --data=<폴더>로 지정해 주세요. / Cannot write to ${place}. Name a folder where you may write with --data=<folder>.`;
  return ownErrorWords(error);
}
