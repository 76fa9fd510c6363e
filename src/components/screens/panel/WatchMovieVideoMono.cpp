/*
 * Ties the panel to one screen at a time through that screen's two event slots, which Enter fills
 * and Exit empties. The start event resets what is shown, and the update event keeps the name, the
 * list and the time current. Films picked from the list, a shelf or a link go back to the screen
 * through VideoPlay or AddVideoData. Shelves are fetched by id and kept in _dicCategory. A pasted
 * link waits in link_ until it has been both checked and confirmed by a tap.
 */
#include "components/screens/panel/WatchMovieVideoMono.h"

#include "components/CLoadComponent.h"
#include "components/screens/VideoBinderComponent.h"
#include "components/screens/panel/ChatVideoPlay.h"
#include "components/screens/panel/FilmLink.h"
#include "components/screens/panel/VideoCategoryItem.h"
#include "components/screens/panel/WatchMovieHistoryScroolView.h"
#include "components/screens/panel/WatchMovieVideoScrollView.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Slider.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/video/VideoPlayer.h"
#include "net/http/SharedCall.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/PressElsewhere.h"

DESCRIBE(WatchMovieVideoMono, Behaviour,
         FIELDS(bg, first, second, own, others, m_videoRaw_Raw, m_movieName_Text, m_movieTime_Text,
                m_playCount_Text, m_movieprograss_Slider, m_volume_slider, m_link_Input,
                m_sureAddLink_button, m_topScroll_rect, category, m_WatchMovieVideoScrollView,
                m_WatchMovieHistoryScroolView, viewer),
         METHODS(CloseClick, ShowAll, ShowOwn, ShowVolume, AddLinkClick, RetClick, OnLink,
                 SureAddLinkClick, OnVolume))

using AnimatorEditor::ScreenVideoSelect;
using engine::VideoPlayer;

// -- Opening and closing -----------------------------------------------------------------------------------------

void WatchMovieVideoMono::Enter(const Ref<VideoBinderComponent>& screen) {
    // Empties the slots of the former screen before another is taken, so that it no longer calls
    // this panel. With a null screen nothing more happens.
    Exit();
    if (!screen)
        return;
    IsShow = true;
    bg->SetActive(true);
    viewer->Hide();
    CanvasGroupChanged(Page::Films);
    m_volume_slider->ThisNode().Parent()->SetActive(false); // it lies over the films
    LetLinkGo();
    m_VideoBinderComponent = screen;
    screen->StartPlayerEvent = {this, &WatchMovieVideoMono::StartPlayereventHandle};
    screen->UpdataPlayerEvent = {this, &WatchMovieVideoMono::UpdataPlayerEventHandle};
    // Shows a film that began before the panel opened. The screen must be set by now, as the
    // handler reads the volume from it.
    StartPlayereventHandle(screen->m_videoPlayer, screen->currentUrl);
    RefreshList();
    MakeCategories();
}

void WatchMovieVideoMono::Exit() {
    // The field is emptied at once, so a second Exit, such as the view's after CloseClick, finds
    // null and does nothing.
    if (auto screen = std::exchange(m_VideoBinderComponent, nullptr))
        screen->StartPlayerEvent = screen->UpdataPlayerEvent = {};
}

void WatchMovieVideoMono::CloseClick() {
    IsShow = false;
    Exit();
    bg->SetActive(false);
}

// A finger that goes down beside the panel closes it, and so does the end of its screen, or of the user's right to it.
void WatchMovieVideoMono::PerFrame() {
    if (!IsShow || viewer->IsShown())
        return;
    if (!m_VideoBinderComponent || !m_VideoBinderComponent->MayControl(OwnId()) ||
        PressElsewhere::Happens(*bg))
        CloseClick();
}

void WatchMovieVideoMono::CanvasGroupChanged(Page page) {
    first->SetActive(page == Page::Films);
    second->SetActive(page == Page::Link);
}

void WatchMovieVideoMono::ShowAll() {
    // A reference of its own, because CloseClick empties m_VideoBinderComponent before the viewer
    // gets the screen.
    auto screen = m_VideoBinderComponent;
    if (!screen || !screen->m_videoPlayer || screen->m_videoPlayer->Address().empty())
        return;
    CloseClick();
    viewer->Show(screen);
}

