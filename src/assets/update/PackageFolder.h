// PackageFolder: what updates have brought of one resource package. It lies on the device as "Main/", and
// holds only the bundles that differ from what was installed with the client.
//
// New ones gather beside it, in "Main.incoming/", for as many runs as it takes, and then take their places
// together: whatever cuts an update off, the client finds the old package or the new one.
#pragma once

#include "engine/files/Content.h"

struct PackageVersion {
    struct Bundle {
        std::string name; // folders are parted by "\"
        long long size = 0;
        unsigned checksum = 0;
    };
    int version = 0;
    bool isOfPlainFiles = false; // and has no file lists
    std::vector<Bundle> bundles;

    static Result<PackageVersion> Parse(const std::string& text); // of VersionLogs.txt
};

class PackageFolder {
public:
    static constexpr const char* Versions = "VersionLogs.txt";
    static constexpr const char* Lists[] = {"FileLogs.txt", "DependLogs.txt", "GroupLogs.txt"};

    explicit PackageFolder(const std::string& package);

    // What the server's version asks for. Reads a lot: for a worker.
    struct Difference {
        std::vector<PackageVersion::Bundle> toDownload;
        // What the package will consist of, beside what was installed.
        std::vector<std::string> kept;
        std::string base; // the version of that
        bool isNone = false;
        int localVersion = 0;
    };
    Difference Compare(const std::string& versions, bool checkCRC) const;

    // -- New bundles -------------------------------------------------------------------------------
    // An error when it isn't what the list says.
    Result<void> Take(const PackageVersion::Bundle& bundle, const std::string& bytes) const;
    // The last step: from here on the package is the new one, even if this call doesn't come to its end.
    Result<void> Complete(const Difference& difference,
                          const std::map<std::string, std::string>& lists,
                          const std::string& versions) const;

    // -- Use ---------------------------------------------------------------------------------------
    // Its files, for Content::Add; none when there are none, or when something newer was installed since. Ends
    // first what a cut off run left half done.
    std::shared_ptr<const engine::ContentSource> Open(bool evenIfOlder) const;

    Result<void> Remove() const;

private:
    Result<void> PutInPlace() const;
    std::string PlaceOf(const std::string& folder, const std::string& bundle) const;
    bool Holds(const std::string& folder, const PackageVersion::Bundle& bundle) const;

    std::string package_, folder_, incoming_;
};
