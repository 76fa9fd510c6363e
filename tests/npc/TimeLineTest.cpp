// The timelines of scenes: their steps come in their order, and whatever way a line ends, the user has all again that it
// took.
#include "npc/timeline/TimeLine.h"
#include "components/CLoadComponent.h"
#include "components/framework/UseInteractionState.h"
#include "core/events/MessageTypes.h"
#include "core/events/Watcher.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Button.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Assets.h"
#include "engine/ui/CanvasGroup.h"
#include "npc/timeline/TalkView.h"
#include "npc/timeline/TimeLineManager.h"
#include "player/CameraController.h"
#include "player/HeldCamera.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "proto/records/RewardData.h"
#include "proto/records/RoomData.h"
#include "proto/room.pb.h"
#include "room/RoomSync.h"
#include "tasks/scenetasks/InSceneTaskManager.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/stack/RoomButtons.h"

namespace {

// Gives each test an avatar that lines can move, hide and take the controls from, and notes in
// `ended` which lines are over, in their order. A test hands its lines to Play(), or sets
// `answers` and calls StartLoad() itself when it needs to step in between.
class TimeLineTest : public Api {
protected:
    // The members below are made before this body runs, so avatar and story can be used here.
    TimeLineTest() {
        CameraController::GetInstance()->Init();
        avatar->Add<engine::CharacterController>();
        auto body = Create<Node>("body", avatar);
        body->Add<engine::MeshRenderer>();
        body->Add<engine::Animator>()->SetGraph(
            *engine::FindAsset<engine::AnimatorGraph>("person"));
        player = avatar->Add<Player>();
        player->useGravity = false; // there is no ground
        engine::SetField(*PlayerController::GetInstance(), "_role", player);
        story->OnLineEnd.Add([this](const std::string& name) { ended.push_back(name); });
    }
    // The handler added above holds `this`, so it must not stay with the manager once the test is
    // gone.
    ~TimeLineTest() override {
        if (story)
            story->OnLineEnd.Clear();
    }

    // The lines have `start`, their nodes `then`: what follows them.
    static std::string Reply(const std::string& lines) {
        // Writes the links in the form the manager reads: two arrays side by side, where the
        // followers of m_base_key[i] are m_base_TValue[i]. Key 0 stands for the start of the line.
        // So `start` [1] with a node 1 that has `then` [3] becomes the keys [0, 1] and the values
        // [[1], [3]].
        Json told = Json::Array();
        const Json read = Json::Parse(lines).value();
        for (Json line : read.Items()) {
            Json before = Json::Array(), after = Json::Array();
            auto follow = [&](const Json& id, const Json& next) {
                // A node that nothing follows gets no entry, which keeps both arrays equally long.
                if (next.IsNull())
                    return;
                before.Append(id);
                after.Append(next);
            };
            follow(0, line["start"]);
            for (const Json& node : line["nodes"].Items())
                follow(node["id"], node["then"]);
            line.Set("nextNodeDict",
                     Json::Object({{"m_base_key", before}, {"m_base_TValue", after}}));
            told.Append(line);
        }
        // The value of scene_timeline is itself a JSON text within the reply, hence the inner
        // Write().
        return Json::Object(
                   {{"code", "0"}, {"scene_timeline", Json::Object({{"lines", told}}).Write()}})
            .Write();
    }
    // A task of the room, and what follows it.
    static std::string Errand(const std::string& mode = "") {
        // `mode` is pasted in between two fields, so it has to bring its own comma at the end.
        // Node 2 lasts 9 seconds, which leaves a test time to see that it was reached.
        return Reply(R"([{"name": "errand", )" + mode + R"("start": [1], "nodes": [
            {"id": 1, "type": 1, "typeId": 16, "taskId": "parcel", "then": [2]},
            {"id": 2, "type": 1, "typeId": 2, "time": 9}]}])");
    }
    // The first answer is the document; the 404 is for whatever the steps ask afterwards. `true`
    // tells the manager that the scene is already there, so lines begin as soon as they are
    // loaded, unless playOnAwake is false.
    void Play(const std::string& lines) {
        answers = {Reply(lines), R"({"code": "404", "message": "no"})"};
        story->StartLoad("5", true, Create<RoomData>());
        Await([&] { return !story->IsLoading; });
    }
    // The node must have survived loading, for the result of GetNodeById() is used unchecked.
    // `line` is the place in the document, not a name.
    bool Runs(int id, std::size_t line = 0) {
        return story->timeLines[line]->GetNodeById(id)->isStart;
    }
    // A root without a CanvasGroup counts as shown.
    bool HasScreen() {
        auto group = At("UGUI/UGUIRoot")->Get<engine::CanvasGroup>();
        return !group || group->Alpha() == 1;
    }
    // What a line can take from the user, all in one check: screen, controls, player, avatar and
    // camera. Extend it when a step learns to take something else.
    bool HasAll() {
        return HasScreen() && PlayerController::GetInstance()->IsContorl && player->IsEnabled() &&
               avatar->IsActive() &&
               CameraController::GetInstance()->GetPlayerCamera()->IsEnabled();
    }

    Ref<Node> avatar = Create<Node>("avatar");
    Ref<Player> player;
    Ref<TimeLineManager> story = TimeLineManager::GetInstance();
    std::vector<std::string> ended;
};

} // namespace

