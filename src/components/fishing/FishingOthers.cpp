// What one sees of those who fish: the rod in their hand, the line that flies with their clips, and the catch.
#include "components/fishing/BuoyRotateGD.h"
#include "components/fishing/FishingBinderComponent.h"
#include "components/framework/SceneElement.h"
#include "engine/animation/Animator.h"
#include "player/AnimatorEditorEvent.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "room/PeersPlace.h"
#include "room/SharedKeys.h"

constexpr const char *RodKey = "RoomFishing", *FishKey = "RoomFishingModel";

void FishingBinderComponent::Share() {
    SharedKeys::Hear<Protos::FishingComponentSync>(RodKey, &FishingBinderComponent::NetSync,
                                                   Lasting::Along,
                                                   &Protos::FishingComponentSync::Isexecute);
    SharedKeys::Hear<Protos::FishedModelSync>(FishKey, &FishingBinderComponent::NetSync,
                                              Lasting::Along, &Protos::FishedModelSync::Isexecute);
}

// A rod from a bag comes with its settings; a placed one has them here.
static std::string Settings(const Protos::FishingComponentSync& message) {
    if (message.IsDaoju)
        return message.DaojuString.empty() ? "{}" : std::string(message.DaojuString);
    auto element = SceneElement::Find(message.Guid);
    auto place = element ? element->Get<FishingBinderComponent>() : nullptr;
    // Written back to JSON because InitObject takes its settings as text, wherever the rod comes
    // from.
    return place ? engine::ToJson(place->data).Write() : "";
}

void FishingBinderComponent::NetSync(const Protos::FishingComponentSync& message,
                                     const SharedBy& by) {
    auto ai = AiController::GetInstance()->GetAi(by.userId);
    auto rod = ReturnBinderFish(ai);
    if (!message.Isexecute && rod)
        rod->PickUpExit();
    // The same rod told again is left alone, so its line and fish stay as they are. One with
    // another Guid goes on to InitObject, which replaces the rod in the hand.
    if (!message.Isexecute || !ai || (rod && rod->bagid == message.Guid))
        return;
    rod = InitObject(Settings(message), message.Guid, ai);
    if (!rod)
        return;
    rod->HearClips(true);
    rod->LoadRod();
    // The other NetSync ignores a catch while there is no matching rod, so the last one known is
    // told again now that the rod is there.
    std::string caught = AiController::GetInstance()->StateOf(by.userId, FishKey);
    if (!caught.empty()) // the catch may have been told before the rod
        SharedKeys::Tell(FishKey, caught, by);
}

void FishingBinderComponent::NetSync(const Protos::FishedModelSync& message, const SharedBy& by) {
    auto rod = ReturnBinderFish(AiController::GetInstance()->GetAi(by.userId));
    if (!rod || rod->bagid != message.Guid)
        return;
    // Comes before the checks because both messages need it: the end of a catch, and a new one
    // that takes the place of the old.
    rod->EmbraceFishEnd();
    // A position or rotation that can't be read leaves the hand empty.
    const auto place = PeersPlace(message.Pos), angles = PeersPlace(message.Rot);
    if (!message.Isexecute || !place || !angles)
        return;
    rod->isfished = true;
    // The record stays empty and serves only as a mark: ShowFish compares it after loading, so a
    // model from an earlier message can't appear for a later one.
    rod->requestFish = Create<RequestFishData>();
    rod->ShowFish(message.Desc, *place, *angles);
}

void FishingBinderComponent::HearClips(bool on) {
    auto ai = rolegat.As<Ai>();
    if (!ai || !ai->animator)
        return;
    auto& lineFlies = ai->animator->ThisNode().GetOrAdd<AnimatorEditorEvent>()->lineFlies;
    // Removed first in either case, so that hearing twice doesn't throw the float twice for one
    // clip.
    lineFlies.Remove({this, &FishingBinderComponent::OnLineFlies});
    if (on)
        lineFlies.Add({this, &FishingBinderComponent::OnLineFlies});
}

// Takes the line back as soon as the avatar stops fishing: no message tells that.
void FishingBinderComponent::WatchClips() {
    const std::string& clip = rolegat->curClipname;
    // The float stays out during these three clips, from the throw to the reeling in. With
    // fish_nayuguan_idle, for example, it goes back to the rod.
    if (line_ == Line::Out && clip != EnumName(Action::fish_paogan) &&
        clip != EnumName(Action::fish_fishing_fished_loop) &&
        clip != EnumName(Action::fish_shougan))
        TakeBuoyBack();
}
