// The home, and scenes, after any steps.
#include "tests/AnySteps.h"
#include "building/BuildObject.h"
#include "building/BuildingManager.h"
#include "building/EditorBuildManager.h"
#include "commerce/shop/GoodsOrder.h"
#include "core/module/MoxEventType.h"
#include "editor/catalogue/ObjListView.h"
#include "editor/page/DecorationForm.h"
#include "editor/textures/textureitem.h"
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
#include "social/centre/sections/OwnScenes.h"
#include "tests/SignedIn.h"

using engine::Touch;

// Drives the real editor by taps and messages, in the home or in a scene. Walk hands AnySteps the
// functions for one step, for a look around and for saving and opening anew, and Now gives it the
// state to compare. What a test does is mostly drawn through the any function, so each helper must
// cope with a button or thing that isn't there.
class AnyStepsTest : public SignedIn {
protected:
    static void Open(const std::string& scene) {
        if (scene.empty()) {
            SceneHomeManager::GetfamilyData();
        } else {
            auto own = Create<SceneListData>();
            own->scene_id = scene;
            OwnScenes::Edit(own);
        }
        // A page alone isn't enough: while LoadView is in the world the scene is still being
        // loaded.
        Await([] { return Page() && !Node::FindInWorld("LoadView"); });
        Run(1.5);
    }
    // The home's page comes first, then the scene's. It is null while neither is open, which is
    // what Open waits out; Part needs a page to be there.
    static Ref<Node> Page() {
        if (auto home = SceneHomeForm::Instance())
            return &home->ThisNode();
        auto scene = DecorationForm::Instance();
        return scene ? scene->ThisNode().Find("viewpan") : nullptr;
    }
    static Ref<Node> Part(const std::string& path) { return Page()->Find(path); }
    // The first short run lets a step start its requests, as otherwise none would be under way yet
    // and the wait would end at once. The second lets the answers take effect.
    static void Settle() {
        Run(0.3);
        Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
        Run(0.3);
    }
    // False when the part is missing or the tap didn't come about. Random steps ignore this, but
    // Walk insists on it for its two topmenu buttons.
    static bool Tap(const std::string& path) {
        auto part = Part(path);
        return part && Touch::Tap(part).has_value();
    }
    // Keeps the finger down for 0.2 seconds, and does nothing when the button is missing or out of
    // reach, so that no press lands on something else.
    static void Hold(const std::string& path) {
        if (auto part = Part(path); part && Touch::CanReach(part)) {
            Touch::Down(engine::Canvas::ToPixel(*part, part->Rectangle().Area().Centre()));
            Run(0.2);
            Touch::Up();
        }
    }
    // The state is the name of the sky and the written record of each thing that is neither taken
    // away nor hidden. Inactive things count too, so changing what is shown doesn't look like a
    // change to the scene.
    static AnySteps::State Now() {
        AnySteps::State all{engine::Environment::Now().sky->Name()};
        for (const auto& thing : Node::FindBehaviours<BuildObject>(Inactive::Include))
            if (!thing->isTakenAway && !thing->hide()) { // neighbours have no wall between them
                Json record = engine::ToJson(thing->GetSaveData(false));
                for (const char* own : {"guid", "bag_id"}) // saving gives them
                    record.Remove(own);
                all.insert(record.Write());
            }
        return all;
    }