TEST_F(TimeLineTest, StepsComeInTheirOrder) {
    Play(R"([{"name": "walk", "start": [1, 2, 77], "nodes": [
        {"id": 1, "type": 1, "typeId": 2, "time": 1, "then": [3]},
        {"id": 2, "type": 1, "typeId": 2, "time": 2, "then": [3]},
        {"id": 3, "type": 1, "typeId": 2, "time": 1, "isWaitInput": true, "then": [4, 5, 6]},
        {"id": 4, "type": 0, "typeId": 7, "weight": 1, "then": [7]},
        {"id": 5, "type": 0, "typeId": 7, "then": [7]},
        {"id": 6, "type": 0, "typeId": 8}, {"id": 8, "type": 2, "typeId": 1}, {"id": 9},
        {"id": 7, "type": 1, "typeId": 2}]},
        {"name": "later", "playOnAwake": false, "nodes": []}])");
    // Of the nine nodes 1, 2, 3, 4, 5 and 7 stay, while 6, 8 and 9 are dropped while loading. The
    // links to 6 and to 77 then lead nowhere, and the line must still run on and end.
    EXPECT_EQ(story->timeLines[0]->nodes.size(), 6u);
    Run(1.5);
    EXPECT_FALSE(Runs(3)); // only one of the two that it waits for is over
    // Node 2 ends after 2 seconds and node 3 lasts one more. So 2.5 seconds is in the middle of
    // node 3, and 3.2 is just after the choice between 4 and 5.
    Run(1);
    EXPECT_TRUE(Runs(3));
    Run(0.7);
    EXPECT_NE(Runs(4), Runs(5)); // chance takes one of the two
    EXPECT_EQ(ended, std::vector<std::string>());
    Run(1);
    EXPECT_EQ(ended, std::vector<std::string>{"walk"});
    story->StartLine("later"); // has no first step, so it ends at once
    EXPECT_EQ(ended.back(), "later");
}

TEST_F(TimeLineTest, LinesWaitForTheSceneAndTheirDocument) {
    const std::string line =
        R"([{"name": "a", "start": [1], "nodes": [{"id": 1, "type": 1, "typeId": 2, "time": 9}]}])";
    answers = {Reply(R"([{"name": "old", "start": [1], "nodes": []}])"), Reply(line)};
    // Keeps the reply for room 4 on its way while room 5 is already being loaded.
    delay = std::chrono::milliseconds(50);
    story->StartLoad("4", false, Create<RoomData>());
    // Once the server has the first question, "old" is sure to be the reply for room 4. It arrives
    // after the user has moved on, and must neither end the loading of room 5 nor put its lines
    // there.
    Await([&] { return questions.size() == 1; });
    story->StartLoad("5", false, Create<RoomData>()); // the user has gone to another room
    Watcher::Dispatch(MessageTypes::SceneCreateOk);   // the scene is there before the document
    Await([&] { return !story->IsLoading; });
    ASSERT_TRUE(story->HasLine("a"));
    EXPECT_TRUE(Runs(1));
}

// The user taps somebody whose line hasn't come yet.
TEST_F(TimeLineTest, ALineThatIsStartedTooEarlyBeginsWithTheDocument) {
    AllowErrors("complete error");
    const std::string lines = R"([
        {"name": "a", "playOnAwake": false, "start": [1], "nodes": [{"id": 1, "type": 1, "typeId": 2, "time": 9}]},
        {"name": "b", "playOnAwake": false, "start": [1], "nodes": [{"id": 1, "type": 1, "typeId": 2, "time": 9}]}])";
    // The first reply is a refusal, so the wish to start "a" has to last until the document comes
    // with the second.
    answers = {R"({"code": "3"})", Reply(lines)};
    story->StartLoad("5", true, Create<RoomData>());
    story->StartLine("a");
    story->StartLine("b");
    // Ending a line that isn't here yet takes back its early start, so "b" stays still when it
    // comes.
    story->EndLine("b");
    Await([&] { return story->HasLine("a"); });
    EXPECT_TRUE(Runs(1, 0));
    EXPECT_FALSE(Runs(1, 1));
}

