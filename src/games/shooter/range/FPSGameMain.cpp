/*
 * Runs the shooting range from entering to leaving. InitEntity builds the one instance, and
 * GameMainInit opens the page and starts the state manager; the page and the states then call back
 * here. PlayerReady and AiReady fill curreadydata, and BeginGame asks for Start. TakeWeapon loads
 * a gun and hands it to the avatar, and OnShot takes it away when it is spent. Leaving the room
 * ends it through ClearSceneInfo.
 */
#include "games/shooter/range/FPSGameMain.h"

#include "assets/cache/ResourceManager.h"
#include "assets/scenebundle/ABLoader.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/data/Cipher.h"
#include "engine/templates/Template.h"
#include "games/module/MoxGameStateManager.h"
#include "games/shooter/range/GameConfig.h"
#include "player/PlayerController.h"
#include "player/guns/FPSGameWeapon.h"
#include "player/playing/GamePlayer.h"
#include "room/GameExit.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/CustomUtils.h"

DESCRIBE(FPSGameMain, ManagerBase, FIELDS(testwaittime, testcounttime))

using FPSGame::FPSWeaponData, Mox_HL::GameState;

// The user is one of these.
constexpr int Places = 8;

// -- Its life --------------------------------------------------------------------------------------------------------

void FPSGameMain::InitEntity(const Shared<RoomData>&, const Ref<Node>& gamenode) {
    // A second call changes nothing while a range stands. The instance is set before GameMainInit,
    // because the page that opens there looks it up.
    if (*instance)
        return;
    SendMessage(GameCustomEvent::OlnyShowTalk);
    *instance = engine::BuildTemplate("ManagerEntity/FPSGameMain", gamenode)->Get<FPSGameMain>();
    (*instance)->GameMainInit();
}

void FPSGameMain::GameMainInit() {
    Init();
    GameExit::GetInstance()->WhenLeft({this, &FPSGameMain::ClearSceneInfo});
    FPSGame::GameConfig();
    // Opened ahead of the state manager, so that the page can hear the first states; IsPlaying
    // copes with the manager not being there yet.
    SendMessage(GameCustomEvent::OPEN_FPSGAME_VIEW);
    mstatemanager = ThisNode().Add<Mox_HL::MoxGameStateManager>();
    mstatemanager->Init(Mox_HL::GameType::FPS);
}

void FPSGameMain::Listen(bool on) {
    Hearing(this, on)(MoxEventType::FpsWeaponFire, &FPSGameMain::OnShot);
}

// The user leaves without the gun.
void FPSGameMain::OnClear() {
    *instance = nullptr;
    // A gun still loading is no longer wanted.
    gun_.Next();
    if (auto avatar = OwnPlayer())
        avatar->ExitFPS();
    SendMessage(GameCustomEvent::CLOSE_FPSGAME_VIEW);
    Destroy(&ThisNode());
}

// -- The way to the first shot ---------------------------------------------------------------------------------------

void FPSGameMain::ChangeState(GameState state) { mstatemanager->ChangeState(state); }
bool FPSGameMain::IsPlaying() const {
    return mstatemanager && mstatemanager->StateAskedFor() == GameState::Playing;
}

void FPSGameMain::AddPlayerData() {
    auto player = Create<Mox_HL::GameUserData>();
    player->UserId = engine::NewGuid();
    curreadydata.push_back(player);
}

void FPSGameMain::PlayerReady() {
    AddPlayerData();
    ChangeState(GameState::Ready);
}

void FPSGameMain::AiReady() { StartRoutine(IReadyAI()); }
Routine FPSGameMain::IReadyAI() {
    // With the user counted, 7 names come 0.25 s apart, so the places are full after about 1.75 s.
    while (CurPlayerCount() < Places) {
        co_await Seconds(0.25f);
        AddPlayerData();
    }
    BeginGame();
}

void FPSGameMain::BeginGame() {
    if (mstatemanager->StateAskedFor() ==
        GameState::Ready) // both the clock and the last one who comes ask for it
        ChangeState(GameState::Start);
}

// -- Guns ------------------------------------------------------------------------------------------------------------

void FPSGameMain::TakeWeapon(const Shared<FPSWeaponData>& gun) {
    // Makes an earlier load unwanted, so of two quick choices only the later reaches the hand.
    gun_.Next();
    auto came = [gun](const std::string&, const Ref<AssetBundle>& bundle) {
        auto avatar = OwnPlayer();
        if (!avatar)
            return;
        Watcher::Dispatch(MessageTypes::OnClickExitProp); // puts away what the hand holds
        // Checked after the held gun is put away: holding one keeps IsContorl false, and swapping
        // guns would be refused.
        if (!PlayerController::GetInstance()->IsContorl || avatar->isInWater)
            return Toast("当前状态无法进行交互");
        auto model = bundle
                         ? ResourceManager::GetInstance()->LoadPrefabByBundle(gun->fpsdata->prefab)
                         : nullptr;
        if (!model)
            return Toast("加载失败");
        avatar->PlayFPS(model, gun->fpsdata);
    };
    ABLoader::Start(gun->fpsdata->prefab, gun_.IfWanted(came));
}

// The user puts back an empty gun.
void FPSGameMain::OnShot(const Shared<FPSWeaponData>&) {
    auto avatar = OwnPlayer();
    auto gun = avatar ? avatar->ThisNode().GetBelow<FPSGame::FPSGameWeapon>() : nullptr;
    // Bullets beside the magazine still count: 0 in it and 12 beside it keep the gun for a reload.
    if (!gun || gun->hasbullet() || gun->bulletcapacityexist())
        return;
    avatar->ExitFPS();
    Toast("弹药不足");
}