    // -- What is done
    static void Take(const std::string& name) {
        // The message that Choose sends with a thing goes out with null here, so that none is
        // chosen while goods are looked for.
        Watcher::Dispatch(MoxEventType::RayClickDownHGObject, nullptr);
        Run(0.1);
        Node::FindBehaviour<ObjListView>()->OnSearch(name);
        Settle();
        // The rows depend on the search, so they are read only after Settle; the first one is
        // taken.
        auto row = Part("Goods")->GetBelow<engine::ListView>()->Row(0);
        // A failed ASSERT leaves only Take. Step still returns the name and the walk goes on, with
        // the failure noted.
        ASSERT_TRUE(row && Touch::Tap(&row->ThisNode())) << name;
    }
    // Picks among active things that may be edited. With none, it draws no number and sends
    // nothing, and a thing that is current already isn't chosen again.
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
        // The tab is tapped only while it is off, since a tap on one that is on could close the
        // tool whose button is needed next.
        if (toggle && !toggle->Get<engine::Toggle>()->IsOn())
            Tap("Tools/barswitch/" + tool);
        Run(0.2);
        Hold("Tools/Room/" + button);
    }
    static void Paint(const AnySteps::Any& any) {
        Tap("Tools/barswitch/Paint");
        Settle();
        auto surfaces = Part("Tools/textureview0");
        // Without a list of surfaces there is nothing to paint, and the step ends as one that
        // changed nothing.
        if (!surfaces || !surfaces->IsActive())
            return;
        std::vector<Ref<Node>> all; // in sight
        // Cells that are scrolled away can't be tapped, so the draw is only among those within
        // reach.
        for (const auto& cell : surfaces->GetAllBelow<textureitem>())
            if (Touch::CanReach(&cell->ThisNode()))
                all.push_back(&cell->ThisNode());
        if (!all.empty())
            (void)Touch::Tap(all[std::size_t(any(int(all.size())))]);
        Settle();
        Tap("Tools/textureview0/Top/Close");
    }
    static std::string Step(const AnySteps::Any& any) {
        static const std::vector<std::string> goods{"sunset", "dining chair", "floor lamp",
                                                    "mug",    "wall shelf",   "blue sofa"};
        // Of the ten numbers 0 to 2 place new goods, 3 to 8 use one tool each, and 9 falls to the
        // default. A 7, for example, removes the current thing.
        const int what = any(10);
        if (what < 3) {
            const std::string name = goods[std::size_t(any(int(goods.size())))];
            Take(name);
            return name;
        }
        // With nothing current a thing must be chosen first. Otherwise any(2) decides whether to
        // change over or to go on with the same one, so that several steps can fall on one thing.
        if (any(2) || !BuildingManager::Current()->buildmanager->getcurbuild())
            Choose(any);
        switch (what) {
        // The name is returned even if the button couldn't be used.
        case 3: Tool("Move", "baritemprfab/buildheightbar/Height/up"); return "up";
        case 4: Tool("Turn", "barrotitemprfab/Axes/y"); return "turn";
        case 5: Tool("Size", "barscaleitemprfab/Sizes/up"); return "grow";
        case 6: Tap("Tools/barswitch/Copy"); return "copy";
        case 7: Tap("Tools/barswitch/Remove"); return "remove";
        case 8: Paint(any); return "paint";
        default: Tap("Tools/barswitch/Further"); return "further";
        }
    }
    static std::string Look(const AnySteps::Any& any) {
        static const char* const ways[] = {"Views/Walk", "Views/Around",
                                           "floorswitch/leftswitchbtn",
                                           "floorswitch/rightswitchbtn", "topmenu/Lights"};
        // The 5 is the length of the list above; the two must change together, or a path is left
        // out or read past the end.
        const char* way = ways[any(5)];
        Tap(way);
        Settle();
        return way;
    }
    static void SaveAndLeave() {
        Watcher::Dispatch(MoxEventType::RayClickDownHGObject, nullptr);
        Run(0.2);
        // Home and scene have their save button under different names.
        Tap(SceneHomeForm::Instance() ? "topmenu/savebtn" : "topmenu/Save");
        // Either of two questions may come up before saving, and maybe late, so both are looked
        // for on each try until all is saved.
        Await([] {
            for (auto yes : {Part("savescene/Box/Buttons/Yes"),
                             Node::FindInWorld("UGUI/UILayerPop/hintbillboard/GB/Sure")})
                if (yes)
                    (void)Touch::Tap(yes);
            return BuildingManager::Current()->IsSaved();
        });
        Settle();
        Tap("topmenu/Back");
        // Waiting until the manager is gone keeps the next Open from taking the old page for the
        // new one.
        Await([] { return !BuildingManager::Current(); });
        Run(1);
    }
    static void Walk(const std::string& scene) {
        Open(scene);
        Tap("Views/Around");
        Run(1);
        auto tap = [](const char* button) {
            // The button is copied into the function, which is called long after tap has returned.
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
        // Saves, leaves and comes back to the same place, so that the state is then built from
        // what was saved.
        auto openAnew = [&] {
            SaveAndLeave();
            Open(scene);
        };
        AnySteps({&Now, step, tap("topmenu/leftunblebtn"), tap("topmenu/rightunblebtn"), &Look,
                  openAnew})
            .Take(20);
    }
};

TEST_F(AnyStepsTest, EachIsTakenBackAndSavedAtHome) { Walk(""); }

TEST_F(AnyStepsTest, EachIsTakenBackAndSavedInAScene) {
    std::string scene;
    GoodsOrder::Send(GoodsOrder::Of("907"),
                     Callback<Shared<GoodsBuy>>([&](const auto& got) { scene = got->scene_id; }));
    // The id comes with the answer to the order. Walking on before that would open the home, as
    // Open does for an empty name.
    Await([&] { return !scene.empty(); });
    Walk(scene);
}
