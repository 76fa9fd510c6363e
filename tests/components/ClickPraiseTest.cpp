// Things whose icon likes the scene or follows the room's owner.
#include "components/effects/ClickPraiseAndFocusComponent.h"

#include "components/framework/TriggerExtendComponent.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "tests/components/Thing.h"
#include "tests/net/Api.h"

namespace {

// The user joins the room "square" of owner "12", and these two values have to turn up in the
// forms sent to the server.
class ClickPraiseTest : public Api {
protected:
    ClickPraiseTest() {
        auto room = Create<RoomData>();
        room->user_id = "12";
        RoomSync::GetInstance()->RoomJoin(room, "square", MSceneType::NOR, false);
    }
    // How many of these taps reach the server.
    int Asked(int taps, const std::string& type, const std::string& path, const std::string& form) {
        auto node = Create<Node>("thing");
        PlaceThing(node, "thing" + type,
                   R"({"componentkey": "ClickPraiseAndFocusSave", "type": )" + type + "}");
        auto trigger = node->Get<ClickPraiseAndFocusComponent>()->m_TriggerExtendComponent;
        questions.clear();
        for (int i = 0; i < taps; ++i) {
            // Runs the icon's event directly. The answer is awaited before the next tap, because
            // what that tap does depends on whether the last one succeeded.
            trigger->ExecuteEvent(ComponentClass::ClickPraiseAndFocusSave);
            Run(0.1);
            AwaitAnswers();
        }
        DestroyNow(node);
        return int(std::ranges::count_if(questions, [&](const auto& question) {
            return question.path.ends_with(path) && question.body.contains(form);
        }));
    }
    // For each type, the end of the path and the part of the form that its request must have.
    const std::string things[2][3] = {{"0", "scene/sceneStar", "scene_id=square&type=1&"},
                                      {"1", "circle/friendFollow", "user_id_f=12&source=3&"}};
};

} // namespace

TEST_F(ClickPraiseTest, EverySecondTapCounts) {
    for (const auto& [type, path, form] : things)
        EXPECT_EQ(Asked(3, type, path, form), 2) << path;
}

TEST_F(ClickPraiseTest, AfterARefusalTheNextTapTriesAgain) {
    AllowErrors("Http request complete");
    // With each request refused nothing is ever done, so both taps ask. Had the first been taken
    // for a success, the count would be 1.
    answers = {R"({"code": "5"})"};
    for (const auto& [type, path, form] : things)
        EXPECT_EQ(Asked(2, type, path, form), 2) << path;
}
