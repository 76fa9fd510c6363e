/*
 * Brings the client from its first frame to the login view. InitOnAwake builds the world, its
 * services and the loading controllers; InitOnStart then begins a chain in which each slow step
 * gets the next as its callback: sign-on, version check, asset update, script patch, login. A
 * client that is too old leaves the chain for the shop view. Controllers are registered in two
 * batches, the second only after the update. Restarting, a small web request and a file hash are
 * kept here too.
 */
#include "app/BGK.h"

#include "account/SignIn.h"
#include "account/SignInWatch.h"
#include "account/link/NetNotices.h"
#include "app/UpdateScreen.h"
#include "assets/bundles/AssetLoader.h"
#include "assets/update/AssetMgr.h"
#include "avatar/CustomManager.h"
#include "components/CLoadComponent.h"
#include "config/GameDefine.h"
#include "config/PhoneKeys.h"
#include "core/util/MacroDefine.h"
#include "core/world/CommonCoroutine.h"
#include "engine/data/Encode.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"
#include "engine/web/WebRequest.h"
#include "media/CustomResolutionAdapter.h"
#include "platform/Funnel.h"
#include "platform/PalluPlatformSDK.h"
#include "platform/StoreStandIn.h"
#include "scene/LoadController.h"
#include "scene/quality/QualityManager.h"
#include "scripts/ScriptDomain.h"
#include "server/NetworkController.h"
#include "social/ShareManager.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/UIManager.h"
#include "util/GameTool.h"

namespace brask {

DESCRIBE(BGK, MonoSingleton<BGK>,
         FIELDS(IsDeleteAllKey, IsOpenGuide, IsUseNewGuide, IsOfficialLogin, IsLocalServerOpen,
                mShouldCreateRole, IsUserAd))

using uikit::Emvc;

// Stamps the event with the time since the start, so that the steps of one run can be put in order
// and the gaps between them measured.
static void FunnelWithTime(const std::string& eventName) {
    Funnel(eventName, {{"time", ToText(float(Clock::SinceStart()))}});
}

constexpr const char* StartScene = "preload";
constexpr const char* HotPatchPath = "Assets/HotUpdateResources/Dll/Android/HotPatch.bytes";

// -- Creation ----------------------------------------------------------------------------------------

void BGK::InitOnAwake() {
    Rule();
    // Stands before IsKnown is read below, so a client whose keys were wiped counts as a new
    // device.
    if (!IsOfficialLogin && IsDeleteAllKey)
        GameTool::DeleteAllKey();
    ShareManager::GetInstance()->Init();
    // Read before the next line writes it, or no device would ever look new. A blank value counts
    // as missing.
    GameDefine::IsNewDevice = engine::Trim(GameTool::GetString(PhoneKeys::IsKnown)).empty();
    GameTool::SetString(PhoneKeys::IsKnown, "true");
    FunnelWithTime("Funnel_BGKAwake");
    ThisNode().Persist();
    NetNotices::GetInstance();

    MacroDefine::mIsUseInternalResourcesLoad = true;
    InstallGameWorld();
    InstallLoadingControllers();
    uikit::UIManager::Inst()->SetRootCanvasScaler(false); // until the screen turns
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, false);
}

// Both listeners are added before EnterGameWorld, which calls the first of them from inside. When
// this method returns, proxies and services are therefore registered, and InitOnAwake can go on to
// the loading controllers.
void BGK::InstallGameWorld() {
    mGameWorldInst = GameWorld::New(&ThisNode());
    mGameWorldInst->AddEnterGameWorldListener({this, &BGK::OnEnterGameWorldListener});
    mGameWorldInst->AddRestartGameWorldListener({this, &BGK::OnRestartGameWorldListener});
    mGameWorldInst->EnterGameWorld();
}

// Called from inside EnterGameWorld, as soon as the world's services are there.
void BGK::OnEnterGameWorldListener() {
    mAssetLoaderImp = assetmanager::AssetLoader::Inst();
    ThisNode().Add<opt::CustomResolutionAdapter>();
    mGameWorldInst->NotifyEnterGameComplete();
    InstallCustomMvcs();
}

