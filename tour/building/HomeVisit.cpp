#include "tour/building/HomeVisit.h"

#include "engine/input/Touch.h"
#include "home/manager/SceneHomeManager.h"
#include "home/page/SceneHomeForm.h"

void StartHome(Tour& tour) {
    tour.Tap("myBtn");
    tour.Arrive("MyCenter");
    tour.Wait(1);
    tour.Tap("UGUI/UGUIRoot/UIMyCenterView/MyCenter/List/Viewport/Content/Page/Known/More/Do/Home");
}

void WaitForHome(Tour& tour) {
    tour.Arrive("SceneHomeView", 30);
    tour.Until([] { return !Node::FindInWorld("LoadView"); }, "the home doesn't open");
    tour.Wait(1);
}

void OpenHome(Tour& tour) {
    StartHome(tour);
    WaitForHome(tour);
}

void LeaveHome(Tour& tour) {
    TapInHome(tour, "topmenu/Back");
    if (SceneHomeForm::Instance() && HomePage().Find("savescene")->IsActive())
        TapInHome(tour, "savescene/Box/Buttons/No"); // it asks, as nothing was saved
    tour.Until([] { return !SceneHomeManager::Instance(); }, "the home stays open");
    tour.Arrive("UIHome11");
    tour.Wait(1);
}

Node& HomePage() { return SceneHomeForm::Instance()->ThisNode(); }

void TapInHome(Tour& tour, const std::string& path) {
    tour.Until([] { return !Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask"); },
               "the spinner doesn't end");
    auto tapped = engine::Touch::Tap(HomePage().Find(path));
    tour.Expect(tapped.has_value(), tapped ? "" : path + ": " + tapped.error());
    tour.Wait(0.4);
}

void SaveHome(Tour& tour) {
    TapInHome(tour, "topmenu/savebtn");
    TapInHome(tour, "savescene/Box/Buttons/Yes");
    tour.Wait(1);
}
