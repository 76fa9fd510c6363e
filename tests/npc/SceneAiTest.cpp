// A user's walk is recorded, and somebody's ghost goes the same way.
#include "npc/ai/SceneAi.h"
#include "npc/ai/SceneAiCtr.h"

#include "core/world/Visit.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Assets.h"
#include "net/http/PROTOCOLS.h"
#include "npc/people/PlayerPathStatisticsCtr.h"
#include "player/PlayerController.h"
#include "room/RoomSync.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/net/Api.h"
#include "tests/net/NetworkTest.h"
#include "tour/Guest.h"

TEST_F(NetworkTest, AGhostGoesTheWayThatWasRecorded) {
    LocalServer local;
    *PROTOCOLS::URL = local.Api();
    auto anna = Create<Guest>(local.Api(), "Anna");
    anna->DressLike("103");
    MainAccountData::Instance()->token = anna->token;
    auto avatar = Create<Node>("avatar");
    avatar->Add<engine::CharacterController>();
    Create<Node>("body", avatar)
        ->Add<engine::Animator>()
        ->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
    engine::SetField(*PlayerController::GetInstance(), "_role", avatar->Add<Player>());
    auto recorder = PlayerPathStatisticsCtr::Instance();
    recorder->StartRecord();
    Run(0.5);
    EXPECT_EQ(recorder->timecount(), 0) << "outside a scene";

    RoomSync::GetInstance()->cursceneid = "playground";
    recorder->StartRecord();
    for (int i = 0; i < 50; ++i) {
        avatar->SetPosition({float(i) / 10, 7, 3});
        Run(0.02);
    }
    // Another scene: the recorder goes on, but takes no places there.
    RoomSync::GetInstance()->cursceneid = "greenhouse";
    // z is 9 here and 3 in the playground, so a place wrongly taken in this room would show up in
    // the ghost's z below.
    avatar->SetPosition({0, 7, 9});
    Run(0.5);
    // Fifty steps of 0.02 seconds make one second, and about ten places for it means one each
    // tenth of a second. The half second in the greenhouse would have added five more.
    EXPECT_NEAR(recorder->timecount(), 10, 1);
    recorder->StopRecord();
    EXPECT_EQ(recorder->timecount(), 0);

    auto ghosts = SceneAiCtr::Instance();
    ghosts->iscome = true;
    bool isKnown = false;
    Await([&] { // once the server has it
        ghosts->GetAiData("playground", Callback<List<Shared<RoomAiData>>>([&](const auto& list) {
                              // std::exchange gives back the old value, so the condition holds
                              // just once: at the first list that isn't empty. Answers to
                              // questions still on their way then find isKnown set and make no
                              // second ghost, which the size of 1 below relies on.
                              if (!std::exchange(isKnown, isKnown || !list.empty()) && isKnown)
                                  ghosts->CreateAiModel(list);
                          }));
        Run(0.2);
        return isKnown;
    });
    Await([&] { return !ghosts->sceneAis.empty(); });
    ASSERT_EQ(ghosts->sceneAis.size(), 1u);
    Node& ghost = ghosts->sceneAis[0]->ThisNode();
    // `least` begins above the recorded x, which runs from 0 to 4.9, so the first look replaces
    // it. A hundred looks of 0.02 seconds cover two seconds, twice the length of the walk.
    float least = 9, most = 0;
    for (int i = 0; i < 100; ++i) {
        Run(0.02);
        EXPECT_EQ(ghost.Position().z, 3);
        least = std::min(least, ghost.Position().x);
        most = std::max(most, ghost.Position().x);
    }
    EXPECT_LT(least, 1);
    EXPECT_GT(most, 4);
    ghosts->LevelGame();
    Run(0.1);
    EXPECT_FALSE(Node::FindBehaviour<SceneAi>());
}

TEST_F(Api, GhostsStayInTheirRoom) {
    auto ghosts = SceneAiCtr::Instance();
    std::string came;
    auto ask = [&](const char* room) {
        ghosts->iscome = true;
        ghosts->GetAiData(room, Callback<List<Shared<RoomAiData>>>([&](const auto& list) {
                              came += std::string(list.at(0)->user_id);
                          }));
    };
    answers = {R"({"code": "0", "ai_list": [{"user_id": "1"}]})",
               R"({"code": "0", "ai_list": [{"user_id": "2"}]})"};
    holds = true;
    ask("playground");
    // The first question must have reached the server before the visit ends, or the answers could
    // go to the wrong rooms.
    Await([&] { return questions.size() == 1; });
    Visit::End();
    ask("greenhouse");
    holds = false;
    AwaitAnswers();
    // "12" would mean that the playground's answer, held back until after Visit::End(), was still
    // handed to its callback.
    EXPECT_EQ(came, "2");
}
