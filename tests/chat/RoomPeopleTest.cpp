// What those who rule a room do there, and what hangs at lines of the chat.
#include "assets/cache/ResourceManager.h"
#include "chat/managers/ManagerNameList.h"
#include "chat/messages/BannerAdvertisingBoard.h"
#include "chat/messages/ChatText.h"
#include "chat/messages/JsonChatDataList.h"
#include "chat/panel/ChatCardItems.h"
#include "chat/panel/CommonChatMono.h"
#include "chat/panel/CommonChatSystemProxy.h"
#include "chat/panel/CommonOnlineScrollList.h"
#include "chat/panel/PersonCard.h"
#include "chat/voice/PersonalChatVoice.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Camera.h"
#include "engine/gfx/TextureImage.h"
#include "engine/physics/Collider.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Icon.h"
#include "engine/ui/MovingLetters.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "hub/HomeController.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/NetWorkerFennor.h"
#include "scene/LightSceneController.h"
#include "social/cards/ImageCard2Controller.h"
#include "social/cards/ImageCard2View.h"
#include "social/messages/ChatDataModel.h"
#include "tests/TemplateText.h"
#include "tests/chat/ChatTest.h"
#include "tests/player/OwnAvatar.h"
#include "ui/dialogs/HintBillboard.h"

// Plays a room with its owner, helpers, guests and newcomers, and checks what the lists, cards,
// chat lines and avatars make of it. News reaches the client in two ways: SharedKeys::Tell acts as
// a message from somebody in the room, and the scripted answers act as the server, whose replies
// arrive during AwaitAnswers. Many tests put one between the question and the answer of the other,
// because the order decides who is right. Roles follow from master_uid and manager in info, which
// are set before SetSelfInfo takes them up.
class RoomPeopleTest : public ChatTest {
protected:
    // Somebody in the room exists twice: as an avatar in AiController and as a profile in people.
    // Cards and lists need both, so both are made here and Goes removes both. Tests that need one
    // half make it themselves.
    void Comes(const std::string& id) {
        auto user = Create<Protos::RoomUserInfo>();
        user->UserInfo.Make().UserId = id;
        AiController::GetInstance()->CreateRoomUser(user, false);
        Protos::UserDataBase profile;
        profile.Userid = id;
        people->AddUserChat(profile);
    }
    void Goes(const std::string& id) {
        AiController::GetInstance()->GoOut(id);
        people->LeaveUser(id);
    }
};

TEST_F(RoomPeopleTest, HelpersGoWhenTheServerAgrees) {
    answers["user/userInfo"] = R"({"code": "0", "user_info": {"nickname": "Theo", "avatar": ""}})";
    for (const char* id : {"3", "5", "7"})
        info->manager.push_back(id);
    auto helpers = Node::FindBehaviour<ManagerNameList>();
    auto rows = [&] {
        return helpers->ThisNode().FindDeep("Scroll")->Get<engine::ListView>()->Count();
    };
    helpers->Group_Show();
    helpers->Group_Show(); // shown twice, but each is there once
    AwaitAnswers();
    EXPECT_EQ(rows(), 3);
    for (Node* row : helpers->ThisNode().FindDeep("Scroll")->FindDeep("Content")->Children())
        if (row->IsSwitchedOn())
            EXPECT_EQ(row->Find("nickText")->Get<engine::Label>()->Text(), "Theo");
    helpers->Remove(); // does nothing: nobody is ticked
    // Throws away the questions for names, so that the log below holds the removal alone.
    Asked();
    answers["room/roomManagerDelete"] = R"({"code": "403"})";
    ExpectError("code:403");
    helpers->SelectAll(true);
    helpers->Remove();
    AwaitAnswers();
    // The ids are joined with commas, escaped as %2C. After the refusal both the rows and
    // info->manager must still have all three, or the list would show something that the server
    // doesn't.
    EXPECT_EQ(Asked(), "room/roomManagerDelete?uid=3%2C5%2C7&room_id= ");
    EXPECT_EQ(rows(), 3);
    EXPECT_EQ(info->manager.size(), 3);

    answers["room/roomManagerDelete"] = R"({"code": "0"})";
    auto tick = [&](int row, bool on) {
        auto list = helpers->ThisNode().FindDeep("Scroll")->Get<engine::ListView>();
        list->Row(row)->ThisNode().FindDeep("selectButton")->Get<engine::Toggle>()->SetOn(on);
    };
    // Leaves 3 and 5 ticked, and those two go into the request. Ticking 7 again before the answer
    // must not draw it in: 3 rows less 2 leave 1. The tick itself stays, so the next Remove asks
    // for 7 alone.
    tick(2, false);
    helpers->Remove();
    tick(2, true); // before the answer
    AwaitAnswers();
    EXPECT_EQ(rows(), 1);
    Asked();
    helpers->Remove();
    AwaitAnswers();
    EXPECT_EQ(Asked(), "room/roomManagerDelete?uid=7&room_id= ");
    EXPECT_EQ(rows(), 0);
    EXPECT_EQ(info->manager.size(), 0);

    for (bool helps : {true, false}) { // changed on the card of somebody who stands beside the list
        people->SetManager("9", helps);
        EXPECT_EQ(rows(), int(helps));
    }
}

// The name is known from the profile in people, so the list shows it although the server's answer
// is an error.
TEST_F(RoomPeopleTest, HelpersWhoAreHereHaveNamesWithoutTheServer) {
    answers["user/userInfo"] = R"({"code": "500"})";
    ExpectError("code:500");
    info->manager.push_back("3");
    Protos::UserDataBase profile;
    profile.Userid = "3";
    profile.UserName = "Theo";
    people->AddUserChat(profile);
    Node::FindBehaviour<ManagerNameList>()->Group_Show();
    AwaitAnswers();
    EXPECT_EQ(TextAt("nickText"), "Theo");
}

TEST_F(RoomPeopleTest, HelpersHaveNamesAlsoAfterARefusal) {
    answers["user/userInfo"] = R"({"code": "500"})";
    for (const char* id : {"3", "5"}) {
        // Two helpers and two openings make four failed questions, and each of them has to be
        // announced beforehand.
        ExpectError("code:500"); // each time that the list opens
        ExpectError("code:500");
        info->manager.push_back(id);
    }
    auto helpers = Node::FindBehaviour<ManagerNameList>();
    helpers->Group_Show();
    AwaitAnswers();
    Asked();
    helpers->Hide();
    // Long enough for another try to fall due. While the list is hidden none may be made, so the
    // log stays empty.
    Run(4);
    AwaitAnswers();
    EXPECT_EQ(Asked(), "") << "nobody looks at the names";
    helpers->Group_Show();
    AwaitAnswers();
    answers["user/userInfo"] = R"({"code": "0", "user_info": {"nickname": "Theo", "avatar": ""}})";
    // Nobody opens the list again here: while it is shown, it asks once more by itself for the
    // names that failed.
    Run(4);
    AwaitAnswers();
    int named = 0;
    for (const auto& label : Node::FindBehaviours<engine::Label>())
        named += label->ThisNode().Name() == "nickText" && label->Text() == "Theo";
    EXPECT_EQ(named, 2);
}

