// Phones of 16:9 and upright tablets are lower than those that pages are drawn for. What can be tapped there has to have
// its place on them, too.
#include "avatar/stage/AvatarStage.h"
#include "engine/controls/Control.h"
#include "engine/controls/ScrollView.h"
#include "engine/files/Files.h"
#include "engine/input/Touch.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "tests/World.h"

#include <set>

namespace {

class LowScreensTest : public World {
protected:
    LowScreensTest() {
        AllowErrors("an empty reference"); // the pages' services aren't there
        AllowErrors("resolve host");
        AllowErrors("nothing scrolls around the list");
        engine::ShowSamples(true);
    }
    ~LowScreensTest() override { engine::ShowSamples(false); }

    static void LayOut() { // nobody sees these frames
        for (int frame = 0; frame < 2; ++frame)
            engine::RunFrame(0.02, [] { return false; });
    }

    // Without backdrops, which answer beside what lies over them, and lists, which bring theirs into sight.
    static std::vector<Ref<Node>> Reached(const Ref<Node>& page) {
        std::vector<Ref<Node>> reached;
        auto look = [&](Node& node) {
            const bool isBackdrop = node.Rectangle().Height() > page->Rectangle().Height() / 2;
            if (!isBackdrop && !node.GetAbove<engine::ScrollView>() &&
                engine::Touch::CanReach(&node))
                reached.push_back(&node);
        };
        for (const auto& control : page->GetAllBelow<engine::Control>())
            look(control->ThisNode());
        for (const auto& stage : page->GetAllBelow<AvatarStage>()) // fingers turn these
            look(stage->ThisNode());
        return reached;
    }
};

TEST_F(LowScreensTest, LoseNoButtonAndNobody) {
    const std::set<std::string> wideOnly = {"UI/SceneModule/SpaceKill/SKVoteBtn"};
    for (const std::string& file :
         engine::Files::Walk(engine::Files::ContentFolder() + "/templates/UI")) {
        const std::string name = "UI/" + file.substr(0, file.rfind('.'));
        if (wideOnly.contains(name))
            continue;
        engine::Window::SetSize(1080, 2400);
        auto page = Create<Node>("page");
        page->Add<engine::Canvas>();
        engine::BuildTemplate(name, page);
        LayOut();
        const auto before = Reached(page);
        engine::Window::SetSize(1080, 1800);
        LayOut();
        for (const Ref<Node>& node : before)
            if (node && node->IsActive())
                if (auto reached = engine::Touch::CanReach(node); !reached)
                    ADD_FAILURE() << reached.error();
        DestroyNow(page);
    }
}

} // namespace
