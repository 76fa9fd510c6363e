/*
 * Subscribes a page to three scene messages: a jump calls `leave` at once, the other two only
 * after a check.
 */
#include "commerce/dialog/WhenElsewhere.h"

#include "commerce/shop/ShopController.h"
#include "core/events/MessageTypes.h"
#include "core/world/Visit.h"
#include "scene/RefreshSceneController.h"

void WhenElsewhere(Object* page, const Callback<>& leave) {
    // Both lambdas hold their own copy of `leave`, for they outlive this call.
    auto end = [leave] {
        if (!Visit::IsBackdrop())
            leave();
    };
    auto begin = [leave] {
        if (!ShopController::IsVisiting())
            leave();
    };
    Watcher::On(MessageTypes::NewSend_SceneJump, leave);
    Watcher::On(MessageTypes::SceneQuit, {page, end});
    Watcher::On(RefreshSceneController::Refreshscene_sceneloadok, {page, begin});
}
