@echo off
rem Lets friends' invitations open Brightfall for this user, wherever its folder lies. "open-invitations remove" takes that back.
set key=HKCU\Software\Classes\brightfall
if "%1"=="remove" (
    reg delete %key% /f >nul
    exit /b
)
reg add %key% /ve /d "Brightfall" /f >nul
reg add %key% /v "URL Protocol" /f >nul
reg add %key%\shell\open\command /ve /d "\"%~dp0Brightfall.exe\" \"%%1\"" /f >nul
echo Invitations open Brightfall now.
pause
