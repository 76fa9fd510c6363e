// RecordMusicBar: the chosen song, which plays from the start of its part to the end, again and again.
// RecordMusicEditor: the track on which that part is chosen. One finger moves an end of it, or all of it; when it lets go,
// MoxEventType::SaveRecordMusic tells of the new part.
#pragma once

#include "engine/input/PointerEvent.h"
#include "media/recording/RecordMusicData.h"

namespace engine {
class Icon;
class Label;
class Picture;
} // namespace engine

class RecordMusicBar final : public Behaviour {
    DESCRIBED(RecordMusicBar)

    void ShowMusic(const Shared<Mox_HL::RecordMusicData>& data);
    void OnChangeMusic(float start, float end); // one below 0 stays as it was
    void Play();                                // plays the part, or stops

protected:
    void PerFrame() override;
    void Disabled() override;

private:
    Shared<Mox_HL::RecordMusicData> musicdata;
    int second_ = -1; // the second that shows
    Ref<engine::Label> nametext, Performer, durationtext;
    Ref<engine::Picture> musicicon;
    Ref<engine::Icon> playicon;
};

class RecordMusicEditor final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(RecordMusicEditor)

    void Open(int duration); // seconds; all of the song is chosen
    float Start() const { return start_; }
    float End() const { return end_; }

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnBeginDrag(const engine::PointerEvent&) override {} // taken, or the page behind gets it
    void OnDrag(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

protected:
    void Disabled() override { held_ = Held::Nothing; }

private:
    enum class Held { Nothing, Start, End, All };
    float Place(const engine::PointerEvent& event) const; // on the track
    void Refresh();

    float start_ = 0, end_ = 1;
    int duration_ = 0;
    Held held_ = Held::Nothing;
    int touchid = 0;
    float grip_ = 0; // from the start of the part to the finger that holds all of it

    // From the template.
    Ref<Node> mbar, Loud, leftbar, rightbar;
    Ref<engine::Label> From, Long;
};
