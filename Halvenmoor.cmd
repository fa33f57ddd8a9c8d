@echo off
rem Double-click this file. Options go behind its name: Halvenmoor.cmd --books
cd /d "%~dp0"
if not exist scripts\start.mjs goto help
node scripts\start.mjs %*
rem What Windows answers for a program that it doesn't find.
if %errorlevel%==9009 goto help
if errorlevel 1 pause
exit /b

:help
rem Only the lines below hold Hangul, which needs this code page.
chcp 65001 >nul
echo.
echo 1. 압축 파일에서 바로 열었다면, 먼저 압축을 모두 풀고 그 폴더에서 다시 여세요.
echo 2. Node.js가 없으면 https://nodejs.org 에서 LTS 버전을 설치한 뒤 이 파일을 다시 여세요.
echo.
echo 1. If you opened this inside a ZIP file, extract all of it first and open it again from that folder.
echo 2. If Node.js is missing, install its LTS version from https://nodejs.org and open this file again.
echo.
pause
exit /b 1
