// The chat panel of a room.
#include "tests/chat/ChatTest.h"
#include "chat/messages/JsonChatDataList.h"
#include "chat/panel/CommonChatMono.h"
#include "chat/panel/CommonOnlineScrollList.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "games/singing/instruments/UIYueQiCtr.h"
#include "proto/chat.pb.h"
#include "scene/quality/QualityManager.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/RoomButtons.h"
#include "ui/widgets/BackKey.h"
#include "util/CustomUtils.h"
#include "vehicles/VechicleOperateClass.h"
#include "vehicles/controls/VechicleOperateController.h"

// The tests drive the chat panel from both sides. What others say comes in through
// SharedKeys::Tell, mostly by way of Say, and what the user writes goes in through PushChatContent
// and is read back from the server with Sent. InSight gives the rows that can be seen, while other
// tests compare the edges of nodes in pixels or ask whether a touch can reach them. Messages and
// taps need some Run before the panel is looked at, and a number of tests repeat everything for
// both orientations of the screen.
TEST_F(ChatTest, PeopleTalk) {
    Say("over and done", "2", true); // before the user came
    panel->PushChatContent("Hello");
    // The user is 7001 here. The words stand in the list once, although they were both written and
    // received.
    Say("Hello", "7001"); // the server sends it back
    // Markup from others must not take effect, so each "<" is expected wrapped in noparse.
    Say("<b>Hi</b>");
    Run(0.5);
    EXPECT_EQ(Sent(), "room: Hello ");
    EXPECT_EQ(InSight(), "Hello,<noparse><</noparse>b>Hi<noparse><</noparse>/b>,");

    // Sent is asked only after the next attempt, so its empty result covers this message and the
    // muted one.
    panel->PushChatContent(""); // nothing
    Protos::ToUserStopMic mute;
    mute.Userid = "7001";
    mute.Status = true;
    SharedKeys::Tell("ToUserStopMic", mute.Serialize(), {});
    panel->PushChatContent("Hey!");
    Run(0.5);
    EXPECT_EQ(Sent(), "");
    mute.Status = false;
    SharedKeys::Tell("ToUserStopMic", mute.Serialize(), {});
    panel->PushChatContent("Again");
    Run(0.5);
    EXPECT_EQ(Sent(), "room: Again ");

    // Sets the mute for the whole room, tries to write, and returns what got through to the
    // server.
    auto muteAll = [&](bool on) {
        Protos::VoiceStop all;
        all.State = on;
        SharedKeys::Tell("AllForbid", all.Serialize(), {});
        panel->PushChatContent("Me?");
        Run(0.5);
        return Sent();
    };
    EXPECT_EQ(muteAll(true), "");
    EXPECT_EQ(muteAll(false), "room: Me? ");
    mute.Status = true;
    SharedKeys::Tell("ToUserStopMic", mute.Serialize(), {});
    // Lifting the mute for all must not lift the one for this user, so neither attempt sends
    // anything.
    EXPECT_EQ(muteAll(true) + muteAll(false), "") << "who was muted alone stays so";
}

TEST_F(ChatTest, OnlyAVipHasABubbleAlsoInARowThatIsUsedAgain) {
    auto& row = panel->Frame()->GetBelow<TextChatItem>(Inactive::Include)->ThisNode();
    auto bubble = row.FindDeep("Bubble")->Get<engine::Picture>();
    auto words = row.FindDeep("Says")->Get<engine::Label>();
    // Taken before the row gets any data, so that it is the colour of someone without VIP.
    const Colour plain = words->Colour();
    const int now = int(MainAccountData::Instance()->ServerTime());
    struct {
        int level, ends;
        bool isVip;
    } cases[] = {{0, -1, false}, {1, -1, true}, {1, now - 100, false}, {10, now + 100, true}};
    // The order matters: the third case follows a VIP in the same row, so a bubble or colour that
    // wasn't reset would show. An end of -1 never runs out, and level 0 is no VIP even then.
    for (const auto& one : cases) {
        Protos::UserChat message;
        message.VipLevel = one.level;
        message.VipEtime = one.ends;
        row.Get<TextChatItem>()->SetItemData(message, 0);
        EXPECT_EQ(bubble->Fill() != engine::Fill(), one.isVip) << one.level << " " << one.ends;
        EXPECT_EQ(words->Colour() != plain, one.isVip) << one.level << " " << one.ends;
    }
}

