/*
 * Runs the user's gestures and faces: it opens and closes their panel, fetches the lists of
 * actions and keeps them by type, and plays a chosen clip on the avatar. A clip goes from PlayAni
 * through the download, and a landing if the avatar is in the air, to OnClip, which hands it to
 * PlayerController. curActionName holds the clip last asked for, so that an earlier one that
 * arrives late is dropped. fromType, set when the panel is opened, decides what closing does, how
 * a clip ends and whether the user's faces may play.
 */
#include "player/actions/AniController.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "assets/download/Fetch.h"
#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/record/UserFaceData.h"
#include "components/CLoadComponent.h"
#include "core/world/CommonCoroutine.h"
#include "core/world/Visit.h"
#include "engine/animation/Animator.h"
#include "net/http/SharedCall.h"
#include "player/PlayerController.h"
#include "player/actions/PreAniView.h"
#include "scene/RefreshSceneController.h"
#include "scene/document/CustomSceneInfo.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/RoomButtons.h"
#include "ui/stack/UILoading.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

#include <tuple>

DESCRIBE(AniController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void AniController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_PREANI_VIEW, {this, &AniController::OpenAni});
    BindMsg(GameCustomEvent::CLOSE_PREANI_VIEW, {this, &AniController::CloseAni});
    Watcher::On(RefreshSceneController::Refreshscene_scenechange,
                {this, &AniController::LeaveRoom});
    // Closes the page when the user sits down or is carried: a gesture would make them stand up.
    auto close = [this] {
        if (fromType == AniFromType::def && !RoomButtons::Shows(RoomButtons::Presets))
            CloseAni();
    };
    Watcher::On(RoomButtons::Changed, {this, close});
}

// -- The panel ---------------------------------------------------------------------------------------------

void AniController::OpenAni(const Any& origin) {
    // Set even if the panel is already open, so that the newest origin decides about clips, faces
    // and closing.
    fromType = origin.As<AniFromType>();
    if (_preAniLandScapeView)
        return;
    auto view = UIManager::Inst()->PushView(EnumUIView::PreAniLandScapeView);
    if (!view)
        return;
    _preAniLandScapeView = view.As<PreAniLandScapeView>();
}
void AniController::CloseAni() {
    UIManager::Close(_preAniLandScapeView);
    if (fromType == AniFromType::lrs)
        curActionName.clear(); // drops a clip that is still on its way, as the turn is over
}
void AniController::LeaveRoom() {
    // Closes first, as CloseAni needs the old fromType to know whether a pending clip must be
    // dropped.
    CloseAni();
    fromType = AniFromType::def; // as in an ordinary room
}

// Gives the list if it is known, otherwise null while it is fetched. The caller asks again after
// GetList2DataCom, which doesn't say which type has come.
const AniController::Actions* AniController::GetSysData(AniType type) {
    lastAniType = type;
    if (const Actions* known = vantorDic.Get(type))
        return known;
    // While a request is under way, further calls for its type get null and send nothing. After a
    // reply the type stays in here, but vantorDic answers before this is reached.
    if (!asked_.insert(type).second)
        return nullptr;
    auto came = [=, this](const Shared<Action_SysList>& reply) {
        vantorDic[type] = reply->action_list;
        Watcher::Dispatch(GetList2DataCom);
    };
    auto refused = [=, this](const Json& refusal) {
        // Lets a later call ask again; otherwise this type would give null for good.
        asked_.erase(type);
        SharedCall::SayRefused(refusal);
        Watcher::Dispatch(ListRefused, type);
    };
    SharedCall::Ask(PROTOCOLS::useractionlist, {{"action_type_id", int(type)}},
                    SharedCall::Read("", Callback<Shared<Action_SysList>>(this, came)),
                    {this, refused}, Asking::Quiet);
    return nullptr;
}

void AniController::SetInHome(const Shared<CustomSceneInfo>& info) {
    if (info)
        ishome = info->my_home;
}

// -- Clips ---------------------------------------------------------------------------------------------------

void AniController::GetAinRes(const std::string& clip,
                              const Callback<Shared<engine::Clip>>& action) {
    FetchClip(clip, action);
}

static bool IsWalking() {
    auto player = OwnPlayer();
    // It also walks by itself, to a bath.
    return player && (player->IsMoving() || player->curClipname == "walk");
}
// What has the avatar, such as a slide, a bench, the water or somebody's hand.
static auto Holder() {
    auto player = OwnPlayer();
    return std::tuple(bool(PlayerController::GetInstance()->IsContorl), player && player->HasBody(),
                      player && player->isInWater,
                      CLoadComponent::GetInstance()->currentInteractionStateEnum);
}

