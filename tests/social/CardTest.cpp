// The card of somebody else, which is often closed before the server has answered.
#include "social/cards/ImageCard2Controller.h"

#include "chat/panel/CommonChatPushList.h"
#include "chat/panel/PersonCard.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "player/others/AIUserInfo.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "social/cards/ImageCard2View.h"
#include "social/feed/CircleData.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/homepage/FriendsHomePageDataModel.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/mvc/NewbieGuideConfig.h"

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;

namespace {

// The person on the card is always user 9. By default the server first describes them and then
// answers a follow with 3. Tests change the answers, hold them back or delay them to see what the
// card does in between.
class CardTest : public Api {
protected:
    CardTest() {
        for (auto [id, name] :
             {std::pair(EnumUIController::CommonChatSystemController, "CommonChatSystemController"),
              std::pair(EnumUIController::ImageCard2Controller, "ImageCard2Controller"),
              std::pair(EnumUIController::ImageCardController, "ImageCardController")})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, name);
        cards = ImageCard2Controller::Instance();
        answers = {R"({"code": "0", "user_info": {"user_id": "9", "nickname": "Mia", "follow": 2,
                       "gender": 1, "fans_num": 4}})",
                   R"({"code": "0", "follow": 3})"};
    }
    // Opens the card by the event that the rest of the program uses, and returns when the data of
    // user 9 is there. If they are known from before, the wait ends at once, even if a newer
    // answer is still on its way.
    void Open(const CardOpening& card) {
        Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::ImageCard2View, card);
        Await([&] { return bool(cards->GetUserData("9")); });
        Run(0.1);
    }

    Ref<ImageCard2Controller> cards;
};

} // namespace

TEST_F(CardTest, WhatWasDoneCountsAfterItClosed) {
    Open({.uid = "9"});
    EXPECT_EQ(TextAt("btn_concern"), "Follow back");
    EXPECT_TRUE(Node::FindInWorld("man") && !Node::FindInWorld("woman"));
    Tap("btn_concern");
    // The card closes right after the tap, before the answer. The follow must still reach the
    // stored data: the state goes from 2 to 3, and the fans from 4 to 5.
    cards->CloseView();
    Await([&] { return cards->GetUserData("9")->follow == 3; });
    EXPECT_EQ(cards->GetUserData("9")->fans_num, 5);
    FriendsHomePageProxy::SetStar("9", true, {}, {}); // the user likes them on their page
    Await([&] { return cards->GetUserData("9")->zan_num == 1; });
    Watcher::Dispatch(CircleData::AuthorLiked, std::string("9"), 1); // and a post of theirs
    // The like from their page made it 1, and this one adds to it without a question to the
    // server.
    EXPECT_EQ(cards->GetUserData("9")->zan_num, 2);

    Open({.uid = "9"});
    Tap("btn_shield");
    cards->CloseView();
    // Blocking follows the same rule as the follow above: the answer counts although the card is
    // gone.
    Await([] { return MainAccountData::blockUser->Contains(Text("9")); });
}

TEST_F(CardTest, TwoQuickTapsOnSomebodyOpenIt) {
    for (int time = 0; time < 2; ++time) { // the second time the client knows them already
        cards->CloseView();
        Open({.uid = "9"});
    }
    // The card's button lies where they were, and a second tap on them mustn't close it.
    Tap("btn_close");
    // The tap came about a tenth of a second after the opening and is ignored. Half a second later
    // the same tap closes the card.
    EXPECT_TRUE(cards->imageCard2View);
    Run(0.5);
    Tap("btn_close");
    Run(0.5);
    EXPECT_FALSE(cards->imageCard2View);
}

TEST_F(CardTest, WhoFollowsMeanwhileCanBeFollowedBack) {
    answers[0] = R"({"code": "0", "user_info": {"user_id": "9", "follow": 0, "follow_num": 2}})";
    Open({.uid = "9"});
    EXPECT_EQ(TextAt("btn_concern"), "Follow");
    // The same fan is announced twice, as can happen with repeated messages. The number goes from
    // 2 to 3 the first time and must not become 4 the second time.
    for (int told : {1, 2}) {
        Watcher::Dispatch(MakingFriendProxy::NewFan, std::string("9"));
        EXPECT_EQ(TextAt("btn_concern"), "Follow back") << told;
        EXPECT_EQ(TextAt("txt_following"), "3") << told;
    }
}

