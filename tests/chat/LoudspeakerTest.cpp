// A message to the whole world costs a loudspeaker: neither may go without the other.
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "net/http/WebManager.h"
#include "social/messages/ChatController.h"
#include "tests/chat/ChatTest.h"
#include "ui/stack/UIManager.h"

// Checks that a line for the whole world and the item it uses up stay in step. The constructor
// scripts both bag answers, opens the world channel and empties the log of requests, so a test
// starts with a count of 2 and a clean log. A test then sets what the server will answer, calls
// Send, lets AwaitAnswers deliver the replies, and compares requests, sent lines, typed text and
// the count shown. Asked and Sent empty what they return, so a bare call to either throws away
// what came before.
class LoudspeakerTest : public ChatTest {
protected:
    LoudspeakerTest() {
        answers["bag/bagInfo"] = R"({"code": "0", "bag_info": {"bag_type": 28, "item_count": 2}})";
        answers["bag/bagUse"] = R"({"code": "0"})";
        panel->TyphonOpenWorldChannel();
        AwaitAnswers();
        Asked();
    }
    void Send(const std::string& text) {
        panel->Frame()->GetBelow<engine::InputField>()->SetText(text);
        panel->PushChatContent();
    }
    std::string Typed() const { return panel->Frame()->GetBelow<engine::InputField>()->Text(); }
    std::string Left() const { return TextAt("TyphonCount"); }
};

TEST_F(LoudspeakerTest, TheInputSaysWhoReadsIt) {
    auto hint = [&] {
        return panel->Frame()
            ->FindDeep("SendInformation")
            ->Find("Hint")
            ->Get<engine::Label>()
            ->Text();
    };
    auto choose = [&](const char* toggle, bool on) {
        panel->Frame()->FindDeep(toggle)->Get<engine::Toggle>()->SetOn(on);
    };
    EXPECT_EQ(hint(), "Tell the whole world");
    choose("btn_Typhon", false);
    EXPECT_EQ(hint(), "Say something");
    choose("btn_Typhon", true);
    choose("btn_room", true);
    EXPECT_EQ(hint(), "Say something");
    // Choosing btn_room has switched btn_Typhon off, and going back to btn_world doesn't switch it
    // on again, so the ordinary hint stays.
    choose("btn_world", true);
    EXPECT_EQ(hint(), "Say something") << "it was put away";
}

TEST_F(LoudspeakerTest, TakesOneForEachMessage) {
    EXPECT_EQ(Left(), "2");
    Send(" "); // says nothing
    Send("Come!");
    // Three calls make one bagUse: the blank asks for nothing, and this repeat comes while the
    // first is unanswered. The line itself waits for the answer, so Sent is still empty before
    // AwaitAnswers.
    Send("Come!"); // in the same frame
    EXPECT_EQ(Sent(), "");
    AwaitAnswers();
    EXPECT_EQ(Asked(), "bag/bagUse?bag_type=28&use_num=1 ");
    EXPECT_EQ(Sent(), "world: 2|7001|An\rna||Come!|0 ");
    EXPECT_EQ(Left(), "1");
    EXPECT_EQ(Typed(), "");

    Send("And again");
    AwaitAnswers();
    EXPECT_EQ(Left(), "0");
    Sent();
    answers["bag/bagUse"] = R"({"code": "110143"})";
    ExpectError("code:110143");
    Send("And again"); // none left: the user is asked whether to get some
    AwaitAnswers();
    EXPECT_EQ(Sent(), "");
    EXPECT_EQ(Typed(), "And again");

    answers["bag/bagUse"] = R"({"code": "0"})";
    answers["bag/bagInfo"] = R"({"code": "0", "bag_info": {"bag_type": 28, "item_count": 9}})";
    Watcher::Dispatch(ChatController::VipCharge); // becoming a VIP brings some
    AwaitAnswers();
    EXPECT_EQ(Left(), "9");
    answers["bag/bagInfo"] = R"({"code": "0", "bag_info": {"bag_type": 28, "item_count": 8}})";
    Send("And again");
    AwaitAnswers();
    EXPECT_EQ(Sent(), "world: 2|7001|An\rna||And again|0 ");
    EXPECT_EQ(Left(), "8");
}

