/*
 * Shows a list of cards one at a time and takes the user where the confirmed one leads. Open
 * stores the list, and LoadData prepares the card at curIndex, hidden until the picture or a timer
 * calls ShowCard. OnClose moves on to the next card, while OnConfirm follows the card and ends the
 * series; both report the choice. GoToHome and OpenHome are static and work without a card.
 */
#include "hub/jumps/HomeJumpView.h"

#include "config/GameDefine.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/DataController.h"
#include "engine/controls/Button.h"
#include "engine/input/Pointers.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "home/MayGoHome.h"
#include "home/manager/SceneHomeManager.h"
#include "hub/HomeTab.h"
#include "net/http/SharedCall.h"
#include "platform/PalluPlatformSDK.h"
#include "room/RoomDoors.h"
#include "scene/RoomSceneController.h"
#include "scene/document/CustomScenesData.h"
#include "ugc/create/UgcCreateController.h"
#include "ugc/create/UgcCreateForm.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(HomeJumpView, brask::uikit::BaseView)

using brask::uikit::Emvc;

void HomeJumpView::OnCreate() {
    BaseView::OnCreate();
    auto centre = Frame()->Find("Center");
    icon = centre->Find("Mask/Icon")->Get<engine::Picture>();
    confirmText = centre->Find("Confirm")->GetBelow<engine::Label>(Inactive::Include);
    // Read before a card changes the label. Without it, a card that names no text would keep the
    // text of the card before.
    usualText_ = confirmText->Text();
    centre->Find("Confirm")->Get<engine::Button>()->clicked.Add({this, &HomeJumpView::OnConfirm});
    centre->Find("Close")->Get<engine::Button>()->clicked.Add({this, &HomeJumpView::OnClose});
}

void HomeJumpView::Open(const Json& cards) {
    jsonDatas = cards;
    curIndex = 0;
    if (jsonDatas.Size() > 0)
        LoadData();
}

// -- One card ---------------------------------------------------------------------------------------------------

static std::string IsNewDevice() { return GameDefine::IsNewDevice ? "True" : "False"; }

// A card shows with its picture, or after a while without it.
void HomeJumpView::LoadData() {
    const Json& card = jsonDatas[curIndex];
    curType = card["type"].AsInt();
    PalluPlatformSDK::GetInstance()->TaEvent(
        "Funnel_NewUser_HomeJump_Open",
        Json::Object({{"type", curType}, {"newDevice", IsNewDevice()}}));
    std::string text = card["button"].AsText();
    ShowTranslated(confirmText, text.empty() ? usualText_ : text);
    engine::Pointers::Forget(*Frame()); // a finger there means the last card
    // Hides the frame while the new picture loads, or the new text would stand beside the last
    // card's picture.
    Frame()->SetActive(false);
    PictureLoader::Show(icon, card["icon"].AsText(), DownType::Texture,
                        {this, &HomeJumpView::ShowCard});
    // The last card's timer may still be running: closed after 1 second, it has 2 left and would
    // show this card too early. If both picture and timer call ShowCard, the second call changes
    // nothing.
    patience_.Kill();
    patience_ = engine::CallLater(this, 3, {this, &HomeJumpView::ShowCard});
}

void HomeJumpView::ShowCard() { Frame()->SetActive(true); }

void HomeJumpView::Report(bool choose) {
    // Confirming is reported as choose 1 together with newDevice, closing as choose 0 without it.
    Json about = Json::Object({{"type", curType}, {"choose", int(choose)}});
    if (choose)
        about.Set("newDevice", IsNewDevice());
    PalluPlatformSDK::GetInstance()->TaEvent("Funnel_NewUser_HomeJump_Choose", about);
}

void HomeJumpView::OnConfirm() {
    Go(curType, jsonDatas[curIndex]);
    Report(true);
    // Ends the series even if cards are left, and also when Go has no branch for the type.
    SendMessage(GameCustomEvent::CLOSE_HOMEJUMP_VIEW);
}

void HomeJumpView::OnClose() {
    Report(false);
    // Counts up before comparing: with three cards, closing the one at index 2 gives 3, and the
    // view closes.
    if (++curIndex < jsonDatas.Size())
        LoadData();
    else
        SendMessage(GameCustomEvent::CLOSE_HOMEJUMP_VIEW);
}

// -- Where they lead ----------------------------------------------------------------------------------------------

static void OpenCreateHub(UgcTab tab) {
    SendMessage(GameCustomEvent::Home_Change_Tab, HomeTab::buildcenter);
    // Asked for after the tab change, and still possibly null; then the hub stays as it opened.
    // For Hot nothing is clicked.
    if (auto hub = UgcCreateController::Instance()->GetUgcCreateView(); hub && tab != UgcTab::Hot)
        hub->OnClickIndex(int(tab));
}

void HomeJumpView::Go(int type, const Json& card) {
    // Types 20 to 40, both included, differ only in the room they name. A type such as 5 or 41
    // matches no branch and leads nowhere.
    if (type == 1)
        GoToHome(card["scene_id"].AsText());
    else if (type == 2 || type == 4)
        OpenCreateHub(type == 4 ? UgcTab::Models : UgcTab::Hot);
    else if (type == 3)
        SendMessage(GameCustomEvent::OPEN_SOULMATCH_VIEW);
    else if (type >= 20 && type <= 40)
        GoToRoom(card["room_id"].AsText());
}

void HomeJumpView::GoToHome(const std::string& sceneId) {
    // Taken before the question goes out and checked in both answers, which come later. If the
    // user no longer wants to go there, neither the home nor a message appears.
    auto isWanted = RoomDoors::Wish();
    auto go = [=](bool may) {
        if (!isWanted())
            return;
        if (may)
            return OpenHome(sceneId);
        // Only fills in the message: with 5, {0} becomes 5. Whether the user may enter was decided
        // by MayGoHome.
        const int least = DataController::CustomArg->EnterHomeNumber;
        Toast(Translated("未满{0}个关注无法进入", {ToText(least)}));
    };
    auto refused = [=](const Json& reply) {
        if (isWanted())
            RoomDoors::SayShut(reply);
    };
    MayGoHome(go, Callback<Json>(refused));
}

void HomeJumpView::OpenHome(const std::string& sceneId, const Callback<>& lost) {
    Callback<Shared<CustomScenesData>> open = [sceneId](const auto& scene) {
        // Runs once the scene's record has arrived, so a failed request leaves the open views
        // alone.
        Emvc::Inst()->ViewMgr()->HideAllViewExpect(EnumUIView::HomeView);
        auto bus = Emvc::Inst()->EventBus();
        bus->Broadcast(GameCustomEvent::NewbieGuide_InitTriggerGuide, "UserHome");
        // Has to come before Instance(), which is used on the next line.
        SceneHomeManager::InitManagerEntity();
        SceneHomeManager::Instance()->CreateScene(scene, sceneId);
        bus->Broadcast(GameCustomEvent::CLOSE_MYCENTER_VIEW, true);
    };
    RoomDoors::Ask(PROTOCOLS::sceneMineData, {{"scene_id", sceneId}},
                   SharedCall::Read("scene", open), lost);
}

void HomeJumpView::GoToRoom(const std::string& roomId) {
    auto open = [](const Json& reply) {
        RoomSceneController::GetInstance()->RankToRefreshScene(reply["room_data"], {});
    };
    // Without the room the user lands on the home tab. The leading :: takes the free function, as
    // this method is static and has no view to send from.
    auto shut = [] { ::SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::home); };
    RoomDoors::Ask(PROTOCOLS::roomData, {{"room_id", roomId}}, open, shut);
}