// -- What plays ----------------------------------------------------------------------------------------------------

void WatchMovieVideoMono::StartPlayereventHandle(const Ref<VideoPlayer>& player, const Film& film) {
    playing_ = film;
    slider_ = Slider::Follows;
    // No real time is -1, so the next TimeM writes the label even at 0 seconds.
    second_ = length_ = -1;
    m_videoRaw_Raw->SetTexture(player && film ? player->Picture() : nullptr);
    ShowName();
    m_movieTime_Text->SetText("");
    m_movieprograss_Slider->SetValueSilently(0);
    if (auto& sound = m_VideoBinderComponent->m_audioSource)
        m_volume_slider->SetValueSilently(sound->volume);
}

void WatchMovieVideoMono::ShowName() {
    const std::string name = playing_ ? std::string(playing_->videoName) : "";
    // std::exchange stores the new name and returns the old one, so the label is touched only when
    // the name has changed, although this runs at every update.
    if (std::exchange(name_, name) != name)
        m_movieName_Text->SetText(playing_ ? playing_->ShownName() : "");
}

void WatchMovieVideoMono::UpdataPlayerEventHandle(const Ref<VideoPlayer>& player,
                                                  const Film& film) {
    // Catches up with a film that changed without a start event reaching the panel.
    if (film != playing_)
        StartPlayereventHandle(player, film);
    ShowName(); // the name of a web page's film comes late
    // listed_ is the panel's own copy, so a difference means that the screen's list has changed
    // since it was last shown.
    if (listed_ != m_VideoBinderComponent->data->screenVideos)
        RefreshList(); // others may add films too
    if (player)
        TimeM(*player);
}

std::string WatchMovieVideoMono::ToTimeFormat(double seconds) {
    // Cuts off fractions and lifts negative times to 0. Minutes aren't turned into hours: 4505
    // seconds give 4505 / 60 = 75 and 4505 % 60 = 5, so "75:05".
    int whole = std::max(0, int(seconds));
    auto two = [](int number) { return (number < 10 ? "0" : "") + ToText(number); };
    return two(whole / 60) + ":" + two(whole % 60);
}

void WatchMovieVideoMono::TimeM(VideoPlayer& player) {
    constexpr float near = 0.02f;
    // Until the player is prepared both count as 0, and the label shows "00:00/00:00".
    const double length = player.IsPrepared() ? player.Info().length : 0;
    const double time = player.IsPrepared() ? std::min(player.Time(), length) : 0;
    // Leaves the label alone while both whole numbers match the stored ones.
    if (std::exchange(second_, int(time)) != int(time) ||
        std::exchange(length_, int(length)) != int(length))
        m_movieTime_Text->SetText(ToTimeFormat(time) + "/" + ToTimeFormat(length));
    // Without a length there is no part to work out, and the division below would be by zero.
    if (length <= 0)
        return;
    const float part = float(time / length);
    // While held, the slider belongs to the user. The first update after the release finds Held
    // without a hand on it and seeks once through ExitPointer, which sets Put. In Put the slider
    // stays where it was left, or it would jump back to the old time until the seek takes effect.
    // In a film of 600 seconds let go at 0.5, it follows again once the film is within 0.02, or 12
    // seconds, of 300.
    if (m_movieprograss_Slider->IsHeld())
        slider_ = Slider::Held;
    else if (slider_ == Slider::Held)
        ExitPointer(player);
    else if (slider_ == Slider::Put && std::abs(part - m_movieprograss_Slider->Value()) <= near)
        slider_ = Slider::Follows;
    if (slider_ == Slider::Follows)
        m_movieprograss_Slider->SetValueSilently(part);
}

void WatchMovieVideoMono::ExitPointer(VideoPlayer& player) {
    slider_ = Slider::Put;
    const float part = m_movieprograss_Slider->Value();
    const double length = player.Info().length;
    // A web page's film is moved through the screen, by whole seconds and by part, and other films
    // directly in the player. At 0.25 of 600 seconds the page gets 150 and 0.25. TimeM calls this
    // only with a length above 0.
    if (playing_ && playing_->type == ScreenVideoSelect::Page)
        m_VideoBinderComponent->YoutubePath(int(length * part), part);
    else
        player.SetTime(length * part);
}

