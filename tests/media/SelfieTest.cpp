// Looking at oneself before a photo or film: where the face stands.
#include "chat/heads/VoiceUISet.h"
#include "chat/panel/CommonChatMono.h"
#include "components/sport/SkierController.h"
#include "core/timers/TimeManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/gfx/TextureImage.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Clip.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasScaler.h"
#include "games/singing/SingDataMono.h"
#include "media/PersonViewConfig.h"
#include "media/RecordSaveVideoView.h"
#include "media/photo/PhotoGraphItem.h"
#include "media/photo/PhotoTagBar.h"
#include "media/recording/RecordVideoForm.h"
#include "media/recording/RecordVideoManager.h"
#include "player/ShownFrom.h"
#include "room/Whereabouts.h"
#include "tasks/scenetasks/InSceneTaskData.h"
#include "tests/TemporaryFolder.h"
#include "tests/player/OwnAvatar.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/AskedNow.h"
#include "ui/stack/RoomButtons.h"
#include "ui/stack/UIManager.h"

using namespace brask::uikit;
using brask::events::GameCustomEvent;

// What the tests of the selfie view share: an avatar of one's own, and on request the controller
// for errands, with which a test can see what the photo page does to other views.
struct SelfieTest : OwnAvatar {
    void MakeErrands() {
        AllowErrors("resolve host"); // for the page's poses; there is no web server
        Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::UIInSceneTaskController,
                                                     "UIInSceneTaskController");
        for (const char* root : {"UGUIRoot", "UILayerPop", "UILayerSys"})
            At(std::string("UGUI/") + root)->Add<engine::CanvasScaler>();
    }
    // One errand is enough, as the tests only ask whether the list is shown and not what is in it.
    static void TellErrands() {
        SendMessage(GameCustomEvent::OPEN_INSCENETASK_VIEW,
                    List<Shared<InSceneTaskData>>{Create<InSceneTaskData>()});
    }
};

TEST_F(SelfieTest, TheFaceStandsInTheMiddleOfWhatAPageLeavesFree) {
    auto camera = CameraController::GetInstance()->GetCamera();
    for (const float covered : {0.f, 0.3f}) {
        // The page covers the lower part, so the middle of the rest is at (1 + covered) / 2 of the
        // height: 0.5 when nothing is covered, 0.65 for 0.3.
        RecordVideoManager::Instance()->ChangeNegative(covered);
        // The camera glides to its new place; measured at once, the face would still be on its
        // way.
        Run(1.5);
        const Vector3 face =
            camera->WorldToScreen(player->ThisNode().Position() + Vector3::Up * 1.5f);
        // A point behind the camera also gets a place on the screen, so only a positive depth
        // tells that the face is really in view.
        EXPECT_GT(face.z, 0);
        EXPECT_NEAR(face.y / engine::Device::ScreenSize().y, (1 + covered) / 2, 0.01f);
        EXPECT_TRUE(camera->watched) << "a door before the face would hide it";
        // The same call turns the view back again, so the second round starts from the usual
        // camera as the first did.
        RecordVideoManager::Instance()->ChangeNegative();
        Run(1.5);
    }
    // The manager is one instance for all, so each test that turned the view clears it for those
    // that follow.
    RecordVideoManager::Instance()->Clear();
}

