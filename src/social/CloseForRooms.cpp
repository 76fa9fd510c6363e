/*
 * Closes pages when a room or the plaza opens, unless a registered place reports that it leads
 * back to them.
 */
#include "social/CloseForRooms.h"

#include "scene/RefreshSceneController.h"

#include <algorithm>

static std::vector<IsThere>& Places() {
    // Created on first use, so LeadsBack works however early it is called.
    static std::vector<IsThere> places;
    return places;
}

void LeadsBack(IsThere isThere) {
    // Adding the same place twice has no effect.
    if (std::ranges::find(Places(), isThere) == Places().end())
        Places().push_back(isThere);
}

static auto UnlessItLeadsBack(const Callback<>& close) {
    return [close] {
        // Asked when the event comes, not when it is bound, so places added later count too. With
        // no places the page closes.
        if (std::ranges::none_of(Places(), [](IsThere isThere) { return isThere(); }))
            close();
    };
}

void CloseForRooms(brask::uikit::BaseController& controller, const Callback<>& close) {
    // Drops the message's argument, which close doesn't take.
    auto leave = [leave = UnlessItLeadsBack(close)](const Any&) { leave(); };
    controller.BindMsg(brask::events::GameCustomEvent::OPEN_LOAD_VIEW, {&controller, leave});
    // The plaza opens without a loading page.
    controller.BindMsg(brask::events::GameCustomEvent::ZLDynamicView,
                       {&controller, UnlessItLeadsBack(close)});
}
void CloseInRooms(brask::uikit::BaseController& controller, const Callback<>& close) {
    Watcher::On(RefreshSceneController::Refreshscene_sceneloadok,
                {&controller, UnlessItLeadsBack(close)});
}