void WatchMovieVideoMono::ShowVolume() {
    auto& bar = m_volume_slider->ThisNode();
    bar.Parent()->SetActive(!bar.Parent()->IsSwitchedOn());
}
void WatchMovieVideoMono::OnVolume(float volume) {
    if (m_VideoBinderComponent && m_VideoBinderComponent->m_audioSource)
        m_VideoBinderComponent->m_audioSource->volume = volume;
}

// -- What else could play ------------------------------------------------------------------------------------------

void WatchMovieVideoMono::RefreshList() {
    // Needs a screen. The copy is taken first, as the count below and the comparison in
    // UpdataPlayerEventHandle rely on it.
    listed_ = m_VideoBinderComponent->data->screenVideos;
    m_WatchMovieVideoScrollView->AddItem(listed_);
    // The shelf's items mark films that the screen has, so a changed list changes them too.
    m_WatchMovieHistoryScroolView->Refresh();
    m_playCount_Text->SetText(Translated("选集") + Format(" {0}/{1}", listed_.size(),
                                                          m_VideoBinderComponent->video_limit));
}

void WatchMovieVideoMono::PlayFromList(const Film& film) {
    if (!m_VideoBinderComponent)
        return;
    m_VideoBinderComponent->VideoPlay(film);
    m_VideoBinderComponent->Announce(film);
    m_WatchMovieVideoScrollView->Refresh();
}

void WatchMovieVideoMono::AddPlayVideo(const Film& film, bool play) {
    if (m_VideoBinderComponent)
        m_VideoBinderComponent->AddVideoData(film, {}, play);
}

void WatchMovieVideoMono::ShowOwn(bool isOn) {
    own->SetActive(isOn);
    others->SetActive(!isOn);
    if (!isOn)
        AskAgain();
}

void WatchMovieVideoMono::AskAgain() {
    // A shelf that was answered is in _dicCategory even if it is empty, so only one without an
    // answer is requested again.
    if (!_dicCategory.Get(category_))
        ShowSystemPage(category_);
}

// Once: they are the same for all screens.
void WatchMovieVideoMono::MakeCategories() {
    const auto& shelves = CLoadComponent::GetInstance()->videoCategories;
    // More than one child means that the tabs were made. If no shelves were known at the time,
    // none were made and the next Enter tries again.
    if (m_topScroll_rect->ChildCount() > 1)
        return;
    for (std::size_t i = 0; i < shelves.size(); ++i) {
        auto tab = category->ThisNode().Copy(m_topScroll_rect);
        tab->SetActive(true);
        tab->Get<VideoCategoryItem>()->SetData(this, shelves[i], int(i));
    }
}

void WatchMovieVideoMono::ShowSystemPage(const std::string& id) {
    category_ = id;
    m_WatchMovieHistoryScroolView->OnClick({}); // those of another one
    // The id is captured by copy. AskAgain passes category_ itself, and a reference to it would
    // match whatever was chosen later. If shelf "7" is requested and "9" is tapped before the
    // reply, the films of "7" are stored but not shown.
    SystemPage(id, {this, [=, this](const List<Film>& films) {
                        if (category_ == id)
                            m_WatchMovieHistoryScroolView->OnClick(films);
                    }});
}

void WatchMovieVideoMono::SystemPage(const std::string& id, const Callback<List<Film>>& completed) {
    // Without an id, completed is never called.
    if (id.empty())
        return;
    // A stored shelf is answered within this call, a new one only when its reply comes, so callers
    // must cope with both.
    if (const auto* known = _dicCategory.Get(id))
        return completed(*known);
    auto take = [=, this](const Json& reply) {
        List<Film> films;
        for (const Json& item : reply["video_list"]["list"].Items()) {
            auto film = Create<ScreenVideoSelect>();
            film->videoName = item["video_name"].AsText();
            film->video_url = item["video_url"].AsText();
            film->video_img = item["video_icon"].AsText();
            film->type = item["video_type"].AsInt();
            film->videoId = item["video_id"].AsText();
            film->video_type = item["video_direction"].AsText();
            films.push_back(film);
        }
        // Stored before completed runs. Only this handler stores a shelf, so one whose request
        // fails stays unknown and AskAgain can try it again.
        _dicCategory[id] = films;
        completed(films);
    };
    SharedCall::Ask("room/roomVideoNetworkSystem", {{"video_category_id", id}},
                    Callback<Json>(this, take), {&SharedCall::Ignore},
                    // No busy sign while its page is hidden.
                    SharedCall::BusyIf(others->IsActive()));
}