TEST_F(CardTest, WhoIsFollowedOnAnotherPhoneIsSoHere) {
    Open({.uid = "9"});
    answers = {engine::Replace(answers[0], R"("follow": 2)", R"("follow": 3)")};
    // An empty id names nobody in particular, so the open card has to ask the server again, which
    // now answers with 3.
    Watcher::Dispatch(MakingFriendProxy::NewFan, std::string()); // the link is back
    AwaitAnswers();
    EXPECT_EQ(TextAt("btn_concern"), "Unfollow");
}

TEST_F(CardTest, WhoIsFollowedStaysSoWhenAnOlderAnswerComesLate) {
    answers[1] = R"({"code": "0", "user_info": {"user_id": "9", "follow": 3}})";
    delay = std::chrono::seconds(1);
    UntilThere person(&*cards);
    ImageCard2Proxy::GetUserInfo(person, "9", {});
    // The question must be under way before the delay is taken back, so that its answer, with
    // follow 2, is the late one. The follow is then announced while that answer is still missing,
    // and 2 must not overwrite 3.
    Await([this] { return questions.size() == 1; });
    delay = {};
    Watcher::Dispatch(MessageTypes::friendFollow, std::string("9"), 3);
    Await([this] { return bool(cards->GetUserData("9")); });
    EXPECT_EQ(cards->GetUserData("9")->follow, 3);
}

TEST_F(CardTest, WhoHasAnotherNameByNowIsAskedAbout) {
    Open({.uid = "9"});
    EXPECT_EQ(TextAt("Name"), "Mia");
    auto here = Create<Protos::RoomUserInfo>();
    here->UserInfo.Make().UserId = "9";
    AiController::GetInstance()->CreateRoomUser(here, false);
    // A reference to the room's own record, so the profile set here is what the card finds there.
    auto& profile = AiController::GetInstance()->GetAIUserInfo("9")->userDataBase;
    profile = Create<Protos::UserDataBase>();
    profile->UserName = "Mila";
    answers = {R"({"code": "0", "user_info": {"user_id": "9", "nickname": "Mila"}})"};
    questions.clear();
    // With the answer held back, the new name can come from nowhere but the room. The stored data
    // still say Mia until the answer is let go.
    holds = true;
    Open({.uid = "9"});
    EXPECT_EQ(TextAt("Name"), "Mila") << "the room knows it before the answer";
    holds = false;
    Await([&] { return cards->GetUserData("9")->nickname == "Mila"; });
}

// The room and the server may have different addresses of the same picture.
TEST_F(CardTest, WhoHasAnotherPictureByNowIsAskedAbout) {
    auto here = Create<Protos::RoomUserInfo>();
    here->UserInfo.Make().UserId = "9";
    AiController::GetInstance()->CreateRoomUser(here, false);
    auto& profile = AiController::GetInstance()->GetAIUserInfo("9")->userDataBase;
    profile = Create<Protos::UserDataBase>();
    answers.resize(1);
    // The first opening asks because the person is unknown, the second has the same picture and
    // asks nothing, and the third has another and asks again. That makes two questions. Comparing
    // with the server's address instead would ask each time.
    for (const char* head : {"heads/01.png", "heads/01.png", "heads/02.png"}) {
        profile->AvartImage = head;
        Open({.uid = "9"});
        AwaitAnswers();
        cards->CloseView();
    }
    EXPECT_EQ(questions.size(), 2u);
}

TEST_F(CardTest, WhoBlockedTheUserIsAskedAboutAnew) {
    answers = {R"({"code": "0", "user_info": {"user_id": "9", "in_black": 1}})",
               R"({"code": "0", "user_info": {"user_id": "9", "in_black": 0}})"};
    Open({.uid = "9"});
    cards->CloseView();
    // The data are known by now, so Open doesn't wait for the server. The block may have been
    // lifted meanwhile, and so the card has to ask again even though it has an answer.
    Open({.uid = "9"});
    Await([&] { return cards->GetUserData("9")->in_black == 0; });
}

TEST_F(CardTest, TheNextOneHasAllItsParts) {
    Callback<> chat = [] {};
    Open({.uid = "9", .chatAct = chat, .isShort = true});
    // The short card hides these parts. The next card must show them again, whichever kind was
    // open before it.
    EXPECT_FALSE(Node::FindInWorld("btn_shield") || Node::FindInWorld("doubleAction"));
    Open({.uid = "9"});
    EXPECT_TRUE(Node::FindInWorld("btn_shield") && Node::FindInWorld("doubleAction"));

    // Here the kind changes without a close in between, so the parts have to be set on each
    // opening and not just when the view is built.
    PersonCard::Open("9"); // from the chat, while the card is open
    EXPECT_FALSE(Node::FindInWorld("doubleAction"));
    cards->CloseView();
    Open({.uid = "9"});
    EXPECT_TRUE(Node::FindInWorld("doubleAction"));
}

