// What the things of a room ask the server for together, once they stand.
#include "components/CLoadComponent.h"
#include "components/shopping/WearClothComponent.h"
#include "proto/records/RoomData.h"
#include "scene/LightSceneController.h"
#include "scene/RefreshSceneController.h"
#include "tests/net/Api.h"

using CLoadComponentTest = Api;

TEST_F(CLoadComponentTest, ScreensAskTogetherAlsoThoseThatComeLater) {
    auto room = Create<RoomData>();
    room->room_id = "cinema";
    LightSceneController::GetInstance()->roomData = room;
    auto loader = CLoadComponent::GetInstance();
    // Waits for a request, returns its guid field alone, still encoded, and forgets all requests
    // so far. So each call answers for what was asked since the last one. A comma shows as %2C.
    auto asked = [&] {
        Await([&] { return !questions.empty(); });
        std::string body = questions.back().body;
        questions.clear();
        return engine::Split(body.substr(body.find("guid")), "&")[0];
    };
    // The repeated "a" and the empty guid have to be dropped, which leaves a,b in one request.
    for (const char* guid : {"a", "b", "a", ""})
        loader->AddVideoelement(guid);
    Watcher::Dispatch(RefreshSceneController::Refreshscene_sceneloadok);
    EXPECT_EQ(asked(), "guid=a%2Cb");
    // Once the scene stands no further event is needed, but two that come together still share a
    // request.
    loader->AddVideoelement("c"); // people walk there already
    loader->AddVideoelement("d");
    EXPECT_EQ(asked(), "guid=c%2Cd");
    // From here on new guids have to wait for the next sceneloadok.
    Watcher::Dispatch(RefreshSceneController::Refreshscene_scenechange);
    loader->AddVideoelement("e"); // a part of the next scene, which isn't there yet
    Run(1);
    EXPECT_TRUE(questions.empty());
}

TEST_F(CLoadComponentTest, WhatWasRefusedIsAskedForAgain) {
    LightSceneController::GetInstance()->roomData = Create<RoomData>();
    auto loader = CLoadComponent::GetInstance();
    auto rack = Create<Node>("rack")->Add<WearClothComponent>();
    // The first two answers refuse the screens and the clothes once each. The last one serves the
    // requests that follow.
    answers = {R"({"code": "500"})", R"({"code": "500"})", R"({"code": "0", "element_data": []})"};
    loader->AddVideoelement("a");
    loader->AddClothelement("5", "", rack); // clothes that belong to no area
    for (int i = 0; i < 2; ++i)
        ExpectError("code:500");
    Watcher::Dispatch(RefreshSceneController::Refreshscene_sceneloadok);
    Await([&] { return questions.size() == 2; });
    AwaitAnswers();
    // The first pause before asking again is about 5 s.
    Run(5);
    Await([&] { return questions.size() == 4; });
    // Each of the two kinds has to be among the four requests twice, refused and repeated. The &
    // at the end makes sure that the value is complete, with nothing after it.
    for (const char* wanted : {"guid=a&", "element_ids=5&"})
        EXPECT_EQ(std::ranges::count_if(questions,
                                        [&](const auto& one) { return one.body.contains(wanted); }),
                  2)
            << wanted;
    AwaitAnswers();
    Run(10);
    EXPECT_EQ(questions.size(), 4u) << "they have their answers";
}

TEST_F(CLoadComponentTest, AServerThatAlwaysRefusesIsAskedLessAndLess) {
    LightSceneController::GetInstance()->roomData = Create<RoomData>();
    answers = {R"({"code": "500"})"};
    CLoadComponent::GetInstance()->AddVideoelement("a");
    // One refusal for the first request and one for each of the three repeats.
    for (int i = 0; i < 4; ++i)
        ExpectError("code:500");
    Watcher::Dispatch(RefreshSceneController::Refreshscene_sceneloadok);
    // The pause doubles with each refusal. Nothing may be asked until a second before it ends, and
    // then the next request has to come.
    for (float pause : {5, 10, 20}) {
        AwaitAnswers();
        const auto before = questions.size();
        Run(pause - 1);
        EXPECT_EQ(questions.size(), before) << "after less than " << pause << " s";
        Await([&] { return questions.size() > before; });
    }
    // The last refusal has to arrive within the test, as its error is among the four expected.
    AwaitAnswers();
}
