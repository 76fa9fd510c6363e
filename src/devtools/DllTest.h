// DllTest: the desktop's own dialogs that ask for a file. A phone has none.
//
//   auto wanted = Create<OpenFileName>();
//   wanted->title = "Level";
//   DllTest::GetOpenFileName1(wanted, [=](bool isChosen) { ... wanted->file ... });
#pragma once

// What a dialog is told, and the file that was chosen. Only what has a comment is looked at.
class OpenFileName final : public Record {
    DESCRIBED(OpenFileName)
    int structSize = 0;
    Text filter; // "*.txt *.json"; unset: all files
    Text customFilter;
    int maxCustFilter = 0, filterIndex = 0;
    Text file; // the one that is offered first, then the one that was chosen
    int maxFile = 0;
    Text fileTitle; // its name without the folder, once it was chosen
    int maxFileTitle = 0;
    Text initialDir;
    Text title; // of the dialog
    int flags = 0, fileOffset = 0, fileExtension = 0;
    Text defExt, templateName;
    int reservedInt = 0, flagsEx = 0;
};

class DllTest {
public:
    // `done` hears whether a file was chosen.
    static void GetOpenFileName1(const Shared<OpenFileName>& ofn, const Callback<bool>& done);
    static void GetSaveFileName1(const Shared<OpenFileName>& ofn, const Callback<bool>& done);
};
