/*
 * Fills one row of a song list and hands a tap on to the picker. SetItemData stores the song and
 * the picker, draws what is known at once and asks the picker for the length, which comes through
 * a callback. The singer's line is therefore written first without a length and again with it.
 * Pick uses what SetItemData stored, so a row must be filled before it is tapped.
 */
#include "games/singing/picker/TopRankSongItem.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/input/Pointers.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "games/singing/SingDataMono.h"
#include "games/singing/picker/SongPicker.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"
#include "util/DotBetween.h"

DESCRIBE(TopRankSongItem, Behaviour, FIELDS(SingName, SingerUser, Icon, AddSing), METHODS(Pick))

void TopRankSongItem::SetItemData(const Shared<SongDetailsStruct>& song, SongPicker& picker) {
    song_ = song;
    picker_ = &picker;
    SingName->SetText(engine::PeersText(song->song_name));
    PictureLoader::ShowHead(Icon, song->album_img);
    ShowTranslated(AddSing->ThisNode().GetBelow<engine::Label>(Inactive::Include),
                   *SingDataMono::chatMusicPage == ChatMusicPage::DJB ? "播放" : "我要唱");
    AddSing->SetBusy(picker.IsPicked(song->song_id));
    ShowSinger("");
    // The length comes in milliseconds, and the division drops the rest: 215999 gives 215 seconds.
    picker.GetLength(song->song_id,
                     {this, [this, song](int length) {
                          if (song == song_) // the row may show another one by now
                              ShowSinger(ConstantUtils::ParseTimeSeconds(length / 1000));
                      }});
}

void TopRankSongItem::ShowSinger(const std::string& length) {
    SingerUser->SetText(DotBetween(engine::PeersText(song_->singer_name), length));
}

void TopRankSongItem::Pick() {
    engine::Pointers::Forget(ThisNode()); // the row may change at once, below the finger
    picker_->Pick(song_);
}
