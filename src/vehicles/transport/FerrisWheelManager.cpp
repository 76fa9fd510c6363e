/*
 * Makes wheels of tagged elements and registers each cabin under an id by which avatars can board
 * it. Entering and leaving are asked here first; what this manager doesn't know goes on to
 * TrackManager, so callers need not tell wheels from trains.
 */
#include "vehicles/transport/FerrisWheelManager.h"

#include "components/framework/SceneElement.h"
#include "components/rules/TagComponent.h"
#include "engine/physics/RigidBody.h"
#include "vehicles/transport/FerrisWheelBase.h"
#include "vehicles/transport/TrackManager.h"

namespace FerrisWheel {

using Track::TrackManager;

DESCRIBE(FerrisWheelManager, Singleton<FerrisWheelManager>)

void FerrisWheelManager::OnPlaced(SceneElement& element) {
    auto tag = element.Get<TagComponent>();
    if (!tag || tag->Tag != "revedavido_wheel" || element.isEditorScene)
        return;
    element.ThisNode().GetOrAdd<FerrisWheelBase>()->InitFerrisWheel();
    int number = 0;
    for (const auto& cabin : element.ThisNode().GetAllBelow<engine::RigidBody>()) {
        ++number;
        auto placed = cabin->ThisNode().Get<SceneElement>();
        // A cabin without a guid of its own gets the wheel's with a number: the third below "a" is
        // "a_3". Known cabins are counted too, so the number depends on the cabin's place among
        // all of them.
        const bool isKnown = placed && !placed->guid.empty() && placed->guid != element.guid;
        GetInstance()->carriers_.AddPart(
            isKnown ? placed->guid : Format("{0}_{1}", element.guid, number), &cabin->ThisNode());
    }
}

bool FerrisWheelManager::SyncAiEnterTrafficSystem(const Ref<Node>& avatar,
                                                  const std::string& trafficId) {
    return carriers_.Knows(trafficId)
               ? carriers_.Enter(avatar, trafficId)
               : TrackManager::GetInstance()->SyncAiEnterTrafficSystem(avatar, trafficId);
}
void FerrisWheelManager::SyncAiExitTrafficSystem(const Ref<Node>& avatar) {
    // Leaving comes without an id, so whoever carries the avatar has to be found.
    if (carriers_.Carries(avatar))
        carriers_.Exit(avatar);
    else
        TrackManager::GetInstance()->SyncAiExitTrafficSystem(avatar);
}

} // namespace FerrisWheel