TEST_F(RoomPeopleTest, WhatARulerDoesReachesWhomItIsFor) {
    auto theo = Create<CommonChatPushList>();
    theo->userid = "3";
    theo->userName = "Theo";
    auto proxy = CommonChatSystemProxy::Get();
    // Gives what the room was last told under this key, or an empty string if nothing was. The
    // exchange empties the server's record, so a later call sees newer messages only. Anything
    // that isn't a SyncRequest with a UserState is passed over.
    auto told = [&](const char* key) {
        AwaitAnswers();
        std::string value;
        for (const auto& info : std::exchange(server->received, {}))
            if (auto request = Protos::SyncRequest::Parse(info.Message);
                info.Opcode == int(Network::Opcode::SyncRequest) && request->UserState)
                if (const auto* bytes = request->UserState->Values.Get(key))
                    value = *bytes;
        return value;
    };
    proxy->SetBlackList(theo, {});
    // The message has the id in its UserName field, so "3" is expected here and not "Theo".
    EXPECT_EQ(Protos::UserBlackSync::Parse(told("Black"))->UserName, "3");
    // Type 1 mutes and type 2 lifts it. Both the server's request and the message to the room must
    // say the same.
    for (auto [type, isMuted] : {std::pair(1, true), {2, false}}) {
        proxy->SetSingleUserForbid(theo, type, {});
        auto mute = Protos::ToUserStopMic::Parse(told("ToUserStopMic"));
        EXPECT_EQ(mute->Userid, "3");
        EXPECT_EQ(mute->Status, isMuted);
    }
    EXPECT_EQ(Asked(), "room/roomBlackerSet?uid=3&room_id= "
                       "room/roomForbidSpeakOne?type=1&uid=3&room_id= "
                       "room/roomForbidSpeakOne?type=2&uid=3&room_id= ");

    answers["room/roomBlackerSet"] = R"({"code": "9"})";
    ExpectError("code:9");
    // After a refusal neither the callback runs nor the room hears of it; the ruler gets a hint
    // instead. Otherwise the others would drop somebody whom the server still lets in.
    proxy->SetBlackList(theo, [] { ADD_FAILURE() << "he is still there"; });
    EXPECT_EQ(told("Black"), "");
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "That didn't work. Try again.");
}

TEST_F(RoomPeopleTest, WhoHadNoLinkIsMutedWithAll) {
    auto room = LightSceneController::GetInstance()->roomData = Create<RoomData>();
    room->room_id = "garden";
    answers["room/roomScene"] = R"({"code": "0", "room": {"master_uid": "2", "forbid_all": 1}})";
    EXPECT_TRUE(Node::FindInWorld("voice@Button"));
    microphone->ShowvoiceButton(false); // as a game does
    // Joining again makes the client ask for the room's state. The forbid_all of 1 in the answer
    // applies to this user, who isn't the owner: their line isn't sent and the button stays away.
    Watcher::Dispatch(MessageTypes::RoomJoinOK);
    AwaitAnswers();
    panel->PushChatContent("Me?");
    Run(0.5);
    EXPECT_EQ(Sent(), "");
    EXPECT_FALSE(Node::FindInWorld("voice@Button"));

    people->customScenes->master_uid = OwnId();
    Asked();
    Watcher::Dispatch(MessageTypes::RoomJoinOK);
    AwaitAnswers();
    EXPECT_FALSE(Asked().contains("room/roomScene")) << "their own room is as they left it";
}

TEST_F(RoomPeopleTest, WhoAloneMayTalkStillMayAfterALostLink) {
    LightSceneController::GetInstance()->roomData = Create<RoomData>();
    LightSceneController::GetInstance()->roomData->room_id = "garden";
    answers["room/roomScene"] = R"({"code": "0", "room": {"master_uid": "2", "forbid_all": 1}})";
    Protos::VoiceStop all;
    all.State = true;
    SharedKeys::Tell("AllForbid", all.Serialize(), {});
    Protos::ToUserStopMic mute;
    mute.Userid = OwnId();
    // Status is left at false, so this message lets one person talk while all are muted. That
    // exception must outlast the answer below, which brings forbid_all once more.
    SharedKeys::Tell("ToUserStopMic", mute.Serialize(), {});
    Watcher::Dispatch(MessageTypes::RoomJoinOK);
    AwaitAnswers();
    panel->PushChatContent("Me?");
    Run(0.5);
    EXPECT_NE(Sent(), "");
}

// Otherwise the server would let newcomers talk while the others are muted.
TEST_F(RoomPeopleTest, OfTwoRulersTheServerObeysWhomTheRoomHeardLast) {
    CommonChatSystemProxy::Get()->SetAllPersonForbid(1, {});
    // Another ruler's decision comes before the answer.
    SharedKeys::Tell("AllForbid", Protos::VoiceStop().Serialize(), {});
    AwaitAnswers();
    const std::string asked = "room/roomForbidSpeakAll?type=1&room_id= ";
    // The same request twice. The room hears of this user's decision after the other ruler's, so
    // the server is told again, in case the other's request got there in between.
    EXPECT_EQ(Asked(), asked + asked);
}

// Whoever no longer helps can't tell the room of a change any more.
TEST_F(RoomPeopleTest, WhatAHelperDecidedLastIsTakenBackUnlessTheRoomHeardIt) {
    LightSceneController::GetInstance()->roomData = Create<RoomData>();
    LightSceneController::GetInstance()->roomData->room_id = "garden";
    auto theo = Create<CommonChatPushList>();
    theo->userid = "3";
    // The room itself has heard of no mute. If the server nevertheless says 1, the helper's last
    // request got through without its message, and type=2 takes it back. If it says 2, the two
    // agree and nothing is asked.
    for (bool isMuted : {true, false}) {
        answers["room/roomScene"] = isMuted ? R"({"code": "0", "room": {"forbid_all": 1}})"
                                            : R"({"code": "0", "room": {"forbid_all": 2}})";
        CommonChatSystemProxy::Get()->UndoManager(theo, {});
        AwaitAnswers();
        EXPECT_EQ(Asked().contains("room/roomForbidSpeakAll?type=2"), isMuted);
    }
}

// Another ruler mutes all, before and after the user helps there.
TEST_F(RoomPeopleTest, WhoHelpsIsNotMutedWithAll) {
    auto muteAll = [](bool isMuted) {
        Protos::VoiceStop all;
        all.State = isMuted;
        SharedKeys::Tell("AllForbid", all.Serialize(), {});
    };
    // The role lies three layers deep: a profile, serialized into the values of UserInfoExt,
    // serialized into the Ext of the message that names the user.
    auto help = [](int role) {
        Protos::UserDataBase profile;
        profile.UserRoomType = role;
        Protos::UserInfoExt ext;
        ext.Values["UserInfoUpdata"] = profile.Serialize();
        Protos::UserInfo told;
        told.UserId = OwnId();
        told.Ext = ext.Serialize();
        SharedKeys::Tell("manager", told.Serialize(), {});
    };
    // Sent empties its record, so a line that got through in one step can't pass for a line of the
    // next.
    auto mayTalk = [this] {
        panel->PushChatContent("Me?");
        Run(0.5);
        return !Sent().empty();
    };
    people->SetSelfInfo(CommonChatPushList::Guest);
    muteAll(true);
    EXPECT_FALSE(mayTalk());
    help(CommonChatPushList::Manager);
    EXPECT_TRUE(mayTalk());
    // The mute was not lifted while the user helped, only overruled by the role. Without the role
    // it must hold again, so the two have to be kept apart.
    help(CommonChatPushList::Guest);
    EXPECT_FALSE(mayTalk());
    help(CommonChatPushList::Manager);
    muteAll(false);
    EXPECT_TRUE(mayTalk());
}

