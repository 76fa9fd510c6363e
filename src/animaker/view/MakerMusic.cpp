/*
 * Keeps the sound of a show: pieces that follow one another, and one song that runs beside them
 * from tick 0. A piece's sound is fetched by its path, while a song needs the voice channel, then
 * the library, then its own request, and each step starts the next. Whatever arrives is stored and
 * the row is redrawn through RefreshMusicView or ShowSong. For playing and for a film, pieces and
 * song are mixed anew from this state. MakerWave draws the loudness, which is worked out once for
 * a clip and kept by its name.
 */
#include "animaker/view/MakerMusic.h"

#include "animaker/stage/AnimationControl.h"
#include "animaker/view/MakerClips.h"
#include "animaker/view/MusicMix.h"
#include "animaker/view/UIAnimationMaker.h"
#include "assets/cache/ResourceManager.h"
#include "chat/voice/PersonalChatVoice.h"
#include "engine/base/Numbers.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/gfx/Paint.h"
#include "engine/layout/Layout.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"
#include "engine/web/WebRequest.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(MakerMusic, Behaviour, FIELDS(MusicParItem, Hint, Song, GeQu))
DESCRIBE(UIAniMusicPicMove, BlockEnd)
DESCRIBE(MakerWave, Visual)

using engine::Button, engine::SoundClip;

// Pieces are measured in seconds and the timeline in ticks, so values are converted where the two
// meet: tick 90 is 1.5 seconds.
constexpr float TicksPerSecond = 60;
constexpr int WaveRate = 120; // values a second

MakerMusic::MakerMusic() = default;
MakerMusic::~MakerMusic() = default;

void MakerMusic::Init(const Ref<UIAnimationMaker>& view) {
    view_ = view;
    MusicParItem->SetActive(false);
    audioSource =
        view->Frame()->GetOrAdd<engine::SoundSource>(); // the rows are hidden while it plays
    Song->Find("Track")->Get<Button>()->clicked.Add({view.Get(), &UIAnimationMaker::OpenMusicList});
    view->Timeline()->moved.Add({this, &MakerMusic::Place});
    RefreshMusicView();
}

void MakerMusic::Destroyed() {
    channel_.Leave();
    // sounds_ holds the clips that were fetched or inserted, even those whose piece was deleted,
    // because copies of a piece share one sound. They are destroyed here and not earlier.
    for (const auto& sound : sounds_)
        Destroy(sound);
}

// -- The song ------------------------------------------------------------------------------------------------------

void MakerMusic::EnterVoiceSDK(bool isload) {
    Log::Info("登录sdk");
    // Stays set until OnLibrary, so that LoadMissing doesn't enter a second time meanwhile.
    isSongComing_ = true;
    channel_.Enter({this, &MakerMusic::OnVoice}, isload);
}

void MakerMusic::OnVoice(const bool& joined) {
    if (!joined)
        return OnLibrary(false);
    PersonalChatVoice::Instance()->zeGoSDKConfig->CreatMusic(
        {this, [this](bool isThere, const List<Shared<SingGroupStruct>>&) {
             if (!isThere)
                 Log::Error("点歌失败");
             OnLibrary(isThere);
         }});
}

void MakerMusic::OnLibrary(bool isThere) {
    // Cleared before LoadSong, which sets it again if a song was waiting for the library.
    isSongComing_ = false;
    hasLibrary_ = isThere;
    LoadSong();
    // The wish to see the list is used up by this answer, good or bad. ChooseSong finds
    // hasLibrary_ set by now and so doesn't enter again.
    if (std::exchange(opensList_, false))
        isThere ? ChooseSong() : Toast("歌曲加载失败");
}

void MakerMusic::ChooseSong() {
    if (hasLibrary_) {
        SendMessage(GameCustomEvent::OPEN_PTK_MUSIC, std::vector<int>{1, 2, 4});
    } else { // the list opens once the library is there
        opensList_ = true;
        EnterVoiceSDK(true);
    }
}

void MakerMusic::MusicChange(const Shared<SongDetailsStruct>& song) {
    // Set first, because SetNowShowMusic shows the row and takes the title from it. No song clears
    // the row.
    musicdata = song;
    SetNowShowMusic(song ? std::string(song->song_id) : "");
    if (nowShowMusic.empty())
        return;
    view_->CloseLists();
    // The row has just been switched on and has no place to scroll to until the layout is done.
    engine::LayOutMarked(); // its row is new
    Song->GetAbove<engine::ScrollView>()->ScrollTo(*Song);
}

