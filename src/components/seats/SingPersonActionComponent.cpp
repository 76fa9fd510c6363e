/*
 * Supplies what the shared seat code leaves open for places of one person: how places and icons
 * are made from the settings, when a place is offered, and where one stands afterwards. Share
 * brings in the others' news and Tell sends the user's own. OnUser begins and ends what goes with
 * the user's sitting, namely the object's icon, the camera and the lock on the controls. It is
 * called with true and later with false, and the second call has to undo the first.
 */
#include "components/seats/SingPersonActionComponent.h"

#include "components/cameras/CameraTranslateTacticsComponent.h"
#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/motion/TweenComponent.h"
#include "core/events/MessageTypes.h"
#include "player/PlayerController.h"
#include "proto/clients.pb.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"

#include <algorithm>

DESCRIBE(SingPersonActionComponent, ComponentUniBase)

using ObjComponentConfig::SingPersonActionSaveData;

bool SingPersonActionComponent::InitObject(const SavedComponent& saved) {
    // Without a box and an icon in the saved data no component is made, and the caller gets false.
    return saved.box && saved.icon &&
           PAEditorComponentExtension::InitObject<SingPersonActionComponent>(
               ComponentClass::SingPersonActionSave, saved, {.type = TriggerType::Enter});
}

void SingPersonActionComponent::Share() {
    SharedKeys::Hear<Protos::SinglePersonActionSync>(
        "SinglePersonActionSync_",
        [](const Protos::SinglePersonActionSync& message, const SharedBy& by) {
            Hear(ComponentClass::SingPersonActionSave, message.Guid, message.Index,
                 message.Isexecute, by);
        },
        Lasting::Yes, &Protos::SinglePersonActionSync::Isexecute);
}
void SingPersonActionComponent::Tell(int index, bool sits) const {
    NetworkController::GetInstance()->SinglePersonActionSync(selement()->guid, index, sits);
}

void SingPersonActionComponent::Destroyed() {
    // The shared part goes first, as it gets the user up, which normally ends the lock through
    // OnUser. The check below catches a lock that is still on.
    SeatComponent::Destroyed();
    if (isLocked_)
        Lock(false);
    // Anchors that were moved to the object's parent wouldn't go with the object, so they are
    // destroyed by hand.
    for (const auto& anchor : anchors_)
        Destroy(anchor);
}

// -- Its places --------------------------------------------------------------------------------------------------------

void SingPersonActionComponent::MakePlaces() {
    Icon shared;
    for (const auto& action : data->BinderActionLists) {
        // The number is the position in the saved list, and the others are told it, so the order
        // of that list must be the same for everyone.
        int number = int(places_.size());
        SeatPlace& place = places_.emplace_back(action, ThisNode(), number);
        if (!data->isShareIcon)
            place.icon =
                MakePlaceIcon("_sing_" + ToText(number), place.action->iconLoaclPosition, place);
        else if (!shared)
            shared = MakePlaceIcon("_sing_Share", data->iconShareLoaclPosition, place);
        if (data->isShareIcon)
            place.icon = shared;
    }
}

SeatComponent::Icon SingPersonActionComponent::MakePlaceIcon(const std::string& name, Vector3 at,
                                                             const SeatPlace& place) {
    auto anchor = anchors_.emplace_back(Create<Node>("icon", &ThisNode()));
    // The position is meant relative to the object, so it is set while the anchor still hangs
    // there, before a possible change of parent.
    anchor->SetLocalPosition(at);
    if (data->isUsedWorldPosition)
        anchor->SetParent(ThisNode().Parent()); // it stays when the object moves
    return MakeIcon(name, anchor, place, data->iconPath);
}

static bool IsTaken(const SeatPlace& place) { return bool(place.who); }

bool SingPersonActionComponent::IsOffered(const SeatPlace& place) const {
    // With four places and a limit of 2, the two left over are no longer offered once two people
    // sit.
    return !place.who && std::ranges::count_if(places_, &IsTaken) < data->personLimits;
}

// The seat of a rope has no icon: hanging on the rope takes it.
void SingPersonActionComponent::Offer() {
    if (!selement()->Has(ComponentClass::OBIRopeSave))
        SeatComponent::Offer();
}

std::optional<Vector3> SingPersonActionComponent::WhereToStand(const SeatPlace& place) const {
    // An end position of zero counts as not given. On a rope that leads back to where the person
    // came from; elsewhere, unless isEndToDefault leaves them where they are, it means the
    // object's own origin.
    const bool isNamed =
        !place.action->isEndToDefault && place.action->endLocalPosition != Vector3();
    if (!isNamed && selement()->Has(ComponentClass::OBIRopeSave))
        return place.cameFrom; // below a hanging thing there may be nothing to stand on
    if (place.action->isEndToDefault)
        return std::nullopt;
    return ThisNode().PointToWorld(place.action->endLocalPosition);
}

// -- What else begins and ends with it ---------------------------------------------------------------------------------

void SingPersonActionComponent::OnUser(bool sits) {
    UseIcon(sits);
    UseCamera(sits);
    Lock(sits);
}

void SingPersonActionComponent::Lock(bool isSeated) {
    if (!data->isNotRemoteSensing)
        return;
    // The flags below are shared by the whole game, so the seat remembers for itself that it has
    // set them, and Destroyed can take back its own lock.
    isLocked_ = isSeated;
    *SceneElement::isClearAction = isSeated;
    PlayerController::GetInstance()->IsContorl = !isSeated;
    Watcher::Dispatch(MessageTypes::actionExitUIGameShow, isSeated);
}

void SingPersonActionComponent::UseIcon(bool isSeated) {
    if (!m_TriggerExtendComponent)
        return;
    if (data->isExcuteGenerIcon) {
        // GetUserUp has already cleared the user's place, so whoever is counted here is somebody
        // else.
        if (!isSeated && std::ranges::any_of(places_, &IsTaken))
            return; // others still sit there, so it goes on
        m_TriggerExtendComponent->ExecuteEvent(cEnumType,
                                               // The tap below switches to the other state.
                                               !isSeated);
        m_TriggerExtendComponent->ExecuteEvent(cEnumType);
        // After the tap has ended it, a swing is also stopped directly and its hold on the user is
        // dropped.
        if (auto swing = isSeated ? nullptr : Get<TweenComponent>()) {
            swing->Stop();
            swing->StopData(OwnPlayer());
        }
        return;
    }
    // Without the automatic tap, the icons for swinging and for YueQiSave are shown while the user
    // sits and hidden afterwards, each only if the object has that event.
    const auto& kinds = m_TriggerExtendComponent->DicEvent();
    if (kinds.contains(ComponentClass::TweenBinderSave))
        m_TriggerExtendComponent->TweenIconShow(isSeated);
    if (kinds.contains(ComponentClass::YueQiSave))
        m_TriggerExtendComponent->IconShow(ComponentClass::YueQiSave, isSeated, 0);
}

void SingPersonActionComponent::UseCamera(bool isSeated) {
    auto camera = Get<CameraTranslateTacticsComponent>();
    if (!camera)
        return;
    if (isSeated && data->cameraImmediatelyUsed)
        camera->Play();
    else if (!isSeated && (data->cameraImmediatelyUsed || data->isNotRemoteSensing))
        camera->RemoveIconClick();
}