TEST_F(RoomPeopleTest, WhoIsMutedWhileTheyAskForTheRulesStaysSo) {
    LightSceneController::GetInstance()->roomData = Create<RoomData>();
    LightSceneController::GetInstance()->roomData->room_id = "garden";
    answers["room/roomScene"] = R"({"code": "0", "room": {"master_uid": "2"}})";
    Watcher::Dispatch(MessageTypes::RoomJoinOK);
    // No frame goes by: the client hasn't seen the answer.
    while (!Asked().contains("room/roomScene"))
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    // The question has already been answered without forbid_all. If the client asks again, it gets
    // this newer state. The old answer must not undo the AllForbid that overtakes it, although it
    // is read after it.
    answers["room/roomScene"] = R"({"code": "0", "room": {"master_uid": "2", "forbid_all": 1}})";
    Protos::VoiceStop all;
    all.State = true;
    SharedKeys::Tell("AllForbid", all.Serialize(), {});
    AwaitAnswers();
    panel->PushChatContent("Me?");
    Run(0.5);
    EXPECT_EQ(Sent(), "");
}

TEST_F(RoomPeopleTest, WhatWasCaughtHidesTheNamesForAWhile) {
    int kept = 0;
    auto people = *CommonChatMono::Instance;
    people->ShowFishing("Carp", "", [&] { ++kept; }, {}, "Keep", "Free", "");
    EXPECT_FALSE(Node::FindInWorld("Vocies"));
    people->OnSure();
    // A second tap on the same catch must not keep it twice, so the callback has run once. After
    // the choice the names are back.
    people->OnSure();
    EXPECT_EQ(kept, 1);
    EXPECT_TRUE(Node::FindInWorld("Vocies"));
}

TEST_F(RoomPeopleTest, TheNextNameIsWrittenWhileTheLastOneIsSaved) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
        EnumUIController::RefreshSceneController, "RefreshSceneController");
    Node& settings = (*CommonChatMono::Instance)->ThisNode();
    auto name = settings.FindDeep("RoomInput")->Get<engine::InputField>();
    name->SetText("Owls");
    settings.FindDeep("SaveRoomInfo")->Get<engine::Button>()->Click();
    // The answer for "Owls" arrives after this and must not write that name back over what is
    // being typed.
    name->SetText("Bats");
    AwaitAnswers();
    EXPECT_EQ(Asked(), "room/roomNameChange?room_name=Owls&room_id= ");
    EXPECT_EQ(name->Text(), "Bats");
}

// Whoever walks through what they build would lose the name.
TEST_F(RoomPeopleTest, ADraftIsNotNamedFromWithin) {
    using enum brask::events::GameCustomEvent;
    for (const char* root : {"UGUI/UGUIRoot", "UGUI/UILayerPop", "UGUI/UILayerSys"})
        At(root)->GetOrAdd<engine::CanvasScaler>();
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::ScenePreController,
                                                               "ScenePreController");
    info->master_uid = "7001";
    people->SetSelfInfo(CommonChatPushList::Guest);
    auto settings = *CommonChatMono::Instance;
    // Closes and opens the settings each time, because whether the name can be changed is looked
    // at here as they open. The user owns the room, so the draft alone can take the field away.
    auto canName = [&] {
        settings->OpenRoomInfo(false);
        settings->OpenRoomInfo(true);
        return settings->ThisNode().FindDeep("RoomInput")->IsActive();
    };
    EXPECT_TRUE(canName());
    SendMessage(OPEN_SCENEPRE_VIEW);
    EXPECT_FALSE(canName());
    SendMessage(CLOSE_SCENEPRE_VIEW);
    EXPECT_TRUE(canName());
}

TEST_F(RoomPeopleTest, TheCrownIsForTheOwner) {
    PlayerController::GetInstance()->SetRole(MakePlayer()); // whose name has a plate
    // The text is both the case and the name of the expected icon. With "crown" the user is the
    // owner, with "star-on" a helper, and with the empty one neither; a mark that isn't found then
    // counts as the empty name.
    for (const std::string role : {"crown", "star-on", ""}) {
        info->master_uid = role == "crown" ? "7001" : "2";
        info->manager = {role == "star-on" ? "7001" : "3"};
        people->SetSelfInfo(CommonChatPushList::Guest);
        auto mark = Node::FindInWorld("InfoType");
        EXPECT_EQ(mark ? mark->Get<engine::Icon>()->Shape()->Name() : "", role);
    }
}

TEST_F(RoomPeopleTest, WhatRulersMayDoFitsBelowTheList) {
    engine::Window::SetSize(2400, 1080);
    info->master_uid = "7001";
    people->SetSelfInfo(CommonChatPushList::Guest);
    people->RefreshUser();
    people->ShowPeople(true);
    Run(0.2);
    const Node& shown = *Node::FindInWorld("ChatList");
    const Node& screen = *shown.Parent();
    EXPECT_TRUE(shown.FindDeep("Mute")->IsActive());
    constexpr float LetsGo = 72 + 136; // the button below it, for whoever holds somebody's hand
    // Both areas are measured in the list's parent, and y is the lower edge. The list has to end
    // at least 72 + 136 = 208 above the bottom, also on a screen as wide and low as this one with
    // the row of "Mute" shown.
    EXPECT_GE(shown.Rectangle().AreaIn(screen).y, screen.Rectangle().Area().y + LetsGo);
}

// Parties open the list as their voices are joined, which takes a while on a slow link.
TEST_F(RoomPeopleTest, NoListOpensBelowTheChat) {
    auto room = LightSceneController::GetInstance()->roomData = Create<RoomData>();
    room->room_type = int(MSceneType::PARTY);
    for (bool writes : {true, false}) {
        panel->Open(writes);
        // The same call must open the list when the chat is closed and leave it shut when somebody
        // is writing, hence the comparison for being unequal.
        microphone->VoiceJionSure();
        EXPECT_NE(panel->Frame()->FindDeep("ChatList")->IsSwitchedOn(), writes);
    }
}

// The card has "Mute" and "Send out", as after a tap on the avatar.
TEST_F(RoomPeopleTest, TheListOpensTheCardOfWhoRules) {
    info->master_uid = "7001";
    people->SetSelfInfo(CommonChatPushList::Guest);
    Comes("3");
    int role = 0;
    // No controller is registered in this test, so listening for the event is enough to see what
    // the card would be opened with. The role in it is that of the user who looks, here the owner,
    // and not that of person 3.
    brask::uikit::Emvc::Inst()->EventBus()->AddListener(
        brask::events::GameCustomEvent::ImageCard2View,
        Callback<Any>([&](const Any& card) { role = card.As<CardOpening>().role; }));
    (*CommonChatMono::Instance)->PersonInfo("3");
    EXPECT_EQ(role, CommonChatPushList::Owner);
}

