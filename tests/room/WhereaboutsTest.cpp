// Places that the user leaves to go elsewhere, each of which may ask first: who stays in one has lost nothing in any.
#include "room/Whereabouts.h"

#include "tests/ui/UiRoots.h"
#include "ui/dialogs/LeaveQuestion.h"

namespace {

// A place where something is made that isn't saved.
class Workshop final : public Behaviour, public Whereabouts {
    DESCRIBED(Workshop)
    void Ask(const Callback<>& agreed) override {
        // Without unsaved work there is nothing to ask, and the place agrees at once.
        hasWork ? LeaveQuestion::Ask(agreed, {this, &Workshop::Save}) : agreed();
    }
    // Reports failure if the server is away, and keeps the work. The place then hasn't agreed to
    // be left.
    void Save(const Callback<bool>& done) {
        if (isServerThere)
            hasWork = false;
        done(isServerThere);
    }
    // The node is destroyed at once, not at the end of the frame, so the place is gone before its
    // leaving is reported.
    void Leave(const Callback<>& left) override {
        DestroyNow(&ThisNode());
        left();
    }
    bool hasWork = true, isServerThere = true;
};
DESCRIBE(Workshop, Behaviour)

PerWorld<Ref<Workshop>> below, above;

class WhereaboutsTest : public UiRoots {
protected:
    WhereaboutsTest() {
        // The place registered last is the current one and is asked first, so the order of these
        // two lines matters.
        Whereabouts::Register([]() -> Ref<Whereabouts> { return *below; });
        Whereabouts::Register([]() -> Ref<Whereabouts> { return *above; });
        *below = Create<Node>("below")->Add<Workshop>();
        *above = Create<Node>("above")->Add<Workshop>();
    }
    static void Answer(const std::string& button) {
        Tap("UGUI/UILayerPop/LeaveQuestion/Box/Buttons/" + button);
        Run(0.3); // nobody answers the next question faster
    }
    static bool IsAsked() { return bool(Node::FindInWorld("LeaveQuestion")); }

    int arrivals = 0;
    Callback<> arrive = [this] { ++arrivals; };
};

} // namespace

TEST_F(WhereaboutsTest, WhoStaysInOnePlaceHasLeftNone) {
    EXPECT_EQ(Whereabouts::Current(), *above);
    (*below)->isServerThere = false;
    // The second and third case agree to leave the upper place and fail at the lower one, by
    // staying or by a save without a server. The upper one has to be intact even then: places are
    // left only after all have agreed.
    for (const std::vector<const char*>& answers :
         {std::vector{"Stay"}, {"Leave", "Stay"}, {"Leave", "Save"}}) {
        Whereabouts::LeaveFirst(arrive);
        for (const char* answer : answers)
            Answer(answer);
        EXPECT_FALSE(IsAsked());
        EXPECT_EQ(arrivals, 0);
        ASSERT_TRUE(*below && *above) << answers.back();
        EXPECT_TRUE((*below)->hasWork && (*above)->hasWork) << answers.back();
    }
    Whereabouts::LeaveFirst(arrive);
    Answer("Save");
    Answer("Leave");
    EXPECT_EQ(arrivals, 1);
    EXPECT_FALSE(Whereabouts::Current());
}

TEST_F(WhereaboutsTest, OfTwoCallsTheLastOneIsAnswered) {
    bool isElsewhere = false;
    Whereabouts::LeaveFirst(arrive);
    // Names the lower place as the one to stay. It is asked too, which is why two answers follow,
    // but only the upper one is left.
    Whereabouts::LeaveFirst([&] { isElsewhere = true; }, below->Get());
    Run(0.04); // until the first question has gone
    Answer("Leave");
    Answer("Leave");
    EXPECT_FALSE(IsAsked());
    EXPECT_EQ(arrivals, 0);
    EXPECT_TRUE(isElsewhere);
    EXPECT_EQ(Whereabouts::Current(), *below) << "which was only to be asked";
}

TEST_F(WhereaboutsTest, WhatClosedBeforeItsTurnAsksNothing) {
    Whereabouts::LeaveFirst(arrive);
    // The lower place is no longer registered when its turn comes. One answer is enough, and the
    // place itself isn't destroyed by the leaving.
    auto closing = std::exchange(*below, nullptr); // it goes with the end of the frame
    Answer("Leave");
    EXPECT_FALSE(IsAsked());
    EXPECT_EQ(arrivals, 1);
    EXPECT_TRUE(closing);
}
