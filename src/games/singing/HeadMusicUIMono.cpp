/*
 * Shows one place in the row of singers: a head with its picture, or a free place if SetInfo gets
 * null. SetInfo also keeps the user id that OpenCard needs.
 */
#include "games/singing/HeadMusicUIMono.h"

#include "chat/panel/PersonCard.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Picture.h"
#include "games/singing/SingDataMono.h"
#include "proto/clients.pb.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(HeadMusicUIMono, Behaviour, FIELDS(Ima1, Ima2, ycz, Icon), METHODS(OpenCard, OpenSongs))

void HeadMusicUIMono::SetInfo(const Protos::PointSingData* song) {
    const std::string userId = song ? std::string(song->UserId) : "";
    // With another person in this place, the pointers forget the node, so a tap begun on one
    // doesn't open the other's card.
    if (std::exchange(userId_, userId) != userId) // they move up when a song ends
        engine::Pointers::Forget(ThisNode());
    Ima1->SetActive(bool(song));
    Ima2->SetActive(!song);
    // The mark needs both a song and the first place in the row.
    ycz->SetActive(song && ThisNode().SiblingIndex() == 0);
    if (song)
        PictureLoader::ShowHead(Icon, song->AvartImage);
}

void HeadMusicUIMono::OpenCard() { PersonCard::Open(userId_); }
void HeadMusicUIMono::OpenSongs() {
    if (SingDataMono::Instance)
        SingDataMono::Instance->OpenSongs();
}
