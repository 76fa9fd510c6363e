// The tour through the developers' window: the log, a command and the settings.
#include "devtools/debugger/ezDebugger.h"
#include "engine/templates/Template.h"
#include "tour/Tour.h"
#include "ui/mvc/LandScapeChange.h"

using brask::ezDebugger;

static const std::string Root = "UGUI/UILayerSys";
static const std::string Window = Root + "/ezDebugger/Window/";

void TourDebug(Tour& tour) {
    tour.Arrive(Root);
    // The tour puts up the debugger and the side panel itself, and so has to take both away at the
    // end.
    ezDebugger::Install(Node::FindInWorld(Root));
    engine::BuildTemplate("UI/Debug/SetSide", Node::FindInWorld(Root));
    ezDebugger::Show();
    // Written after the debugger is installed, so that its log has lines to show and to tap.
    Log::Info("Mia joins Lantern Lake");
    Log::Info("the room has 12 people");
    tour.Arrive(Window + "Logger/Filters");
    tour.Picture("debugger");
    tour.Tap(Window + "Logger/Filters/Viewport/Content/FilterLog");
    tour.Tap(Window + "Logger/List/Viewport/Content/item(Clone)");
    tour.Picture("debugger-all-lines");

    tour.Tap(Window + "Tabs/Scroll/Viewport/Content/Console");
    // One command after another goes through the same field, which must be ready for the next once
    // Enter is tapped.
    for (const char* command : {"fontcolor yellow", "fontsize 40", "fullscreen", "traffic"}) {
        tour.Tap(Window + "Console/Foot/Input");
        tour.Type(command);
        tour.Tap(Window + "Console/Foot/Enter");
    }
    tour.Picture("debugger-console");
    tour.Tap(Window + "Tabs/Scroll/Viewport/Content/Setting");
    tour.Picture("debugger-settings");

    // Turned back before the window closes, as the orientation belongs to the whole app and would
    // stay for the tours that follow.
    LandScapeChange::ScreenOrientation(true);
    tour.Tap(Window + "Tabs/Scroll/Viewport/Content/Logger");
    tour.Picture("debugger-wide");
    LandScapeChange::ScreenOrientation(false);
    tour.Tap(Window + "Tabs/Close");
    tour.Wait(0.1);
    // Close takes away the window's node, but the debugger itself still sits on the root until it
    // is destroyed below.
    tour.Expect(!Node::FindInWorld(Root + "/ezDebugger"), "the debugger doesn't close");
    // The traffic display stands beside the debugger's window and not within it, so it can be used
    // after that has closed.
    const std::string traffic = Root + "/ResDataShow/";
    tour.Tap(traffic + "resBtn");
    tour.Tap(traffic + "infoobj/Kinds/All");
    tour.Picture("traffic");
    tour.Tap(traffic + "infoobj/Head/Close");
    DestroyNow(Node::FindInWorld(Root + "/SetSide"));
    Destroy(Node::FindInWorld(Root)->Get<ezDebugger>());
    // Gives Destroy() a moment to take effect, so that the next tour finds the root without the
    // debugger.
    tour.Wait(0.1);
}
