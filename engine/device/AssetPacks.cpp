/*
 * Lets folders stand for the store's asset packs. Retrieve settles the outcome of a fetch at once
 * and notes when it began and how long it takes. The status is not stored: each question works it
 * out anew from the clock and the pretended Wi-Fi.
 */
#include "engine/device/AssetPacks.h"

#include "engine/base/Create.h"
#include "engine/base/MainThread.h"
#include "engine/base/PerWorld.h"
#include "engine/files/Files.h"
#include "engine/scene/Clock.h"

namespace engine {

AssetPacks::Pretended& AssetPacks::Pretend() {
    static PerWorld<Pretended> pretended;
    return *pretended;
}

Shared<AssetPack> AssetPacks::Retrieve(const std::string& name) {
    Pretended& pretended = Pretend();
    auto pack = Create<AssetPack>();
    auto folder = Files::Below(pretended.folder, name);
    if (!pretended.folder.empty() && folder && Files::IsFolder(*folder))
        pack->folder_ = *folder;
    else
        pack->error_ = AssetPackError::Unavailable;
    // Each fetch uses up one queued error, which replaces the result found above, even if it is
    // NoError.
    if (!pretended.errors.empty()) {
        pack->error_ = pretended.errors.front();
        pretended.errors.pop_front();
    }
    pack->waits_ = !pretended.hasWifi;
    pack->start_ = Clock::SinceStart();
    pack->seconds_ = pretended.seconds;
    return pack;
}

void AssetPacks::ShowMobileDataConfirmation(const Callback<>& done) {
    ++Pretend().confirmations;
    // Wi-Fi is set before `done` runs, so the callback already sees the packs move on.
    MainThread::Post([done] {
        Pretend().hasWifi = true;
        done();
    });
}

AssetPackStatus AssetPack::Status() const {
    using enum AssetPackStatus;
    if (waits_ && !AssetPacks::Pretend().hasWifi)
        return WaitingForWifi;
    // Time counts from the fetch, even while it waits: begun at 10 with 5 seconds and allowed at
    // 20, it is complete at once.
    if (Clock::SinceStart() < start_ + seconds_)
        return Downloading;
    return error_ == AssetPackError::NoError ? Completed : Failed;
}

bool AssetPack::IsDone() const {
    return Status() == AssetPackStatus::Completed || Status() == AssetPackStatus::Failed;
}

AssetPackError AssetPack::Error() const { return IsDone() ? error_ : AssetPackError::NoError; }

float AssetPack::Progress() const {
    if (Status() == AssetPackStatus::WaitingForWifi)
        return 0;
    // Divides only while time is left, so seconds_ is above zero: 2 of 8 seconds give 0.25.
    return IsDone() ? 1 : float((Clock::SinceStart() - start_) / seconds_);
}

std::string AssetPack::FilePath(const std::string& name) const {
    auto path = Files::Below(folder_, name);
    bool isThere = Status() == AssetPackStatus::Completed && path && Files::IsFile(*path);
    return isThere ? *path : "";
}

} // namespace engine