TEST_F(ChatTest, NothingMovesWhileOneReads) {
    for (int i = 1; i <= 300; ++i)
        Say(ToText(i));
    Run(1);
    EXPECT_TRUE(InSight().ends_with("299,300,")) << InSight();

    // Rows count from 0, so row 100 holds "101", which has to be the first in sight.
    list->MoveTo(100);
    Run(0.2);
    std::string read = InSight();
    EXPECT_TRUE(read.starts_with("101,")) << read;
    // Twice as many messages again arrive below, and the reader's rows must stay exactly where
    // they are.
    for (int i = 301; i <= 900; ++i)
        Say(ToText(i));
    Run(1);
    EXPECT_EQ(InSight(), read);
    // Opening the panel anew ends the reading: it shows the newest messages, including one that
    // came while it was closed.
    panel->Open(false);
    Run(0.5);
    Say("last");
    panel->Open(true);
    Run(0.5);
    EXPECT_TRUE(InSight().ends_with("900,last,")) << InSight();
}

TEST_F(ChatTest, WhoeverIsBlockedFallsSilentAtOnce) {
    // Every text is the id of its author, so the rows show whose messages are left.
    for (const char* id : {"2", "3", "2"})
        Say(id, id);
    Run(0.5);
    auto line = [&] { // the line that the closed panel shows
        return panel->Frame()->FindDeep("proText")->Get<engine::Label>()->Text();
    };
    EXPECT_EQ(line(), "<b>Theo</b> 2");
    // The list is changed before the event goes out, so that whoever hears the event finds the new
    // state.
    auto block = [](const char* id) {
        MainAccountData::blockUser->push_back(id);
        Watcher::Dispatch(MessageTypes::BlockThisUser, id);
    };
    auto unblock = [](const char* id) {
        // This takes out every entry of that id, not just the first.
        std::erase(*MainAccountData::blockUser, Text(id));
        Watcher::Dispatch(MessageTypes::UnBlockThisUser, id);
    };
    block("2");
    Run(0.2);
    EXPECT_EQ(InSight(), "3,");
    EXPECT_EQ(line(), "<b>Theo</b> 3");
    // Said by "2", who is blocked by now. The message is hidden but kept: it turns up at the end
    // of the list once they are unblocked.
    Say("Do you hear me?");
    Run(0.2);
    EXPECT_EQ(InSight(), "3,");
    // The notice that stands in for an empty list. It is checked without any Run, so it has to
    // switch together with the event.
    auto isSilent = [&] {
        return panel->Frame()->FindDeep("Talk")->FindDeep("nothing")->IsActive();
    };
    EXPECT_FALSE(isSilent());
    block("3");
    EXPECT_TRUE(isSilent()) << "the panel looks broken";
    unblock("3");
    EXPECT_FALSE(isSilent());
    unblock("2");
    Run(0.2);
    EXPECT_EQ(InSight(), "2,3,2,Do you hear me?,");
}

TEST_F(ChatTest, WhereOneOnlyTalksNothingElseComesBack) {
    auto others = {panel->Frame()->Find("roleCount"), panel->Frame()->Find("voice@Button")};
    auto cover = [&] { // the panel itself opens and closes, and another page covers it
        panel->Open(true);
        panel->Open(false);
        RoomButtons().Hold(RoomButtons::Talk);
    };
    // The same steps are first done without the restriction, to show that they do bring these
    // buttons back. Otherwise the second half would prove nothing.
    cover();
    for (const auto& other : others)
        EXPECT_TRUE(other->IsActive()) << other->Name();
    CommonChatSystemController::GetInstance()->OlnyShowTalk();
    cover();
    for (const auto& other : others)
        EXPECT_FALSE(other->IsActive()) << other->Name();
}

