/*
 * Gives an avatar its two balls, building them under the animator's node when "ball" isn't found
 * there.
 */
#include "components/sport/BallRig.h"

#include "engine/animation/Animator.h"
#include "engine/templates/Template.h"
#include "player/RoleBase.h"

BallRig BallRig::Of(const RoleBase& avatar) {
    if (!avatar.animator)
        return {};
    Node& body = avatar.animator->ThisNode();
    if (!body.Find("ball")) {
        auto made = engine::BuildTemplate("Prefab/Model/ballrig", &body);
        // Both parts move directly under the body, where later calls look for them, before the
        // template's emptied root goes.
        for (const char* part : {"basketball2", "ball"})
            made->Find(part)->SetParent(&body, Keep::LocalPlace);
        Destroy(made);
    }
    return {body.Find("ball")->Get<engine::Animator>(), body.Find("ball/basketball"),
            body.Find("basketball2")};
}

void BallRig::Play(const char* state, float from) const {
    if (animator && held->IsActive())
        animator->Play(state, 0, from);
}
