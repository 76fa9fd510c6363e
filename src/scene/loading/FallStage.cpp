/*
 * Builds a separate stage from a template, lets its camera draw into a texture and shows that in
 * the picture on this node. The avatar arrives later through a callback and is then placed on the
 * stage by Take. Disabled takes the stage down again, so each Enabled starts with a new one.
 */
#include "scene/loading/FallStage.h"

#include "avatar/CustomManager.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Tween.h"
#include "engine/templates/Template.h"
#include "engine/ui/Picture.h"
#include "util/GameTool.h"

DESCRIBE(FallStage, Behaviour)

void FallStage::Enabled() {
    node_fallLoad = engine::BuildTemplate("Preview/FallStage");
    node_fallLoad->SetName("node_fallLoad");
    node_fallLoad->Persist(); // scenes come and go behind the loading view
    auto camera = node_fallLoad->GetBelow<engine::Camera>();
    camera->target = Create<engine::RenderTexture>(1000, 1000);
    Get<engine::Picture>()->SetTexture(camera->target);
    // `stage` is the one built for this request. If the view was closed and opened again
    // meanwhile, the old stage is gone and the late avatar is destroyed instead of joining the new
    // one.
    CustomManager::Instance()->CreatePlayer(
        [self = Ref(this), stage = node_fallLoad](const Ref<Node>& avatar) {
            if (self && stage)
                self->Take(avatar);
            else if (avatar) // the loading has ended before the avatar came
                Destroy(avatar);
        });
}

void FallStage::Take(const Ref<Node>& avatar) {
    if (!avatar)
        return;
    auto place = node_fallLoad->Find("modelPos");
    avatar->SetParent(place, Keep::LocalPlace);
    avatar->SetLocalPosition({});
    avatar->SetLocalAngles({});
    // Done after the avatar was attached below `place`.
    GameTool::SetLayer(node_fallLoad->Layer(), place);
    avatar->GetBelow<engine::Animator>(Inactive::Include)->Play("jump");
    engine::MoveLocalTo(place, {0, -0.1f, 0}, 0.8f).SetEase(engine::Ease::OutBack);
}

void FallStage::Disabled() {
    if (!node_fallLoad) // gone when the client ends
        return;
    // The picture lets go of the texture before it is destroyed.
    Get<engine::Picture>()->SetTexture({});
    if (auto camera =
            node_fallLoad->GetBelow<engine::Camera>(Inactive::Include)) // gone when the client ends
        Destroy(camera->target);
    // Comes last, because the camera is looked up through this node.
    Destroy(node_fallLoad);
}
