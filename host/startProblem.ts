import { hasErrorCode, ownErrorWords } from '../src/platform/codedError';
import { APP_PORT } from './host';

const FULL_DISK =
  '디스크가 가득 차서 시작하지 못했습니다. 공간을 비운 뒤 다시 시작해 주세요. / The disk is full. Free some space and start again.';

/** Windows lends whole ranges of ports to other parts of itself, at each start of the computer others. */
const RESERVED_PORT = `Windows가 포트 ${APP_PORT}을 다른 데 쓰려고 잡아 두었습니다. 컴퓨터를 다시 시작해 보세요. 그래도 안 되면 "명령 프롬프트"를 관리자 권한으로 열어 다음 세 줄을 차례로 실행하세요.
Windows has reserved port ${APP_PORT} for other uses. Restart the computer. If that doesn't help, open "Command Prompt" as administrator and run these three lines:

  net stop winnat
  netsh int ipv4 add excludedportrange protocol=tcp startport=${APP_PORT} numberofports=1
  net start winnat
`;

/** Why the program did not start, and what the user can do. */
export function startProblem(error: unknown): string {
  if (hasErrorCode(error, 'ENOSPC')) return FULL_DISK;
  // Only Windows refuses a port this high.
  const isPort = hasErrorCode(error, 'EACCES') && (error as NodeJS.ErrnoException).syscall === 'listen';
  return isPort ? RESERVED_PORT : ownErrorWords(error);
}
