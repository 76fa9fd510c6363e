// What of a vehicle is heard, and its lights.
#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "engine/sound/SoundSource.h"
#include "vehicles/VehicleBase.h"

namespace Vehicle {

using Source = Ref<engine::SoundSource>;

// Empty names and absent sources are passed over. A clip is set only once its download has come,
// and until a source has one, Play returns false for it.
void VehicleBase::LoadAudioClip(const std::string& engine, const std::string& horn) {
    auto load = [this](const Source& source, const std::string& name) {
        if (!source || name.empty())
            return;
        // "horn.wav" becomes "horn.mp3". A name without a dot is kept whole, since rfind then
        // gives npos, and gets ".mp3" as well.
        const std::string file = name.substr(0, name.rfind('.')) + ".mp3";
        auto came = [=](bool isThere) {
            if (!isThere)
                return Log::Error("ab包下载：" + name + "|失败");
            // A file that came but yields no clip leaves the source as it was.
            if (auto clip = ResourceManager::GetInstance()->GetAudioClip(file); clip && source) {
                source->SetClip(clip);
                source->loops = false;
            }
        };
        DownLoadController::GetInstance()->AlAudioDown(file, {this, came}, true, DownType::Music);
    };
    load(mCarEngineObj, engine);
    load(mCarHornObj, horn);
    SetCarLightShow(false);
}

// True needs a clip that isn't playing. A vehicle without a source or clip gives false, so false
// doesn't mean that it sounds.
static bool IsSilent(const Source& source) {
    return source && source->Clip() && !source->IsPlaying();
}
static bool Play(const Source& source) {
    if (!source || !source->Clip())
        return false;
    source->Play();
    return true;
}

void VehicleBase::PlayCarEngine() { Play(mCarEngineObj); }
bool VehicleBase::PlayCarHorn() { return Play(mCarHornObj); }
bool VehicleBase::PlayCarMusic() { return Play(mCarMusicObj); }
bool VehicleBase::IsPlayCarHorn() const { return IsSilent(mCarHornObj); }
bool VehicleBase::IsPlayCarMusic() const { return IsSilent(mCarMusicObj); }

// Returns -1 without lights, otherwise the new state: 1 for on, 0 for off. The old state is read
// from the node itself, so switching it elsewhere can't put the two out of step.
int VehicleBase::CarLightShow() {
    if (!mCarLightObj)
        return -1;
    bool on = !IsCarLightShown();
    SetCarLightShow(on);
    return on;
}
bool VehicleBase::IsCarLightShown() const { return mCarLightObj && mCarLightObj->IsSwitchedOn(); }
void VehicleBase::SetCarLightShow(bool on) {
    if (mCarLightObj)
        mCarLightObj->SetActive(on);
}

} // namespace Vehicle
