// Things whose icon likes the scene or follows the room's owner.
#include "components/effects/ClickPraiseAndFocusComponent.h"

#include "components/framework/TriggerExtendComponent.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "tests/components/Thing.h"
#include "tests/net/Api.h"

using ClickPraiseTest = Api;

TEST_F(ClickPraiseTest, EverySecondTapCounts) {
    auto room = Create<RoomData>();
    room->user_id = "12";
    RoomSync::GetInstance()->RoomJoin(room, "square", MSceneType::NOR, false);
    const std::string cases[][3] = {{"0", "scene/sceneStar", "scene_id=square&type=1&"},
                                    {"1", "circle/friendFollow", "user_id_f=12&source=3&"}};
    for (const auto& [type, path, form] : cases) {
        auto node = Create<Node>("thing");
        PlaceThing(node, "thing" + type,
                   R"({"componentkey": "ClickPraiseAndFocusSave", "type": )" + type + "}");
        auto trigger = node->Get<ClickPraiseAndFocusComponent>()->m_TriggerExtendComponent;
        questions.clear();
        for (int i = 0; i < 3; ++i) {
            trigger->ExecuteEvent(ComponentClass::ClickPraiseAndFocusSave);
            Run(0.1);
        }
        auto asked = [&] {
            return std::ranges::count_if(questions, [&](const auto& question) {
                return question.path.ends_with(path) && question.body.contains(form);
            });
        };
        Await([&] { return asked() == 2; });
        Run(0.2);
        EXPECT_EQ(asked(), 2);
    }
}
