// WatchMovieVideoMono: the panel of a room's screen. It shows what plays there, its list of films and shelves of
// ready-made ones, and takes links to others. What one chooses plays for everybody in the room; the sound and
// where in the film one is are one's own.
#pragma once

#include "components/screens/ScreenVideoSelect.h"

class ChatVideoPlay;
class VideoBinderComponent;
class VideoCategoryItem;
class WatchMovieHistoryScroolView;
class WatchMovieVideoScrollView;
namespace engine {
class Button;
class InputField;
class Label;
class Picture;
class Slider;
class VideoPlayer;
} // namespace engine

class WatchMovieVideoMono final : public Behaviour {
    DESCRIBED(WatchMovieVideoMono)
    using Film = Shared<AnimatorEditor::ScreenVideoSelect>;

    void Enter(const Ref<VideoBinderComponent>& screen);
    void Exit(); // lets go of the screen
    const Ref<VideoBinderComponent>& Screen() const { return m_VideoBinderComponent; }
    void PlayFromList(const Film& film);
    void AddPlayVideo(const Film& film, bool play);
    void SystemPage(const std::string& category, const Callback<List<Film>>& completed);
    // Does nothing if another one was chosen meanwhile.
    void ShowSystemPage(const std::string& category);
    void AskAgain();                                 // for what shows, if it was refused
    static std::string ToTimeFormat(double seconds); // "75:05"

    // The template's.
    void CloseClick();
    void ShowAll(); // over the whole screen
    void ShowOwn(bool isOn);
    void ShowVolume();
    void AddLinkClick();
    void RetClick();
    void OnLink(const std::string& link);
    void SureAddLinkClick();
    void OnVolume(float volume);

protected:
    void PerFrame() override;

private:
    struct Link {
        std::string address;
        Film film;                    // once it is checked
        Ref<VideoBinderComponent> to; // since the tap that adds it
        int chosen = 0;               // the film that was chosen there at the tap
    };
    void Add(std::shared_ptr<Link> link);
    void LetLinkGo();
    void ForgetLink();
    enum class Page { Films, Link };
    void CanvasGroupChanged(Page page);
    void StartPlayereventHandle(const Ref<engine::VideoPlayer>& player, const Film& film);
    void UpdataPlayerEventHandle(const Ref<engine::VideoPlayer>& player, const Film& film);
    void ShowName();
    void TimeM(engine::VideoPlayer& player);
    void ExitPointer(engine::VideoPlayer& player);
    void RefreshList();
    void MakeCategories();

    Ref<VideoBinderComponent> m_VideoBinderComponent;
    Map<std::string, List<Film>> _dicCategory;
    std::string category_; // the one that shows
    List<Film> listed_;    // the screen's list as it shows
    Film playing_;
    std::string name_; // the one that shows
    bool IsShow = false;
    enum class Slider {
        Follows,
        Held,
        Put
    } slider_ = Slider::Follows;    // Put: until the film is there
    int second_ = -1, length_ = -1; // what the labels show
    std::shared_ptr<Link> link_;    // the one that was pasted last

    // From the template.
    Ref<Node> bg, first, second;
    Ref<Node> own, others; // the two pages of the first one
    Ref<engine::Picture> m_videoRaw_Raw;
    Ref<engine::Label> m_movieName_Text, m_movieTime_Text, m_playCount_Text;
    Ref<engine::Slider> m_movieprograss_Slider, m_volume_slider;
    Ref<engine::InputField> m_link_Input;
    Ref<engine::Button> m_sureAddLink_button;
    Ref<Node> m_topScroll_rect;
    Ref<VideoCategoryItem> category; // copied for each shelf
    Ref<WatchMovieVideoScrollView> m_WatchMovieVideoScrollView;
    Ref<WatchMovieHistoryScroolView> m_WatchMovieHistoryScroolView;
    Ref<ChatVideoPlay> viewer;
};