TEST_F(SelfieTest, WhoSitsIsSeenAsLowAsTheyAreAndStaysAsTheSeatHasThem) {
    auto top = Create<Node>("Bip001 HeadNub", &player->ThisNode());
    top->SetLocalPosition({0.5f, 1.2f, 0}); // where the head is in somebody's arms
    // An avatar without its character controller is held by a seat or by somebody's arms, and its
    // own position says little about where the head is.
    player->SetEnableCharacterController(false);
    auto selfie = RecordVideoManager::Instance();
    selfie->ChangeNegative();
    // Sitting comes first and standing up happens while the view is on, so the camera has to
    // follow the change without being started again.
    for (const bool stands : {false, true}) {
        player->SetEnableCharacterController(stands); // to wave, say
        Run(1.5);
        const Node &camera = CameraController::GetInstance()->GetCamera()->ThisNode(),
                   &avatar = player->ThisNode();
        // Standing, the camera is at the 1.5 of the face; seated it goes down to about 0.78, lower
        // than the head at 1.2.
        EXPECT_NEAR(camera.Position().y - avatar.Position().y, stands ? 1.5f : 0.78f, 0.05f);
        // The head is 0.5 beside the avatar's own position, so a camera that aimed at the avatar
        // would miss the middle while it sits. Standing, the avatar itself is the mark.
        const float across = CameraController::GetInstance()
                                 ->GetCamera()
                                 ->WorldToScreen(stands ? avatar.Position() : top->Position())
                                 .x;
        EXPECT_NEAR(across / engine::Device::ScreenSize().x, 0.5f, 0.01f);
        const float before = avatar.Angles().y;
        selfie->SetRotate(300, 0);
        // Turning moves only who stands: a seat decides which way its sitter looks, so there the
        // angle has to stay within a degree.
        EXPECT_EQ(std::abs(avatar.Angles().y - before) > 1, stands);
    }
    selfie->Clear();
}

TEST_F(SelfieTest, WhoWasCarriedElsewhereIsSeenAllTheWayBack) {
    auto camera = CameraController::GetInstance()->GetCamera();
    auto selfie = RecordVideoManager::Instance();
    Run(1);
    selfie->ChangeNegative();
    Run(1.5);
    Node& avatar = player->ThisNode();
    // 12 and 5 across make 13 units at once, as when something carries the avatar off while the
    // selfie is on.
    avatar.SetPosition(avatar.Position() + Vector3(12, 0, 5));
    Run(0.1);
    selfie->ChangeNegative();
    // Looks at each tenth of the 1.5 s that the way back takes, and not only at its end: a camera
    // that set out from the old place, some 13 units off, would break the limit of 8 on the way.
    for (int i = 0; i < 15; ++i) {
        Run(0.1);
        const Vector3 face = camera->WorldToScreen(avatar.Position() + Vector3::Up * 1.5f);
        EXPECT_GT(face.z, 0);
        EXPECT_LT(face.z, 8);
        EXPECT_NEAR(face.x / engine::Device::ScreenSize().x, 0.5f, 0.3f);
    }
    selfie->Clear();
}

TEST_F(SelfieTest, BeforeAWallNobodyIsAGhost) {
    auto face = Create<Node>("Face", &player->ThisNode())->Add<engine::MeshRenderer>();
    auto wall = Create<Node>("wall");
    wall->SetTag("camera_zoom");
    // The wall stands 1.5 before the face, nearer than the camera would like, and its tag and
    // collider make the camera stop short of it.
    wall->SetPosition(player->ThisNode().Position() + player->ThisNode().Forward() * 1.5f);
    wall->SetLocalScale({4, 6, 0.2f});
    wall->Add<engine::BoxCollider>();
    // A short run before the view turns, so that the new wall is already in place when the camera
    // looks for room.
    Run(0.1);
    RecordVideoManager::Instance()->ChangeNegative();
    Run(1.5);
    const Vector3 camera = CameraController::GetInstance()->GetCamera()->ThisNode().Position();
    // First makes sure that the camera is so near that an avatar would usually begin to fade; from
    // farther off, a face that is fully shown would prove nothing.
    ASSERT_LT(ShownFrom(player->ThisNode().Position(), camera, {}), 0.9f) << "it isn't near";
    EXPECT_EQ(face->Shown(), 1);
    RecordVideoManager::Instance()->Clear();
}