TEST_F(TimeLineTest, WhatIsStartedInTheNextSceneIsNoLineOfTheLast) {
    const std::string line = R"([{"name": "opening", "playOnAwake": false, "start": [1],
        "nodes": [{"id": 1, "type": 1, "typeId": 2, "time": 9}]}])";
    // One answer is enough for both loads, since the last one is used again for further questions.
    answers = {Reply(line)};
    for (const char* scene : {"5", "6"}) {
        story->StartLoad(scene, true, Create<RoomData>());
        // In the second turn, scene 5 has just had a running line of the same name. The call comes
        // after StartLoad(), so it must be kept for the document of scene 6 and not be spent on
        // the old line.
        story->StartLine("opening");
        Await([&] { return story->HasLine("opening"); });
        EXPECT_TRUE(Runs(1)) << scene;
    }
}

TEST_F(TimeLineTest, OfPeopleWhoAreTappedTooEarlyTheLastOneTalks) {
    Json lines = Json::Array();
    for (const char* name : {"plot", "first", "last"})
        lines.Append(
            Json::Parse(Format(R"({"name": "{0}", "playOnAwake": false, "start": [1], "nodes": [
                {"id": 1, "type": 1, "typeId": 2, "time": 9}]})",
                               name))
                .value());
    answers = {Reply(lines.Write())};
    story->StartLoad("5", true, Create<RoomData>());
    // "plot" is asked for both as a line and as a talk. A later StartTalk() replaces only the talk
    // before it, so "plot" still runs because of this call, while "first" has nothing else to
    // start it.
    story->StartLine("plot");
    for (const char* name : {"plot", "first", "last"})
        story->StartTalk(name);
    Await([&] { return story->HasLine("last"); });
    EXPECT_TRUE(Runs(1, 0));
    EXPECT_FALSE(Runs(1, 1));
    EXPECT_TRUE(Runs(1, 2));
}

TEST_F(TimeLineTest, ARefusedDocumentComesLater) {
    AllowErrors("complete error");
    Play(R"([{"name": "of the last room", "start": [1], "nodes": []}])");
    // Answers are picked by the number of the question. Play() has already asked one, so the
    // refusal goes to the first question for room 6 and the lines to the next.
    answers = {"", R"({"code": "3"})", Reply(R"([{"name": "a", "start": [1], "nodes": []}])")};
    story->StartLoad("6", true, Create<RoomData>());
    // IsLoading ends before the document has come, so a refusal doesn't keep the scene waiting.
    // The lines of the last room are gone by then, and the new ones turn up later.
    Await([&] { return !story->IsLoading; });
    EXPECT_TRUE(story->timeLines.empty());
    Await([&] { return story->HasLine("a"); });
}

// A plot takes screen, controls and buttons. None of these steps can do its work.
TEST_F(TimeLineTest, WhateverFailsGivesAllBack) {
    AllowErrors("404");
    // Each text becomes part of node 2. Some of these steps ask the server and get the 404 from
    // Play(), some name a thing that doesn't exist, and some have a null among their points or
    // items.
    const std::string steps[] = {
        R"("typeId": 6, "talkId": "refused")",
        R"("typeId": 11, "boxName": "nowhere", "effects": ["confetti"])",
        R"("typeId": 7, "animName": "no such clip")",
        R"("typeId": 10, "voices": ["no such song"])",
        R"("typeId": 9, "targetType": 1, "npcName": "nobody")",
        R"("typeId": 9, "targetType": 2, "points": [{"posCurveType": 99}, {}])",
        R"("typeId": 9, "targetType": 2, "points": [null, {"time": 0.1}, {}])",
        R"("typeId": 3, "points": [{"posCurveType": 99}, {}])",
        R"("typeId": 4, "items": [{"itemId": "1"}])",
        R"("typeId": 4, "itemGroup": 1, "items": [null])",
        R"("typeId": 4, "itemGroup": 1, "items": [{"itemId": "unknown"}])",
        R"("typeId": 16, "taskId": "unknown")",
    };
    for (const std::string& step : steps) {
        SCOPED_TRACE(step);
        // All steps share one manager and one list, so a name left from the step before would end
        // the wait below at once.
        ended.clear();
        // Starts the numbering of the answers anew, so that Play() gets its document first again
        // and not the 404.
        questions.clear();
        // The half second of node 1 lets the plot take hold before node 2 fails. Without it the
        // line could be over before the checks that screen and controls are gone.
        Play(R"([{"name": "plot", "plotMode": true, "start": [1], "nodes": [
            {"id": 1, "type": 1, "typeId": 2, "time": 0.5, "then": [2]}, {"id": 2, "type": 1, )" +
             step + "}]}]");
        EXPECT_FALSE(HasScreen());
        EXPECT_FALSE(PlayerController::GetInstance()->IsContorl);
        Await([&] { return !ended.empty(); }, 10);
        EXPECT_TRUE(HasAll());
    }
}