TEST_F(RoomPeopleTest, TheListIsntSeenBehindACard) {
    people->ShowPeople(true);
    people->ShowManagers();
    auto card = BuildText("{size: fill, ScreenPart.rank: Card}", panel->Frame());
    for (bool isOpen : {true, false}) {
        card->SetActive(isOpen);
        // Time for the lists to fade. They stay switched on and change only their alpha: 0 while
        // the card is open and 1 after it has closed.
        Run(0.3);
        for (const char* part : {"ChatList", "ManagerNameList"})
            EXPECT_EQ(engine::CanvasGroup::At(*panel->Frame()->FindDeep(part)).alpha, !isOpen);
    }
}

TEST_F(RoomPeopleTest, AnOpenCardHearsWhoHelpsNoMore) {
    answers["user/userInfo"] = R"({"code": "0", "user_info": {"user_id": "3"}})";
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
        EnumUIController::ImageCard2Controller, "ImageCard2Controller");
    info->manager = {"7001"};
    people->SetSelfInfo(CommonChatPushList::Guest);
    Comes("3");
    (*CommonChatMono::Instance)->PersonInfo("3");
    EXPECT_TRUE(Node::FindInWorld("DownJinyan")) << "what a helper may do";
    Protos::UserInfo own;
    own.UserId = "7001";
    // Without an Ext the message carries no role, which means that the user helps no longer. The
    // card that is open must lose the button at once, since the server would refuse what it
    // offers.
    SharedKeys::Tell("manager", own.Serialize(), {"2"});
    EXPECT_FALSE(Node::FindInWorld("DownJinyan"));

    auto cards = ImageCard2Controller::Instance();
    cards->CloseView();
    // The same news with the card closed: renewing a card must not bring one up.
    SharedKeys::Tell("manager", own.Serialize(), {"2"});
    EXPECT_FALSE(cards->imageCard2View) << "nobody has opened it again";

    PersonCard::Open("2"); // from the chat
    // The card now shows 2, so the departure of 3 must leave it open. Afterwards a card for 3, who
    // is gone already, stays open too: what closes a card is a departure while it shows that
    // person.
    Goes("3");
    Run(0.2);
    EXPECT_TRUE(cards->imageCard2View) << "it is of somebody else";
    PersonCard::Open("3");
    Run(0.2);
    EXPECT_TRUE(cards->imageCard2View) << "they had left before";
}

TEST_F(RoomPeopleTest, CardsGiveSeatsWhereThereAreAny) {
    answers["user/userInfo"] = R"({"code": "0", "user_info": {"user_id": "3"}})";
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
        EnumUIController::ImageCard2Controller, "ImageCard2Controller");
    auto hub = Create<HomeController>();
    hub->Init();
    hub->roomData = Create<RoomData>();
    hub->roomData->room_id = "7";
    info->master_uid = "7001";
    people->SetSelfInfo(CommonChatPushList::Guest);
    Comes("3");
    for (auto [kind, hasSeats] :
         {std::pair(MSceneType::SoulMatch, false), std::pair(MSceneType::UGCScene, true)}) {
        hub->roomData->room_type = int(kind);
        // Joining the voice takes up the room_type that was set just before. SoulMatch has no
        // seats to hand out, so "invit" is missing there, while "banned" is present in both kinds
        // of room.
        microphone->VoiceJionSure();
        (*CommonChatMono::Instance)->PersonInfo("3");
        EXPECT_TRUE(Node::FindInWorld("banned"));
        EXPECT_EQ(bool(Node::FindInWorld("invit")), hasSeats);
        // Renewing fills the open card by another way than opening it, and must come to the same
        // buttons.
        CommonChatMono::RenewCard(); // as when he was muted
        EXPECT_TRUE(Node::FindInWorld("banned"));
        EXPECT_EQ(bool(Node::FindInWorld("invit")), hasSeats);
    }
    Protos::VoiceData voice; // he takes a seat himself, and gives it up
    voice.Userid = "3";
    // The card from the last round is still open and has to follow the news by itself: MicLink
    // true turns the button to "Take mic", false turns it back to "Give mic".
    for (bool hasSeat : {true, false}) {
        voice.MicLink = hasSeat;
        people->AddUserChat(voice);
        EXPECT_EQ(Node::FindInWorld("invit")->GetBelow<engine::Label>()->Text(),
                  hasSeat ? "Take mic" : "Give mic");
    }
    Goes("3");
    Run(0.2);
    EXPECT_FALSE(Node::FindInWorld("banned")) << "there is nobody to mute";
}

// By then the button says something else, and a second tap would mean that.
TEST_F(RoomPeopleTest, ARulersSecondTapWaitsForTheAnswer) {
    answers = {{"user/userInfo", R"({"code": "0", "user_info": {"user_id": "3"}})"},
               {"room/roomManagerSet", R"({"code": "9"})"}};
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
        EnumUIController::ImageCard2Controller, "ImageCard2Controller");
    info->master_uid = "7001";
    people->SetSelfInfo(CommonChatPushList::Guest);
    Comes("3");
    auto openCard = [&] { (*CommonChatMono::Instance)->PersonInfo("3"); };
    openCard();
    auto helps = ImageCard2View::CardOf("3")->Frame()->FindDeep("SetAdmini")->Get<engine::Button>();
    ExpectError("code:9");
    for (int i = 0; i < 2; ++i) { // refused first, then granted
        helps->Click();
        EXPECT_TRUE(helps->IsBusy());
        // Opening the card fills the same button again. That must not free it while the request is
        // still out, or a second one could be sent from the new card.
        openCard();
        EXPECT_TRUE(helps->IsBusy()) << "opened anew meanwhile";
        AwaitAnswers();
        EXPECT_FALSE(helps->IsBusy());
        // With the scripted refusal gone, the second round gets the test server's ordinary answer.
        // Both outcomes must free the button, or the ruler could never try again.
        answers.erase("room/roomManagerSet");
    }
}

// With an old card, a tap on "No helper" would make them one again.
TEST_F(RoomPeopleTest, ACardFollowsTheListOfHelpers) {
    answers["user/userInfo"] = R"({"code": "0", "user_info": {"user_id": "3"}})";
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
        EnumUIController::ImageCard2Controller, "ImageCard2Controller");
    info->master_uid = "7001";
    people->SetSelfInfo(CommonChatPushList::Guest);
    for (const char* id : {"3", "5"}) {
        Comes(id);
        people->SetManager(id, true);
    }
    auto helpers = Node::FindBehaviour<ManagerNameList>();
    helpers->Group_Show();
    helpers->SelectAll(true);
    AwaitAnswers();
    Asked();
    helpers->Remove();
    // Comes before the answer to the first call, so no second request may go out. The check at the
    // end compares the first and last place of the name in the log, which are equal when it is
    // there once.
    helpers->Remove();
    (*CommonChatMono::Instance)->PersonInfo("3");
    auto helps = ImageCard2View::CardOf("3")->Frame()->FindDeep("SetAdmini");
    auto says = [&] { return helps->GetBelow<engine::Label>()->Text(); };
    const std::string before = says();
    // The request was started from the list and not from this card. The card's button must wait
    // for it all the same, because it concerns the same person.
    EXPECT_TRUE(helps->Get<engine::Button>()->IsBusy());
    AwaitAnswers();
    EXPECT_FALSE(helps->Get<engine::Button>()->IsBusy());
    EXPECT_NE(says(), before);
    const std::string asked = Asked();
    EXPECT_EQ(asked.find("roomManagerDelete"), asked.rfind("roomManagerDelete")) << asked;
}

