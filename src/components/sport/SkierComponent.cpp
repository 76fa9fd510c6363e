#include "components/sport/SkierComponent.h"

#include "components/CLoadComponent.h"
#include "components/framework/SceneElement.h"
#include "components/sport/SkierController.h"
#include "engine/physics/Collider.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "room/SharedKeys.h"
#include "scene/document/ElementData.h"

DESCRIBE(SkierComponent, Behaviour)

void SkierComponent::OnPlaced(SceneElement& element) {
    if (!element.elementData || !element.elementData->Is("117"))
        return;
    if (auto snow = element.ThisNode().GetBelow<engine::Collider>(Inactive::Include))
        snow->ThisNode().GetOrAdd<SkierComponent>();
    CLoadComponent::GetInstance()->isSkier = true;
}

// Servers tell who has sent it only for messages since the user came; earlier ones name the user themselves.
template <class M>
static Ref<Ai> Sender(const M& message, const SharedBy& by) {
    return AiController::GetInstance()->GetAi(by.userId.empty() ? message.Userid : by.userId);
}

static void OnClip(const Protos::SkierAniamtorControl& message, const SharedBy& by) {
    auto ai = Sender(message, by);
    if (!ai)
        return;
    auto skis = ai->skierController;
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
    auto ai = Sender(message, by);
    auto skis = ai ? ai->skierController : nullptr;
    const auto &p = message.Movepositon, &r = message.Rotate, &o = message.Offset;
    auto isSane = [](const std::vector<float>& numbers, std::size_t count) {
        return numbers.size() == count &&
               std::ranges::all_of(numbers, [](float number) { return std::abs(number) < 1e5f; });
    };
    if (skis && isSane(p, 3) && isSane(r, 4) && isSane(o, 4))
        skis->AiPushTransform({p[0], p[1], p[2]}, Quaternion{r[0], r[1], r[2], r[3]}.Normalised(),
                              Quaternion{o[0], o[1], o[2], o[3]}.Normalised());
}

void SkierComponent::Share() {
    SharedKeys::Hear<Protos::SkierAniamtorControl>("SkierAniamtorControl", &OnClip, Lasting::Yes,
                                                   &Protos::SkierAniamtorControl::State);
    SharedKeys::Hear<Protos::SkierTransform>("SkierTransform", &OnPose, Lasting::Yes);
}