TEST_F(TimeLineTest, WhatOneLineHidesAnotherShows) {
    Play(
        R"([{"name": "hide", "start": [1], "nodes": [{"id": 1, "type": 1, "typeId": 15, "isActive": 0}]},
             {"name": "show", "playOnAwake": false, "start": [1], "nodes": [
                 {"id": 1, "type": 1, "typeId": 15, "isActive": 1}]}])");
    // The line is over, yet the screen stays hidden. This step's effect lasts until another such
    // step or until OnEnd(), unlike that of plotMode, which goes with its line.
    Await([&] { return ended.size() == 1; });
    EXPECT_FALSE(HasScreen());
    story->StartLine("show");
    EXPECT_TRUE(HasScreen());
    story->StartLine("hide");
    EXPECT_FALSE(HasScreen());
    story->OnEnd(); // the user leaves
    EXPECT_TRUE(HasScreen());
}

TEST_F(TimeLineTest, LeavingInTheMiddleGivesAllBack) {
    // Node 1 flies the camera and node 2 sends the avatar along a path, both for 9 seconds, so the
    // line is sure to be in the middle of both when it is ended.
    const std::string flight = R"({"name": "one", "plotMode": true, "start": [1, 2], "nodes": [
        {"id": 1, "type": 1, "typeId": 3, "points": [{"time": 9}, {}]},
        {"id": 2, "type": 1, "typeId": 9, "targetType": 2, "points": [{"time": 9}, {}]}]})";
    Play("[" + flight + R"(, {"name": "two", "plotMode": true, "start": [1], "nodes": [
        {"id": 1, "type": 1, "typeId": 2, "time": 9}]}])");
    Run(1);
    EXPECT_FALSE(avatar->IsActive()); // a copy acts for the user
    EXPECT_TRUE(Node::FindInWorld("avatar(Clone)"));
    // The copy must come without the Player, or there would be two of them in the world.
    EXPECT_FALSE(Node::FindInWorld("avatar(Clone)")->Get<Player>());
    EXPECT_FALSE(CameraController::GetInstance()->GetPlayerCamera()->IsEnabled());
    story->EndLine("one");
    Run(0.1);
    EXPECT_TRUE(avatar->IsActive());
    // Both lines are plots, so the screen may come back only when the last of them has let go.
    EXPECT_FALSE(HasScreen()); // the other line still has it
    // Nothing runs between this start and Clear(), so the line is also cleared in its very first
    // moment.
    story->StartLine("one");
    story->Clear();
    EXPECT_TRUE(HasAll());
}

TEST_F(TimeLineTest, WhoHasToComeCanWalk) {
    avatar->SetPosition({9, 0, 0});
    Play(R"([{"name": "plot", "plotMode": true, "start": [1], "nodes": [
        {"id": 1, "type": 0, "typeId": 3, "conditionType": 1, "distance": 2, "then": [2]},
        {"id": 2, "type": 1, "typeId": 2, "time": 1, "then": [3]},
        {"id": 3, "type": 0, "typeId": 5, "selectIndex": 1}]}])");
    Run(1);
    // At 9 the avatar is too far away for a distance of 2, at 1 it is near enough. Until then the
    // plot may not take the controls, or the user could never walk there and the line would wait
    // forever.
    EXPECT_TRUE(HasAll());
    avatar->SetPosition({1, 0, 0});
    Run(1);
    EXPECT_FALSE(HasScreen());
    Run(2); // the answer that is asked for never came
    // Node 2 is over after a second, and the condition in node 3 can't be met. That has to end the
    // plot rather than leave the user without controls.
    EXPECT_TRUE(HasAll());
    EXPECT_EQ(ended, std::vector<std::string>{"plot"});
}

TEST_F(TimeLineTest, APlotLetsGoOnlyOnce) {
    std::string told;
    Watcher::On(
        RoomButtons::Changed,
        {player, [&] { told += RoomButtons::Shows(RoomButtons::Wheel) ? "shown " : "hidden "; }});
    // Nodes 2 and 3 are over at once. If the plot let go whenever one step has ended and the next
    // hasn't begun, the buttons would flicker and `told` would hold more than one pair.
    Play(R"([{"name": "plot", "plotMode": true, "start": [1], "nodes": [
        {"id": 1, "type": 1, "typeId": 2, "time": 0.1, "then": [2]},
        {"id": 2, "type": 1, "typeId": 1, "then": [3]}, {"id": 3, "type": 1, "typeId": 1, "then": [4]},
        {"id": 4, "type": 1, "typeId": 2, "time": 0.1}]}])");
    Run(1);
    EXPECT_EQ(told, "hidden shown ");
}