TEST_F(LoudspeakerTest, KeepsTheTextWhenItIsRefused) {
    int told = 0;
    // Counts what is told through Says. Of the two refusals below, "7" arrives there, while 110143
    // asks the user something instead, so the sum is 1.
    Watcher::On(WebManager::Says, [&](float, const std::string&) { ++told; });
    for (const char* refusal : {"110143", "7"}) {
        answers["bag/bagUse"] = Json::Object({{"code", refusal}}).Write();
        ExpectError(Format("code:{0}", refusal));
        Send("Come!");
        AwaitAnswers();
        EXPECT_EQ(Sent(), "") << refusal;
        EXPECT_EQ(Typed(), "Come!") << refusal;
    }
    EXPECT_EQ(told, 1) << "the other one is a question";
    answers["bag/bagUse"] = R"({"code": "0"})";
    Send("Come!");
    AwaitAnswers();
    EXPECT_EQ(Sent(), "world: 2|7001|An\rna||Come!|0 ");
}

// The loudspeaker is most likely used up, so the line goes out.
TEST_F(LoudspeakerTest, ALostAnswerCostsNoSecondOne) {
    std::string told;
    Watcher::On(WebManager::Says, [&](float, const std::string& text) { told += text; });
    // This answer breaks off half way, so the client can't know whether the item was taken.
    answers["bag/bagUse"] = "-";
    ExpectError("Transferred a partial file");
    Send("Come!");
    AwaitAnswers();
    EXPECT_TRUE(Asked().starts_with("bag/bagUse?bag_type=28&use_num=1 "));
    EXPECT_EQ(Sent(), "world: 2|7001|An\rna||Come!|0 ");
    EXPECT_EQ(Typed(), "");
    EXPECT_EQ(told, "没有收到回应,请先查看是否已成功");
}

TEST_F(LoudspeakerTest, IsHeardThoughTheUserHasLeftTheRoom) {
    Send("Come!");
    brask::uikit::UIManager::Inst()->CloseView(panel);
    AwaitAnswers();
    EXPECT_EQ(Sent(), "world: 2|7001|An\rna||Come!|0 ");
}

TEST_F(LoudspeakerTest, AnotherPhoneMayHaveUsedThem) {
    auto toggle = panel->Frame()->FindDeep("btn_Typhon")->Get<engine::Toggle>();
    answers["bag/bagInfo"] = R"({"code": "0", "bag_info": {"bag_type": 28, "item_count": 1}})";
    // Off and on again makes the panel ask for the bag anew, which brings the count from 2 to 1.
    // The refusal of the next use then corrects it to 0.
    toggle->SetOn(false);
    toggle->SetOn(true);
    AwaitAnswers();
    EXPECT_EQ(Left(), "1");
    answers["bag/bagUse"] = R"({"code": "110143"})";
    ExpectError("code:110143");
    Send("Come!");
    AwaitAnswers();
    EXPECT_EQ(Left(), "0");
}

TEST_F(LoudspeakerTest, WhatTheBagHasCountedAlreadyIsCountedOnce) {
    auto toggle = panel->Frame()->FindDeep("btn_Typhon")->Get<engine::Toggle>();
    answers["bag/bagInfo"] = R"({"code": "0", "bag_info": {"bag_type": 28, "item_count": 1}})";
    toggle->SetOn(false);
    toggle->SetOn(true);
    // The use and the look into the bag are under way together. The 1 in the bag's answer is 2
    // less this use, so taking one off again would show 0.
    Send("Come!"); // the server is through with it before it looks into the bag
    AwaitAnswers();
    EXPECT_EQ(Left(), "1");
}
