#include "chat/heads/DDTMessage.h"

#include "avatar/body/CustomRoleController.h"
#include "chat/heads/SpeechPlace.h"
#include "chat/heads/VoiceMessage.h"
#include "components/icons/FreeParts.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Frame.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"
#include "player/CameraController.h"
#include "util/ConstantUtils.h"

#include <algorithm>
#include <cmath>
#include <numbers>

DESCRIBE(DDTMessage, Behaviour, FIELDS(messageListItem, messageItem))

void DDTMessage::Created() {
    engine::OnStage(engine::Stage::Late, {this, &DDTMessage::Follow}); // after the camera
}
void DDTMessage::Destroyed() { engine::OffStage(engine::Stage::Late, {this, &DDTMessage::Follow}); }

// -- What is said -----------------------------------------------------------------------------------------------

static Ref<Node> PlaceOver(bool isHuman, const Ref<Node>& obj) {
    if (isHuman) {
        auto role = obj->GetBelow<VantaClient::CustomRoleController>();
        return role ? role->ThisNode().FindDeep("Bip001 HeadNub") : nullptr;
    }
    auto place = obj->Find("DDT");
    if (!place) {
        place = Create<Node>("DDT", obj);
        place->SetLocalPosition({0, 1.5f, 0});
    }
    return place;
}

Ref<VoiceMessage> DDTMessage::Add(bool isHuman, const Ref<Node>& obj) {
    auto place = obj ? PlaceOver(isHuman, obj) : nullptr;
    if (!place)
        return {};
    auto known = std::ranges::find(messageObj, obj, &DDTMessageItem::folloewObj);
    if (known == messageObj.end()) {
        auto list = messageListItem->CopyAs("bubbles", messageListItem->Parent());
        list->SetActive(true);
        if (!isHuman)
            list->SetFirstSibling(); // words are to be read, whatever else rises around them
        messageObj.push_back({list, obj, place, isHuman});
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

// -- Where ------------------------------------------------------------------------------------------------------

void DDTMessage::Follow() {
    std::erase_if(messageObj, [](const DDTMessageItem& item) {
        bool isOver = !item.folloewObj || !item.head || item.messageItem->ChildCount() == 0;
        if (isOver)
            Destroy(item.messageItem);
        return isOver;
    });
    for (auto& item : messageObj) {
        Vector3 point = item.head->Position() + Vector3{0, 0.1f, 0};
        item.isSeen = ConstantUtils::IsInView(point);
        item.messageItem->Get<engine::CanvasGroup>()->SetAlpha(item.isSeen ? 1 : 0);
        if (!item.isSeen)
            continue;
        auto camera = CameraController::GetInstance()->GetCamera();
        Vector2 at =
            ConstantUtils::CalWorldPositionToLocalRect(item.messageItem->Parent(), point, camera);
        const Vector2 size = item.messageItem->Rectangle().Size();
        const bool isLonger = size.x > item.size.x || size.y > item.size.y; // they have said more
        item.size = size;
        constexpr float Far = 120; // the camera has turned
        const bool isElsewhere = (at - item.from).Length() > Far;
        if (item.isHuman && (isLonger || isElsewhere || CoversOlder(item, at + item.aside))) {
            item.aside = PlaceFor(item, at);
            item.from = at;
        }
        VoiceMessage::SetAside(item.messageItem, item.aside.x);
        at += item.aside;
        item.messageItem->SetLocalPosition({at.x, at.y, 0});
    }
}

static engine::Rect AreaOf(Vector2 size, Vector2 at) {
    return {at.x - size.x / 2, at.y, size.x, size.y};
}

// Older words move, too: a picture comes below them, or whoever said them is still sitting down.
bool DDTMessage::CoversOlder(const DDTMessageItem& item, Vector2 at) const {
    for (const auto& other : messageObj) {
        if (&other == &item)
            break;
        if (other.isHuman && other.isSeen &&
            AreaOf(other.size, Vector2(other.messageItem->LocalPosition()))
                .Overlaps(AreaOf(item.size, at)))
            return true;
    }
    return false;
}

// Neighbours may talk at the same time. Whoever began later makes room, and stays there while heads move a little.
Vector2 DDTMessage::PlaceFor(const DDTMessageItem& item, Vector2 at) const {
    constexpr float Apart = 24;
    SpeechPlace place{.screen = ThisNode().Rectangle().Area().Grown(-24),
                      .parts = FreeParts::In(ThisNode())};
    for (const auto& other : messageObj)
        if (other.isHuman && other.isSeen && other.messageItem != item.messageItem)
            place.nearer.push_back(
                AreaOf(other.size, Vector2(other.messageItem->LocalPosition())).Grown(Apart));
    const engine::Rect overHead = AreaOf(item.size, at);
    if (auto way = place.WayFor(overHead))
        return *way;
    Vector2 above; // all of them
    for (const auto& other : place.nearer)
        above.y = std::max(above.y, other.Top() - overHead.y);
    const engine::Rect higher = overHead.Moved(above);
    if (higher.Top() <= place.screen.Top()) // beside a button isn't down again
        place.screen = engine::Rect::FromCorners({place.screen.x, higher.y}, place.screen.High());
    return above + place.WayFor(higher).value_or(Vector2());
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
    float scale = std::clamp(1 - far / (far + 60), 0.f, 1.f) * (1 - (view - 60) / (view + 60));
    trans->SetLocalScale({scale, scale, scale});
    canvasGroup->SetAlpha(scale);
    trans->SetLocalAngles({0, isOwner ? 0 : -GetAngle(place, eye), 0});
}