void BGK::InstallCustomMvcs() {
    // The enum is the list: an entry's name is what gets registered and its number is the id, so
    // renaming an entry changes what is registered.
    for (const auto& [id, name] : NamesOf(EnumgGameProxy{}).Values())
        Emvc::Inst()->ProxyMgr()->RegistAndInit(int(id), std::string(name));
    utils::CommonCoroutine::Init();
    tolvasdk::StoreStandIn::TellAgain();
    QualityManager::Instance()->Init();
    NetworkController::GetInstance()->Init();
    CLoadComponent::GetInstance()->Init();
}

// The loading phase needs these two before the update has brought everything else.
static bool IsLoadingController(long long id) {
    return id == int(EnumUIController::LoadController) ||
           id == int(EnumUIController::UIJumpToShopController);
}

// Both calls walk the same enum, and the comparison puts each controller in exactly one batch:
// true takes the two named above, false all the others.
static void InstallControllers(bool forLoading) {
    for (const auto& [id, name] : NamesOf(EnumUIController{}).Values())
        if (IsLoadingController(id) == forLoading)
            engine::Guarded(name, [&] { // a feature that fails doesn't keep users out of the others
                Emvc::Inst()->ControllerMgr()->RegistAndInit(int(id), std::string(name));
            });
}

void BGK::InstallLoadingControllers() { InstallControllers(true); }

// -- The start-up chain ------------------------------------------------------------------------------

void BGK::InitOnStart() {
    FunnelWithTime("Funnel_BGKStart");
    SignOn();
}

// One attempt to sign on. The watch begins first, so the platform's SDK is covered as well as the
// request; its callback shows the loading view and starts a new attempt from here, with a new
// watch.
void BGK::SignOn() {
    SignInWatch::GetInstance()->Begin({this, [this] {
                                           SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, false);
                                           SignOn();
                                       }});
    if (IsOfficialLogin)
        PalluPlatformSDK::GetInstance()->SDKInit({this, &BGK::MainLoginFun}, {}, true);
    else
        MainLoginFun();
}

void BGK::MainLoginFun() {
    LoadController::GetInstance()->ShowStep("Get Server Info...", 0.1f);
    FunnelWithTime("Funnel_MainLogin_Request");
    // A failure is only counted here. The watch keeps running, since OnGatewayReply alone ends it.
    SignIn::GetInstance()->MainLogin({this, &BGK::OnGatewayReply},
                                     {this, [](const std::string& message) {
                                          Funnel("Funnel_MainLogin_Fail", {{"message", message}});
                                      }});
}

void BGK::OnGatewayReply() {
    FunnelWithTime("Funnel_MainLogin_SuccessCall");
    SignInWatch::GetInstance()->End(); // updates show by themselves how far they are
    if (IsOfficialLogin && engine::Device::System() == "android")
        VersionCheck();
    else
        StartHotFixUpdater();
}

// Either passes on to the updater or ends the chain at the shop view; in that case nothing is
// updated and no login view opens.
void BGK::VersionCheck() {
    const std::string local = engine::Device::AppVersion();
    const std::string& target = GameDefine::TargetAppVersion;
    Log::Info("localversion :" + local);
    Log::Info("targetversion :" + target);
    bool needsUpdate = NeedsUpdate(local, target);
    Funnel("Funnel_VersionCheck", {{"needupdate", ToText(needsUpdate)}});
    if (!needsUpdate) {
        StartHotFixUpdater();
        return;
    }
    if (GameDefine::closeStartDialog)
        if (auto called = engine::Device::Call("hideDialog"); !called)
            Log::Warning(called.error());
    Funnel("Funnel_VersionCheckJumpToAPPShopView");
    LoadController::GetInstance()->CloseView();
    // Works before the update because UIJumpToShopController belongs to the first batch of
    // controllers.
    SendMessage(GameCustomEvent::Open_JumpToAPPShopView);
}