// Waits for the landing, which would end the action.
static Routine OnceLanded(Ref<Player> player, Callback<> action) {
    co_await Until([=] { return !player->IsJump(); });
    action();
}

// True means that the clip was accepted, not that it will play: it can still be dropped when it
// has loaded.
bool AniController::PlayAni(const std::string& clip) {
    if (IsWalking()) {
        Toast("停下来才能做动作");
        return false;
    }
    curActionName = clip;
    UILoading::Instance()->Show();
    // Holder() is taken now and compared when the clip is due, so whoever sat down meanwhile stays
    // seated. If A is asked for and then B while A is loading, A finds B in curActionName and
    // doesn't play.
    auto begin = Visit::Then([=, this, holder = Holder()] {
        // Not if something else has begun meanwhile.
        if (clip == curActionName && Holder() == holder)
            OnClip(clip);
    });
    // Whether the download worked isn't looked at here: OnClip finds out when it loads the clip,
    // and tells the user.
    auto there = [begin](bool) {
        UILoading::Instance()->Hide();
        auto player = OwnPlayer();
        if (player && player->IsJump())
            player->StartRoutine(OnceLanded(player, begin));
        else
            begin();
    };
    DownLoadController::GetInstance()->Download(clip, {this, there}, DownType::Action, true);
    return true;
}

void AniController::OnClip(const std::string& clip) {
    auto loaded = ResourceManager::GetInstance()->LoadAnimationClip(clip);
    bool isGame = fromType == AniFromType::lrs;
    if (!loaded)
        Toast("加载失败");
    else if (!IsWalking()) // not if the user has set out meanwhile
        PlayerController::GetInstance()->PlayerReserved(loaded,
                                                        isGame ? ClipEnd::Stays : ClipEnd::Stands);
    // Sent also when the clip didn't load or the user was walking.
    if (isGame)
        Watcher::Dispatch(LRSpalytalkani, clip);
}

// The clip must not be null, as its length sets the wait. complayer hangs on that time, not on the
// animator: a clip of 2.5 seconds calls it after 2.5, even if another clip has taken over.
Shared<engine::Clip> AniController::PlayAction(const Ref<engine::AnimatorGraph>& graph,
                                               const Ref<engine::Animator>& animator,
                                               const Shared<engine::Clip>& clip,
                                               const Callback<>& complayer) {
    ConstantUtils::AnimatorOvrrideClip(animator, graph, clip);
    brask::utils::CommonCoroutine::DelayCall(clip->Length(), complayer);
    return clip;
}

// -- Faces -----------------------------------------------------------------------------------------------------

void AniController::PlayEmoji(const std::string& face_blendshape) {
    if (fromType == AniFromType::lrs)
        return;
    isplayedemojied = true;
    PlayerController::GetInstance()->PlayerReserved(face_blendshape, VantaClient::FaceType::Face);
}
// Leaves isplayedemojied alone, so the user's own EmojiReload doesn't count a face shown on this
// avatar.
void AniController::PlayEmoji(const std::string& face_blendshape,
                              const Ref<VantaClient::CustomRoleController>& avatar) {
    if (!avatar)
        return;
    auto face = Create<VantaClient::UserFaceData>();
    face->face_blendshape = face_blendshape;
    CustomManager::Instance()->ChangeFace(avatar, VantaClient::FaceType::Face, face);
}
void AniController::EmojiReload() {
    auto player = OwnPlayer();
    auto body = player ? player->ThisNode().GetBelow<VantaClient::CustomRoleController>() : nullptr;
    // Such a body has no faces.
    const bool isWhole = body && body->creater && body->creater->isSpecial;
    // The exchange stands first so that the mark is cleared for special bodies too. A second call
    // without a new face does nothing.
    if (std::exchange(isplayedemojied, false) && !isWhole)
        PlayerController::GetInstance()->PlayerRoload();
}
void AniController::EmojiReload(const Ref<Node>& avatar) {
    // Reloads whether or not a face was played, since no mark is kept for these avatars.
    CustomManager::Instance()->Reload(avatar, [](bool worked) {
        if (!worked)
            Log::Warning("an avatar's look could not be loaded anew");
    });
}