TEST_F(SelfieTest, WhoWantsToSeeNobodyInRoomsMayHaveThemOnAPhoto) {
    MakeErrands();
    // These settings hide other people and their names in the room; the page has to lift them for
    // the photo and put them back.
    CommonChatMono::roomSystemSetting->isShoRole = true;
    CommonChatMono::roomSystemSetting->isShowNick = true;
    VoiceUISet::HintNameText(true);
    std::vector<bool> hidden;
    Emvc::Inst()->EventBus()->AddListener(
        GameCustomEvent::PhotoHideOther,
        Callback<Any>([&](const Any& hide) { hidden.push_back(*hide.TryAs<bool>()); }));
    const auto names = [] { return VoiceUISet::Layer()->Get<engine::CanvasGroup>()->Alpha(); };
    auto page = UIManager::Inst()->PushView(EnumUIView::RecordVideoView);
    auto form = Node::FindBehaviour<RecordVideoForm>();
    form->PersonsHide();
    form->PersonHintStatu();
    EXPECT_EQ(names(), 1);
    UIManager::Close(page);
    // First others are told not to hide, and later to hide again, once each; a repeated or missing
    // message would change the list.
    EXPECT_EQ(hidden, (std::vector{false, true}));
    // The names go as well, back to how they were before the page opened.
    EXPECT_EQ(names(), 0);
}

// Adds one sticker, a heart in a tab of its own, and the controllers that open the page for photos
// and the one for keeping them.
struct StickersTest : SelfieTest {
    StickersTest() {
        MakeErrands();
        AllowErrors("missing URL"); // the heart has no picture here
        for (auto [id, name] :
             {std::pair(EnumUIController::RecordVideoController, "RecordVideoController"),
              {EnumUIController::SaveScenePhotoController, "SaveScenePhotoController"}})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, name);
        auto heart = Create<photobgdata>();
        heart->id = "heart";
        heart->type = ToText(int(photobgtype::tip));
        PersonViewConfig::photoeffectdic = {{"Stickers", {heart}}};
    }
    // Other tests expect none.
    ~StickersTest() override { PersonViewConfig::photoeffectdic.clear(); }
    // Goes the way of a user: opens the page by its message, turns to the tab, chooses the heart.
    // Once a sticker is on the picture the page has something to lose, so closing it leads to a
    // question.
    static Ref<RecordVideoForm> OpenWithHeart() {
        SendMessage(GameCustomEvent::OPEN_RECORDVIDEO_VIEW);
        auto form = Node::FindBehaviour<RecordVideoForm>();
        form->ThisNode().FindDeep("Stickers")->Get<engine::Toggle>()->SetOn(true);
        auto items = Node::FindBehaviours<PhotoGraphItem>();
        auto item = *std::ranges::find(items, "heart", &PhotoGraphItem::id);
        // Gives the heart a small picture of its own in place of the one that can't be loaded.
        item->SetIocn(engine::MakeTexture(engine::Image(8, 8)));
        item->Choose->Click();
        EXPECT_TRUE(Node::FindBehaviour<PhotoTagBar>());
        return form;
    }
};

// Leaving waits for a yes, except for a vote, which can't wait. An invitation goes through the
// same question as the button, and what it wanted to do is done only after the yes.
TEST_F(StickersTest, GoWithAYesOrBeforeAVote) {
    enum class By { Button, Vote, Invitation };
    for (const auto by : {By::Button, By::Vote, By::Invitation}) {
        auto form = OpenWithHeart();
        bool hasGone = false;
        if (by == By::Invitation)
            Whereabouts::LeaveFirst([&] { hasGone = true; });
        else
            form->ThisNode().FindDeep("Close")->Get<engine::Button>()->Click();
        // Nothing is closed yet, whichever way was taken: the question alone must not cost anybody
        // their stickers.
        EXPECT_TRUE(form->Visible());
        if (by == By::Vote)
            AskedNow::ToAct();
        else
            Node::FindInWorld("LeaveQuestion")->FindDeep("Leave")->Get<engine::Button>()->Click();
        Run(0.1);
        // The reference turns false when the page is destroyed, which needs the short run above.
        EXPECT_FALSE(form);
        EXPECT_FALSE(Node::FindInWorld("LeaveQuestion"));
        EXPECT_EQ(hasGone, by == By::Invitation);
    }
}

