#!/bin/sh
# Double-click this file on macOS and Linux. Options go behind its name, as ./Halvenmoor.command --books
cd "$(dirname "$0")" || exit 1
if command -v node >/dev/null; then
  node scripts/start.mjs "$@" && exit
else
  echo 'https://nodejs.org 에서 Node.js의 LTS 버전을 설치한 뒤 이 파일을 다시 여세요.'
  echo 'Install the LTS version of Node.js from https://nodejs.org and open this file again.'
fi
# A window that closes at once would take the message with it.
[ -t 0 ] && read -r _
exit 1