TEST_F(CardTest, OlderMessagesOpenItToo) {
    // The event of the older card leads to the new view, so senders of either one get the same
    // card.
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::ImageCardView, CardOpening{.uid = "9"});
    Await([&] { return bool(cards->GetUserData("9")); });
    EXPECT_TRUE(cards->imageCard2View);
}

TEST_F(CardTest, NobodyRulesThoseAbove) {
    using enum CommonChatPushList::Role;
    struct {
        int own, theirs;
        const char* may;
    } cases[] = {{Owner, Manager, "banned exileRoom SetAdmini "},
                 {Owner, Guest, "banned exileRoom SetAdmini "},
                 {Manager, Owner, ""},
                 {Manager, Manager, ""},
                 {Manager, Helper, "banned exileRoom "},
                 {Helper, Manager, ""},
                 {Helper, Guest, "banned "},
                 {Guest, Guest, ""}};
    Callback<> act = [] {};
    for (const auto& c : cases) {
        // All three actions are given each time, so a button that is missing or can't be tapped is
        // due to the roles alone. A manager facing a helper, for example, may ban and remove them
        // but not appoint them.
        Open({.uid = "9",
              .isGuest = c.own == Guest,
              .role = c.own,
              .theirRole = c.theirs,
              .bannedAct = act,
              .exileAct = act,
              .setAdminiAct = act});
        std::string may;
        for (const char* name : {"banned", "exileRoom", "SetAdmini"})
            if (auto button = Node::FindInWorld(name);
                button && button->Get<engine::Button>()->IsInteractable())
                may += name + std::string(" ");
        EXPECT_EQ(may, c.may) << c.own << " and " << c.theirs;
    }
}

TEST_F(CardTest, TheGuidePointsAtItHoweverThePhoneIsHeld) {
    std::string places;
    const Callback<Any> hear{cards, [&](const Any& page) {
                                 places += page.As<Shared<NewbieGuideConfig>>()->mguide_trigge_pos;
                             }};
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::OPEN_NewbieGuide_VIEW, hear);
    for (bool isWide : {true, false}) {
        *LandScapeChange::isLandscape = isWide;
        places.clear();
        Open({.uid = "9"});
        // The texts of all triggers are joined, so being equal to one name also proves that the
        // guide was triggered once. The name is the same in both orientations.
        EXPECT_EQ(places, "ImageCardView3Wide") << "as the designers' steps name it";
        cards->CloseView();
        Run(0.5);
    }
}

// The guide for new people takes a tap on the gift for done, and then waits for the gifts. A chat would close the
// card and open nothing.
TEST_F(CardTest, ItsButtonsWaitUntilItIsKnownWhoItIs) {
    holds = true;
    // Sent directly and not through Open, which would wait for the very answer that is held back
    // here.
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::ImageCard2View, CardOpening{.uid = "9"});
    Run(0.3);
    constexpr const char* buttons[] = {"btn_gift", "btn_concern", "btn_Chat"};
    auto mayTap = [](const char* name) {
        return Node::FindInWorld(name)->Get<engine::Button>()->IsInteractable();
    };
    EXPECT_TRUE(std::ranges::none_of(buttons, mayTap));
    holds = false;
    Await([&] { return std::ranges::all_of(buttons, mayTap); });
}

// From their page the user may also leave for a room.
TEST_F(CardTest, TheirPageLeadsBackToTheHubOnce) {
    for (auto id : {EnumUIController::FriendsHomePageController, EnumUIController::UIMyCenterCtr})
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    auto pages = FriendsHomePageController::GetInstance();
    auto bus = Emvc::Inst()->EventBus();
    int isInHub = 0;
    bus->AddListener(GameCustomEvent::OPEN_HOME_VIEW, {pages, [&](const Any&) { ++isInHub; }});
    // Opened from the card, the page leads back to the hub when it closes, which is counted once.
    cards->OpenHomePage("9");
    pages->ClosePageUI();
    EXPECT_EQ(isInHub, 1);

    cards->OpenHomePage("9");
    // Loading a room while the page is open cancels the way back. The page opened next is closed
    // without the hub, so the count stays at 1.
    bus->Broadcast(GameCustomEvent::OPEN_LOAD_VIEW, true);
    pages->OpenPageUI("8", {}, false);
    pages->ClosePageUI();
    EXPECT_EQ(isInHub, 1);
}
