// The room keeps everybody's last word of each kind of thing: that they sit on the bench, and that they got off the swing
// before. Whoever hears all of it at once sees them on the bench.
#include "engine/templates/Template.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/NetWorkerFennor.h"
#include "tests/components/Thing.h"
#include "tests/player/OwnAvatar.h"

namespace {

// Tells the user's side about one person, Mia, who is or was at a bench, a swing or a horse, and
// looks where her avatar ends up. The words go in together, either with her arrival or as news
// about somebody already there. The word that she left one thing must not undo the word that she
// is at another, whichever of them is handled first.
class WhatTheyAreAtTest : public OwnAvatar {
protected:
    WhatTheyAreAtTest() {
        PlaceThing(Create<Node>("bench"), "bench", R"({"componentkey": "SingPersonActionSave",
            "personLimits": 1, "BinderActionLists": [{"actionDesc": "sitdown"}]})");
        PlaceThing(Create<Node>("swing"), "swing", R"({"componentkey": "DoublePersonActionSave",
            "FirstAction": {}, "SecondAction": {}, "ThirdAction": {}})");
        PlaceThing(engine::BuildTemplate("Model/horse"), "horse",
                   R"({"componentkey": "TakeRideSave", "takeRideAnimatorSegments": [{}]})");
        Run(0.3);
    }

    using State = std::map<std::string, bool>; // for each thing, whether they are at it

    // Only the message for rides has a rotation, so the check at compile time gives a place to
    // that one alone.
    template <class M>
    static std::string Word(const std::string& thing, bool isAtIt) {
        M word;
        word.Userid = "1";
        word.Guid = thing;
        word.Isexecute = isAtIt;
        if constexpr (requires { word.Rotate; }) {
            word.Position = {0, 0, 3};
            word.Rotate = {0, 0, 0, 1};
        }
        return word.Serialize();
    }
    // Each kind of thing has a key of its own, as in the room. An "off" for the swing thus stands
    // beside an "on" for the bench and doesn't replace it.
    static Shared<Protos::RoomUserInfo> Mia(const State& state) {
        auto mia = Create<Protos::RoomUserInfo>();
        mia->UserInfo.Make().UserId = "1";
        auto& words = mia->UserState.Make().Values;
        for (const auto& [thing, isAtIt] : state)
            if (thing == "bench")
                words["SinglePersonActionSync_1"] =
                    Word<Protos::SinglePersonActionSync>(thing, isAtIt);
            else if (thing == "swing")
                words["DoublePersonActionSync_1"] = Word<Protos::UserRoomAction>(thing, isAtIt);
            else
                words["TakeRideSync_1"] = Word<Protos::TakeRideSync>(thing, isAtIt);
        return mia;
    }
    static void Come(const Shared<Protos::RoomUserInfo>& mia) {
        // Clears everybody first, so that nothing of the previous case is left on her avatar.
        AiController::GetInstance()->ClearAll();
        AiController::GetInstance()->CreateRoomUser(mia, true, Create<Protos::RoomInfo>());
        AiController::GetInstance()->GetAi("1"); // builds the avatar now
        Run(1);
    }
    // Names the thing she hangs below, the state of her animation and whether she is within 0.5 of
    // its origin. Comparing this text also catches a right seat with a wrong pose.
    static std::string Where() {
        auto ai = AiController::GetInstance()->GetAi("1");
        for (const char* thing : {"bench", "swing", "horse"})
            if (ai->ThisNode().IsUnder(SceneElement::Find(thing)->ThisNode()))
                return Format("{0}, {1}, {2}", thing, std::string(ai->animator->Now().state),
                              ai->ThisNode().LocalPosition().Length() < 0.5f);
        return "stands";
    }
};

} // namespace

TEST_F(WhatTheyAreAtTest, WhoHearsAllAtOnceSeesThemThere) {
    for (const char* before : {"bench", "swing", "horse"})
        for (const char* now : {"bench", "swing", "horse"}) {
            // Compares the text. Two plain pointers would compare their addresses.
            if (before == std::string_view(now))
                continue;
            SCOPED_TRACE(Format("{0}, then {1}", before, now));
            Come(Mia({{now, true}}));
            // What is seen when only the present thing is told is the measure for both ways below.
            const std::string there = Where();
            EXPECT_NE(there, "stands");
            const auto both = Mia({{before, false}, {now, true}});
            Come(both);
            EXPECT_EQ(Where(), there) << "to whom comes later";
            const auto then = Mia({{before, true}});
            // Here she is first seen at the earlier thing, and then leaving it and being at the
            // next arrive in one go.
            Come(then);
            NetWorkerFennor::GetInstance()->TellNews(*then, *both);
            Run(1);
            EXPECT_EQ(Where(), there) << "to whom had no link";
        }
}
