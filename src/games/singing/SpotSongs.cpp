/*
 * Shows the user's own karaoke-spot song on the singing panel from start to end, and has the first
 * spot move the singer.
 */
#include "games/singing/SpotSongs.h"

#include "components/framework/SceneElement.h"
#include "games/singing/SingBinderComponent.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(SpotSongs, SongQueue)

void SpotSongs::Begins(const Shared<SongKrcData>& words, const std::string& resourceId) {
    if (!SingDataMono::Instance) // the client was started anew meanwhile
        SendMessage(GameCustomEvent::SingleDataView_Open);
    if (auto panel = SingDataMono::Instance)
        panel->SongBegins(words, resourceId, SingDataMono::Shows::Everything);
    auto spots = SceneElement::WithComponent(ComponentClass::SingSave);
    if (auto spot = spots.empty() ? nullptr : spots.front()->Get<SingBinderComponent>())
        spot->MovePerson();
}

// Playing() is null for a song that failed before its music began; the panel was not told of it,
// so there is nothing to end.
void SpotSongs::Ends() {
    if (SingDataMono::Instance && Playing())
        SingDataMono::Instance->SongEnds(SingDataMono::Shows::Everything);
}
