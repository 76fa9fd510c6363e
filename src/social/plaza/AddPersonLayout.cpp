/*
 * Places a name and a speech bubble over a head on the plaza. SetData fills in the texts when the
 * person is known or changes; Follow puts the node at the head's place on the screen and has to be
 * called again whenever the head or the camera moves.
 */
#include "social/plaza/AddPersonLayout.h"

#include "chat/heads/VoiceMessage.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/draw/Camera.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "social/plaza/CameraPersonUI.h"
#include "social/plaza/PlazaRecords.h"
#include "util/ConstantUtils.h"

#include <algorithm>

DESCRIBE(AddPersonLayout, Behaviour, FIELDS(Quiet, Speech, NameTip, Name, Says))

void AddPersonLayout::SetData(const Shared<FruendList>& person) {
    std::string name =
        person->user_id == OwnId() ? Translated("我") : engine::PeersText(person->nickname);
    // A person without a state is treated like one who says nothing.
    std::string says = person->state ? std::string(person->state->state_content) : "";
    Quiet->SetActive(says.empty());
    Speech->SetActive(!says.empty());
    VoiceMessage::SetText(NameTip, name);
    VoiceMessage::SetText(Name, name);
    VoiceMessage::SetText(Says, engine::PeersText(says));
}

void AddPersonLayout::Follow(const Ref<Node>& head) {
    constexpr float above = 0.25f;
    auto plaza = CameraPersonUI::Instance();
    auto camera = plaza ? plaza->Get<engine::Camera>() : nullptr;
    // The order matters: head and camera are checked for null before they are used.
    bool isSeen =
        head && camera && head->IsActive() && ConstantUtils::IsInView(head->Position(), camera);
    ThisNode().SetActive(isSeen);
    if (!isSeen)
        return;
    ThisNode().SetLocalPosition(Vector3(ConstantUtils::CalWorldPositionToLocalRect(
        ThisNode().Parent(), head->Position() + Vector3::Up * above, camera)));
    // From further away they would lie over each other.
    const float scale = std::min(CameraPersonUI::StartSize / camera->size, 1.f);
    // At a camera size of 7 the scale is 4.2 / 7 = 0.6. Closer than StartSize it stays at 1, so
    // the label doesn't grow.
    ThisNode().SetLocalScale({scale, scale, 1});
}
