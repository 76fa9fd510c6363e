// SoundClip: a sound that sources play.
//
//   source->SetClip(*FindAsset<SoundClip>("Audio/jump"));
#pragma once

#include "engine/base/Create.h"
#include "engine/base/Errors.h"
#include "engine/files/Content.h"

#include <memory>
#include <string>
#include <vector>

namespace engine {

struct SoundData;

class SoundClip final : public Object {
    DESCRIBED(SoundClip)

    // From samples between -1 and 1, one for each channel side by side.
    SoundClip(std::string name, std::vector<float> samples, int channels, int rate);
    SoundClip(std::string name, std::shared_ptr<const SoundData> data);

    // A WAV, OGG or MP3 file.
    static Result<Ref<SoundClip>> Decode(std::string name, std::string bytes);
    static Result<Ref<Object>> Load(const std::string& name,
                                    const ContentFile& file); // for Assets.h

    const std::string& Name() const { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }
    float Length() const; // seconds
    int Channels() const;
    int Rate() const;
    long Frames() const;
    std::vector<float> Samples() const;                                    // all of them
    const std::shared_ptr<const SoundData>& Data() const { return data_; } // for readers

private:
    std::string name_;
    std::shared_ptr<const SoundData> data_;
};

} // namespace engine
