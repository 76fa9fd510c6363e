// ShowSaving: makes a film of a show, sends both, and leads on to posting it. What has worked isn't done again when the
// user tries once more, unless they have changed the show meanwhile. It stands beside AnimationControl.
#pragma once

#include "animaker/stage/ShowFilm.h"
#include "animaker/stage/ShowTexts.h"
#include "core/util/Latest.h"
#include "engine/web/WebForm.h"

#include <optional>

class AnimationControl;
class ShowUpload;
class UIAnimationMaker;

class ShowSaving final : public Behaviour {
    DESCRIBED(ShowSaving)

    static constexpr float FilmPart = 0.8f; // of the progress that the user sees

    void SaveKey();
    void StartScreenShoot(); // without a film
    void StopFilm();         // before the show is over
    void CallOff();          // saving; a film that is there already stays for the next time
    bool IsFilming() const { return filming_.has_value(); }
    bool IsSaved() const;                                     // just as it is now
    bool IsLost() const;                                      // if the maker closed now
    bool IsSending() const { return step_ == Step::Sending; } // the film is there
    // Instead of posting it. They are asked once more when nothing comes of that.
    void LeaveWhenSaved(const Callback<>& leave) { leave_ = leave; }
    void SetSaved(); // it has come from there

protected:
    void Created() override;
    void LateFrame() override;
    void Destroyed() override;

private:
    // What would be saved, to see whether it has changed since.
    struct Show {
        Map<std::string, std::string> texts; // its fields, but for its poses, its files and its id
        Map<int, AniClips> poses;
        bool isCameraKeyed = false; // else its camera is where the user looks from
        bool isWhole = false;       // all of its music is heard

        bool Is(const Show& other) const;
    };
    Show Look() const;
    void Begin();
    Routine WaitForAll();
    void OnAnswer(bool isSure); // to save without the music
    void Make();
    void Write(const Callback<>& then); // the show as it is now, if it isn't there already

    void Film();
    Routine TakeCover(Callback<> then);
    void GiveCameraBack();
    void EndFilm();
    void OnFilm(const std::string& path);
    void Upload();
    void Save();
    void OnSaved(const Json& reply);
    void OnPosted();
    void Fail(const std::string& why);
    void End(); // it isn't saved
    Ref<UIAnimationMaker> View() const;

    Ref<AnimationControl> stage_;
    Ref<ShowUpload> upload_;
    std::optional<ShowFilm> filming_;
    enum class Step { None, Making, Sending } step_ = Step::None;
    bool isSaved_ = false; // what is in show_
    Latest attempt_{this};
    Callback<> leave_;

    // What there is already, for the show as it was then.
    Show show_;
    engine::WebForm poses_, move_;
    std::string film_; // in the album
    std::string imageByte;
    struct Files {
        std::string image, video, show;
    };
    std::optional<Files> sent_;
};
