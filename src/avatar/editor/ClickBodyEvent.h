// ClickBodyEvent: marks a part of an avatar that can be tapped in the editor, and says what that chooses. The nodes stand
// on the avatars' templates, switched off; only the editor's own avatar has them on.
//
//   auto hit = Physics::CastRay(Camera::Main()->ScreenToRay(finger));
//   auto part = hit ? hit->collider->Get<ClickBodyEvent>() : nullptr;
#pragma once

#include "avatar/body/Slots.h"

ENUM(BodyType, Top, Bottom, Down)

class ClickBodyEvent final : public Behaviour {
    DESCRIBED(ClickBodyEvent)

    bool isFace = false;
    VantaClient::FaceType faceType = VantaClient::FaceType::Face; // of the head
    BodyType bodyType = BodyType::Top;                            // of the rest: where clothes are

    static void SetActive(const Ref<Node>& avatar, bool isOn);
};
