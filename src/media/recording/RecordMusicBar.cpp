/*
 * Plays a chosen song and lets a finger pick which part of it is heard. The bar keeps no playing
 * state: each frame it asks the shared YoutuBeController and shows what that says. The editor
 * holds the part as two fractions of the song, start_ and end_, which a drag changes and Refresh
 * draws. It never touches the player; letting go sends the new part through Watcher, and whoever
 * listens has to pass it on to the bar.
 */
#include "media/recording/RecordMusicBar.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "media/YoutuBeController.h"
#include "ui/widgets/PictureLoader.h"
#include "util/UtilTool.h"

#include <cmath>

DESCRIBE(RecordMusicBar, Behaviour, FIELDS(nametext, Performer, durationtext, musicicon, playicon),
         METHODS(Play))
DESCRIBE(RecordMusicEditor, Behaviour, FIELDS(mbar, Loud, leftbar, rightbar, From, Long))

using engine::PointerEvent;

// -- What plays --------------------------------------------------------------------------------------------------------

void RecordMusicBar::ShowMusic(const Shared<Mox_HL::RecordMusicData>& data) {
    musicdata = data;
    nametext->SetText(engine::PeersText(data->music_name));
    Performer->SetText(engine::PeersText(data->music_player));
    PictureLoader::Show(musicicon, data->music_icon, DownType::Texture);
}

void RecordMusicBar::OnChangeMusic(float start, float end) {
    if (musicdata)
        YoutuBeController::GetInstance()->Play(musicdata->music_url, start, end,
                                               &YoutuBeController::SayIfFailed);
}

void RecordMusicBar::Play() {
    if (YoutuBeController::GetInstance()->IsPlaying())
        YoutuBeController::GetInstance()->Stop();
    else
        OnChangeMusic(YoutuBeController::AsBefore, YoutuBeController::AsBefore);
}

void RecordMusicBar::PerFrame() {
    auto player = YoutuBeController::GetInstance();
    playicon->SetIcon(player->IsPlaying() ? "pause" : "play");
    const int second = int(player->Time());
    // The text is set only when the second changes. Starting at -1 makes second 0 show as well.
    if (std::exchange(second_, second) != second)
        durationtext->SetText(UtilTool::GetTimeTex(second));
}
void RecordMusicBar::Disabled() {
    // The player is shared, so a bar that never had a song leaves it alone.
    if (musicdata)
        YoutuBeController::GetInstance()->Stop();
}

// -- The part ----------------------------------------------------------------------------------------------------------

constexpr float Track = 1080, Shortest = 100 / Track; // a part can't be made shorter

// Sends no message, so the caller has to read Start and End itself.
void RecordMusicEditor::Open(int duration) {
    duration_ = duration;
    start_ = 0;
    end_ = 1;
    held_ = Held::Nothing;
    Refresh();
}

float RecordMusicEditor::Place(const PointerEvent& event) const {
    const Rect area = ThisNode().Rectangle().Area();
    // A finger beyond the track counts as at its end. The lower bound on the width avoids a
    // division by zero.
    return std::clamp((event.PositionIn(ThisNode()).x - area.x) / std::max(area.width, 1.f), 0.f,
                      1.f);
}

// The ends are easier to meet than they are wide, but a short part keeps a middle.
void RecordMusicEditor::OnPointerDown(const PointerEvent& event) {
    // On the whole song the reach is 64 / 1080, about 0.06. A part of 0.1 gets 0.025 at each end,
    // which leaves its middle half for moving all of it.
    const float near = std::min(64 / Track, (end_ - start_) / 4);
    // One finger at a time: a second one can't take over the hold.
    if (held_ != Held::Nothing)
        return;
    touchid = event.pointer;
    const float place = Place(event), toStart = std::abs(place - start_),
                toEnd = std::abs(place - end_);
    // A touch outside the part takes the nearer end: with a part from 0.4 to 0.6, a touch at 0.1
    // holds the start. The end moves only once the finger drags.
    if (std::min(toStart, toEnd) < near || place < start_ || place > end_)
        held_ = toStart < toEnd ? Held::Start : Held::End;
    else
        held_ = Held::All;
    grip_ = place - start_;
}

void RecordMusicEditor::OnDrag(const PointerEvent& event) {
    if (held_ == Held::Nothing || event.pointer != touchid)
        return;
    const float place = Place(event), length = end_ - start_;
    if (held_ == Held::Start) {
        // An end stops short of the other one instead of pushing it, so start_ stays below end_.
        start_ = std::min(place, end_ - Shortest);
    } else if (held_ == Held::End) {
        end_ = std::max(place, start_ + Shortest);
    } else {
        // The length is kept and the part stops at the edges. A part from 0.3 to 0.5 gripped at
        // 0.05, with the finger at 0.95, would start at 0.9 but is held at 0.8 and ends at 1.
        start_ = std::clamp(place - grip_, 0.f, 1 - length);
        end_ = start_ + length;
    }
    Refresh();
}

void RecordMusicEditor::OnPointerUp(const PointerEvent& event) {
    // The finger is compared first, so lifting another one doesn't end the hold. After Disabled
    // has dropped the hold, nothing is sent.
    if (event.pointer != touchid || std::exchange(held_, Held::Nothing) == Held::Nothing)
        return;
    Watcher::Dispatch(MoxEventType::SaveRecordMusic, start_, end_);
}

void RecordMusicEditor::Refresh() {
    const auto size = ThisNode().Rectangle().Size();
    mbar->Rectangle().SetAnchors({start_, 0}, {end_, 1});
    mbar->Rectangle().SetOffsets({}, {});
    // The two offsets always lie one track width apart: on a track 1000 wide with start_ at 0.3
    // they are -300 and 700. Loud thus keeps its size while the part changes.
    Loud->Rectangle().SetOffsets({-start_ * size.x, 0}, {(1 - start_) * size.x, 0});
    for (const auto& [handle, place] : {std::pair{leftbar, start_}, {rightbar, end_}})
        handle->Rectangle().SetAnchors({place, 0.5f}, {place, 0.5f});
    // The start is cut down to whole seconds while the length is rounded: in a song of 205
    // seconds, a part from 0.5 to 1 starts at 102 and lasts 103.
    From->SetText(
        Format(Translated("从 {0} 开始"), UtilTool::GetTimeTex(int(start_ * float(duration_)))));
    Long->SetText(Format(Translated("{0} 秒"), std::lround((end_ - start_) * float(duration_))));
}