TEST_F(TimeLineTest, NothingFollowsWhatWasNotPaid) {
    AllowErrors("404");
    Play(R"([{"name": "shop", "start": [1], "nodes": [
        {"id": 1, "type": 1, "typeId": 4, "actionType": 1, "items": [{"itemId": "1"}], "then": [2]},
        {"id": 2, "type": 1, "typeId": 2, "time": 9}]}])");
    Await([&] { return !ended.empty(); });
    // One question for the document and one for the payment. With actionType 1 the step takes the
    // items from the bag, and the 404 ends the line there, before node 2.
    EXPECT_EQ(questions.size(), 2u);
    EXPECT_TRUE(questions[1].path.ends_with("bag/bagDestroy"));
}

TEST_F(TimeLineTest, WhatIsInTheBagIsGivenThoughTheAnswerIsLost) {
    // The connection breaks off during the answer "-", so the client can't tell from it whether
    // the items were booked.
    AllowErrors("Transferred a partial file");
    answers = {Reply(R"([{"name": "present", "start": [1], "nodes": [
                   {"id": 1, "type": 1, "typeId": 4, "items": [{"bagTypeId": 14, "itemId": "1402"}], "then": [2]},
                   {"id": 2, "type": 1, "typeId": 2, "time": 9}]}])"),
               "-"};
    story->StartLoad("5", true, Create<RoomData>());
    Await([&] { return questions.size() == 2; }, 10);
    AwaitAnswers();
    EXPECT_TRUE(questions[1].path.ends_with("bag/bagObtain"));
    // A refusal ends the line at such a step, but a lost answer must not.
    EXPECT_TRUE(Runs(2)) << "else the user would have to earn it again, and get two";
}

// Two talks would lie over each other: each needs the screen for itself.
TEST_F(TimeLineTest, TwoWhoTalkWaitForEachOther) {
    answers = {Reply(R"([
        {"name": "one", "start": [1], "nodes": [{"id": 1, "type": 1, "typeId": 15, "then": [2]},
                                                {"id": 2, "type": 1, "typeId": 6, "talkId": "1"}]},
        {"name": "two", "plotMode": true, "start": [1], "nodes": [{"id": 1, "type": 1, "typeId": 6, "talkId": "2"}]}])"),
               R"({"code": "0", "dialog_list": [{"dialog_id": "1"}]})"};
    story->StartLoad("5", true, Create<RoomData>());
    // It doesn't matter which of the two talks first. No line ends before the tap, and each tap
    // ends exactly one, so the count goes 0, 1, 2. Two views at once, or a talk that got lost,
    // would break this.
    for (std::size_t heard = 0; heard < 2; ++heard) {
        Await([] { return bool(Node::FindBehaviour<TalkView>()); });
        Run(0.7); // buttons sleep for half a second
        EXPECT_EQ(ended.size(), heard);
        Tap(&Node::FindBehaviour<TalkView>()->nextBtn->ThisNode());
        Run(0.04);
        EXPECT_EQ(ended.size(), heard + 1);
    }
    // What typeId 15 does to the screen outlasts its line, so the user has to leave before all can
    // be checked.
    story->OnEnd();
    EXPECT_TRUE(HasAll());
}

TEST_F(TimeLineTest, WhoHasGotSomethingIsTalkedToAfterwards) {
    const auto page = EnumUIController::CommonGetController;
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(page, EnumName(page));
    // The reward page is opened before the line is loaded, so the talk finds the screen taken from
    // its first moment.
    Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward,
                      engine::FromJson<RewardData>(*Json::Parse(R"({"reward_jb": 50})")),
                      Callback<>());
    answers = {Reply(R"([{"name": "talk", "start": [1], "nodes": [
        {"id": 1, "type": 1, "typeId": 6, "talkId": "1"}]}])"),
               R"({"code": "0", "dialog_list": [{"dialog_id": "1"}]})"};
    story->StartLoad("5", true, Create<RoomData>());
    // After the document and the dialog have come and a second has passed, nothing but the open
    // page is left to hold the talk back.
    Await([this] { return questions.size() == 2; });
    AwaitAnswers();
    Run(1);
    EXPECT_FALSE(Node::FindBehaviour<TalkView>());
    Watcher::Dispatch(MessageTypes::Close_CommonGet);
    Await([] { return bool(Node::FindBehaviour<TalkView>()); });
}

TEST_F(TimeLineTest, NobodyWaitsForWhatGaveUp) {
    AllowErrors("404");
    // Node 3 waits for both 1 and 2, but 1 gets the 404 and gives up. When the 3 seconds of node 2
    // are over, the line must not go on waiting for 1.
    Play(R"([{"name": "both", "start": [1, 2], "nodes": [
        {"id": 1, "type": 1, "typeId": 6, "talkId": "refused", "then": [3]},
        {"id": 2, "type": 1, "typeId": 2, "time": 3, "then": [3]},
        {"id": 3, "type": 1, "typeId": 2, "isWaitInput": true}]}])");
    Await([&] { return !ended.empty(); }, 10); // otherwise it could never be started again
}

