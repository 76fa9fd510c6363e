// FilmScreen: a photo, or a film, which is loaded when it is to be played. A tap plays and pauses it, a slider goes
// elsewhere. UI/PhotoVideo/UIPhotoVideoShow has the nodes for it; those for the time and the
// slider are free to miss.
#pragma once

#include "assets/download/DownType.h"
#include "core/util/Latest.h"

namespace engine {
class Button;
class Label;
class Picture;
class Slider;
class VideoPlayer;
} // namespace engine

class FilmScreen final : public Behaviour {
    DESCRIBED(FilmScreen)

    void ShowPhoto(const std::string& address, DownType type = DownType::Album);
    void ShowFilm(const std::string& address, const std::string& still);
    void Stop();   // for good
    void Repeat(); // again and again

    void Btn_VideoPlay(); // plays the film, or pauses it
    void GoTo(const float& part);

    static std::string TimeText(double seconds); // "01:05"; without hours

protected:
    void FirstRun() override;
    void PerFrame() override;
    void Disabled() override;

private:
    void Show(const std::string& film);
    void StopLoading();
    void OnCovered();
    void OnLoaded(const bool& isThere);

    Ref<engine::Picture> Photo;
    Ref<engine::VideoPlayer> film;
    Ref<engine::Button> Play;
    Ref<engine::Slider> Where;
    Ref<engine::Label> Now, Length;
    Ref<Node> Loading;
    std::string address_; // of the film; "" for photos
    int second_ = 0;      // the second that is written
    Latest load_{this};
};