void MakerMusic::SetNowShowMusic(const std::string& songId) {
    nowShowMusic = songId;
    // The old sound goes at once, so that it is neither drawn nor mixed under the new song's id.
    song_ = nullptr;
    ShowSong();
    LoadSong();
}

void MakerMusic::LoadSong() {
    // Before the library is there this does nothing; OnLibrary calls it again.
    if (nowShowMusic.empty() || !hasLibrary_)
        return;
    isSongComing_ = true;
    auto came = [this, wanted = nowShowMusic](const Shared<PointSingInfo>& info,
                                              const std::string& resouseid, const bool& isThere) {
        // The song was changed while this was under way. The flag is left alone too, as it may
        // belong to the newer request.
        if (wanted != nowShowMusic)
            return;
        isSongComing_ = false;
        isThere ? MusicMessage(*info, resouseid) : Toast("歌曲加载失败");
    };
    PersonalChatVoice::Instance()->zeGoSDKConfig->RequestAccompaniment(
        nowShowMusic, SongQuality::Normal, {this, came}, true);
}

// With "a,b#c" the part before # is "a,b", and its first track is "a". RefeshKey comes last
// because the song's length can make the show longer.
void MakerMusic::MusicMessage(const PointSingInfo& info, const std::string& resouseid) {
    // The first of its tracks is the song with its singer.
    song_ = ResourceManager::GetInstance()->GetAudioClip(
        engine::Split(engine::Split(resouseid, "#")[0], ",")[0]);
    GeQu->SetText(info.song_name);
    ShowSong();
    view_->RefeshKey();
}

void MakerMusic::ShowSong() {
    Song->SetActive(!nowShowMusic.empty());
    // A song alone takes the pieces' place.
    ThisNode().Parent()->SetActive(nowShowMusic.empty() || !keyAudioClips.empty());
    if (nowShowMusic.empty())
        return;
    // The title is known here if the user has just picked the song. For one that was set by its
    // id, MusicMessage brings it.
    if (musicdata && musicdata->song_id == nowShowMusic)
        GeQu->SetText(musicdata->song_name);
    // Without the song's sound it is empty, rather than showing the last song's.
    Song->GetBelow<MakerWave>(Inactive::Include)->Show(this, view_, song_, 0);
}

// -- Pieces --------------------------------------------------------------------------------------------------------

static bool IsMissing(const KeyAudioClip& piece) { return !piece.audioClip && !piece.path.empty(); }

void MakerMusic::AddMusic(const std::string& name) {
    if (view_->Stage())
        view_->Stage()->LoadMusicByURL(name);
}

void MakerMusic::SetKeyAudioClips(const Pieces& pieces) {
    keyAudioClips = pieces;
    // After the new pieces are stored, since Forget redraws the row when something was chosen.
    Forget();
    for (const auto& piece : pieces)
        if (IsMissing(*piece))
            LoadSound(piece->path);
    RefreshMusicView();
}

// They may have been parted or copied meanwhile.
void MakerMusic::LoadSound(const std::string& path) {
    // One request for a path is enough, however many pieces use it; the answer serves them all.
    if (!loading_.insert(path).second)
        return;
    auto heard = [this, path](const Shared<engine::WebRequest>& answer) {
        // Taken out even if the sound can't be read, so that LoadMissing is able to ask again.
        loading_.erase(path);
        auto clip = KeyAudioClip::Read(path, *answer);
        if (!clip)
            return;
        sounds_.push_back(clip);
        for (const auto& piece : keyAudioClips)
            if (piece->path == path)
                piece->audioClip = clip;
        RefreshMusicView();
    };
    engine::WebRequest::Get(KeyAudioClip::Address(path))->Send({this, heard});
}

bool MakerMusic::IsWhole() const {
    // A piece with neither sound nor path doesn't count as missing: it is silence, and there is
    // nothing to wait for.
    return !IsSongMissing() &&
           std::ranges::none_of(keyAudioClips, [](auto& piece) { return IsMissing(*piece); });
}

void MakerMusic::LoadMissing() {
    // Which step is repeated depends on how far the song got: its own request, or the way into the
    // library.
    if (IsSongMissing() && !isSongComing_)
        hasLibrary_ ? LoadSong() : EnterVoiceSDK();
    for (const auto& piece : keyAudioClips)
        if (IsMissing(*piece))
            LoadSound(piece->path);
}

int MakerMusic::LastTick() const {
    float seconds = 0;
    for (const auto& piece : keyAudioClips)
        seconds += piece->Length();
    // The pieces add up, while the song starts at 0 beside them, so the longer of the two counts.
    // Pieces of 10 and 5 seconds with a song of 12 give 900 ticks.
    return int(std::max(seconds, song_ ? song_->Length() : 0) * TicksPerSecond);
}

