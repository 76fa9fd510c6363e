/*
 * Brings one resource package at a time up to date in a routine: check, download, open, then load
 * a scene if one was named. StartUpdate completes the server address and sends the main package
 * through UpdatePackage into IEUpdate; other packages enter at UpdatePackage, with or without the
 * result of an earlier CheckPackage. The mode decides whether the server is asked, and IEUpdate
 * may lower it from `build` to `local`, which later calls then see. The IUpdater hears of the
 * version first, then of progress, the finish and last the scene.
 */
#include "assets/update/Updater.h"

#include "assets/update/AssetMgr.h"
#include "assets/update/IUpdater.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/device/Device.h"
#include "engine/gfx/Window.h"
#include "engine/scene/Scene.h"
#include "net/http/PROTOCOLS.h"
#include "ui/dialogs/HintBillboard.h"

DESCRIBE(Updater, Behaviour,
         FIELDS(isUseInspectorUrl, baseURL, gameScene, mainPackageName, mainPackageKey,
                mainPackageCheckCRC, mode),
         METHODS(ClearPackageForButton))

void Updater::Created() {
    if (_instance && _instance != this) {
        Destroy(&ThisNode()); // the start scene was loaded again
        return;
    }
    _instance = this;
    *AssetMgr::isDeveloping = mode == PackageMode::develop;
    // The node outlives scene loads, including the one IEUpdate starts itself. So a start scene
    // that is loaded again meets the earlier instance above and gives way to it.
    ThisNode().Persist();
}

void Updater::StartUpdate(const std::shared_ptr<IUpdater>& updater) {
    if (!isUseInspectorUrl)
        baseURL = *PROTOCOLS::HotFixUrl;
    // The slash has to be there before the folder is joined on: "host/res" becomes "host/res/" and
    // then "host/res/Android/DLC/". Every system other than "ios" takes the Android folder.
    if (!baseURL.ends_with('/'))
        baseURL += '/';
    std::string folder = engine::Device::System() == "ios" ? "IOS/DLC/" : "Android/DLC/";
    if (!baseURL.ends_with(folder)) // after a first try it does
        baseURL += folder;
    UpdatePackage(mainPackageName, updater, mainPackageCheckCRC, {}, mainPackageKey, gameScene);
}

// -- One package -------------------------------------------------------------------------------------

void Updater::UpdatePackage(const std::string& name, const std::shared_ptr<IUpdater>& updater,
                            bool checkCRC, const Shared<PackageUpdate>& package, const std::string&,
                            const std::string& nextScene) {
    StartRoutine(IEUpdate(name, updater, checkCRC, package, nextScene));
}

// Takes its arguments by value, as the routine goes on after UpdatePackage has returned and
// references to the caller's strings could be gone by then.
Routine Updater::IEUpdate(std::string name, std::shared_ptr<IUpdater> updater, bool checkCRC,
                          Shared<PackageUpdate> package, std::string nextScene) {
    // A package that is handed in counts as checked and isn't checked again. Outside `build` a new
    // one stays as constructed: remoteVersion -1 and needUpdate false, so the download below is
    // passed over.
    if (!package) {
        package = Create<PackageUpdate>(name, baseURL);
        if (mode == PackageMode::build)
            co_await package->Check(checkCRC);
    }
    // After a check without a version the fall to `local` also changes the tests further down:
    // OnUpdateFinish gets true and the next scene loads from what the device has.
    if (package->remoteVersion < 0) {
        if (mode == PackageMode::build)
            mode = PackageMode::local;
        Log::Warning("非Build模式会忽略版本索引");
    }
    updater->OnVersion(
        Format("资源版本号: v{0}res{1}", engine::Device::AppVersion(), package->remoteVersion));
    Log::Info(Format("NeedUpdate:{0}", package->needUpdate));
    if (package->needUpdate && mode == PackageMode::build) {
        updater->OnMessage("需要更新, 大小: " + SizeText(package->sizeToDownload));
        Log::Info(Format("发现{0}个资源有更新，总计需要下载 {1}", package->countToDownload,
                         SizeText(package->sizeToDownload)));
        // Add-ons come while other things load and have the bar.
        package->progress = {this, [package = package.Get(), updater,
                                    isShown = name == mainPackageName](float percent) {
                                 // The package counts from 0 to 100, the listener from 0 to 1: 42
                                 // arrives as 0.42.
                                 updater->OnProgress(percent / 100);
                                 if (isShown)
                                     ShowProgress(*package, percent);
                             }};
        // The callback is stored in the package it refers to, hence Get() in its capture: a shared
        // handle there would keep the package alive through itself. Emptying it afterwards also
        // lets go of the updater.
        co_await package->Download();
        package->progress = {};
    }
    bool isUpToDate = !package->needUpdate || package->isDone;
    if (isUpToDate) {
        updater->OnProgress(1);
        updater->OnMessage("下载完成");
    }
    // Comes before OnUpdateFinish, so that a listener which loads something at once already finds
    // the new content.
    if (mode != PackageMode::develop)
        package->Open();
    // False in one case only: `build` with a download that didn't get there. The same case ends
    // the routine below before the scene, so the client doesn't go on with half an update.
    updater->OnUpdateFinish(isUpToDate || mode != PackageMode::build);
    if (nextScene.empty() || (!isUpToDate && mode == PackageMode::build))
        co_return;
    updater->OnMessage("加载场景");
    AssetMgr::LoadSceneAsync(
        nextScene, false, name,
        {this, [updater](float progress) { updater->OnLoadSceneProgress(progress); }},
        {this, [updater](const Shared<engine::SceneLoad>&) { updater->OnLoadSceneFinish(); }});
}

