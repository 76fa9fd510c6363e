/*
 * Runs a seat for two as three places: the first person alone, the second, and the first in the
 * pose for two. InitObject builds it from saved data, and MakePlaces gives each place an icon.
 * IsOffered then decides from who sits where which icon is available. Tell sends the user's own
 * changes, Share hears those of others, and Adapt moves the user between the two poses of the
 * first.
 */
#include "components/seats/DoublePersonActionComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "player/PlayerSet.h"
#include "proto/clients.pb.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"

DESCRIBE(DoublePersonActionComponent, ComponentUniBase)

using ObjComponentConfig::DoublePersonActionSaveData;

bool DoublePersonActionComponent::InitObject(const SavedComponent& saved) {
    auto seat = saved.record.As<DoublePersonActionSaveData>();
    // All three actions are required, since MakePlaces reads each without a check.
    return saved.box && saved.icon && seat && seat->FirstAction && seat->SecondAction &&
           seat->ThirdAction &&
           PAEditorComponentExtension::InitObject<DoublePersonActionComponent>(
               ComponentClass::DoublePersonActionSave, saved, {.type = TriggerType::Enter});
}

void DoublePersonActionComponent::Share() {
    SharedKeys::Hear<Protos::UserRoomAction>(
        "DoublePersonActionSync_",
        [](const Protos::UserRoomAction& message, const SharedBy& by) {
            Hear(ComponentClass::DoublePersonActionSave, message.Guid, message.ExecuteActionId,
                 message.Isexecute, by);
        },
        Lasting::Yes, &Protos::UserRoomAction::Isexecute);
}
void DoublePersonActionComponent::Tell(int index, bool sits) const {
    NetworkController::GetInstance()->DoubleUserActionSync(selement()->guid, index, sits);
}

void DoublePersonActionComponent::MakePlaces() {
    // Room for all three at once, because MakeIcon is given a reference to a place, which would
    // dangle if places_ had to grow.
    places_.reserve(3);
    for (const auto& action : {data->FirstAction, data->SecondAction, data->ThirdAction}) {
        std::string number = ToText(places_.size());
        // The size before the insertion is the index, so the places get 0, 1 and 2, in the order
        // of Alone, Second and Together.
        SeatPlace& place = places_.emplace_back(action, ThisNode(), int(places_.size()));
        auto anchor = Create<Node>(number, &ThisNode());
        anchor->SetLocalPosition(action->iconLoaclPosition);
        place.icon = MakeIcon("_double_" + number, anchor, place, data->iconPath);
    }
}

// Only one place is offered at a time, by who is there: the first may have left the second alone.
bool DoublePersonActionComponent::IsOffered(const SeatPlace& place) const {
    bool hasFirst = places_[Alone].who || places_[Together].who,
         hasSecond = bool(places_[Second].who);
    // An empty seat offers Alone, a seat with only the first person Second, one with only the
    // second Together, and a full one nothing.
    return !(hasFirst && hasSecond) && &place == &places_[hasFirst    ? Second
                                                          : hasSecond ? Together
                                                                      : Alone];
}

// Under the icon, as high as one sat.
std::optional<Vector3> DoublePersonActionComponent::WhereToStand(const SeatPlace& place) const {
    Vector3 at = ThisNode().PointToWorld(place.action->iconLoaclPosition);
    at.y = place.person->Position().y;
    return at;
}

void DoublePersonActionComponent::Adapt() {
    // Moves only the user's own player, and only if they are the first: from Alone to Together
    // when a second sits down, and back when that one leaves. The index is read once, so at most
    // one of the two moves happens per call.
    int index = FindPlace(OwnPlayerSet());
    if (index == Alone && places_[Second].who)
        SitUserDown(Together);
    if (index == Together && !places_[Second].who)
        SitUserDown(Alone);
}