TEST_F(StickersTest, AreNoSecondQuestionAfterThatAboutAPostOrAFilm) {
    Create<Node>("timers")->Add<brask::TimeManager>(); // the page for films turns the screen
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::RelasePhotoController,
                                                 "RelasePhotoController");
    for (bool isFilm : {false, true}) {
        OpenWithHeart();
        if (isFilm) {
            // The page for a film or a post opens above the one with the heart, so both have
            // something that would be lost.
            SendMessage(GameCustomEvent::OPEN_SAVESCENEPHOTO_VIEW);
            RecordSaveVideoView::Instance()->ShowVideoRelase(*engine::Image(8, 8).ToJpeg(),
                                                             "a film", "film.mp4", 8, 8);
        } else {
            SendMessage(GameCustomEvent::OPEN_RELASEPHOTO_VIEW);
            At("UGUI/UILayerPop")
                ->FindDeep("photodesc")
                ->Get<engine::InputField>()
                ->SetText("Hello");
        }
        bool hasGone = false;
        Whereabouts::LeaveFirst([&] { hasGone = true; });
        EXPECT_FALSE(hasGone);
        // One yes has to do for both pages. `hasGone` is looked at right after it, with no frame
        // between, so a second question about the stickers would leave it false.
        Node::FindBehaviour<HintBillboard>()->OnSure();
        EXPECT_TRUE(hasGone) << isFilm;
        Run(0.1);
    }
}

TEST_F(StickersTest, GoUnaskedOnceTheirPhotoIsKept) {
    Create<Node>("timers")->Add<brask::TimeManager>(); // the page for photos turns the screen
    TemporaryFolder gallery;
    engine::Device::Pretend().galleryFolder = gallery.Path();
    // The kept photo comes first, since the other round ends with the page and its question still
    // open.
    for (bool isKept : {true, false}) {
        auto form = OpenWithHeart();
        form->TakePhoto();
        auto photo = RecordSaveVideoView::Instance();
        if (isKept) {
            photo->SaveBtye();
            // Keeping the photo goes on after the call returns; closing before it is done would
            // count as not kept.
            Await([&] { return photo->HasKeptPhoto(); });
        }
        photo->TryClose();
        Run(0.1);
        form->TryClose();
        Run(0.1);
        // With the photo kept, the page closes without asking; otherwise it stays, and the
        // question is there.
        EXPECT_EQ(bool(form), !isKept);
        EXPECT_EQ(bool(Node::FindInWorld("LeaveQuestion")), !isKept);
    }
}

TEST_F(SelfieTest, WhoIsCarriedHasNoStick) {
    MakeErrands();
    *LandScapeChange::isLandscape = true;
    auto page = UIManager::Inst()->PushView(EnumUIView::RecordVideoView);
    RoomButtons carried;
    // The stick has to go while the page is already open, and to come back when the hold ends,
    // hence the third round.
    for (bool isCarried : {false, true, false}) {
        carried.HoldIf(isCarried, RoomButtons::Stick);
        EXPECT_NE(bool(Node::FindInWorld("moveHandleobj")), isCarried);
    }
    UIManager::Close(page);
}

TEST_F(SelfieTest, WhoIsOnSkisCantPose) {
    // Reaches `ShowPose` from outside: C++ lets a derived class name a protected member of its
    // base only through itself. The pointer's type is still that of a `StudioForm` member, so it
    // works on a form that is no `Page`.
    struct Page : StudioForm {
        static bool Poses(StudioForm& page, const Shared<engine::Clip>& clip) {
            return (page.*&Page::ShowPose)(clip, true);
        }
    };
    MakeErrands();
    auto page = UIManager::Inst()->PushView(EnumUIView::RecordVideoView);
    auto form = Node::FindBehaviour<RecordVideoForm>();
    // On foot the same call is accepted, so the refusal below comes from the skis and not from the
    // empty clip.
    EXPECT_TRUE(Page::Poses(*form, Create<engine::Clip>()));
    SkierController::Make(*player)->EnableControl(true, player);
    EXPECT_FALSE(Page::Poses(*form, Create<engine::Clip>()));
    // A refused pose must not take the skis off either.
    EXPECT_TRUE(player->skierController);
    UIManager::Close(page);
}

