/*
 * Plays one key of an instrument: a touch shows it pressed, starts the move of the user's player
 * and fetches the sound, which is then played here and reported to the server. Move and sound load
 * separately, so either may come first or fail alone.
 */
#include "games/singing/instruments/YueQi.h"

#include "assets/download/DownLoadController.h"
#include "assets/download/Fetch.h"
#include "config/tables/rows/GameRows.h"
#include "engine/ui/Picture.h"
#include "player/PlayerController.h"
#include "proto/room.pb.h"
#include "server/NetworkController.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(YueQi, Behaviour, FIELDS(Pressed, rawImage_icon))

void YueQi::SetData(const Shared<CFG_Vantor_YueQiAddressData>& sound) {
    sound_ = sound;
    // A key may do without a picture.
    if (rawImage_icon)
        PictureLoader::Show(rawImage_icon, sound->music_icon, DownType::Texture);
}

void YueQi::OnPointerDown(const engine::PointerEvent&) {
    Pressed->SetActive(true);
    PickOn();
}
void YueQi::OnPointerUp(const engine::PointerEvent&) { Pressed->SetActive(false); }

void YueQi::PickOn() {
    if (!OwnPlayer() || !sound_)
        return;
    Move();
    // The others see the hands move with it. Who has put the instrument away by then plays no more.
    auto play = [this](bool isThere) {
        // The player is looked up again, as it may have gone while the file was loading.
        auto player = OwnPlayer();
        if (!isThere || !player)
            return;
        player->PlayYueQiMusic(engine::ToInt(sound_->music_id));
        NetworkController::GetInstance()->RoomMusicPlayRequestFun(sound_->music_id);
    };
    DownLoadController::GetInstance()->AlAudioDown(sound_->music_url, {this, play}, true,
                                                   DownType::Music);
}

void YueQi::Move() {
    const std::string name = sound_->action_url;
    if (name.empty())
        return;
    // The name is copied because SetData may give the key another sound before the clip has come.
    auto play = [player = OwnPlayer(), name](const Shared<engine::Clip>& clip) {
        // Somebody who walks by the time the clip arrives keeps walking.
        if (!clip || !player || player->IsMoving())
            return;
        if (player->curClipname == name)
            player->curClipname.clear(); // lets the same clip play again
        PlayerController::GetInstance()->PlayerReserved(clip, ClipEnd::Stays);
    };
    FetchClip(name, {this, play});
}
