// StudioTake: records a performance in the studio and makes a show of the user's own of it: its sound, its cover and its
// texts go to the server, then it is posted. Who wants a film for the post waits while it is taken, picture by picture.
//
// What has worked isn't done again when the user tries once more.
#pragma once

#include "animaker/stage/ShowFilm.h"
#include "engine/web/WebForm.h"

#include <optional>

namespace engine {
class Button;
class Label;
class Progress;
class TimeRing;
} // namespace engine
class PTKViewScene;
class ShowUpload;
class TakeSound;

// What there is of a take on the server, and here.
struct SavedTake {
    Map<std::string, std::string> texts;
    engine::WebForm poses, move;    // see ShowTexts::Written
    std::string cover;              // a file
    std::string sound, image, show; // the server's names
    std::string album, post;        // ids
    std::string film, video;        // the film in the album; the server's name for it
    bool hasSound = false;          // the sound was sent, or there is none to send
};

class StudioTake final : public Behaviour {
    DESCRIBED(StudioTake)

    static constexpr int Longest = 60; // seconds

    void StartLuZhi();
    void EndLuZhi();
    void Go();              // goes on with saving, from where it stands
    void GiveUp();          // forgets the take
    bool IsUnsaved() const; // the take isn't saved, or its film isn't in the post yet

protected:
    void Created() override;
    void PerFrame() override;
    void LateFrame() override;
    void AppPaused(bool isPaused) override;
    void Destroyed() override;

private:
    void Recording(const bool& sings);
    void Hear(const std::string& samples);
    void WriteMoves();
    Routine WriteSound();
    void SendSound(const std::string& file);
    void SendFiles();
    void Save();
    void Post();
    void Film();
    void EndFilm();
    void SendFilm();
    void Update();
    enum class Then { Back, SeePosts };
    void Leave(Then then);
    void ShowProgress(const char* what, float part);
    void Fail(const std::string& why);
    void SetEndLuZhiValue(float part);

    Ref<PTKViewScene> studio_;
    Ref<ShowUpload> upload_;
    bool isSave = false, isAsking_ = false; // a take runs; the phone asks for the microphone
    int startKeyTime = 0;                   // of the show, when it began
    double ran_ = 0;                        // seconds
    int recordingTime = 0;                  // ticks
    std::unique_ptr<TakeSound> sound_;
    std::optional<SavedTake> saved_;

    std::optional<ShowFilm> filming_;

    // From the template.
    Ref<Node> Stop, SavePage, Buttons;
    Ref<engine::TimeRing> LuZhiTime;
    Ref<engine::Label> saveProgress;
    Ref<engine::Progress> Bar;
};