// With an old card, a tap on "Mute" would let them talk again.
TEST_F(RoomPeopleTest, ACardSaysWhatAnotherRulerDecidedWhileTheLinkWasLost) {
    answers = {{"user/userInfo", R"({"code": "0", "user_info": {"user_id": "3"}})"},
               {"room/roomScene", R"({"code": "0", "room": {"master_uid": "7001",
                                      "manager": ["3", "5"], "forbid": ["3"]}})"}};
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
        EnumUIController::ImageCard2Controller, "ImageCard2Controller");
    LightSceneController::GetInstance()->roomData = Create<RoomData>();
    LightSceneController::GetInstance()->roomData->room_id = "garden";
    info->master_uid = "7001";
    info->manager.push_back("5");
    people->SetSelfInfo(CommonChatPushList::Guest);
    Comes("3");
    (*CommonChatMono::Instance)->PersonInfo("3");
    auto card = ImageCard2View::CardOf("3");
    auto says = [&](const char* button) {
        return card->Frame()->FindDeep(button)->GetBelow<engine::Label>()->Text();
    };
    // A label names what a tap would do and not how things are. So far the client knows 3 as
    // neither muted nor helping; the server's answer has 3 in both lists, and both labels turn
    // round on the card that is already open.
    EXPECT_EQ(says("banned") + " " + says("SetAdmini"), "Mute Helper");
    Watcher::Dispatch(MessageTypes::RoomJoinOK);
    AwaitAnswers();
    EXPECT_EQ(says("banned") + " " + says("SetAdmini"), "Unmute No helper");
}

TEST_F(RoomPeopleTest, WhoIsSentOutTakesNoOtherCardAlong) {
    answers["user/userInfo"] = R"({"code": "0", "user_info": {"user_id": "3"}})";
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
        EnumUIController::ImageCard2Controller, "ImageCard2Controller");
    info->master_uid = "7001";
    people->SetSelfInfo(CommonChatPushList::Guest);
    Comes("3");
    for (const char* next : {"3", "5"}) { // whose card is open as the answer comes
        (*CommonChatMono::Instance)->PersonInfo("3");
        Node::FindInWorld("exileRoom")->Get<engine::Button>()->Click();
        // Opened between the tap and the answer. If it is the card of 3, it goes along with the
        // person sent out; if it is the card of 5, the late answer must not close it.
        PersonCard::Open(next);
        AwaitAnswers();
        // The comparison goes through std::string because two char pointers would compare
        // addresses and not text.
        EXPECT_EQ(bool(ImageCard2View::CardOf(next)), next == std::string("5"));
    }
}

// A board that is looked at from near by has a camera of its own.
TEST_F(RoomPeopleTest, NobodyIsTappedWhomTheCameraDoesntShow) {
    int cards = 0;
    brask::uikit::Emvc::Inst()->EventBus()->AddListener(
        brask::events::GameCustomEvent::ImageCard2View,
        Callback<Any>([&](const Any&) { ++cards; }));
    people->SetSelfInfo(CommonChatPushList::Guest);
    auto theo = Create<Protos::RoomUserInfo>();
    theo->UserInfo.Make().UserId = "3";
    AiController::GetInstance()->CreateRoomUser(theo, false);
    CameraController::GetInstance()->Init();
    auto camera = CameraController::GetInstance()->GetCamera();
    Node& person = AiController::GetInstance()->GetAi("3")->ThisNode();
    for (bool isShown : {false, true}) {
        // With the player's camera switched off, the person still stands where the taps would meet
        // them, yet none may count. With it on, both taps do: the total goes from 0 to 2.
        CameraController::GetInstance()->GetPlayerCamera()->ThisNode().SetActive(isShown);
        const Node& eye = camera->ThisNode();
        // Placed anew in each round, 4 in front of the eye, so that the tap is aimed at the person
        // wherever the camera has got to.
        person.SetPosition(eye.Position() + eye.Forward() * 4);
        for (Vector3 place :
             {Vector3::Zero, eye.Right() * 0.3f}) { // the middle, and hair beside it
            engine::Touch::Down(Vector2(camera->WorldToScreen(person.Position() + place)));
            Run(0.1);
            engine::Touch::Up();
            Run(0.1);
        }
        EXPECT_EQ(cards, isShown ? 2 : 0);
    }
    // The same tap on an avatar that is switched off adds nothing, so the total stays at 2.
    person.SetActive(false); // the user has switched others off
    engine::Touch::Down(Vector2(camera->WorldToScreen(person.Position())));
    Run(0.1);
    engine::Touch::Up();
    Run(0.1);
    EXPECT_EQ(cards, 2);
}

// The body of somebody who sits is beside the collider that others bump into.
TEST_F(RoomPeopleTest, WhoSitsInFrontIsTappedAndNotWhoStandsBehind) {
    std::string tapped;
    brask::uikit::Emvc::Inst()->EventBus()->AddListener(
        brask::events::GameCustomEvent::ImageCard2View,
        Callback<Any>([&](const Any& card) { tapped = card.As<CardOpening>().uid; }));
    people->SetSelfInfo(CommonChatPushList::Guest);
    CameraController::GetInstance()->Init();
    auto camera = CameraController::GetInstance()->GetCamera();
    const Node& eye = camera->ThisNode();
    for (const char* id : {"3", "5"}) {
        auto user = Create<Protos::RoomUserInfo>();
        user->UserInfo.Make().UserId = id;
        AiController::GetInstance()->CreateRoomUser(user, false);
    }
    // Both take their turn in front, so that the right answer can't come from the order in which
    // they were created.
    for (const char* inFront : {"3", "5"}) {
        for (const char* id : {"3", "5"}) {
            Node& person = AiController::GetInstance()->GetAi(id)->ThisNode();
            const bool sits = id == std::string(inFront);
            // The one who sits is at 4 and has no collider that works; the other stands at 6 with
            // theirs enabled. Going by colliders alone would find the one behind.
            person.SetPosition(eye.Position() + eye.Forward() * (sits ? 4.f : 6.f));
            for (const auto& body : person.GetAllBelow<engine::Collider>(engine::Inactive::Include))
                body->SetEnabled(!sits);
        }
        // Half a unit above the point where the nearer one is placed, so that the tap goes through
        // the body and not past its feet.
        const Vector3 waist = eye.Position() + eye.Forward() * 4 + Vector3::Up * 0.5f;
        engine::Touch::Down(Vector2(camera->WorldToScreen(waist)));
        Run(0.1);
        engine::Touch::Up();
        Run(0.1);
        EXPECT_EQ(tapped, inFront);
    }
}