// After an answer the camera flies on from where it is.
TEST_F(TimeLineTest, AFlightBeginsWithoutAJump) {
    Ref<Node> eye = &CameraController::GetInstance()->GetCamera()->ThisNode();
    answers = {
        Reply(R"([{"name": "talk", "start": [1], "nodes": [
        {"id": 1, "type": 1, "typeId": 6, "talkId": "1", "then": [2]}, {"id": 2, "type": 0, "typeId": 5, "then": [3]},
        {"id": 3, "type": 1, "typeId": 3, "points": [{"pos": {"x": 9, "y": 2, "z": 9}, "time": 1}, {"pos": {"x": 9, "y": 2, "z": 5}}]}]}])"),
        R"({"code": "0", "dialog_list": [{"dialog_id": "1", "dialog_camera": "0", "dialog_duration": "900"}]})"};
    story->StartLoad("5", true, Create<RoomData>());
    Await([] { return bool(Node::FindBehaviour<TalkView>()); });
    Run(0.7);
    auto flight = story->timeLines[0]->GetNodeById(3);
    float farthest = 0;
    // Looks at the camera in steps of 0.02 seconds from the talk to the end of the flight, so the
    // change from one to the other is included.
    for (Vector3 before = eye->Position(); !flight->isFinish; Run(0.02)) {
        farthest = std::max(farthest, (eye->Position() - before).Length());
        before = eye->Position();
    }
    // Between its two points the flight covers 4 units in a second, about 0.08 a step. The limit
    // of ten times that leaves room for the way to the first point, but not for a jump there.
    EXPECT_LT(farthest, 0.8f);
}

// Whoever stands beside the speaker is near the camera, and in a flight that follows they are seen from afar.
TEST_F(TimeLineTest, TalksMakeNobodyAGhost) {
    answers = {Reply(R"([{"name": "talk", "start": [1], "nodes": [
        {"id": 1, "type": 1, "typeId": 6, "talkId": "1", "then": [2]},
        {"id": 2, "type": 1, "typeId": 3, "points": [{"pos": {"x": 9, "y": 2, "z": 9}, "time": 5}, {}]}]}])"),
               R"({"code": "0", "dialog_list": [{"dialog_id": "1", "dialog_camera": "0"}]})"};
    story->StartLoad("5", true, Create<RoomData>());
    Await([] { return bool(Node::FindBehaviour<TalkView>()); });
    Run(0.7);
    const Node& eye = CameraController::GetInstance()->GetCamera()->ThisNode();
    avatar->SetPosition(eye.Position() + eye.Forward() * 1.2f + Vector3::Down);
    Run(0.1);
    auto body = avatar->Find("body")->Get<engine::MeshRenderer>();
    // Less than 1 would mean that the body is faded, as it is near the room's camera in the next
    // test.
    EXPECT_EQ(body->Shown(), 1);
    Tap(&Node::FindBehaviour<TalkView>()->nextBtn->ThisNode());
    Run(0.5);
    EXPECT_TRUE(Runs(2));
    EXPECT_EQ(body->Shown(), 1);
}

TEST_F(TimeLineTest, WhoWasNearTheRoomsCameraIsSeenInAFlight) {
    const Node& eye = CameraController::GetInstance()->GetCamera()->ThisNode();
    auto body = avatar->Find("body")->Get<engine::MeshRenderer>();
    avatar->SetPosition(eye.Position() + eye.Forward() * 0.8f + Vector3::Down);
    Run(0.1);
    // If the body weren't faded now, the check at the end would prove nothing.
    ASSERT_LT(body->Shown(), 1);
    Play(R"([{"name": "flight", "start": [1], "nodes": [
        {"id": 1, "type": 1, "typeId": 3, "points": [{"pos": {"x": 9}, "time": 5}, {}]}]}])");
    Run(0.1);
    // The player's camera is off during a flight, so a fade from before has to be undone when the
    // flight begins, or it could stay until the end.
    EXPECT_EQ(body->Shown(), 1);
}

TEST_F(TimeLineTest, AFlightGivesTheCameraBackToWhoHadIt) {
    Ref<Node> eye = &CameraController::GetInstance()->GetCamera()->ThisNode();
    const Vector3 before{3, 1, 0};
    HeldCamera board; // is open
    board.Hold();
    // This comes after Hold(), when the camera no longer belongs to the player. The flight has to
    // put it back on exactly this spot, which the comparison without tolerance below demands, and
    // not hand it to the player's camera.
    eye->SetPosition(before);
    Play(R"([{"name": "flight", "start": [1], "nodes": [
        {"id": 1, "type": 1, "typeId": 3, "points": [{"pos": {"x": 9}, "time": 0.2}, {}]}]}])");
    Await([&] { return !ended.empty(); }, 10);
    Run(0.1);
    EXPECT_EQ(eye->Position(), before);
}

