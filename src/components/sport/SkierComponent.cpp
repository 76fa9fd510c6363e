/*
 * Marks slopes as they are placed and turns the room's ski messages into boards under the other
 * avatars. Clip messages make, steer and remove a board; pose messages only move one that exists.
 * Both find the avatar by the sender's user id and do nothing if it isn't here.
 */
#include "components/sport/SkierComponent.h"

#include "components/CLoadComponent.h"
#include "components/framework/SceneElement.h"
#include "components/sport/SkierController.h"
#include "engine/physics/Collider.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "room/PeersPlace.h"
#include "room/SharedKeys.h"
#include "scene/document/ElementData.h"

DESCRIBE(SkierComponent, Behaviour)

void SkierComponent::OnPlaced(SceneElement& element) {
    if (!element.elementData || !element.elementData->Is("117"))
        return;
    // The collider may still be switched off when its element is placed, so inactive ones are
    // searched too.
    if (auto snow = element.ThisNode().GetBelow<engine::Collider>(Inactive::Include))
        snow->ThisNode().GetOrAdd<SkierComponent>();
    CLoadComponent::GetInstance()->isSkier = true;
}

static void OnClip(const Protos::SkierAniamtorControl& message, const SharedBy& by) {
    auto ai = AiController::GetInstance()->GetAi(by.userId);
    if (!ai)
        return;
    auto skis = ai->skierController;
    // Only the first message with State makes a board; later ones find it on the avatar and just
    // pass on their clip.
    if (message.State && !skis) {
        skis = SkierController::Make(*ai);
        skis->EnableControl(true, ai);
    }
    if (message.State)
        skis->Follow(SkierController::SkierClipEnum(message.ClipEnum));
    else if (skis)
        skis->EnableControl(false);
}

static void OnPose(const Protos::SkierTransform& message, const SharedBy& by) {
    auto ai = AiController::GetInstance()->GetAi(by.userId);
    auto skis = ai ? ai->skierController : nullptr;
    const auto place = PeersPlace(message.Movepositon);
    const auto turn = PeersTurn(message.Rotate), offset = PeersTurn(message.Offset);
    // A pose that comes before the board, or with a part that can't be read, is dropped whole; a
    // later one replaces it.
    if (skis && place && turn && offset)
        skis->AiPushTransform(*place, *turn, *offset);
}

void SkierComponent::Share() {
    SharedKeys::Hear<Protos::SkierAniamtorControl>("SkierAniamtorControl", &OnClip, Lasting::Yes,
                                                   &Protos::SkierAniamtorControl::State);
    SharedKeys::Hear<Protos::SkierTransform>("SkierTransform", &OnPose, Lasting::Yes);
}
