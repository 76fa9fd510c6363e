// ZipUtility: packs files and folders into a zip archive and unpacks one. Derive from the callbacks to be
// asked before each entry and told afterwards.
//
//   ZipUtility::Zip({folder + "/scene"}, folder + "/scene.zip");
#pragma once

#include "engine/data/Zip.h"

#include <iosfwd>

namespace brask::filesystem {

class ZipUtility {
public:
    using Entry = engine::ZipEntry;

    struct ZipCallback {
        virtual ~ZipCallback() = default;
        virtual bool OnPreZip(const Entry&) { return true; } // false leaves it out, with all in it
        virtual void OnPostZip(const Entry&) {}
        virtual void OnFinished(bool) {} // once, whatever happens
    };
    struct UnzipCallback {
        virtual ~UnzipCallback() = default;
        virtual bool OnPreUnzip(const Entry&) { return true; }
        virtual void OnPostUnzip(const Entry&) {} // for files
        virtual void OnFinished(bool) {}
    };

    // A file of a folder that can't be read is logged and left out. Anything else ends it without an
    // archive.
    static bool Zip(const std::vector<std::string>& filesOrFolders, const std::string& output,
                    const std::string& password = "", ZipCallback* callback = nullptr);

    // Into a folder, which is made if missing. It ends at the first entry that can't be written or whose
    // name leads out of there.
    static bool UnzipFile(const std::string& path, const std::string& folder,
                          const std::string& password = "", UnzipCallback* callback = nullptr);
    static bool UnzipFile(std::istream& archive, const std::string& folder,
                          const std::string& password = "", UnzipCallback* callback = nullptr);
};

} // namespace brask::filesystem