// The panels of the chat, with something in each.
static std::vector<std::pair<const char*, std::function<void(bool)>>> PanelsOf(
    const Ref<CommonChatSystemView>& chat) {
    // Looked for among inactive nodes too, since the caller may have closed the panel.
    auto settings = chat->Frame()->GetBelow<CommonChatMono>(engine::Inactive::Include);
    // Each name is a node that belongs to the open panel, paired with what opens and closes it.
    // The functions hold copies of the references, so they stay usable after this returns.
    return {{"SendInformation", [=](bool opens) { chat->Open(opens); }},
            {"InviteHere", [=](bool opens) { chat->people->ShowPeople(opens); }},
            {"InviteFriends", [=](bool opens) { settings->OpenRoomInfo(opens); }}};
}

TEST_F(ChatTest, ItsPanelsOpenInFrontOfWhatCameLater) {
    panel->Open(false);
    for (const auto& [button, open] : PanelsOf(panel)) {
        // A new node, made after the panel and stretched over everything, covers it in each round.
        // So each panel has to come to the front whenever it opens, and not just once.
        auto tool = engine::BuildTemplate("components/button", panel->ParentHolder()->Parent());
        tool->Rectangle().Stretch();
        Run(0.5);
        open(true);
        Run(0.5);
        EXPECT_TRUE(engine::Touch::CanReach(panel->Frame()->FindDeep(button))) << button;
        open(false);
        // Removed before the next round, which brings its own cover.
        Destroy(tool);
    }
}

TEST_F(ChatTest, TheBackKeyClosesTheEmojiBeforeTheChat) {
    Tap("btn_emoji");
    Run(0.1);
    // If the emoji hadn't opened, the check that they are closed would pass without meaning
    // anything.
    ASSERT_TRUE(Node::FindInWorld("emojyView"));
    BackKey::Button()->Click();
    EXPECT_FALSE(Node::FindInWorld("emojyView"));
    EXPECT_TRUE(engine::Touch::CanReach(panel->Frame()->FindDeep("SendInformation")));
}

// Pixels of the screen make nodes under different parents comparable. They grow upwards, so the
// higher of two edges has the greater y; x plays no part.
static float TopOf(const Node& node) {
    return engine::Canvas::ToPixel(node, {0, node.Rectangle().Area().Top()}).y;
}
static float BottomOf(const Node& node) {
    return engine::Canvas::ToPixel(node, {0, node.Rectangle().Area().y}).y;
}

TEST_F(ChatTest, WhatWasSaidLastStaysInSightAboveTheEmoji) {
    auto last = [&] {
        // The rows are fetched at each call, because a new message changes which one is last.
        auto rows = panel->Frame()->FindDeep("scv_content")->Get<engine::ListView>()->Rows();
        return BottomOf(rows.back()->ThisNode());
    };
    for (bool isWide : {true, false}) {
        LandScapeChange::ScreenOrientation(isWide);
        // The list grows by one message at a time, so it is tried from a single row upwards. The
        // upright half goes on with the six rows of the wide one, from seven to twelve.
        for (int said = 0; said < 6; ++said) {
            Say(ToText(said));
            Run(0.5);
            const float before = last();
            Tap("btn_emoji");
            Run(1);
            EXPECT_GE(last(), TopOf(*panel->Frame()->FindDeep("emojyView"))) << isWide << said;
            Tap("btn_emoji");
            Run(1);
            // With the emoji closed again, the row must be back where it was, give or take a
            // pixel.
            EXPECT_NEAR(last(), before, 1);
        }
    }
    // The loop ends upright, so this turns the screen to wide while the emoji are open.
    Tap("btn_emoji");
    LandScapeChange::ScreenOrientation(true);
    Run(1);
    EXPECT_GE(last(), TopOf(*panel->Frame()->FindDeep("emojyView"))) << "turned with them open";
}