// -- Links -----------------------------------------------------------------------------------------------------------

void WatchMovieVideoMono::AddLinkClick() { CanvasGroupChanged(Page::Link); }
void WatchMovieVideoMono::RetClick() {
    CanvasGroupChanged(Page::Films);
    m_link_Input->SetTextSilently("");
    ForgetLink();
}

void WatchMovieVideoMono::LetLinkGo() {
    // Only a confirmed link has its screen in to. One that was merely pasted stays in the field,
    // even when the panel is opened anew.
    if (!link_ || !link_->to)
        return;
    m_link_Input->SetTextSilently("");
    ForgetLink();
}

// Only clears the page: a link that is on its way to the screen still arrives.
void WatchMovieVideoMono::ForgetLink() {
    // The check's callback holds its own share of the Link, so it outlives this reset.
    link_ = nullptr;
    m_sureAddLink_button->SetBusy(false);
}

void WatchMovieVideoMono::OnLink(const std::string& text) {
    if (!second->IsActive())
        return; // the page was left
    const std::string address(engine::Trim(text));
    if (link_ && link_->address == address)
        return; // the field was only touched
    ForgetLink();
    if (address.empty())
        return Toast("名字不能为空");
    link_ = std::make_shared<Link>();
    link_->address = address;
    // Three cases meet here. The link that is still in link_ updates the page. One that was
    // replaced but had been confirmed leaves the page alone and still goes to its screen. One that
    // was replaced without a tap is dropped.
    auto checked = [=, this, link = link_](FilmLink::Kind kind) {
        if (link != link_ && !link->to)
            return; // another one was pasted
        if (link == link_)
            m_sureAddLink_button->SetBusy(false);
        if (kind == FilmLink::Kind::Malformed || kind == FilmLink::Kind::Broken) {
            if (link == link_)
                ForgetLink();
            return Toast(kind == FilmLink::Kind::Broken ? "视频链接有问题" : "视频地址格式不正确");
        }
        link->film = Create<ScreenVideoSelect>();
        link->film->type =
            kind == FilmLink::Kind::Page ? ScreenVideoSelect::Page : ScreenVideoSelect::File;
        link->film->video_type = "1";
        link->film->video_url = link->address;
        link->film->isaddLink = true;
        // Does nothing until the tap has set the screen; the film then waits in the link.
        Add(link);
    };
    FilmLink::Check(address, {this, checked});
}

// The tap on this button also ends the writing, which has begun the check.
void WatchMovieVideoMono::SureAddLinkClick() {
    if (!m_VideoBinderComponent)
        return;
    if (!link_) // says what is missing, or tries a refused link again
        OnLink(m_link_Input->Text());
    // Still null if the field was empty or the check refused the link at once.
    if (!link_)
        return;
    // Keeps the screen of the tap, so the film goes there even if the panel has moved on to
    // another one.
    link_->to = m_VideoBinderComponent;
    link_->chosen = m_VideoBinderComponent->Chosen();
    // Busy only while the check is still out, as the film is set when it passes.
    m_sureAddLink_button->SetBusy(!link_->film);
    Add(link_);
}

// The link doesn't play if another film was chosen since the tap.
void WatchMovieVideoMono::Add(std::shared_ptr<Link> link) {
    // Called by both the tap and the finished check, in either order; whichever comes second finds
    // both fields set and adds the film.
    if (!link->to || !link->film)
        return;
    // If Chosen() was 4 at the tap and is 4 now, the film plays; if it is 5 by now, the film only
    // joins the list.
    link->to->AddVideoData(link->film, {}, link->chosen == link->to->Chosen());
    // A link pasted since then keeps its place on the page.
    if (link == link_)
        LetLinkGo();
}
