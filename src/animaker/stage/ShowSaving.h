// ShowSaving: makes a film of a show, sends both, and leads on to posting it. What has worked isn't done again when the
// user tries once more, unless they have changed the show meanwhile. It stands beside AnimationControl.
#pragma once

#include "animaker/stage/ShowTexts.h"
#include "engine/scene/FilmTime.h"
#include "engine/web/WebForm.h"

#include <optional>

namespace engine {
class VideoWriter;
}
class AnimationControl;
class ShowUpload;
class UIAnimationMaker;

class ShowSaving final : public Behaviour {
    DESCRIBED(ShowSaving)

    static constexpr float FilmPart = 0.8f; // of the progress that the user sees

    void SaveKey();
    void StartScreenShoot(); // without a film
    void StopFilm();         // before the show is over
    bool IsFilming() const { return filming_.has_value(); }
    void CheckSaved(const Callback<bool>& known) const; // just as it is now

protected:
    void Created() override;
    void LateFrame() override;

private:
    // The fields of a saved show, but for its poses, its files and its id.
    using Texts = Map<std::string, std::string>;
    void Read(const Callback<Texts, ShowTexts::Written>& done) const;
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
    Ref<UIAnimationMaker> View() const;

    Ref<AnimationControl> stage_;
    Ref<ShowUpload> upload_;
    std::optional<engine::FilmTime> filming_;
    Shared<engine::VideoWriter> writer_;
    int pictures_ = 0;
    bool isBusy_ = false, isSaved_ = false;

    // What there is already, for the show as these texts have it.
    Texts texts_;
    engine::WebForm poses_;
    std::string clips_; // the file for others who want to move like that
    std::string film_;  // in the album
    std::string imageByte;
    struct Files {
        std::string image, video, show;
    };
    std::optional<Files> sent_;
};
