// UpdateScreen: updates the resource packages at the start and starts the scripts that they bring. What the
// user sees meanwhile is the loading page; it hears of speed and size by events.
#pragma once

#include "assets/update/Updater.h"

class UpdateScreen final : public Behaviour {
    DESCRIBED(UpdateScreen)

    Ref<Updater> updater; // of the start scene

    // Goes on also without the network, with what is on the device. When an update breaks off the user
    // chooses: once more, or on with the old state.
    void StartUpdate(const Callback<>& onUpdateFinish);

    // One of the add-on packages, once in a run: later askers hear at once how it went.
    void UpdateOtherPackage(const std::string& bundlePackageName, bool checkCRC = true,
                            const Callback<bool>& onUpdateFinished = {});

    static inline const std::vector<std::string> SubPackageNames = {"ruv_ud_idoda", "rarororo"};

private:
    void OnUpdateFinish(bool result);
    void GoOn();

    Callback<> OnUpdateFinishAction;
    int edition_ = 0; // of Content, before the update
    static PerWorld<Map<std::string, bool>> updataSubPackageFinish;
    Map<std::string, Listeners<bool>> underWay_;
};