TEST_F(RoomPeopleTest, WhoMovesUpInTheListIsNotTappedInsteadOfAnother) {
    std::string opened;
    brask::uikit::Emvc::Inst()->EventBus()->AddListener(
        brask::events::GameCustomEvent::ImageCard2View,
        Callback<Any>([&](const Any&) { opened += "a card"; }));
    people->SetSelfInfo(CommonChatPushList::Guest);
    for (const char* id : {"3", "5"})
        Comes(id);
    people->ShowPeople(true);
    Run(0.5);
    auto head = Node::FindInWorld("ChatList")->GetAllBelow<CommonOnlineItem>().at(0);
    // Kept as a spot on the screen and not as a row, because the rows change places under the
    // finger.
    const Vector2 place =
        engine::Canvas::ToPixel(head->ThisNode(), head->ThisNode().Rectangle().Area().Centre());
    for (bool movesUp : {false, true}) {
        engine::Touch::Down(place);
        Run(0.1);
        Protos::VoiceData voice;
        voice.Userid = "5";
        voice.MicLink = movesUp;
        // Comes between pressing and letting go. With MicLink the person moves to the front, and
        // somebody else is now below the finger, so no card may open. Without it the order stays
        // as it is and the tap counts.
        people->AddUserChat(voice);
        Run(0.1);
        engine::Touch::Up();
        Run(0.1);
        EXPECT_EQ(std::exchange(opened, {}), movesUp ? "" : "a card");
    }
}

TEST_F(RoomPeopleTest, WhoseLinkBreaksInTheMiddleOfAWordFallsSilent) {
    Protos::UserDataBase profile;
    profile.Userid = "5";
    people->AddUserChat(profile);
    Protos::VoiceData voice;
    voice.Userid = "5";
    voice.MicStatus = true;
    voice.MicVolume = 0.8f;
    // Words come every half second, and the person must count as talking all the time. Then
    // nothing comes for 5 seconds, not even a message that the microphone closed: MicStatus stays
    // true, so silence has to follow from the time that has passed.
    for (int i = 0; i < 10; ++i) {
        people->AddUserChat(voice);
        Run(0.5);
        EXPECT_TRUE(people->Find("5")->IsTalking()) << i;
    }
    Run(5);
    EXPECT_FALSE(people->Find("5")->IsTalking());
    EXPECT_TRUE(people->Find("5")->MicStatus);
}

TEST_F(RoomPeopleTest, ANameMovesUntilItsVipTimeIsOver) {
    PlayerController::GetInstance()->SetRole(MakePlayer());
    CfgManager::Instance().dic_CFG_vantor_VIPLevel["3"] = Create<CFG_vantor_VIPLevel>();
    CfgManager::Instance().dic_CFG_vantor_VIPLevel["3"]->vip_color = "#0000FF";
    auto account = MainAccountData::Instance();
    account->userBase->nickname = "Juno";
    auto buy = [&](int seconds) {
        account->userBase->UpdataVIPInfo(3, account->ServerTime() + seconds, 0);
        people->SetSelfInfo(CommonChatPushList::Guest);
    };
    // The moving letters and the filled plate belong together, so this also fails if one of them
    // stays behind when the time is over.
    auto isDressed = [] {
        auto name = Node::FindInWorld("MyName"), plate = Node::FindInWorld("nameTag");
        bool moves = engine::MovingLetters::Moves(*name->Get<engine::Label>());
        EXPECT_EQ(plate->Get<engine::Picture>()->Fill() != engine::Fill::Named("hud"), moves);
        return moves;
    };
    buy(2);
    // The end moves from 2 to 8 seconds from now. At 5 the name must still move, so the first end
    // no longer counts; at 5 + 6 = 11 the second one has passed.
    buy(8); // more of it
    Run(5);
    EXPECT_TRUE(isDressed());
    Run(6);
    EXPECT_FALSE(isDressed());
}

TEST_F(RoomPeopleTest, VipTimeThatWasBoughtHereShowsToAll) {
    people->SetSelfInfo(CommonChatPushList::Guest);
    MainAccountData::Instance()->userBase->UpdataVIPInfo(3, -1, 0);
    Run(0.2);
    // Buying must tell the room by itself, as nothing here sends the profile on purpose.
    EXPECT_TRUE(std::ranges::any_of(server->received, [](const auto& message) {
        return message.Message.contains("userData");
    }));

    auto theo = Create<Protos::RoomUserInfo>();
    theo->UserInfo.Make().UserId = "3";
    AiController::GetInstance()->CreateRoomUser(theo, false);
    Protos::UserDataBase profile;
    SharedKeys::Tell("UserInfoUpdata", profile.Serialize(), {"3"});
    profile.VipLevel = 2;
    // The two keys differ in age: UserInfoUpdata repeats the state of the login, and userData
    // brings what has changed since. The 0 that comes last under the older key must therefore not
    // replace the 2.
    SharedKeys::Tell("userData", profile.Serialize(), {"3"});
    EXPECT_EQ(people->Find("3")->vipLevel, 2);
    profile.VipLevel = 0; // as at the login
    SharedKeys::Tell("UserInfoUpdata", profile.Serialize(), {"3"});
    EXPECT_EQ(people->Find("3")->vipLevel, 2);
}

TEST_F(RoomPeopleTest, AVipWhoWasInAnotherRoomIsAnnouncedToo) {
    Protos::UserDataBase theo;
    theo.UserName = "Theo";
    theo.VipLevel = 1;
    theo.VipEtime = -1;
    SharedKeys::Tell("UserInfoUpdata", theo.Serialize(), {"3", true}); // told before the user came
    auto board = [] { return Node::FindInWorld("BannerAdvertisingBoard_room"); };
    EXPECT_FALSE(board());
    // The same profile, now as fresh news. The earlier telling may not have marked this person as
    // announced, or the banner would be missing here.
    SharedKeys::Tell("UserInfoUpdata", theo.Serialize(), {"3"});
    Run(0.2);
    ASSERT_TRUE(board());
    EXPECT_EQ(board()->FindDeep("Text")->Get<engine::Label>()->Text(), "Theo: is here");
}

TEST_F(RoomPeopleTest, WhoHasBecomeAVipSinceTheLoginIsAnnounced) {
    auto announced = [] {
        auto board = Node::FindInWorld("BannerAdvertisingBoard_room");
        return board ? board->FindDeep("Text")->Get<engine::Label>()->Text() : "";
    };
    auto theo = Create<Protos::RoomUserInfo>();
    theo->UserInfo.Make().UserId = "3";
    AiController::GetInstance()->CreateRoomUser(theo, false);
    Protos::UserDataBase profile;
    profile.UserName = "Theo";
    profile.VipLevel = 1;
    profile.VipEtime = -1;
    // The newer news comes first here. The login's profile then says level 0, but the person
    // counts with level 1 and is announced.
    SharedKeys::Tell("userData", profile.Serialize(), {"3"});
    profile.VipLevel = 0; // as at the login
    SharedKeys::Tell("UserInfoUpdata", profile.Serialize(), {"3"});
    EXPECT_EQ(announced(), "Theo: is here");

    // Takes away the banner about Theo, which might otherwise be the one that is read below.
    BannerAdvertisingBoard::Clear();
    auto& own = *MainAccountData::Instance()->userBase;
    own.nickname = "Juno";
    own.UpdataVIPInfo(1, -1, 0);
    people->SetSelfInfo(CommonChatPushList::Guest);
    EXPECT_EQ(announced(), "Juno: is here");
}

