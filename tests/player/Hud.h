// HudTest: the fixture of tests that have a room's buttons before them.
#pragma once

#include "engine/templates/Template.h"
#include "player/hud/RefreshSceneSliderUi.h"
#include "tests/net/Api.h"

// Builds the page of a room's buttons from its template, below the root that the page manager uses
// in these tests, and lets it run for a moment. Tests send messages or touches and then read
// Shown, or what their own listeners put into told and heard. A test may destroy the page itself
// to see what it does at its end.
class HudTest : public Api {
protected:
    HudTest() {
        page = engine::BuildTemplate("UI/SceneModule/UIRefreshScene", At("UGUI/UGUIRoot"));
        hud = page->Get<RefreshSceneSliderUi>();
        Run(0.1);
    }
    ~HudTest() override { DestroyNow(page); } // it tells of its end

    // Letters of the buttons that show.
    std::string Shown() const {
        std::string shown;
        // The order here is the order of the letters in the result, so expected texts such as
        // "Aywrxjb" must keep to it.
        for (auto [letter, name] :
             std::initializer_list<std::pair<char, const char*>>{{'A', "AlotButton"},
                                                                 {'y', "yusheBtn"},
                                                                 {'w', "btn_ActionWheel"},
                                                                 {'r', "recorabtn"},
                                                                 {'x', "xuanZhuan"},
                                                                 {'j', "jumpBtn"},
                                                                 {'b', "backBtn"}})
            if (page->FindDeep(name)->IsSwitchedOn())
                shown += letter;
        return shown;
    }
    Ref<Node> page;
    Ref<RefreshSceneSliderUi> hud;
    std::vector<Vector2> told;
    std::string heard;
};
