/*
 * Runs the show from entering the room to leaving it. GoIn sets up the camera and the page, then
 * asks for the list of looks. StartShow brings out one look: it fetches the clips, builds the
 * avatar and hands it to a TShowAi. That walker's Arrived moves the camera and, at a set point,
 * calls StartShow again, so the show keeps itself going. `runway_` says whether a show is on, and
 * `visit_` stops callbacks of a visit that is over.
 */
#include "avatar/show/TShowController.h"

#include "avatar/CustomManager.h"
#include "avatar/show/TSCamera.h"
#include "avatar/show/TShowAi.h"
#include "avatar/show/TShowList.h"
#include "avatar/show/TShowView1.h"
#include "chat/heads/VoiceUISet.h"
#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopProxy.h"
#include "components/icons/MousePointInterMouseUI.h"
#include "config/tables/CfgManager.h"
#include "config/tables/rows/ActionRows.h"
#include "engine/draw/Camera.h"
#include "net/http/SharedCall.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "player/actions/AniController.h"
#include "proto/records/RoomData.h"
#include "scene/RefreshSceneController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "util/GameTool.h"

DESCRIBE(TShowController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void TShowController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_TSHOW_VIEW, {this, &TShowController::OnOpenLoginView});
    BindMsg(GameCustomEvent::CLOSE_TSHOW_VIEW, {this, &TShowController::CloseTShowView});
    Watcher::On(RefreshSceneController::Refreshscene_scenechange,
                {this, &TShowController::ClearTs});
    Watcher::On(GoodsOrder::Bought, {this, &TShowController::OnBought});
    // New prices, new belongings and a purchase all lead to AskPrices.
    for (const auto& changed : {ShopModel::PricesChanged, ShopModel::OwnsMore})
        Watcher::On(changed, {this, &TShowController::AskPrices});
}

void TShowController::OnOpenLoginView() {
    if (showList) // without a list there is no show
        tshowView = UIManager::Inst()->PushView(EnumUIView::TShowView1).As<TShowView1>();
}
void TShowController::CloseTShowView() {
    if (tshowView)
        tshowView->Hide();
}

// -- In and out --------------------------------------------------------------------------------------------------

void TShowController::GoIn(const Shared<RoomData>&) {
    // Clears a show still on, so entering twice doesn't leave two cameras.
    ClearTs();
    runway_ = CfgManager::Instance().GetRunwaySetting("1");
    // Without the runway's row no show starts, and ClearTs then has nothing to undo.
    if (!runway_)
        return;
    // Callbacks wrapped from here on belong to this visit; ClearTs moves on once more and so
    // silences them.
    visit_.Next();
    cam = Create<Node>("TScamera")->Add<TSCamera>();
    cam->SetStartPosition(runway_->startcamera);
    Watch(true);
    // The page is there at once: without a list the user can still leave.
    showList = Create<TShowList>();
    OnOpenLoginView();
    const Callback<Shared<TShowList>> show = visit_.IfWanted([this](const auto& list) {
        showList = list;
        loadindex = 0;
        if (tshowView)
            tshowView->ShowMode();
        StartShow();
    });
    auto looks = SharedCall::Read("", show);
    // The first refusal passes the question on to `looks_`, which ClearTs ends when the user
    // leaves.
    auto refused = [=, this](const Json&) {
        looks_.Ask(PROTOCOLS::roomroomRunwayEnter, {}, looks);
    };
    SharedCall::Ask(PROTOCOLS::roomroomRunwayEnter, {}, looks, visit_.IfWanted(refused));
}

void TShowController::ClearTs() {
    if (!runway_)
        return;
    // Comes before anything is taken down, so that no late reply builds on what is going away.
    visit_.Next();
    looks_.End();
    runway_ = nullptr;
    showList = nullptr;
    UIManager::Close(tshowView);
    // The list is emptied before its walkers go; one that is gone already is skipped.
    for (const auto& walker : std::exchange(showAis, {}))
        if (walker)
            Destroy(&walker->ThisNode());
    if (cam)
        Destroy(&cam->ThisNode());
    cam = nullptr;
    // Gives back by hand what Watch(true) took, as Watch itself needs `cam`, which is gone by now.
    VoiceUISet::HintNameText(true);
    AnimatorEditor::MousePointInterMouseUI::StateTransform(true);
    if (auto camera = CameraController::GetInstance()->GetCamera())
        camera->SetEnabled(true);
}

// -- Watching and walking about ------------------------------------------------------------------------------------

void TShowController::Watch(bool isWatching) {
    // Switches names, mouse, page and camera together, so just one of the two cameras films. Needs
    // `cam`, so a show must be on.
    isWatching_ = isWatching;
    VoiceUISet::HintNameText(!isWatching);
    AnimatorEditor::MousePointInterMouseUI::StateTransform(!isWatching);
    if (isWatching)
        SendMessage(GameCustomEvent::CLOSE_REFRESHSCENE_VIEW, false);
    else
        SendMessage(GameCustomEvent::OPEN_REFRESHSCENE_VIEW, false);
    cam->SetCameraEnable(isWatching);
    CameraController::GetInstance()->GetCamera()->SetEnabled(!isWatching);
}

void TShowController::ToTshow() {
    auto player = PlayerController::GetInstance();
    player->EndUse(); // it may sit
    // Taken after EndUse and before the move to Away, since ToNor brings the player back to it.
    playerpos = player->GetRolePosition();
    player->EnableCharacterController(false);
    player->SetRolePosition(PlayerController::Away);
    Watch(true);
}

