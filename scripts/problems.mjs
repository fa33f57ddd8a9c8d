// What the user reads when a start fails, also before anything is installed. So this file imports nothing.

export const FULL_DISK =
  '디스크가 가득 찼습니다. 1GB를 비운 뒤 다시 시작해 주세요. / The disk is full. Free 1 GB and start again.';

const READ_ONLY =
  '이 폴더에는 쓸 수 없습니다. Halvenmoor 폴더를 내 문서처럼 쓸 수 있는 곳으로 옮긴 뒤 다시 시작해 주세요. / This folder cannot be written to. Move the Halvenmoor folder to where you may write, such as your documents, and start again.';

/** An error of ours, or one with what a program complained about. */
export const isFullDisk = ({ code = '', message = '' }) =>
  /\b(ENOSPC|EDQUOT)\b|os error (28|112)\b/.test(`${code} ${message}`);

/** Ends the program with a sentence when what it needs can't be prepared. */
export function orEnd(preparing) {
  return preparing.catch((error) => {
    const isRefused = ['EACCES', 'EPERM', 'EROFS'].includes(error.code);
    console.error(isFullDisk(error) ? FULL_DISK : isRefused ? READ_ONLY : error.message);
    process.exit(1);
  });
}