void MakerMusic::InsertMusic(const Shared<KeyAudioClip>& piece, int tick) {
    // Kept so that Destroyed can free it, even if the piece is deleted before then.
    sounds_.push_back(piece->audioClip);
    InsertMusicAt(keyAudioClips, piece, float(tick) / TicksPerSecond);
    Changed();
}

// For changes that can alter the show's length. A mere choice needs RefreshMusicView alone.
void MakerMusic::Changed() {
    RefreshMusicView();
    view_->RefeshKey();
}

void MakerMusic::RefreshMusicView() {
    while (blocks_.size() < keyAudioClips.size()) {
        auto block = MusicParItem->Copy(&ThisNode());
        // The index is taken before the block is added and so equals its place. The check covers a
        // row that has fewer pieces now.
        block->Get<engine::Button>()->clicked.Add({this, [this, index = blocks_.size()] {
                                                       if (index < keyAudioClips.size())
                                                           PickOnMusicMove(keyAudioClips[index]);
                                                   }});
        blocks_.push_back(block);
    }
    Hint->SetActive(keyAudioClips.empty());
    ShowSong();
    for (std::size_t i = 0; i < blocks_.size(); ++i) {
        blocks_[i]->SetActive(i < keyAudioClips.size());
        if (i < keyAudioClips.size())
            Show(blocks_[i], keyAudioClips[i]);
    }
    // Last, because the loop has switched on blocks that may be out of sight.
    Place();
}

void MakerMusic::Show(const Ref<Node>& block, const Shared<KeyAudioClip>& piece) {
    const bool isChosen = piece == chooseKeyAudioClip;
    auto look = block->Get<engine::Picture>();
    // A piece whose sound is still on its way is filled already; silence has no fill.
    look->SetFill(piece->audioClip || !piece->path.empty() ? engine::Fill("second")
                                                           : engine::Fill());
    look->SetRing(isChosen ? engine::Outline("card 6") : engine::Outline());
    block->Find("Wave")->Get<MakerWave>()->Show(this, view_, piece->audioClip, piece->startTime);
    for (const char* end : {"Start", "End"}) {
        auto handle = block->Find(end);
        handle->SetActive(isChosen);
        handle->Get<UIAniMusicPicMove>()->Init(this, piece);
    }
}

void MakerMusic::Place() {
    const auto& timeline = view_->Timeline();
    const float most = ThisNode().Rectangle().Width();
    // Takes seconds: at 2 a tick, a piece from second 2 that lasts 3 seconds stands 240 after the
    // place of tick 0 and is 360 wide.
    auto put = [&](const Ref<Node>& block, float from, float seconds) {
        const float x = timeline->XOf(from * TicksPerSecond);
        const float width = seconds * TicksPerSecond * timeline->PerTick();
        block->SetActive(x < most && x + width > 0);
        if (block->IsSwitchedOn())
            block->Rectangle().PutFromTopLeft(engine::Axis::Horizontal, x, width);
        // Redrawn even if the block keeps its size, since a wave draws just the part in sight. The
        // search includes inactive nodes because blocks out of sight are switched off.
        if (auto wave = block->GetBelow<MakerWave>(Inactive::Include))
            wave->SetDirty();
    };
    float from = 0;
    for (std::size_t i = 0; i < keyAudioClips.size() && i < blocks_.size(); ++i) {
        put(blocks_[i], from, keyAudioClips[i]->Length());
        from += keyAudioClips[i]->Length();
    }
    if (song_)
        put(Song->Find("Track/Bar"), 0, song_->Length());
}

// -- Choosing and changing them --------------------------------------------------------------------------------------

void MakerMusic::PickOnMusicMove(const Shared<KeyAudioClip>& piece) {
    // Must be read first: ForgetChosenKeys calls Forget, which empties the choice, and a second
    // tap would then choose the piece again.
    const bool wasChosen = piece == chooseKeyAudioClip;
    view_->ForgetChosenKeys();
    view_->Clips()->Forget();
    ForgetCopy();
    chooseKeyAudioClip = wasChosen ? nullptr : piece;
    RefreshMusicView();
}

void MakerMusic::Forget() {
    // Returning early spares a redraw at the many calls that come with nothing chosen.
    if (!std::exchange(chooseKeyAudioClip, nullptr))
        return;
    RefreshMusicView();
}

bool MakerMusic::CopyAudioClip() {
    if (!chooseKeyAudioClip)
        return false;
    // The piece itself is held, so changes to its ends before pasting are pasted too.
    haschooseKeyAudioClip = chooseKeyAudioClip;
    return true;
}

