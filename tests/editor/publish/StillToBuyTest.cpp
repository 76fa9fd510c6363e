// The list of what an edited place has that isn't the user's yet.
#include "editor/publish/saveitemview.h"
#include "tests/net/Api.h"

// An empty list would look as if everything were paid.
TEST_F(Api, WhatIsStillToBuyClosesWithoutAnAnswer) {
    auto list = engine::BuildTemplate("Editor/Missing", At("UGUI/UILayerPop"))->Get<saveitemview>();
    auto open = [&] {
        list->ShowForm();
        list->ShowElements();
        AwaitAnswers();
        return list->Visible();
    };
    EXPECT_TRUE(open());
    ExpectError("too busy");
    answers = {R"({"code": "500100", "message": "too busy"})"};
    EXPECT_FALSE(open());

    // Closed and opened again, it waits for its own answer.
    questions.clear();
    answers.push_back(R"({"code": "0"})");
    holds = true;
    ExpectError("too busy");
    for (std::size_t time = 1; time <= 2; ++time) {
        list->ShowForm();
        list->ShowElements();
        Await([&] { return questions.size() == time; });
        if (time == 1)
            list->CloseForm();
    }
    holds = false;
    AwaitAnswers();
    EXPECT_TRUE(list->Visible());
}
