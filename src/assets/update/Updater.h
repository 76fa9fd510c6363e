// Updater: brings the resource packages up to date at the start. UpdateScreen begins with the main one and
// has the others follow.
// Not in use yet: GetLocalPackageVersion, GetRemotePackageVersion.
#pragma once

#include "assets/update/PackageUpdate.h"

class IUpdater;
class UpdateScreen;

// Only `build` asks the server. `develop` uses no packages at all.
ENUM(PackageMode, develop, local, build)

class Updater final : public Behaviour {
    DESCRIBED(Updater)

    // -- Set by the start scene --------------------------------------------------------------------
    bool isUseInspectorUrl = false; // instead of the address that the gateway gives
    std::string baseURL;            // of the packages, once StartUpdate has run
    // Loaded after the main package; "": none, signing in brings the first one.
    std::string gameScene;
    std::string mainPackageName = "Main";
    std::string mainPackageKey; // packages here aren't encrypted
    bool mainPackageCheckCRC = true;
    // Falls to `local` for the run when the server has no version.
    PackageMode mode = PackageMode::build;

    static Ref<Updater> Instance() { return _instance; }

    void StartUpdate(const std::shared_ptr<IUpdater>& updater);
    // `package` is the result of a check, or none.
    void UpdatePackage(const std::string& bundlePackageName,
                       const std::shared_ptr<IUpdater>& updater, bool checkCRC,
                       const Shared<PackageUpdate>& package = {}, const std::string& key = "",
                       const std::string& nextScene = "");
    void CheckPackage(const std::string& bundlePackageName, bool checkCRC,
                      const Callback<Shared<PackageUpdate>>& done);
    void GetLocalPackageVersion(const std::string& bundlePackageName,
                                const Shared<PackageUpdate>& package, const Callback<int>& done);
    void GetRemotePackageVersion(const std::string& bundlePackageName,
                                 const Shared<PackageUpdate>& package, const Callback<int>& done);

    // Asks first. What was installed with the client comes back.
    void ClearPackage(const std::string& bundlePackageName);
    void ClearPackageForButton(const std::string& name) { ClearPackage(name); }
    void Quit();

    static std::string SizeText(long long bytes); // "1.50KB"

protected:
    void Created() override;

private:
    Routine IEUpdate(std::string name, std::shared_ptr<IUpdater> updater, bool checkCRC,
                     Shared<PackageUpdate> package, std::string nextScene);
    Routine IECheck(std::string name, bool checkCRC, Callback<Shared<PackageUpdate>> done);
    static void ShowProgress(const PackageUpdate& package, float percent);

    static inline Ref<Updater> _instance;
};
