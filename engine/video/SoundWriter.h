// SoundWriter: makes a WAV file of 16-bit samples.
//
//   auto writer = Create<SoundWriter>(48000, 2);
//   writer->Add(piece.samples);
//   writer->Finish({this, &Studio::OnSound}); // void OnSound(Result<std::string> path)
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Record.h"

namespace engine {

class SoundWriter final : public Record {
public:
    SoundWriter(int rate, int channels);

    void Add(const std::vector<float>& samples); // those of a frame side by side
    void Finish(const Callback<Result<std::string>>& done);

private:
    int rate_, channels_;
    std::string data_;
};

} // namespace engine
