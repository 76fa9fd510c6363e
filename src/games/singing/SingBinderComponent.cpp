/*
 * Lets the user sing at an object placed in a room. A tap ends the song they are singing, or opens
 * the song picker on the Component queue, unless that queue swallows the tap. MovePerson takes
 * them out of whatever they use and puts them on the spot saved with the object.
 */
#include "games/singing/SingBinderComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "games/singing/MusicSingMeshSet.h"
#include "games/singing/SingleDataController.h"
#include "games/singing/SingleDataView.h"
#include "player/PlayerController.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(SingBinderComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(SingSaveData, ComponentData, FIELDS(LocalPosition, LocalRotate))
}

bool SingBinderComponent::InitObject(const SavedComponent& saved) {
    return saved.box && saved.icon &&
           PAEditorComponentExtension::InitObject<SingBinderComponent>(ComponentClass::SingSave,
                                                                       saved, {.icon = "mic"});
}

void SingBinderComponent::Play() {
    auto songs = SongQueue::Of(ChatMusicPage::Component);
    if (songs->IsSinging())
        songs->SkipOwn();
    else if (!songs->SwallowsTap())
        OpenSongs();
    m_TriggerExtendComponent->OfferAgain();
}

void SingBinderComponent::OpenSongs() {
    auto controller = SingleDataController::Instance;
    if (!controller->singleDataView)
        SendMessage(GameCustomEvent::SingleDataView_Open);
    // The message is how a missing view gets made, so the view is looked up again; without one,
    // nothing opens.
    if (!controller->singleDataView)
        return;
    controller->singleDataView->OnclickSingCanvas(true, ChatMusicPage::Component);
    SingDataMono::Instance->OpenPicker();
    controller->singleDataView->SetLastSiling();
}

void SingBinderComponent::MovePerson() {
    PlayerController::GetInstance()->EndUse(); // it may sit
    // The saved position is relative to the object and is turned into a world position here, while
    // the angle goes on as saved.
    const Node& spot = selement()->ThisNode();
    MusicSingMeshSet::PutSinger(spot.PointToWorld(data->LocalPosition), data->LocalRotate.y);
}
