// What is played in the hall: the show of a post, with its music.
#include "config/account/MainAccountData.h"
#include "engine/sound/SoundSource.h"
#include "engine/web/WebRequest.h"
#include "media/shows/DongTaiPTK.h"
#include "ui/dialogs/UniversalHnit.h"

void DongTaiPTK::EnterFun(const std::string& show, const std::string& author) {
    isStop = true;
    startKey = currentTime = 0;
    ran_ = 0;
    PTKView::EnterFun(show, author);
}

bool DongTaiPTK::LoadStr(const Json& show, const Clips& clips) {
    startKey = std::max(0, engine::ToInt(show["frame"].AsText()));
    return PTKView::LoadStr(show, clips);
}

void DongTaiPTK::OnLost(const std::string& why) {
    PTKView::OnLost(why);
    Toast("作品加载失败");
}

void DongTaiPTK::LoadFinishFun() {
    GetMaxTime();
    isStop = false;
}

void DongTaiPTK::GetMaxTime() {
    MaxKeyTime = 0;
    for (const auto& avatar : aniCtrs)
        MaxKeyTime = std::max(MaxKeyTime, avatar->maxkey);
}

// The music leads: whoever came late joins in where it is.
void DongTaiPTK::PerFrame() {
    if (!hall_) // not there yet, or its scene goes before the page
        return StopAllRoutines();
    constexpr double Rate = 60, Apart = 3; // ticks that nobody hears
    ran_ += Clock::FrameTime() * Rate;
    if (double heard = audioSource->Time() * Rate;
        audioSource->IsPlaying() && std::abs(heard - ran_) > Apart)
        ran_ = heard;
    if (isStop || aniCtrs.empty())
        return;
    currentTime = (startKey + int(ran_)) % (MaxKeyTime + 1);
    KeyMove(currentTime);
}

void DongTaiPTK::KeyMove(int time) {
    for (const auto& avatar : aniCtrs)
        avatar->KeyMove(time);
}

// -- Music -----------------------------------------------------------------------------------------------------------

void DongTaiPTK::ReadMusicClip(const std::string& name) {
    StopMusic();
    if (name.empty())
        return;
    const std::string address =
        std::string(MainAccountData::Instance()->cdn_url) + "/album/" + name;
    auto heard = [=, this, asked = musicOf_](const Shared<engine::WebRequest>& answer) {
        if (asked != musicOf_)
            return;
        auto clip = answer->Succeeded() ? engine::SoundClip::Decode(name, answer->Body())
                                        : engine::Failure(answer->Error());
        if (!clip)
            return Log::Error(address + ": " + clip.error());
        audioSource->SetClip(*clip);
        audioSource->loops = true;
        audioSource->Play();
    };
    engine::WebRequest::Get(address)->Send({this, heard});
}

void DongTaiPTK::StopMusic() {
    ++musicOf_; // what is on its way comes too late
    audioSource->Stop();
    audioSource->SetClip({});
}