TEST_F(TimeLineTest, ABrokenLinkKeepsNobodyInAPlot) {
    auto room = Create<Protos::RoomInfo>();
    room->SceneId = "5";
    InSceneTaskManager::GetInstance()->RoomJoinOk(room, false);
    Await([&] { return questions.size() == 1; });
    // The first place belongs to the question that RoomJoinOk() has just asked. The lines are the
    // second answer, and the third is for the task step.
    answers = {"", Reply(R"([{"name": "plot", "plotMode": true, "start": [1], "nodes": [
                              {"id": 1, "type": 1, "typeId": 16, "taskId": "parcel"}]}])"),
               R"({"code": "0"})"};
    // With `false` the plot doesn't begin with its document. So `holds` can be set before OnPlay()
    // starts the step, and its answer is sure to be still on the way when the room is joined
    // again.
    story->StartLoad("5", false, Create<RoomData>());
    Await([&] { return !story->IsLoading; });
    holds = true;
    story->OnPlay();
    Await([&] { return questions.size() == 3; });
    // Joining again while the step waits for its answer must not leave that step waiting for good,
    // since the plot has the user's controls.
    InSceneTaskManager::GetInstance()->RoomJoinOk(room, false); // the link is there again
    holds = false;
    Await([&] { return !ended.empty(); });
    EXPECT_TRUE(HasAll());
}

TEST_F(TimeLineTest, AStoryGoesOnAfterATaskWhoseAnswerIsLost) {
    AllowErrors("Transferred a partial file");
    AllowErrors("Http request complete error");
    auto tasks = InSceneTaskManager::GetInstance();
    auto room = Create<Protos::RoomInfo>();
    room->SceneId = "5";
    // In order: the list with the task, the lines, the lost answer to the finished task, and the
    // list that is then asked for again. "parcel" is missing from the new list, which shows that
    // the server has counted it, so the line may go on to node 2.
    answers = {R"({"code": "0", "task_list": [{"task_id": "parcel"}]})", Errand(), "-",
               R"({"code": "0", "task_list": [{"task_id": "parcel-back"}]})"};
    tasks->RoomJoinOk(room, false);
    // FindTask() gives a place counted from 0, so a negative number means that the task isn't in
    // the list.
    Await([&] { return tasks->FindTask("parcel") >= 0; });
    story->StartLoad("5", true, Create<RoomData>());
    Await([&] { return tasks->FindTask("parcel-back") >= 0; });
    EXPECT_TRUE(Runs(2));
}

TEST_F(TimeLineTest, AStoryWaitsUntilATasksRewardIsSeen) {
    auto page = EnumUIController::CommonGetController;
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(page, EnumName(page));
    auto room = Create<Protos::RoomInfo>();
    room->SceneId = "5";
    answers = {R"({"code": "0", "task_list": [{"task_id": "parcel"}]})", Errand(),
               R"({"code": "0", "reward": {"reward_jb": 50}})"};
    InSceneTaskManager::GetInstance()->RoomJoinOk(room, false);
    // The list has to be here before the lines are asked for, since the answers are given in that
    // order.
    AwaitAnswers();
    story->StartLoad("5", true, Create<RoomData>());
    Await([] { return bool(Node::FindInWorld("CommonGetView")); });
    // The server has answered by now, so it is only the open page that keeps node 1 from ending.
    Run(0.5);
    EXPECT_FALSE(Runs(2));
    Tap(Node::FindInWorld("CommonGetView")->FindDeep("Close"));
    Run(0.1);
    EXPECT_TRUE(Runs(2));
}

TEST_F(TimeLineTest, WhatIsStillToBeDoneIsntTakenForDoneBeforeTheListIsHere) {
    auto room = Create<Protos::RoomInfo>();
    room->SceneId = "5";
    answers = {Reply(R"([{"name": "thanks", "start": [1, 2], "nodes": [
                   {"id": 1, "type": 0, "typeId": 11, "taskId": "parcel", "judgeMode": 1, "then": [3]},
                   {"id": 2, "type": 0, "typeId": 11, "taskId": "tea", "judgeMode": 1, "then": [4]},
                   {"id": 3, "type": 1, "typeId": 2, "time": 9},
                   {"id": 4, "type": 1, "typeId": 2, "time": 9}]}])"),
               R"({"code": "0", "task_list": [{"task_id": "parcel"}]})"};
    story->StartLoad("5", true, Create<RoomData>());
    Await([&] { return !story->IsLoading; });
    Run(2); // the scene is there before the room
    holds = true;
    InSceneTaskManager::GetInstance()->RoomJoinOk(room, false);
    Run(2);
    // Without a list neither task can be found in it, which must not be read as both being done.
    EXPECT_FALSE(Runs(3) || Runs(4));
    holds = false;
    AwaitAnswers();
    Run(2);
    // "parcel" is in the list, so it is still to be done and its branch stays shut. "tea" isn't,
    // so it counts as done and node 4 runs.
    EXPECT_FALSE(Runs(3));
    EXPECT_TRUE(Runs(4));
}