void Updater::ShowProgress(const PackageUpdate& package, float percent) {
    Watcher::Dispatch(MessageTypes::loadprogressvalue, percent / 100);
    std::string text = Translated("下载速度:{0}/s 进度:{1}/{2}");
    Watcher::Dispatch(MessageTypes::loadprogressdesdownload, std::string("资源下载中"),
                      Format(text, SizeText(package.speed), SizeText(package.sizeDownloaded),
                             SizeText(package.sizeToDownload)));
}

// Picks the largest unit that gives at least 1: 1023 is "1023.00B", 1536 is "1.50KB" and 1048576
// is "1.00MB". There is no step above, so 3 GB read "3072.00MB".
std::string Updater::SizeText(long long bytes) {
    constexpr double kilo = 1024, mega = kilo * kilo;
    if (double(bytes) >= mega)
        return engine::ToFixed(double(bytes) / mega, 2) + "MB";
    if (double(bytes) >= kilo)
        return engine::ToFixed(double(bytes) / kilo, 2) + "KB";
    return engine::ToFixed(double(bytes), 2) + "B";
}

// -- Questions ---------------------------------------------------------------------------------------

Routine Updater::IECheck(std::string name, bool checkCRC, Callback<Shared<PackageUpdate>> done) {
    // Outside `build` the receiver still gets a package, but an unchecked one with both versions
    // at -1.
    auto package = Create<PackageUpdate>(name, baseURL);
    if (mode == PackageMode::build)
        co_await package->Check(checkCRC);
    done(package);
}

void Updater::CheckPackage(const std::string& name, bool checkCRC,
                           const Callback<Shared<PackageUpdate>>& done) {
    StartRoutine(IECheck(name, checkCRC, done));
}

void Updater::GetLocalPackageVersion(const std::string& name, const Shared<PackageUpdate>& package,
                                     const Callback<int>& done) {
    // With a package the answer comes within this call, without one only after a check. The check
    // leaves out the CRC, as reading every file isn't needed for a version number.
    if (package)
        return done(package->localVersion);
    CheckPackage(name, false, {this, [done](const Shared<PackageUpdate>& checked) {
                                   done(checked->localVersion);
                               }});
}

void Updater::GetRemotePackageVersion(const std::string& name, const Shared<PackageUpdate>& package,
                                      const Callback<int>& done) {
    if (package)
        return done(package->remoteVersion);
    CheckPackage(name, false, {this, [done](const Shared<PackageUpdate>& checked) {
                                   done(checked->remoteVersion);
                               }});
}

void Updater::ClearPackage(const std::string& name) {
    PackageFolder folder(name); // refuses what is no package before anybody is asked
    // The answer comes after this method has returned, so the callback keeps its own copy of the
    // folder.
    HintBillboard::Show("提示", "确定要删除缓存吗",
                        {this,
                         [folder](bool isSure) {
                             if (!isSure)
                                 return;
                             if (auto removed = folder.Remove(); !removed)
                                 Log::Error(removed.error());
                             // Shows the others again, without this package.
                             PackageUpdate::OpenAll();
                         }},
                        true, 0.2f, Colour::White, Colour::Clear, "确定", "取消");
}

void Updater::Quit() { engine::Window::Close(); }
