// Things whose icon likes the scene or follows the room's owner.
#include "components/effects/ClickPraiseAndFocusComponent.h"

#include "components/framework/SceneElement.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "engine/controls/Button.h"
#include "room/RoomData.h"
#include "room/RoomSync.h"
#include "scene/document/BuildsData.h"
#include "tests/net/Api.h"

struct ClickPraiseTest : Api {};

TEST_F(ClickPraiseTest, EverySecondTapCounts) {
    RoomSync::GetInstance()->tempsceneid = "square";
    for (const char* type : {"0"}) {
        auto record = Create<BuildsData>();
        record->guid = std::string("thing") + type;
        record->objcomponents = {
            R"({"componentkey":"BoxExtendSave"})", R"({"componentkey":"IconPositonSave"})",
            std::string(R"({"componentkey":"ClickPraiseAndFocusSave","type":)") + type + "}"};
        auto element = Create<Node>("thing")->Add<SceneElement>();
        element->SetInfo(record, nullptr, false, false);
        auto trigger = element->Get<ClickPraiseAndFocusComponent>()->m_TriggerExtendComponent;
        std::size_t before = questions.size();
        for (int i = 0; i < 3; ++i) {
            trigger->ExecuteEvent(ComponentClass::ClickPraiseAndFocusSave);
            Run(0.1);
        }
        Await([&] { return questions.size() == before + 2; });
        Run(0.2);
        EXPECT_EQ(questions.size(), before + 2);
        for (auto& q : questions)
            printf("%s %s\n", q.path.c_str(), q.body.c_str());
    }
}
