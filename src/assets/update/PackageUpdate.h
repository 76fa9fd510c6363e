// PackageUpdate: one resource package against the content server: what a check found, and its download.
//
//   auto update = Create<PackageUpdate>("Main", server);
//   co_await update->Check(true);
//   if (update->needUpdate)
//       co_await update->Download(); // `isDone` tells whether it got there
//   update->Open();                  // the client shows what is in the package from now on
//
// A download that breaks off goes on where it was, in this run or in another.
#pragma once

#include "assets/update/PackageFolder.h"

namespace engine {
class WebRequest;
}

class PackageUpdate final : public Record {
    DESCRIBED(PackageUpdate)

    // `server` is the address above the package's folder, with "/" at its end.
    explicit PackageUpdate(std::string package = "Main", std::string server = "")
        : package_(std::move(package)), server_(std::move(server)) {}

    // -- Found by the check ------------------------------------------------------------------------
    bool needUpdate = false;
    long long sizeToDownload = 0;
    int countToDownload = 0;
    int localVersion = -1, remoteVersion = -1; // -1: unknown

    // -- While it downloads ------------------------------------------------------------------------
    long long sizeDownloaded = 0;
    int speed = 0;            // bytes a second
    Callback<float> progress; // 0 to 100, once a frame; never goes back
    bool isDone = false;

    // With `checkCRC` every file on the device is read; else only its size and what was noted count.
    Routine Check(bool checkCRC);
    Routine Download();
    void Open();

    // At the start of the client, before anything shows: what updates have brought so far, unless what was
    // installed is newer.
    static void OpenAll();

private:
    struct Item { // a bundle on its way
        PackageVersion::Bundle bundle;
        int attempts = 0;
        double startsAt = 0;
        Shared<engine::WebRequest> request;
        long long received = 0; // by it, and the seconds since the last byte
        float silence = 0;
        std::shared_ptr<std::optional<Result<void>>> written;
    };
    Routine DownloadBundles(); // sets failure_
    Routine Complete();
    bool GoOn(Item& item); // false when it has arrived
    static bool IsSilent(Item& item);
    void TryAgain(Item& item, const std::string& error);
    void Measure(const std::vector<Item>& items, double& since, long long& before);
    std::string AddressOf(const std::string& name) const;

    std::string package_, server_, versions_;
    PackageFolder::Difference difference_;
    long long arrived_ = 0; // bytes of whole bundles
    float percent_ = 0;
    std::string failure_;
};
