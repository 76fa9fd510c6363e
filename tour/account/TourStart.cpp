// The tour through the start of the client: the loading view, and a screen that turns.
#include "core/events/MessageTypes.h"
#include "engine/device/Device.h"
#include "scene/LoadController.h"
#include "scene/loading/LoadView.h"
#include "tour/Tour.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"

using brask::uikit::Emvc;

static const std::string Loading = "UGUI/UILayerGuide/LoadView";
static const std::string Mask = "UGUI/UILayerSys/LoadMaskView";

static void OpenLoading(Tour& tour, bool isWide) {
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, isWide);
    tour.Arrive(Loading);
}

// The mask lies over everything until the screen has turned.
static void Turn(Tour& tour, bool isWide, const std::string& name) {
    // While this is set the device keeps reporting its present orientation, so the turn can't
    // finish and the mask stays long enough for the picture. The reset below ends that, and the
    // mask then has to go within a tenth of a second.
    engine::Device::Pretend().orientation = engine::Device::GetOrientation();
    LandScapeChange::ScreenOrientation(isWide);
    tour.Wait(0.2);
    tour.Expect(bool(Node::FindInWorld(Mask)), "no mask lies over the turning screen");
    tour.Picture(name);
    engine::Device::Pretend().orientation.reset();
    tour.Wait(0.1);
    tour.Expect(!Node::FindInWorld(Mask), "the mask stays after the screen has turned");
}

void TourStart(Tour& tour) {
    tour.Arrive(Loading);
    tour.Picture("start");
    auto controllers = Emvc::Inst()->ControllerMgr();
    // That the controller exists stands for the end of the start; the loading view is closed only
    // after that.
    tour.Until(
        [&] { return bool(controllers->GetController(EnumUIController::ChannelLoginController)); },
        "the start doesn't get as far as the login");
    LoadController::GetInstance()->CloseView();
    tour.Wait(0.1);
    tour.Expect(!Node::FindInWorld(Loading), "the loading view doesn't close");

    OpenLoading(tour, false);
    // Text, size, share and the way to close each arrive as a message of their own; 0.68 is about
    // what 2.0 of 3.0 MB comes to.
    Watcher::Dispatch(MessageTypes::loadprogressdes, "Opening Lantern Lake");
    LoadWatcher::Dispatch(LoadWatcher::LoadProgressDes, "2.0 MB / 3.0 MB");
    LoadWatcher::Dispatch(LoadWatcher::LoadProgressValue, 0.68f);
    Watcher::Dispatch(LoadController::ShowLoadingClose, true);
    tour.Picture("loading");

    Turn(tour, true, "turns-wide");
    // The view is asked for again with isWide set, now that the screen is wide.
    OpenLoading(tour, true);
    tour.Picture("loading-wide");
    Turn(tour, false, "turns-back");
    LoadController::GetInstance()->CloseView();
    tour.Wait(0.1);
}
