// AssetPacks: content that the store delivers beside the app, in packs that are fetched when they are needed.
// A desktop has no store: there a pack is a folder, and only tests and picture tours have some.
//
//   auto pack = AssetPacks::Retrieve("party");
//   while (!pack->IsDone())
//       co_await NextFrame();
//   if (pack->Error() == AssetPackError::NoError)
//       Files::Read(pack->FilePath("stage"));
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Enum.h"

#include <deque>
#include <string>

namespace engine {

ENUM(AssetPackError, NoError, Unavailable = 2, NetworkError = 3, AssetBundleLoadingError = 8,
     InternalError = 10)
ENUM(AssetPackStatus, Downloading = 2, Completed = 4, Failed = 5, WaitingForWifi = 6)

// One fetch.
class AssetPack final : public Record {
public:
    AssetPackStatus Status() const;
    AssetPackError Error() const; // once it is done
    bool IsDone() const;
    float Progress() const; // 0 to 1
    // The full path of one of its files; "" when it has no such file or isn't there yet.
    std::string FilePath(const std::string& name) const;

private:
    friend class AssetPacks;
    std::string folder_; // "" when there is none
    AssetPackError error_ = AssetPackError::NoError;
    bool waits_ = false;
    double start_ = 0, seconds_ = 0;
};

class AssetPacks {
public:
    static Shared<AssetPack> Retrieve(const std::string& name);
    // Asks the user whether packs may come over mobile data; `done` when he has answered.
    static void ShowMobileDataConfirmation(const Callback<>& done);

    struct Pretended {
        std::string folder;                // of the packs' folders
        double seconds = 0;                // that each takes
        bool hasWifi = true;               // without it they wait until the user agrees
        int confirmations = 0;             // how often he was asked
        std::deque<AssetPackError> errors; // of the next fetches
    };
    static Pretended& Pretend();
};

} // namespace engine
