// BGK: the boot object. The start scene brings it along; it starts the client step by step, up to
// the login view, and lives for the whole run.
// Not in use yet: AssetLoaderImp, NewGameWorld, OnGameRestartHandler, GetHttpMessage, WaitPre, IEWaitPre.
#pragma once

#include "config/StartSwitches.h"
#include "core/Singleton.h"
#include "core/world/GameWorld.h"

namespace brask {

namespace assetmanager {
class IAssetLoader;
}

class BGK final : public MonoSingleton<BGK>, public StartSwitches {
    DESCRIBED(BGK)

    static constexpr float wwwTimeOutInterval = 15;

    Ref<assetmanager::IAssetLoader> AssetLoaderImp() const { return mAssetLoaderImp; }
    Ref<IGameWorld> NewGameWorld() const { return mGameWorldInst; }

    void InitOnAwake() override;
    void InitOnStart() override;
    void ReleaseOnDestroy() override { StartSwitches::Reset(); }

    static bool NeedsUpdate(const std::string& local, const std::string& target);

    void OnGameRestartHandler(); // restarts the client when the frame is done
    void Restart();

    // Answers with the text, or with what went wrong.
    void GetHttpMessage(const std::string& str, const Callback<std::string>& succcb,
                        const Callback<std::string>& failcb);
    Routine GetWWW(std::string str, std::string data, Callback<std::string> succcb,
                   Callback<std::string> failcb);
    std::string GetMD5HashFromFile(const std::string& fileName) const;
    void WaitPre() {}
    Routine IEWaitPre(); // asks for the permission to notify

private:
    // The steps of the start, each started by the one before.
    void InstallGameWorld();
    void OnEnterGameWorldListener();
    void InstallCustomMvcs();
    void InstallLoadingControllers();
    void SignOn();
    void MainLoginFun();
    void OnGatewayReply();
    void VersionCheck();
    void StartHotFixUpdater();
    void OnUpdateFinished();
    void OnRestartGameWorldListener() { Restart(); }

    Ref<IGameWorld> mGameWorldInst;
    Ref<assetmanager::IAssetLoader> mAssetLoaderImp;
    std::string PermissionStr = "android.permission.POST_NOTIFICATIONS";
};

} // namespace brask
