@echo off
rem Starts the game. The package for players without a server has the sandbox, which replaces the servers.

rem If the computer failed during an update, the program may have only its old name.
if not exist "%~dp0bin\tyrsk.exe" if exist "%~dp0bin\tyrsk.exe.old" ren "%~dp0bin\tyrsk.exe.old" tyrsk.exe
set missing=bin\tyrsk.exe
if not exist "%~dp0bin\tyrsk.exe" goto incomplete
if exist "%~dp0bin\tyrsk-sandbox.exe" goto sandbox
if exist "%~dp0appConfig.json" goto client
set missing=appConfig.json
if exist "%~dp0content\sandbox" set missing=bin\tyrsk-sandbox.exe
goto incomplete

:sandbox
start "" "%~dp0bin\tyrsk-sandbox.exe" --play
exit /b

:client
start "" "%~dp0bin\tyrsk.exe"
exit /b

rem Windows also opens this file from inside the archive, without the others. The Chinese text must come last, because
rem Windows reads everything before chcp in another encoding.
:incomplete
chcp 65001 >nul
echo 缺少文件 %missing%。请（重新）解压整个文件夹，再打开其中的 play。
echo %missing% is missing. Unzip the whole folder (again), and open play there.
pause
