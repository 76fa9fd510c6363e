/*
 * Holds one list of bubbles for each node that something is said over, and keeps it above that
 * node on the screen. Both ways to show something go through Add, which finds or makes the list
 * and puts a new bubble in it. LateFrame drops finished lists and then places the others. The two
 * static helpers at the end use none of this state.
 */
#include "chat/heads/DDTMessage.h"

#include "avatar/body/CustomRoleController.h"
#include "chat/heads/VoiceMessage.h"
#include "engine/draw/Camera.h"
#include "engine/ui/CanvasGroup.h"
#include "player/CameraController.h"
#include "ui/widgets/ScreenPart.h"

#include <algorithm>
#include <cmath>
#include <numbers>

DESCRIBE(DDTMessage, Behaviour, FIELDS(messageListItem, messageItem))

// -- What is said -----------------------------------------------------------------------------------------------

static Ref<Node> PlaceOver(bool isHuman, const Ref<Node>& obj) {
    if (isHuman) {
        // An avatar without its controller or without that bone yields null, and Add then shows
        // nothing.
        auto role = obj->GetBelow<VantaClient::CustomRoleController>();
        return role ? role->ThisNode().FindDeep("Bip001 HeadNub") : nullptr;
    }
    auto place = obj->Find("DDT");
    if (!place) {
        // Made once, 1.5 above the thing, and found as its child the next time.
        place = Create<Node>("DDT", obj);
        place->SetLocalPosition({0, 1.5f, 0});
    }
    return place;
}

Ref<VoiceMessage> DDTMessage::Add(bool isHuman, const Ref<Node>& obj) {
    auto place = obj ? PlaceOver(isHuman, obj) : nullptr;
    if (!place)
        return {};
    // An entry already known keeps the place and rank it was made with.
    auto known = std::ranges::find(messageObj, obj, &DDTMessageItem::folloewObj);
    if (known == messageObj.end()) {
        auto list = messageListItem->CopyAs("bubbles", messageListItem->Parent());
        list->SetActive(true);
        list->Get<ScreenPart>()->rank = isHuman ? ScreenRank::Speech : ScreenRank::Name;
        messageObj.push_back({list, obj, place});
        // Adding may move the vector's storage, so the iterator has to be taken anew.
        known = std::prev(messageObj.end());
    }
    return VoiceMessage::Add(messageItem, known->messageItem);
}

void DDTMessage::ShowFun(bool isHuman, const Ref<Node>& obj, const std::string& message) {
    if (auto bubble = Add(isHuman, obj))
        bubble->ShowMessage_N(message);
}
void DDTMessage::ShowTextureFun(bool isHuman, const Ref<Node>& obj, const std::string& url) {
    if (auto bubble = Add(isHuman, obj))
        bubble->ShowTexture(url);
}

void DDTMessage::LateFrame() {
    std::erase_if(messageObj, [](const DDTMessageItem& item) {
        // Bubbles destroy themselves when their time is up, which empties the list. A new entry
        // isn't caught by this, as Add fills it at once.
        bool isOver = !item.folloewObj || !item.head || item.messageItem->ChildCount() == 0;
        if (isOver)
            Destroy(item.messageItem);
        return isOver;
    });
    for (const auto& item : messageObj) {
        auto part = item.messageItem->Get<ScreenPart>();
        part->Over(item.head->Position() + Vector3{0, 0.1f, 0});
        VoiceMessage::SetAside(item.messageItem, part->Aside());
    }
}

// -- What stands in the world -------------------------------------------------------------------------------------

float DDTMessage::GetAngle(Vector3 from, Vector3 to) {
    float x = from.x - to.x, z = from.z - to.z;
    if (x == 0 || z == 0)
        return 0;
    constexpr float Most = 45;
    float angle = std::acos(z / std::hypot(x, z)) * 180 / std::numbers::pi_v<float>;
    return std::clamp(angle, -Most, Most);
}

void DDTMessage::ChangeScaleAndRo(Vector3 place, const Ref<Node>& trans, bool isOwner,
                                  const Ref<engine::CanvasGroup>& canvasGroup) {
    auto camera = CameraController::GetInstance()->GetCamera();
    if (!camera)
        return;
    Vector3 eye = camera->ThisNode().Position();
    float far = (eye - place).Length(), view = camera->fieldOfView;
    // Distance 60 at a field of view of 60 gives 0.5 * 1. A field of view of 20 gives 0.5 * 1.5 =
    // 0.75, since a narrow view brings things closer.
    float scale = std::clamp(1 - far / (far + 60), 0.f, 1.f) * (1 - (view - 60) / (view + 60));
    trans->SetLocalScale({scale, scale, scale});
    canvasGroup->SetAlpha(scale);
    trans->SetLocalAngles({0, isOwner ? 0 : -GetAngle(place, eye), 0});
}
