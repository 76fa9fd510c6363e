/*
 * Opens the device's file dialog for loading or saving and writes the choice back into the
 * caller's record before done is called.
 */
#include "devtools/DllTest.h"

#include "engine/device/Device.h"

DESCRIBE(OpenFileName, Record,
         FIELDS(structSize, filter, customFilter, maxCustFilter, filterIndex, file, maxFile,
                fileTitle, maxFileTitle, initialDir, title, flags, fileOffset, fileExtension,
                defExt, templateName, reservedInt, flagsEx))

using engine::Device;

static void Choose(Device::FileDialog::Use use, const Shared<OpenFileName>& ofn,
                   const Callback<bool>& done) {
    // A file given beforehand wins over the folder. With only initialDir "levels", the dialog
    // starts at "levels/".
    std::string start = ofn->file;
    if (start.empty() && !ofn->initialDir.empty())
        start = ofn->initialDir + "/";
    Device::PickFile({use, ofn->title, ofn->filter, start}, [=](const std::string& path) {
        // An empty path means that nothing was chosen: the record stays as it was and done hears
        // false.
        if (!path.empty()) {
            ofn->file = path;
            // Without a slash, rfind gives npos, and adding 1 wraps to 0: the whole path is the
            // name.
            ofn->fileTitle = path.substr(path.rfind('/') + 1);
        }
        done(!path.empty());
    });
}

void DllTest::GetOpenFileName1(const Shared<OpenFileName>& ofn, const Callback<bool>& done) {
    Choose(Device::FileDialog::Use::Open, ofn, done);
}
void DllTest::GetSaveFileName1(const Shared<OpenFileName>& ofn, const Callback<bool>& done) {
    Choose(Device::FileDialog::Use::Save, ofn, done);
}