TEST_F(ChatTest, FriendsStayInReachAboveTheEmoji) {
    Tap("btn_friend");
    Tap("btn_emoji");
    Run(0.5);
    auto heads = panel->Frame()->FindDeep("node_friendsList"),
         emoji = panel->Frame()->FindDeep("emojyView");
    EXPECT_GE(BottomOf(*heads), TopOf(*emoji));
    Tap("btn_emoji");
    Run(0.5);
    // Without the emoji the list reaches below their upper edge, so the check before shows that it
    // really made room.
    EXPECT_LT(BottomOf(*heads), TopOf(*emoji));
}

TEST_F(ChatTest, OneWritesAboveTheKeyboardAndStillReachesTheTabs) {
    auto field = panel->Frame()->GetBelow<engine::InputField>();
    for (bool isWide : {true, false}) {
        LandScapeChange::ScreenOrientation(isWide);
        // No real keyboard appears: the device only claims a height in pixels, a different one for
        // each orientation.
        engine::Device::Pretend().keyboardHeight = isWide ? 594 : 960;
        Run(0.5);
        field->Activate();
        Run(0.5);
        const Node& node = field->ThisNode();
        // The lower edge of the field may touch the keyboard but not go under it.
        EXPECT_GE(engine::Canvas::ToPixel(node, node.Rectangle().Area().Low()).y,
                  engine::Device::KeyboardHeight());
        // The field is still active here, and the first tap must already change the channel. Going
        // back to the room afterwards lets the next round start from the same tab.
        Tap(panel->Frame()->FindDeep("btn_world"));
        EXPECT_EQ(CommonChatSystemController::GetInstance()->ChooseChannel,
                  CommonChatSystemController::World);
        Tap(panel->Frame()->FindDeep("btn_room"));
    }
}

TEST_F(ChatTest, ADriversPedalsDontLieOverTheRoomsPanels) {
    // The controller has to exist before the message to open its view is sent.
    Create<VechicleOperateController>()->Init();
    SendMessage(GameCustomEvent::OPEN_VechicleOperate_VIEW,
                Vehicle::VechicleOperateClass{Vehicle::VehicleKingType::Car, true, true});
    // Waits, then looks the button up anew. One that doesn't exist counts the same as one that is
    // hidden.
    auto pedal = [&] {
        Run(0.5);
        auto found = Node::FindInWorld("FrowardBtn");
        return found && found->IsActive();
    };
    panel->Open(false);
    auto settings = panel->Frame()->GetBelow<CommonChatMono>();
    // Both are wrapped in std::function because a list in braces needs one type, and no two
    // lambdas share theirs.
    for (const auto& open : {std::function([&](bool opens) { people->ShowPeople(opens); }),
                             std::function([&](bool opens) { settings->OpenRoomInfo(opens); })}) {
        // In the second round this also shows that closing the first panel brought the pedals
        // back; the check after the loop does the same for the second panel.
        EXPECT_TRUE(pedal());
        open(true);
        EXPECT_FALSE(pedal());
        open(false);
    }
    EXPECT_TRUE(pedal());
    panel->Open(true);
    for (bool isWide : {true, false}) { // upright, the panel takes the pedals' place
        LandScapeChange::ScreenOrientation(isWide);
        EXPECT_EQ(pedal(), isWide);
        // Measured only when wide, as upright the pedals are hidden. The upper edge of each has to
        // lie below the lower edge of the chat.
        for (const char* below : {"FrowardBtn", "Brake", "Back"})
            if (isWide)
                EXPECT_LT(TopOf(*Node::FindInWorld("FrowardBtn")->Parent()->Find(below)),
                          BottomOf(*panel->Frame()->FindDeep("node_chatBackground")))
                    << below;
    }
    panel->Open(false);
}