bool MakerMusic::PauseAudioClip() {
    // A piece that has left the row can't be pasted; CopyBtnFun's other kinds get their turn then.
    if (!haschooseKeyAudioClip || keyAudioClips.IndexOf(haschooseKeyAudioClip) < 0)
        return false;
    // A separate object at the end of the row, so that the two can be trimmed apart. Their sound
    // is shared.
    keyAudioClips.push_back(Create<KeyAudioClip>(*haschooseKeyAudioClip));
    // While a piece is chosen the copy can be pasted repeatedly; without a choice it is good for
    // one paste.
    if (!chooseKeyAudioClip)
        ForgetCopy();
    Changed();
    return true;
}

bool MakerMusic::DelectAudioClip() {
    const auto piece = std::exchange(chooseKeyAudioClip, nullptr);
    if (!piece)
        return false;
    // The sound stays in sounds_, as another piece may still play it.
    keyAudioClips.Remove(piece);
    Changed();
    return true;
}

void MakerMusic::OnPointerClick(const engine::PointerEvent&) { view_->OpenMusicList(); }

// -- Sound ---------------------------------------------------------------------------------------------------------

std::unique_ptr<MusicMix> MakerMusic::Mix() const {
    // Built from the row as it is now, so later changes don't reach a mix that exists already.
    // With nothing to hear the result is null, which callers must check.
    auto parts = MusicMix::PartsOf(keyAudioClips);
    if (song_)
        parts.push_back({.sound = song_->Data(), .seconds = song_->Length()});
    return parts.empty() ? nullptr : std::make_unique<MusicMix>(parts);
}

// The start is a tick, but the end is a frame of the mix. The film's mix is dropped, so the next
// ReadMusic builds its own.
void MakerMusic::Play(int tick, long end) {
    film_.reset();
    audioSource->Stop();
    std::shared_ptr<MusicMix> mix = Mix();
    if (!mix)
        return;
    // The end is cut to the length of the mix, which lets MusicPlay pass the largest number for
    // "to the end".
    audioSource->SetOwnClip(MusicMix::Clip(mix, std::min(end, mix->Length())));
    audioSource->SetTime(float(tick) / TicksPerSecond);
    audioSource->Play();
}

void MakerMusic::MusicPlay(int tick) { Play(tick, std::numeric_limits<long>::max()); }
void MakerMusic::PlayMusicStep(int tick) {
    // Ends where the next tick begins, so one tick is heard. At a rate of 48000, tick 30 would end
    // at frame 24800. Multiplying first keeps the division from losing frames.
    Play(tick, long(tick + 1) * MusicMix::Rate / int(TicksPerSecond));
}
void MakerMusic::StopIEMusic() { audioSource->Stop(); }
void MakerMusic::MusicPlayStop() {
    film_.reset();
    audioSource->Pause();
}

std::vector<float> MakerMusic::ReadMusic(long frame, int frames) {
    // Starts as zeros, so without music the film gets silence of the full length. There is one
    // value for each channel of a frame.
    std::vector<float> samples(std::size_t(frames) * MusicMix::Channels);
    // Frame 0 is taken as a new film and mixes the row afresh; later calls go on with the same
    // mix.
    if (!film_ || frame == 0)
        film_ = Mix();
    if (!film_)
        return samples;
    film_->Seek(frame);
    film_->Read(samples.data(), frames);
    // Loud parts together may leave the range: 1.5 becomes 1.
    for (float& sample : samples)
        sample = std::clamp(sample, -1.0f, 1.0f);
    return samples;
}

// -- What it looks like --------------------------------------------------------------------------------------------

