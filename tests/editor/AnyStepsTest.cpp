// Undo and redo in the home, after any steps.
#include "tests/AnySteps.h"
#include "building/BuildObject.h"
#include "building/BuildingManager.h"
#include "building/EditorBuildManager.h"
#include "core/module/MoxEventType.h"
#include "editor/catalogue/ObjListView.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Environment.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "engine/web/WebRequest.h"
#include "home/manager/SceneHomeManager.h"
#include "home/page/SceneHomeForm.h"
#include "proto/records/ItemData.h"
#include "scene/document/BuildsData.h"
#include "scene/document/ElementData.h"
#include "tests/SignedIn.h"

using engine::Touch;

class AnyStepsTest : public SignedIn {
protected:
    AnyStepsTest() {
        SceneHomeManager::GetfamilyData();
        Await([] { return SceneHomeForm::Instance() && !Node::FindInWorld("LoadView"); });
        Run(1.5);
        Tap("Views/Around");
        Run(1);
    }
    static Ref<Node> Part(const std::string& path) {
        return SceneHomeForm::Instance()->ThisNode().Find(path);
    }
    static void Settle() {
        Run(0.3);
        Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
        Run(0.3);
    }
    static bool Tap(const std::string& path) {
        auto part = Part(path);
        return part && Touch::Tap(part).has_value();
    }
    static void Hold(const std::string& path) {
        if (auto part = Part(path); part && Touch::CanReach(part)) {
            Touch::Down(engine::Canvas::ToPixel(*part, part->Rectangle().Area().Centre()));
            Run(0.2);
            Touch::Up();
        }
    }
    static AnySteps::State Now() {
        AnySteps::State all{{"sky", engine::Environment::Now().sky->Name()}};
        for (const auto& thing : Node::FindBehaviours<BuildObject>(Inactive::Include))
            if (!thing->isTakenAway)
                all[Format("{0} {1}", thing->ThisNode().Name(), ToText((long long)thing.Get()))] =
                    engine::ToJson(thing->GetSaveData(false)).Write();
        return all;
    }

    // -- What is done
    static void Take(const std::string& name) {
        Watcher::Dispatch(MoxEventType::RayClickDownHGObject, nullptr);
        Run(0.1);
        Node::FindBehaviour<ObjListView>()->OnSearch(name);
        Settle();
        auto row = Part("Goods")->GetBelow<engine::ListView>()->Row(0);
        ASSERT_TRUE(row && Touch::Tap(&row->ThisNode())) << name;
    }
    static void Choose(const AnySteps::Any& any) {
        std::vector<Ref<BuildObject>> all;
        for (const auto& thing : Node::FindBehaviours<BuildObject>())
            if (!thing->isTakenAway && !thing->hide() && thing->mbuildata->elementData &&
                thing->mbuildata->elementData->caneditor(false))
                all.push_back(thing);
        auto thing = all.empty() ? nullptr : all[std::size_t(any(int(all.size())))];
        if (thing && thing != BuildingManager::Current()->buildmanager->getcurbuild())
            Watcher::Dispatch(MoxEventType::RayClickDownHGObject, Ref<HGObject>(thing));
        Run(0.2);
    }
    static void Tool(const std::string& tool, const std::string& button) {
        auto toggle = Part("Tools/barswitch/" + tool);
        if (toggle && !toggle->Get<engine::Toggle>()->IsOn())
            Tap("Tools/barswitch/" + tool);
        Run(0.2);
        Hold("Tools/Room/" + button);
    }
    static std::string Step(const AnySteps::Any& any) {
        static const std::vector<std::string> goods{"blue sofa", "dining chair", "floor lamp",
                                                    "mug", "wall shelf"};
        const int what = any(9);
        if (what < 3) {
            const std::string name = goods[std::size_t(any(int(goods.size())))];
            Take(name);
            return name;
        }
        if (any(2) || !BuildingManager::Current()->buildmanager->getcurbuild())
            Choose(any);
        switch (what) {
        case 3: Tool("Move", "baritemprfab/buildheightbar/Height/up"); return "up";
        case 4: Tool("Turn", "barrotitemprfab/Axes/y"); return "turn";
        case 5: Tool("Size", "barscaleitemprfab/Sizes/up"); return "grow";
        case 6: Tap("Tools/barswitch/Copy"); return "copy";
        case 7: Tap("Tools/barswitch/Remove"); return "remove";
        default: Tap("Tools/barswitch/Further"); return "further";
        }
    }
};

TEST_F(AnyStepsTest, AtHome) {
    auto tap = [](const char* button) {
        return [=] {
            ASSERT_TRUE(Tap(button));
            Settle();
        };
    };
    auto step = [](const AnySteps::Any& any) {
        const std::string done = Step(any);
        Settle();
        return done;
    };
    AnySteps({&Now, step, tap("topmenu/leftunblebtn"), tap("topmenu/rightunblebtn")}).Take(25);
}