TEST_F(ChatTest, WhoTakesTheWheelOrSitsDownAtAPianoLeavesNoPanelOpenBelow) {
    Create<VechicleOperateController>()->Init();
    Create<UIYueQiCtr>()->Init();
    // The message that play sends names this row by its key, "7".
    CfgManager::Instance().dic_vantor_yueqi_button["7"] = Create<CFG_Vantor_YueQiData>();
    CfgManager::Instance().dic_vantor_yueqi_button["7"]->id = "1";
    // Closed first, so that the view opens afresh each time even though an earlier round left it
    // open.
    auto drive = [] {
        SendMessage(GameCustomEvent::CLOSE_VechicleOperate_VIEW);
        SendMessage(GameCustomEvent::OPEN_VechicleOperate_VIEW,
                    Vehicle::VechicleOperateClass{Vehicle::VehicleKingType::Car, true, true});
    };
    auto play = [] { SendMessage(GameCustomEvent::OPEN_YUEQI_VIEW, std::string("7")); };
    auto isThere = [](const char* name) {
        auto found = Node::FindInWorld(name);
        return found && found->IsActive();
    };
    panel->Open(false);
    for (bool isWide : {false, true}) {
        LandScapeChange::ScreenOrientation(isWide);
        // Each of the three panels meets both controls in both orientations, twelve cases in all.
        for (const auto& [button, open] : PanelsOf(panel))
            for (const auto& [control, take] :
                 {std::pair("FrowardBtn", std::function(drive)), {"m_gangqing_parent", play}}) {
                open(true);
                Run(0.5);
                take();
                Run(0.5);
                // The one case in which both fit: the chat beside the pedals on a wide screen.
                // Comparing with std::string compares the letters; two plain pointers would
                // compare addresses.
                const bool hasRoom = isWide && button == std::string("SendInformation") &&
                                     control == std::string("FrowardBtn");
                EXPECT_TRUE(isThere(control)) << button;
                EXPECT_EQ(isThere(button), hasRoom) << control;
            }
    }
}

// The quality is still marked after that.
TEST_F(ChatTest, AQualityCanBeChosenAgainOnceItsDetailsWereSetByHand) {
    // Quality 0 is already chosen when the shadow is changed by hand. Tapping it again must still
    // put the shadow back to 0, although the quality itself doesn't change.
    QualityManager::Choose(0);
    CustomUtils::SetESetting(ESystemSetting::Shadow, 1);
    panel->Open(false);
    panel->Frame()->GetBelow<CommonChatMono>()->OpenRoomInfo(true);
    Run(0.5);
    Tap("m_lowQuality_but");
    EXPECT_EQ(CustomUtils::GetESetting(ESystemSetting::Shadow), 0);
}

TEST_F(ChatTest, WhoRulesTheRoomComesFirst) {
    // They arrive in the reverse of their rank, so the order of the rows can't come from the order
    // of arrival.
    for (const char* id : {"7", "3", "2"}) {
        Protos::UserDataBase profile;
        profile.Userid = id;
        profile.UserRoomType = CommonChatPushList::Guest; // as everybody says of themselves
        if (std::string(id) == "3")
            info->manager.push_back("3");
        people->AddUserChat(profile);
    }
    // The room decides, not the profile: "2" is the master_uid that the fixture gave it, and "3"
    // is in its list of managers.
    EXPECT_EQ(people->Find("2")->sortLeave, CommonChatPushList::Owner);
    EXPECT_EQ(people->Find("3")->sortLeave, CommonChatPushList::Manager);
    EXPECT_EQ(people->Find("7")->sortLeave, CommonChatPushList::Guest);

    Protos::VoiceData voice; // he sits at a microphone, which is on
    voice.MicLink = voice.MicStatus = true;
    SharedKeys::Tell("VoiceData", voice.Serialize(), {"3", false});
    // MicLink stays true, so "7" sits at a microphone too, but one that is off.
    voice.MicStatus = false;
    SharedKeys::Tell("VoiceData", voice.Serialize(), {"7", false});
    people->ShowPeople(true);
    Run(0.1);
    std::string rows;
    for (const auto& row : Node::FindBehaviours<CommonOnlineItem>())
        for (const auto& icon : row->ThisNode().GetAllBelow<engine::Icon>())
            rows += icon->Shape()->Name() + " ";
    // Read row by row: the owner has a crown, the manager a star and a microphone, the guest a
    // microphone that is off.
    EXPECT_EQ(rows, "crown star-on mic mic-off ");
    people->LeaveUser("3");
    EXPECT_FALSE(people->Find("3"));
}