// Each of the three parts counts by itself: 2.0.0 needs an update to 1.5.0.
bool BGK::NeedsUpdate(const std::string& local, const std::string& target) {
    auto localParts = engine::Split(local, ".");
    auto targetParts = engine::Split(target, ".");
    // A target without exactly three parts, an empty one included, counts as a needed update.
    if (targetParts.size() != 3)
        return true;
    for (std::size_t i = 0; i < 3; ++i) {
        auto wanted = engine::ParseInteger(targetParts[i]);
        // Parts that the local version lacks count as 0, and those after its third are ignored:
        // local 1.4 against target 1.4.1 compares 1 with 1, 4 with 4, then 0 with 1, and needs the
        // update. A target part that is no number needs it too.
        if (!wanted || (i < localParts.size() ? engine::ToLong(localParts[i]) : 0) < *wanted)
            return true;
    }
    return false;
}

void BGK::StartHotFixUpdater() {
    Funnel("Funnel_HotFixUpdater_Start");
    // The screen may still be inactive, hence Include. The scene must hold one, as the result is
    // used at once.
    Node::FindBehaviour<UpdateScreen>(Inactive::Include)
        ->StartUpdate({this, &BGK::OnUpdateFinished});
}

// The order matters: the patch goes in before the remaining controllers are registered, and these
// must be there before the login view is asked for. Without a patch file the start simply goes on.
void BGK::OnUpdateFinished() {
    Funnel("Funnel_HotFixUpdater_Success");
    if (auto patch = AssetMgr::LoadText(HotPatchPath))
        ScriptDomain::ApplyPatch(*patch);
    InstallControllers(false);
    LoadController::GetInstance()->PreStart(2, {});
    CustomManager::Instance()->SwitchForwardRenderOutline(false);
    SendMessage(GameCustomEvent::OPEN_LOGIN_VIEW);
}

// -- Restart -----------------------------------------------------------------------------------------

void BGK::OnGameRestartHandler() {
    // Clears the views and marks the world as restarting; loading the scene again is left to
    // Restart.
    Emvc::Inst()->ViewMgr()->PopAllView(true);
    mGameWorldInst->SetIsRestart(true);
}

void BGK::Restart() { engine::LoadScene(StartScene); }

// -- Small services ----------------------------------------------------------------------------------

void BGK::GetHttpMessage(const std::string& str, const Callback<std::string>& succcb,
                         const Callback<std::string>& failcb) {
    StartRoutine(GetWWW(str, "", succcb, failcb));
}

// Takes its arguments by value because it lives on over many frames, when references to the
// caller's strings and callbacks could be gone. Empty data makes it a GET, anything else a POST.
// One of the two callbacks is called, once.
Routine BGK::GetWWW(std::string str, std::string data, Callback<std::string> succcb,
                    Callback<std::string> failcb) {
    auto request =
        data.empty() ? engine::WebRequest::Get(str) : engine::WebRequest::Make("POST", str, data);
    request->Send();
    double start = Clock::SinceStart();
    while (!request->IsDone() && Clock::SinceStart() < start + wwwTimeOutInterval)
        co_await NextFrame();
    // Asks again instead of looking at the clock, so a reply that comes in the very frame the time
    // runs out still counts.
    if (!request->IsDone()) {
        request->Abort();
        failcb("Error! Http time out!");
    } else if (request->Succeeded()) {
        succcb(request->Body());
    } else {
        failcb(request->Error());
    }
}

// Reads the whole file into memory; one that can't be read throws, so callers never get an empty
// hash for it.
std::string BGK::GetMD5HashFromFile(const std::string& fileName) const {
    auto bytes = engine::Files::Read(fileName);
    if (!bytes)
        throw Error("GetMD5HashFromFile() fail,error:" + bytes.error());
    return engine::ToHex(engine::Md5(*bytes));
}

// Asks at most twice, and not at all once the permission is there. The outcome isn't reported:
// whoever needs it must check for themselves.
Routine BGK::IEWaitPre() {
    for (int tries = 0; tries < 2 && !engine::Device::HasPermission(PermissionStr); ++tries)
        engine::Device::AskPermission(PermissionStr);
    co_return;
}

} // namespace brask