void TShowController::ToNor() {
    auto player = PlayerController::GetInstance();
    // Only a player still at Away is put back. After GoIn alone they were not moved, so just the
    // page and the cameras change.
    if (player->GetRolePosition() == PlayerController::Away) { // not led on by a friend
        player->SetRolePosition(playerpos);
        player->EnableCharacterController(true);
    }
    Watch(false);
}

// -- One look after the other --------------------------------------------------------------------------------------

static std::string ClipOf(const List<int>& ids) {
    // Picks one of the ids by chance. No ids, or an id without a row, give "".
    if (ids.empty())
        return "";
    const auto* row = CfgManager::Instance().dicActionClip.Get(
        ToText(ids[std::size_t(GameTool::Random(0, int(ids.size())))]));
    return row ? std::string((*row)->action_clip_name) : "";
}

void TShowController::StartShow() {
    if (showList->mould_list.empty())
        return;
    // Counted up first, because ShowCurrent and CurModel below go by the new number.
    ++loadindex;
    if (tshowView)
        tshowView->ShowCurrent();
    // Held by the callbacks, so the avatar is made from this look even if the index has moved on
    // by then.
    const auto look = showList->mould_list[std::size_t(CurModel())];
    const std::string walk = ClipOf(runway_->walkid), pose = ClipOf(runway_->possid);
    // Checks the visit itself instead of using IfWanted: an avatar that comes too late has to be
    // destroyed, not just ignored.
    auto built = [=, this, isHere = visit_.StillWanted()](const Ref<Node>& avatar) {
        if (avatar && isHere())
            SetModel(avatar, walk, pose);
        else
            Destroy(avatar);
    };
    auto posed = visit_.IfWanted([=, this](const Shared<engine::Clip>&) {
        CustomManager::Instance()->CreatePlayer(Gender::Woman, {this, built}, look->mould_wear);
    });
    auto walks = [=](const Shared<engine::Clip>&) {
        AniController::GetInstance()->GetAinRes(pose, posed);
    };
    // Read from here upwards: first the walk clip, then the pose clip, then the avatar. The clips
    // handed over go unused, as TShowAi loads them by name.
    AniController::GetInstance()->GetAinRes(walk, visit_.IfWanted(walks));
}

void TShowController::SetModel(const Ref<Node>& avatar, const std::string& walkname,
                               const std::string& possname) {
    auto walker = Create<Node>("ShowAI")->Add<TShowAi>();
    // The avatar sits at the walker's origin and moves along with it; TShowAi looks for the
    // animator below its own node.
    avatar->SetParent(&walker->ThisNode(), Keep::LocalPlace);
    avatar->SetLocalPosition({});
    avatar->SetLocalRotation({});
    // The listeners are there before Born starts the walk, so no point goes unheard.
    walker->Arrived.Add({this, &TShowController::OnArrived});
    walker->Finished.Add({this, [=, this] { RecycleAi(walker); }});
    showAis.push_back(walker);
    walker->Born(runway_, walkname, possname);
}

void TShowController::OnArrived(const std::string& point) {
    if (!runway_) // the user has just left
        return;
    // A point without shots leaves the camera as it is.
    if (const auto* shots = runway_->camerachange.Get(point))
        cam->SetMovePosition(*shots);
    if (tshowView && isWatching_ && point == runway_->advchangepot)
        tshowView->ShowTshowTaoZhuangItem(CurModel());
    // The next look sets out while this walker is still on its way, so several can be out at once.
    // That is why `showAis` is a list.
    if (point == runway_->modelpot)
        StartShow();
}

void TShowController::RecycleAi(const Ref<TShowAi>& walker) {
    showAis.Remove(walker);
    Destroy(&walker->ThisNode());
}

// A look costs what the user lacks of it.
void TShowController::AskPrices() {
    if (!showList || showList->mould_list.empty())
        return;
    // The reply's looks are matched by `mould_id` to the list shown when the question was asked.
    // The list itself isn't replaced, so `loadindex` still fits it. The page is told only if that
    // list is still the one shown.
    auto take = [this, shown = showList](const Shared<TShowList>& told) {
        ShopProxy::Renew(shown->mould_list, told->mould_list, &TShowList::TShowmouldData::mould_id);
        if (tshowView && shown == showList)
            tshowView->ShowPrices();
    };
    looks_.Ask(PROTOCOLS::roomroomRunwayEnter, {},
               SharedCall::Read("", Callback<Shared<TShowList>>(this, take)));
}

// `loadindex` counts from 1 and runs on: with three looks, 1, 2, 3 and 4 give 0, 1, 2 and 0. Call
// it after StartShow has brought out a look, since it needs a list that isn't empty.
int TShowController::CurModel() const { return (loadindex - 1) % int(showList->mould_list.size()); }

void TShowController::OpenShopCart(int look) {
    ShopModel::Lines lines;
    // `look` is a place in the list, as CurModel gives it.
    for (const auto& piece : showList->mould_list[std::size_t(look)]->goods) {
        lines.push_back(Create<GoodsSaveData>());
        lines.back()->goods_id = piece->goods_id;
        // A piece with a number of 0 or less goes into the cart once.
        lines.back()->goods_num = std::max(piece->goods_num, 1);
        lines.back()->isSelect = true;
    }
    ShopModel::Instance()->AddShopCartGoods(lines);
    ShopController::Instance()->OpenShopCart();
}