TEST_F(TimeLineTest, WhoGetsIntoSomethingOnTheWayIsLetGo) {
    AllowErrors("404"); // no steps
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::AniController,
                                                               "AniController");
    Play(R"([{"name": "way", "start": [1], "nodes": [
        {"id": 1, "type": 1, "typeId": 9, "targetType": 2, "points": [{"time": 9}, {"pos": {"x": 9}}]}]}])");
    Run(4);
    EXPECT_GT(avatar->Position().x, 0.5f);
    auto controller = PlayerController::GetInstance();
    EXPECT_FALSE(controller->IsContorl);
    const Callback<> getOff = [] {};
    // The line has the controls when something else takes them. It must give up its walk at once,
    // or two would move the avatar: x stays where it was, and the line ends although its 9 seconds
    // aren't over.
    controller->Take(getOff, UseInteractionState::Vehicle, PlayerController::Stick::Free);
    const float x = avatar->Position().x;
    Run(1);
    EXPECT_NEAR(avatar->Position().x, x, 0.1f);
    EXPECT_TRUE(HasAll());
    EXPECT_EQ(ended, std::vector<std::string>{"way"});
    controller->GiveBack(getOff);
}

TEST_F(TimeLineTest, WhoHoldsAHandIsPutElsewhereToo) {
    AllowErrors("404"); // no steps
    CLoadComponent::GetInstance();
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::AniController,
                                                               "AniController");
    // Two ways of putting the avatar at (9, 0, 4): directly, or as the first point of a path. That
    // point lasts 99 seconds, so after one second the avatar has hardly left it.
    const std::string steps[] = {
        R"("typeId": 1, "targetPos": {"x": 9, "z": 4})",
        R"("typeId": 9, "targetType": 2, "points": [{"pos": {"x": 9, "z": 4}, "time": 99}, {}])"};
    auto controller = PlayerController::GetInstance();
    for (const std::string& step : steps)
        for (bool plays : {false, true}) { // the second time in a game's chair, where they stay
            questions.clear();
            bool isHeld = true;
            // Called when the controller ends the hold by itself, so isHeld tells whether the step
            // has broken it.
            const Callback<> end = [&] { isHeld = false; };
            controller->Take(end,
                             plays ? UseInteractionState::Game : UseInteractionState::DoubleAction,
                             PlayerController::Stick::Free);
            controller->EnableCharacterController(!plays);
            Run(0.1); // time for the way before to end
            avatar->SetPosition({});
            Play(R"([{"name": "trip", "start": [1], "nodes": [{"id": 1, "type": 1, )" + step +
                 "}]}]");
            Run(1);
            // A held hand is let go and the avatar gets to (9, 0, 4). In the game's chair the hold
            // stays, and the avatar is still at the origin where it was put before Play().
            EXPECT_EQ(isHeld, plays) << step;
            const Vector3 place = plays ? Vector3() : Vector3(9, 0, 4);
            EXPECT_NEAR((avatar->Position() - place).Length(), 0, 0.1f) << step;
            controller->GiveBack(end);
        }
}

TEST_F(TimeLineTest, AllLinesKnowOfTheFirstVisit) {
    const std::string line =
        R"("start": [1], "nodes": [{"id": 1, "type": 0, "typeId": 10, "then": [2]},
                                                        {"id": 2, "type": 1, "typeId": 2, "time": 1}]})";
    auto room = RoomSync::GetInstance();
    room->curroomid = room->temproomid = "5";
    Play(R"([{"name": "a", )" + line + R"(, {"name": "b", )" + line + "]");
    Run(0.1);
    // Both lines ask about the first visit. If the line that asks first used it up, node 2 of the
    // other would never start.
    EXPECT_TRUE(Runs(2, 0) && Runs(2, 1));
    Run(1.2);
    // Both lines are over by now. When "a" is started again, the visit is no longer the first, so
    // its condition fails and node 2 stays still.
    story->StartLine("a");
    Run(0.1);
    EXPECT_FALSE(Runs(2, 0));
}

TEST_F(TimeLineTest, WhatIsMissingIsntAskedForAgainAndAgain) {
    AllowErrors("404");
    Play(R"([{"name": "rain", "start": [1], "nodes": [
        {"id": 1, "type": 1, "typeId": 10, "playMode": 1, "voices": ["no such song"]}]}])");
    log.clear();
    Run(2);
    // The first complaint may come before or after log.clear(), so none or one is right. A step
    // that looked for the sound again in each frame would leave many in two seconds.
    EXPECT_LT(std::ranges::count_if(log, [](auto& line) { return line.contains("isn't there"); }),
              2);
}
