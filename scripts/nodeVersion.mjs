// Loaded before everything else, which an older Node can't run.
const WANTED = [20, 19];

const [major, minor] = process.versions.node.split('.').map(Number);
if (major < WANTED[0] || (major === WANTED[0] && minor < WANTED[1])) {
  console.error(
    `Node.js ${process.versions.node}은 너무 오래되었습니다. https://nodejs.org 에서 LTS 버전을 설치한 뒤 다시 시작해 주세요.\n` +
      `Node.js ${process.versions.node} is too old. Install the LTS version from https://nodejs.org and start again.`,
  );
  process.exit(1);
}
