/*
 * Brings the tour into the user's home, taps on its page, saves, and leaves again. TapInHome finds
 * its nodes through the form's instance, so the home has to be open first, which WaitForHome sees
 * to.
 */
#include "tour/building/HomeVisit.h"

#include "engine/input/Touch.h"
#include "home/manager/SceneHomeManager.h"
#include "home/page/SceneHomeForm.h"

void StartHome(Tour& tour) {
    tour.Tap("myBtn");
    tour.Arrive("MyCenter");
    tour.Tap("UGUI/UGUIRoot/UIMyCenterView/MyCenter/List/Viewport/Content/Page/Known/More/Do/Home");
}

void WaitForHome(Tour& tour) {
    tour.Arrive("SceneHomeView", 30);
    tour.Vanish("LoadView");
    tour.Wait(1);
}

void OpenHome(Tour& tour) {
    StartHome(tour);
    WaitForHome(tour);
}

void LeaveHome(Tour& tour) {
    TapInHome(tour, "topmenu/Back");
    // The instance is checked first, as the page may be gone already after Back.
    if (SceneHomeForm::Instance() && HomePage().Find("savescene")->IsActive())
        TapInHome(tour, "savescene/Box/Buttons/No"); // it asks, as nothing was saved
    tour.Until([] { return !SceneHomeManager::Instance(); }, "the home stays open");
    tour.Arrive("UIHome11");
    tour.Wait(1);
}

Node& HomePage() { return SceneHomeForm::Instance()->ThisNode(); }

void TapInHome(Tour& tour, const std::string& path) {
    // The loading mask could catch the tap, so it has to go first.
    tour.Vanish("UGUI/UILayerSys/UILoading/ColliderMask");
    tour.Tap(HomePage().Find(path));
    tour.Wait(0.4);
}

void SaveHome(Tour& tour) {
    TapInHome(tour, "topmenu/savebtn");
    TapInHome(tour, "savescene/Box/Buttons/Yes");
    tour.Wait(1);
}