const std::vector<float>* MakerMusic::Wave(const Ref<SoundClip>& clip) {
    if (!clip)
        return nullptr;
    // The empty entry is made before the reading starts and marks it as begun, so further draws
    // return nothing instead of starting it again.
    auto [wave, isNew] = waves_.emplace(clip->Name());
    if (!isNew)
        return wave->second.empty() ? nullptr : &wave->second;
    // Takes the sound's data along and nothing of this row, so it doesn't depend on the row while
    // it works.
    auto read = [sound = clip->Data()] {
        std::vector<float> loud;
        auto reader = engine::SoundReader::Open(sound);
        // Frames for one value: 400 at a rate of 48000, and at least one at very low rates.
        const int bucket = std::max(sound->rate / WaveRate, 1);
        std::vector<float> samples(std::size_t(bucket * sound->channels));
        while (reader) {
            const int got = reader->Read(samples.data(), bucket);
            if (got <= 0)
                break;
            float sum = 0;
            for (int i = 0; i < got * sound->channels; ++i)
                sum += std::abs(samples[std::size_t(i)]);
            // The mean over what was really read, since the last stretch can be shorter.
            loud.push_back(sum / float(got * sound->channels));
        }
        // Scaled so that the loudest value is 1: 0.1 and 0.4 become 0.25 and 1. Silence stays 0
        // and isn't divided by.
        const float most = loud.empty() ? 0 : *std::ranges::max_element(loud);
        for (float& value : loud)
            value = most > 0 ? value / most : 0;
        return loud;
    };
    // The name finds the entry again when the result comes. Place then marks the waves for
    // drawing, which is how they appear.
    worker_.Run(read, {this, [this, name = clip->Name()](const std::vector<float>& loud) {
                           waves_[name] = loud;
                           Place();
                       }});
    return nullptr;
}

void MakerWave::Show(const Ref<MakerMusic>& row, const Ref<UIAnimationMaker>& view,
                     const Ref<SoundClip>& clip, float startTime) {
    row_ = row;
    view_ = view;
    clip_ = clip;
    start_ = startTime;
    SetDirty();
}

void MakerWave::Draw(engine::Paint& paint) {
    // Null while the loudness is still being worked out; the wave stays empty until Place has it
    // drawn again.
    const auto* wave = row_ ? row_->Wave(clip_) : nullptr;
    if (!wave)
        return;
    constexpr float Step = 12, Width = 6, Least = 4;
    const Rect area = Area();
    // The width of one second: 120 at 2 a tick.
    const float second = view_->Timeline()->PerTick() * TicksPerSecond;
    // The page shows this part of the block.
    const Rect seen = row_->ThisNode().Rectangle().AreaIn(ThisNode());
    const float to = std::min(area.x + area.width, seen.x + seen.width);
    // Bars left of the visible part are skipped, which matters for a long song zoomed in. If 250
    // of the block are hidden, drawing begins with bar 20, which is partly hidden itself.
    const int first = std::max(int((seen.x - area.x) / Step), 0);
    const auto colour = engine::Theme::Current().colours["on_night"].WithAlpha(0.55f);
    for (int i = first; area.x + float(i) * Step < to; ++i) {
        const float x = float(i) * Step;
        // The values that a bar covers, counted from the piece's start in the sound. At 120 a
        // second a bar is 0.1 seconds or 12 values, so with a start of 2 seconds bar 3 covers
        // about 276 to 288. Zoomed in far, it still gets one value.
        const auto from = std::size_t((start_ + x / second) * WaveRate);
        const auto end =
            std::min(std::max(std::size_t((start_ + (x + Step) / second) * WaveRate), from + 1),
                     wave->size());
        float loud = 0;
        // The loudest value counts, so that a short beat isn't averaged away. Past the end of the
        // sound the loop doesn't run and the bar has its least height.
        for (std::size_t k = from; k < end; ++k)
            loud = std::max(loud, (*wave)[k]);
        const float height = std::max(loud * area.height, Least);
        paint.Add({.area = {area.x + x, area.y + (area.height - height) / 2, Width, height},
                   .colour = colour,
                   .radii = Width / 2});
    }
}

// -- The ends of a piece ---------------------------------------------------------------------------------------------

void UIAniMusicPicMove::Init(const Ref<MakerMusic>& row, const Shared<KeyAudioClip>& piece) {
    row_ = row;
    piece_ = piece;
}

// Counts within the sound, not along the row, as the piece's times do.
float UIAniMusicPicMove::Tick() const {
    return TicksPerSecond * (IsLast() ? piece_->endTime : piece_->startTime);
}

void UIAniMusicPicMove::SetTick(float tick) {
    constexpr float Finger = 60; // it can still take a piece of that width
    // The least length depends on the zoom: 0.5 seconds at 2 a tick, and half of that at 4.
    const float least = Finger / (PerTick() * TicksPerSecond), second = tick / TicksPerSecond;
    // Until the sound is there, the piece's own alltime is the limit.
    const float length = piece_->audioClip ? piece_->audioClip->Length() : piece_->alltime;
    // The sound's bounds are applied last and win over the least length: with 12 seconds of sound,
    // an end dragged to 20 becomes 12, and a start can't go below 0.
    if (IsLast())
        piece_->endTime = std::min(std::max(second, piece_->startTime + least), length);
    else
        piece_->startTime = std::max(std::min(second, piece_->endTime - least), 0.0f);
    row_->RefreshMusicView();
}