TEST_F(SelfieTest, TheRoomIsSeenFromAsFarAsUsualAfterwards) {
    MakeErrands();
    const auto view = [] { return CameraController::GetInstance()->GetCamera()->fieldOfView; };
    // The pinches are far beyond any limit, so the view stops at its ends: 20 and 60 on the page,
    // 30 and 50 in the room. What was reached on the page is brought back into the room's range,
    // 20 to 30 and 60 to 50.
    for (const auto& [pinch, photo, room] : {std::tuple(1e6f, 20, 30), {-1e6f, 60, 50}}) {
        auto page = UIManager::Inst()->PushView(EnumUIView::RecordVideoView);
        Watcher::Dispatch(MessageTypes::camerascalehandle, pinch);
        Run(2);
        EXPECT_NEAR(view(), photo, 0.1f);
        UIManager::Close(page);
        Run(2);
        EXPECT_NEAR(view(), room, 0.1f);
    }
}

TEST_F(SelfieTest, ErrandsThatComeMeanwhileShowAfterwards) {
    MakeErrands();
    auto page = UIManager::Inst()->PushView(EnumUIView::RecordVideoView);
    TellErrands();
    auto errands = Emvc::Inst()->ViewMgr()->GetView(EnumUIView::UIInSceneTaskView);
    // The view is made as soon as the errands come, and only its showing is put off until the page
    // closes.
    ASSERT_TRUE(errands);
    EXPECT_FALSE(errands->IsShow());
    UIManager::Close(page);
    EXPECT_TRUE(errands->IsShow());
}

TEST_F(SelfieTest, TheButtonsForClothesThatOneTriesOnGoMeanwhile) {
    MakeErrands();
    auto shop = UIManager::Inst()->PushView(EnumUIView::SceneShopBuyClothView);
    auto page = UIManager::Inst()->PushView(EnumUIView::RecordVideoView);
    EXPECT_FALSE(Node::FindInWorld("m_gwc_button"));
    // The page is closed before the shop that it lies on, so the buttons can be seen to return
    // while the shop is still open.
    UIManager::Close(page);
    EXPECT_TRUE(Node::FindInWorld("m_gwc_button"));
    UIManager::Close(shop);
}

TEST_F(SelfieTest, OfSongsOnlyTheWordsStayMeanwhile) {
    MakeErrands();
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::SingleDataController,
                                                 "SingleDataController");
    auto songs = UIManager::Inst()->PushView(EnumUIView::SingleDataView);
    // The panel has to be shown first, or there would be nothing for the page to hide.
    SingDataMono::Instance->SetCanvasShow(true);
    auto page = UIManager::Inst()->PushView(EnumUIView::RecordVideoView);
    EXPECT_FALSE(Node::FindInWorld("PointSing"));
    EXPECT_TRUE(Node::FindInWorld("readKRCFile"));
    UIManager::Close(page);
    EXPECT_TRUE(Node::FindInWorld("PointSing"));
    UIManager::Close(songs);
}

// Closing the page must not show the errands just because it hid them: it puts back what was
// wanted before, unless a new message came meanwhile.
TEST_F(SelfieTest, HiddenErrandsStaySoAfterwardsUnlessToldAnew) {
    MakeErrands();
    TellErrands();
    auto errands = Emvc::Inst()->ViewMgr()->GetView(EnumUIView::UIInSceneTaskView);
    SendMessage(GameCustomEvent::HIDE_INSCENETASK_VIEW);
    // The round without news is first, as the other one leaves the errands shown.
    for (const bool isToldAnew : {false, true}) {
        auto page = UIManager::Inst()->PushView(EnumUIView::RecordVideoView);
        if (isToldAnew)
            TellErrands();
        EXPECT_FALSE(errands->IsShow());
        UIManager::Close(page);
        EXPECT_EQ(errands->IsShow(), isToldAnew);
    }
}
