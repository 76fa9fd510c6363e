/*
 * Ties a bar of buttons to the music box that it follows. Clicks go straight to the box, and its
 * `changed` event calls Show, which sets the icons from the box's state. OnInit has to run first:
 * it finds the box, and throws without one, so the other methods use it without asking.
 */
#include "home/musicbox/MusicBoxBar.h"

#include "engine/ui/Icon.h"
#include "home/musicbox/MusicBoxObject.h"

namespace Mox_HL {

DESCRIBE(MusicBoxBar, PointBtnBar, FIELDS(playicon, audioicon, listbtn),
         METHODS(OnClickPlay, OnClickAudio, OnClickList, OnClickLeft, OnClickRight))

void MusicBoxBar::OnInit(const Ref<Node>& follower) {
    musicbox = follower->Get<MusicBoxObject>();
    if (!musicbox)
        throw Error("only a music box has its keys");
    musicbox->changed.Add({this, &MusicBoxBar::Show});
    Show();
}

void MusicBoxBar::Show() {
    playicon->SetIcon(musicbox->isplaying() ? "pause" : "play");
    audioicon->SetIcon(musicbox->isaudio ? "volume" : "volume-off");
    listbtn->SetActive(musicbox->showeditor); // it would do nothing elsewhere
}

void MusicBoxBar::OnClickPlay() {
    musicbox->isplaying() ? musicbox->Stop() : musicbox->Play(musicbox->playindex);
}
void MusicBoxBar::OnClickAudio() { musicbox->OnClickAudio(musicbox->isaudio); }
void MusicBoxBar::OnClickList() { musicbox->OnClickList(); }
void MusicBoxBar::OnClickLeft() { musicbox->OnClickLeftPage(); }
void MusicBoxBar::OnClickRight() { musicbox->OnClickRightPage(); }

} // namespace Mox_HL
