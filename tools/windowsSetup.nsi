; The setup program for Windows, packed by tools/windows. It is for the one user, asks nothing and needs no
; administrator. Designs and settings stand in the program's folder, so it lays files as cmake/layOut.cmake
; does: any file is replaced only while it is still as it was laid, and what a person removed stays away.
; Programs and libraries are always renewed.
Target amd64-unicode
SetCompressor /SOLID lzma
SetCompressorDictSize 64
!include LogicLib.nsh

!define RECORD "$INSTDIR\supt\laid.ini"
!define FOLDER_SUM "00000000000000000000000000000000"
!define REGISTRY "Software\Microsoft\Windows\CurrentVersion\Uninstall\Morvane"

Name "Morvane"
OutFile "${BUILD}/Mv_${VERSION}.exe"
Icon cmake/windows/morvane.ico
UninstallIcon cmake/windows/morvane.ico
InstallDir "$LOCALAPPDATA\Morvane"
RequestExecutionLevel user
ManifestDPIAware true
AllowSkipFiles off
AutoCloseWindow true
BrandingText " "
ShowInstDetails nevershow
ShowUninstDetails nevershow
UninstallText "Your designs and settings stay where they are."
Page instfiles
UninstPage uninstConfirm
UninstPage instfiles

Var list
Var path
Var sum ; of the file in the list
Var found ; sum of the file on the disk; empty when there is none
Var isProgram

!macro shared un
  ; Morvane itself starts the setup program of an update, and is about to end then.
  Function ${un}waitForEnd
    StrCpy $0 20
    ${Do}
      ClearErrors
      ${If} ${FileExists} "$INSTDIR\Lunivar.exe"
        FileOpen $1 "$INSTDIR\Lunivar.exe" a
        FileClose $1
      ${EndIf}
      ${If} ${FileExists} "$INSTDIR\supt\recovery\skelbo.exe"
        FileOpen $1 "$INSTDIR\supt\recovery\skelbo.exe" a
        FileClose $1
      ${EndIf}
      ${IfNot} ${Errors}
        Return
      ${EndIf}
      ${If} $0 > 0
        IntOp $0 $0 - 1
        Sleep 500
      ${ElseIf} ${Cmd} `MessageBox MB_RETRYCANCEL "Morvane is still running. Please end it first." IDCANCEL`
        Quit
      ${EndIf}
    ${Loop}
  FunctionEnd

  ; Reads the next "path=sum" of the list and looks at that file. At the end, the path is empty.
  Function ${un}nextFile
    FileReadUTF16LE $list $path
    StrCpy $path $path -2
    StrCpy $sum $path "" -32
    StrCpy $path $path -33
    StrCpy $isProgram $path "" -4
    ${If} $isProgram != ".exe"
    ${AndIf} $isProgram != ".dll"
      StrCpy $isProgram ""
    ${EndIf}
    StrCpy $found ""
    ${If} $sum != ${FOLDER_SUM}
    ${AndIf} ${FileExists} "$INSTDIR\$path"
      VPatch::GetFileMD5 "$INSTDIR\$path"
      Pop $found
    ${EndIf}
  FunctionEnd
!macroend
!insertmacro shared ""
!insertmacro shared "un."

Function layFile
  ${If} $found == $sum
    Return
  ${EndIf}
  ReadINIStr $0 "${RECORD}" Laid $path
  ${If} $isProgram == ""
    ${If} $found == ""
    ${AndIf} $0 == $sum
      Return ; removed by a person
    ${ElseIf} $found != ""
    ${AndIf} $found != $0
      Return ; made or changed by a person
    ${EndIf}
  ${EndIf}
  ${Do}
    ; In one step, so that there is a whole file at every moment.
    System::Call 'kernel32::MoveFileExW(w "$INSTDIR\.laying\$path", w "$INSTDIR\$path", i 1) i.r0'
    ${If} $0 <> 0
      Return
    ${ElseIf} ${Cmd} `MessageBox MB_RETRYCANCEL "This file could not be renewed:$\r$\n$INSTDIR\$path" IDCANCEL`
      Quit
    ${EndIf}
  ${Loop}
FunctionEnd

Section
  ShowWindow $HWNDPARENT 9 ; an update starts it minimised
  BringToFront
  Call waitForEnd
  RMDir /r "$INSTDIR\.laying" ; of a setup that was cut off
  SetOutPath "$INSTDIR\.laying"
  File /r "${BUILD}/setup/*"
  SetOutPath "$INSTDIR"

  FileOpen $list "$INSTDIR\.laying\supt\laid.ini" r
  FileReadUTF16LE $list $path ; the heading
  ${Do}
    Call nextFile
    ${If} $path == ""
      ${Break}
    ${ElseIf} $sum == ${FOLDER_SUM}
      CreateDirectory "$INSTDIR\$path"
    ${Else}
      Call layFile
    ${EndIf}
  ${Loop}
  FileClose $list
  CopyFiles /SILENT "$INSTDIR\.laying\supt\laid.ini" "${RECORD}"
  RMDir /r "$INSTDIR\.laying"

  WriteUninstaller "$INSTDIR\Uninstall.exe"
  CreateShortcut "$SMPROGRAMS\Morvane.lnk" "$INSTDIR\Lunivar.exe"
  WriteRegStr HKCU "${REGISTRY}" DisplayName "Morvane"
  WriteRegStr HKCU "${REGISTRY}" DisplayVersion "${VERSION}"
  WriteRegStr HKCU "${REGISTRY}" UninstallString '"$INSTDIR\Uninstall.exe"'
  WriteRegDWORD HKCU "${REGISTRY}" NoModify 1
  WriteRegDWORD HKCU "${REGISTRY}" NoRepair 1
SectionEnd

Function .onInstSuccess
  Exec '"$INSTDIR\Lunivar.exe"'
FunctionEnd

Section un.Morvane
  Call un.waitForEnd
  ; Of earlier updates, and the spare copy of the program.
  Delete "$INSTDIR\Updates\*.exe"
  Delete "$INSTDIR\supt\recovery\*.exe"
  FileOpen $list "${RECORD}" r
  FileReadUTF16LE $list $path
  ${Do}
    Call un.nextFile
    ${If} $path == ""
      ${Break}
    ${ElseIf} $sum == ${FOLDER_SUM}
      RMDir "$INSTDIR\$path" ; an empty one
    ${ElseIf} $found == $sum
    ${OrIf} $isProgram != ""
      Delete "$INSTDIR\$path"
    ${EndIf}
  ${Loop}
  FileClose $list
  Delete "${RECORD}"
  Delete "$INSTDIR\Uninstall.exe"
  RMDir "$INSTDIR\supt"
  RMDir "$INSTDIR"
  Delete "$SMPROGRAMS\Morvane.lnk"
  DeleteRegKey HKCU "${REGISTRY}"
SectionEnd