TEST_F(RoomPeopleTest, ANewPictureShowsToOneselfAndToWhoComesLater) {
    people->SetSelfInfo(CommonChatPushList::Guest);
    MainAccountData::Instance()->userBase->avatar = "new.png";
    // One's own line in people is not filled by a message from the room, so the change of the
    // account has to reach it through this event.
    Watcher::Dispatch(MessageTypes::UpdateUserInfoByRoleAvatar, true, Shared<MasterData>());
    EXPECT_EQ(people->Find(OwnId())->selfTexturePath, "new.png");

    auto theo = Create<Protos::RoomUserInfo>();
    theo->UserInfo.Make().UserId = "3";
    AiController::GetInstance()->CreateRoomUser(theo, false);
    Protos::UserDataBase profile;
    profile.AvartImage = "new.png";
    SharedKeys::Tell("userData", profile.Serialize(), {"3"});
    profile.AvartImage = "old.png"; // the picture with which he came in
    // Whoever comes later gets both keys, and the old picture may be the last to arrive. The order
    // of arrival must not decide: the one under userData stays.
    SharedKeys::Tell("UserInfoUpdata", profile.Serialize(), {"3", true});
    EXPECT_EQ(people->Find("3")->selfTexturePath, "new.png");
}

TEST_F(RoomPeopleTest, HeadsHaveTheFrameOfTheirLevel) {
    auto gold = engine::MakeTexture(engine::Image(4, 4));
    // Puts the picture under the name that the table uses, so the frame is found there and needs
    // no download.
    ResourceManager::GetInstance()->AddTexture("gold", gold, DownType::Texture);
    auto row = Create<CFG_vantor_VIPLevel>();
    row->vip_level = "3";
    row->vip_avatar_frame = "gold";
    // The key is "1" while vip_level is "3". Lines of level 3 are expected to get the frame, so
    // the field counts here and not the key.
    CfgManager::Instance().dic_CFG_vantor_VIPLevel["1"] = row;
    const int forEver = -1, now = MainAccountData::Instance()->ServerTime();
    // In this order the lines give "O--O": level 3 without end, level 0, level 3 long over, and
    // level 3 with 5 seconds left.
    for (auto [level, ends] :
         {std::pair(3, forEver), {0, forEver}, {3, now - 100'000}, {3, now + 5}}) {
        Protos::UserChat message;
        message.Userid = message.Usermouldid = "2";
        message.Content = "Hello";
        message.VipLevel = level;
        message.VipEtime = ends;
        SharedKeys::Tell("ChatContent", message.Serialize(), {});
        Run(0.1);
    }
    auto frames = [&] {
        std::string shown;
        for (const auto& line : list->Rows())
            shown += line->ThisNode().FindDeep("img_kuang")->Get<engine::Picture>()->Texture()
                         ? "O"
                         : "-";
        return shown;
    };
    EXPECT_EQ(frames(), "O--O");
    // Nothing new is said, so the last line has to lose its frame by itself once its 5 seconds are
    // over.
    Run(6);
    EXPECT_EQ(frames(), "O---") << "the time is over";
}

TEST_F(RoomPeopleTest, WhatIsReadInTheRoomIsNotNewInTheInbox) {
    answers["circle/friendListNew"] = R"({"code": "0", "friend": {"list": []}})";
    auto hears = [&](const char* words) {
        auto message = Create<JsonChatDataList>();
        message->event_type = ChatDataModel::FromStrangers;
        message->content = words;
        message->master = Create<JsonChat_Master>();
        message->master->user_id = "2";
        // Empties the log first, so that the result tells whether this one message was reported as
        // read.
        Asked();
        panel->PushFriendMsg(message);
        AwaitAnswers();
        return Asked().contains("message/messagePrivateRead");
    };
    EXPECT_FALSE(hears("Psst")) << "another tab is open";
    // Opening the tab reports what has been waiting there. From then on a message is reported as
    // it comes in.
    panel->Frame()->FindDeep("btn_friend")->Get<engine::Toggle>()->SetOn(true);
    AwaitAnswers();
    EXPECT_TRUE(Asked().contains("message/messagePrivateRead"));
    AllowErrors("code:7");
    answers["message/messagePrivateRead"] = R"({"code": "7"})";
    EXPECT_TRUE(hears("Are you there?"));
    answers["message/messagePrivateRead"] = R"({"code": "0"})";
    // The last report was refused, so the first return to the tab must make it again. That one
    // succeeds, and the second return has nothing left to report.
    for (bool isLeft : {true, false}) { // whether anything is left to be told
        for (const char* tab : {"btn_room", "btn_friend"})
            panel->Frame()->FindDeep(tab)->Get<engine::Toggle>()->SetOn(true);
        AwaitAnswers();
        EXPECT_EQ(Asked().contains("message/messagePrivateRead"), isLeft);
    }
}

TEST_F(RoomPeopleTest, AGiftIsTakenOnce) {
    answers["circle/friendListNew"] = R"({"code": "0", "friend": {"list": []}})";
    auto gift = Create<JsonChatDataList>();
    gift->message_id = "gift-1";
    gift->sub_type = int(ChatType::zengSong_jb);
    gift->extend = R"({"count": 50})";
    gift->content = "For <b>ice cream";
    gift->master = Create<JsonChat_Master>();
    gift->master->user_id = "2";
    panel->PushFriendMsg(gift);
    friends->OnChooseItem("2");
    panel->Frame()->FindDeep("btn_friend")->Get<engine::Toggle>()->SetOn(true);
    Run(0.5);
    auto item = Node::FindBehaviour<ChatGiftItem>();
    auto canTake = [&] { return item->ThisNode().FindDeep("btn_get")->IsSwitchedOn(); };
    EXPECT_TRUE(canTake());
    // The tag in the words is never closed. The gift must show them by way of ChatText, like other
    // lines, and not as formatting.
    EXPECT_EQ(item->ThisNode().FindDeep("txt_words")->Get<engine::Label>()->Text(),
              ChatText::Shown("For <b>ice cream"));
    answers["message/messagePrivateObtain"] = R"({"code": "403"})";
    ExpectError("code:403");
    item->GetSend();
    // Just one error is expected above, so the second tap may not ask again while the first is
    // out. The refusal then has to give the button back for the next try.
    item->GetSend(); // a second tap
    AwaitAnswers();
    EXPECT_TRUE(canTake());
    answers["message/messagePrivateObtain"] = R"({"code": "0", "reward": {"reward_jb": 50}})";
    item->GetSend();
    AwaitAnswers();
    EXPECT_FALSE(canTake());
    // The message itself remembers that it was taken, and not just the row that shows it.
    EXPECT_EQ(gift->received, 1);
}

TEST_F(RoomPeopleTest, AColourGoesWithItsVipLevel) {
    // One plain colour and 2 + 2 + 1 of these make the six dots below. At level 3 the first five
    // are open, at level 1 the first three.
    for (auto [level, colours] :
         {std::pair("1", "#FFD166,#8FE3CF"), {"3", "#FF9F89,#A9C8FF"}, {"5", "#E3B8FF"}}) {
        auto row = Create<CFG_vantor_VIP_Prerogative>();
        row->id = level;
        row->power_type = "20";
        row->open_level = level;
        row->power_extend = colours;
        CfgManager::Instance().dic_CFG_vantor_VIP_Prerogative[level] = row;
    }
    // Writes one sign for each dot that is shown: "-" if it is locked, "X" if it is chosen and "o"
    // if it could be.
    auto chosen = [&] {
        std::string all;
        for (Node* dot : panel->Frame()->FindDeep("colour")->Parent()->Children())
            if (dot->IsSwitchedOn())
                all += dot->FindDeep("Lock")->IsSwitchedOn() ? "-"
                       : dot->Get<engine::Toggle>()->IsOn()  ? "X"
                                                             : "o";
        return all;
    };
    auto& level = MainAccountData::Instance()->userBase->vip_level;
    auto bought = [&](int newLevel) {
        level = newLevel;
        brask::uikit::Emvc::Inst()->EventBus()->Broadcast(
            brask::events::GameCustomEvent::PayUICloseEvent);
    };
    bought(0);
    panel->Frame()->FindDeep("emojyView")->SetActive(true);
    EXPECT_EQ(chosen(), "X-----");
    bought(3);
    EXPECT_EQ(chosen(), "Xoooo-");
    // The names count from 0, so this is the fifth dot, one that needs level 3.
    panel->Frame()->FindDeep("colour")->Parent()->Find("4")->Get<engine::Toggle>()->SetOn(true);
    EXPECT_EQ(chosen(), "ooooX-");
    // The chosen colour is locked again at level 1. The choice falls back to the first dot, as the
    // user would otherwise go on writing in a colour they no longer have.
    bought(1);
    EXPECT_EQ(chosen(), "Xoo---");
    level = 3; // after the purse was closed, or from a friend
    Watcher::Dispatch(MessageTypes::UpdateUserInfoByRoleAvatar, true, Shared<MasterData>());
    EXPECT_EQ(chosen(), "Xoooo-");
}

TEST_F(RoomPeopleTest, SeatsAreAskedForAndGiven) {
    auto comes = [&](const char* id) {
        Protos::UserDataBase profile;
        profile.Userid = id;
        people->AddUserChat(profile);
    };
    // Command 2 asks for a seat and 1 gives one. The same message does both, with the sender in
    // UserId and the person it is meant for in OtheruserId.
    auto asks = [&](const std::string& from, int command) {
        Protos::VoiceUpOrDown message;
        message.UserId = message.UserName = from;
        message.OtheruserId = "7001";
        message.UpOrDown = true;
        message.VoiceCommand = command;
        SharedKeys::Tell("VoiceUporDown", message.Serialize(), {});
    };
    // Lists whom the room was told about and with which command, then forgets it. "2:2 " is a
    // question to the owner, and "3:1 " is a seat for person 3.
    auto told = [&] {
        Run(0.2);
        std::string all;
        for (const auto& info : std::exchange(server->received, {})) {
            if (info.Opcode != int(Network::Opcode::SyncRequest))
                continue;
            auto request = *Protos::SyncRequest::Parse(info.Message);
            if (auto* value = request.UserState->Values.Get("VoiceUporDown")) {
                auto message = *Protos::VoiceUpOrDown::Parse(*value);
                all += std::string(message.OtheruserId) + ":" + ToText(message.VoiceCommand) + " ";
            }
        }
        return all;
    };
    auto hasSeat = [] { return PersonalChatVoice::Instance()->IsUpperWheat; };
    comes("7001");
    microphone->UpVoice();
    EXPECT_EQ(told(), "") << "the owner isn't there";
    comes("2");
    microphone->UpVoice();
    EXPECT_EQ(told(), "2:2 ");
    // Asking is not yet having: the seat comes with the owner's command 1.
    EXPECT_FALSE(hasSeat());
    asks("2", 1);
    EXPECT_TRUE(hasSeat());
    const Node& button = *panel->Frame()->FindDeep("voice@Button");
    microphone->DownVoice();
    EXPECT_FALSE(hasSeat());
    EXPECT_TRUE(button.IsActive()) << "those who never had a seat may talk, too";
    Protos::VoiceUpOrDown takenAway;
    takenAway.OtheruserId = "7001";
    // UpOrDown is false here, so the seat is taken by somebody else's decision. Unlike after
    // DownVoice, the button goes too, or the user could simply talk on.
    SharedKeys::Tell("VoiceUporDown", takenAway.Serialize(), {});
    EXPECT_FALSE(button.IsActive());
    asks("9", 2); // guests have no seats to give
    EXPECT_FALSE(Node::FindInWorld("ReLink"));

    Protos::UserInfo helper; // the owner makes the user a helper
    Protos::UserDataBase profile;
    profile.Userid = "7001";
    profile.UserRoomType = CommonChatPushList::Manager;
    Protos::UserInfoExt ext;
    ext.Values["UserInfoUpdata"] = profile.Serialize();
    helper.UserId = "7001";
    helper.Ext = ext.Serialize();
    SharedKeys::Tell("manager", helper.Serialize(), {});
    EXPECT_TRUE(people->Rules());
    for (const char* id : {"3", "5"})
        comes(id);
    // Of the four, the second "3" is a repeat and the last is nobody in people, which leaves two
    // questions. They may not cover each other, so each round finds one, answers it, and the third
    // round finds none.
    for (const char* id : {"3", "5", "3", "who is that?"}) // all in one frame
        asks(id, 2);
    std::string questions;
    for (int i = 0; i < 3; ++i) {
        Run(0.5);
        auto open = Node::FindBehaviours<HintBillboard>();
        questions += ToText(open.size()) + " ";
        for (const auto& question : open)
            question->ThisNode().FindDeep("Sure")->Get<engine::Button>()->clicked();
    }
    EXPECT_EQ(questions, "1 1 0 ") << "one after the other";
    EXPECT_EQ(told(), "3:1 5:1 ");

    asks("3", 2);
    // Leaves before the question has come up, so it has to be dropped from those that wait.
    people->LeaveUser("3");
    Run(0.5);
    EXPECT_TRUE(Node::FindBehaviours<HintBillboard>().empty()) << "there is nobody to answer";
}

// The server keeps what each of them said last.
TEST_F(RoomPeopleTest, SeatsGivenAndTakenAwayWithoutALinkCountOnceItIsBack) {
    // Builds the owner's state as the server keeps it, with their last word about the seat. Taking
    // away has both UpOrDown false and a command of 0.
    auto says = [](bool gives) {
        Protos::VoiceUpOrDown message;
        message.UserId = "2";
        message.OtheruserId = "7001";
        message.UpOrDown = gives;
        message.VoiceCommand = gives;
        Protos::RoomUserInfo owner;
        owner.UserInfo.Make().UserId = "2";
        owner.UserState.Make().Values["VoiceUporDown"] = message.Serialize();
        return owner;
    };
    auto hasSeat = [] { return PersonalChatVoice::Instance()->IsUpperWheat; };
    auto rooms = NetWorkerFennor::GetInstance();
    // On entering, the state is only the starting point. A seat that it gives is not taken up,
    // because it may be left from before.
    rooms->StartRoomAndInitAi(says(true));
    EXPECT_FALSE(hasSeat()) << "that was in an earlier stay";
    // Compares the state before the link broke with the one after. What differs counts as said
    // just now: false to true gives the seat, true to false takes it away.
    rooms->TellNews(says(false), says(true));
    EXPECT_TRUE(hasSeat());
    rooms->TellNews(says(true), says(false));
    EXPECT_FALSE(hasSeat());
}
