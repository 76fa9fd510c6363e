/*
 * Follows one screen from Show to Hide. Three ScreenItemUI take turns: userUI is in the middle,
 * and during a swipe the other two stand above and below it with covers. ChatSliderVideoRefresh
 * turns the finger into distances for RefreshDistance, which moves the pictures and notes in
 * m_currentVideos where the swipe leads; ChangeList then plays that film, or UIRecover puts
 * everything back. While m_currentVideos is set, OnStarted leaves the pictures alone.
 */
#include "components/screens/panel/ChatVideoPlay.h"

#include "components/screens/VideoBinderComponent.h"
#include "components/screens/panel/ScreenItemUI.h"
#include "components/screens/panel/VideoAppGirdScroll.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Rectangle.h"
#include "engine/video/VideoPlayer.h"

DESCRIBE(ChatSliderVideoRefresh, Behaviour)
DESCRIBE(ChatVideoPlay, Behaviour,
         FIELDS(UIZero, UIFirst, UISecond, swipe, VolumeSlider, PlaySetButton, m_videoShort_button,
                FirstCanvs, SecondCanvas, videoAppGirdScroll),
         METHODS(Hide, ShowShort, SetPlayIcon, OnVolume))

// -- Opening and closing -----------------------------------------------------------------------------------------

void ChatVideoPlay::Show(const Ref<VideoBinderComponent>& screen) {
    if (!screen || !screen->m_videoPlayer || screen->m_videoPlayer->Address().empty())
        return;
    currentVideo = screen;
    screen->StartPlayerEvent = {this, &ChatVideoPlay::OnStarted};
    ThisNode().SetActive(true);
    if (screen->m_audioSource)
        VolumeSlider->SetValueSilently(screen->m_audioSource->volume);
    ShowPlayIcon();
    m_videoShort_button->SetOn(true);
    userUI = UIZero;
    CurrentSeleVideo();
}

void ChatVideoPlay::Hide() {
    // What follows this block runs without a screen too, as PerFrame also comes here when the
    // screen is gone.
    if (auto screen = std::exchange(currentVideo, nullptr)) {
        screen->StartPlayerEvent = {};
        if (auto film = screen->m_videoPlayer; film && film->IsPrepared())
            film->Play(); // a paused film would look broken in the room
    }
    m_currentVideos = nullptr; // the end of a swipe chooses nothing any more
    swipe->EndDrag();
    ThisNode().SetActive(false);
}

void ChatVideoPlay::PerFrame() {
    if (!currentVideo) // the room was left
        return Hide();
    if (SecondCanvas->IsActive() && videoAppGirdScroll->Films() != currentVideo->data->screenVideos)
        PErsonalShowList(); // others may add films too
}

// Enter reads the player of the current screen, so one must be set.
void ChatVideoPlay::CurrentSeleVideo() {
    for (const auto& item : {UIZero, UIFirst, UISecond})
        item->ThisNode().SetActive(item == userUI);
    userUI->ThisNode().Rectangle().SetAnchoredPosition({});
    userUI->Enter();
}

void ChatVideoPlay::OnStarted(const Ref<engine::VideoPlayer>&, const Film&) {
    if (!m_currentVideos) // after a swipe, it is called when the finger is up
        CurrentSeleVideo();
}

void ChatVideoPlay::ShowShort(bool isOn) {
    FirstCanvs->SetActive(isOn);
    SecondCanvas->SetActive(!isOn);
    if (!isOn)
        PErsonalShowList();
}
void ChatVideoPlay::PErsonalShowList() {
    if (currentVideo)
        videoAppGirdScroll->OnClick(currentVideo->data->screenVideos);
}

void ChatVideoPlay::Play(const Film& film) {
    if (!currentVideo)
        return;
    userUI->Refresh();
    // Compares the objects, not their addresses: a tap on the film that is on doesn't start it
    // over.
    if (film == currentVideo->currentUrl) {
        if (const auto& player = currentVideo->m_videoPlayer; player->IsPrepared())
            player->Play(); // goes on if it was paused
        return;
    }
    userUI->SetRawImage(film->video_img); // the cover shows until the film begins
    currentVideo->VideoPlay(film);
}

void ChatVideoPlay::OnVolume(float volume) {
    if (currentVideo && currentVideo->m_audioSource)
        currentVideo->m_audioSource->volume = volume;
}

void ChatVideoPlay::SetPlayIcon() {
    if (!currentVideo)
        return;
    currentVideo->data->playFunc = currentVideo->data->playFunc == 0 ? 1 : 0;
    ShowPlayIcon();
}
void ChatVideoPlay::ShowPlayIcon() {
    PlaySetButton->SetIcon(currentVideo->data->playFunc == 0 ? "refresh" : "dice");
}

// -- Swipes ----------------------------------------------------------------------------------------------------------

void ChatVideoPlay::RefreshDistance(float total, float step) {
    // `total` counts from where the finger began, `step` from its last event. Up to 8 nothing
    // moves, so a trembling tap isn't a swipe.
    constexpr float still = 8;
    if (!currentVideo || std::abs(total) <= still)
        return;
    const auto& films = currentVideo->data->screenVideos;
    auto at = std::ranges::find(films, currentVideo->currentUrl);
    if (at == films.end())
        return;
    const bool isUp = total > 0;
    const bool hasBefore = at != films.begin(), hasNext = at + 1 != films.end();
    // At either end of the list the pictures go back and the finger is let go: what it does from
    // here on counts for nothing until a new drag begins.
    if (isUp ? !hasNext : !hasBefore) {
        UIRecover();
        return swipe->EndDrag();
    }
    // Once for each swipe; a second time would throw the pictures above and below back to where
    // they started.
    if (!m_currentVideos)
        Arrange(hasBefore ? (*(at - 1))->video_img : "", hasNext ? (*(at + 1))->video_img : "");
    // Chosen anew with each move, as the finger may turn back past its start: at 30 it is the next
    // film, at -30 the one before.
    m_currentVideos = isUp ? *(at + 1) : *(at - 1);
    nextUI_ = isUp ? canDownUSerUI : canUpUSerUI;
    for (const auto& item : {userUI, canUpUSerUI, canDownUSerUI}) {
        auto& place = item->ThisNode().Rectangle();
        place.SetAnchoredPosition(place.AnchoredPosition() + Vector2(0, step));
    }
    // Far enough to change before the finger is up: with a height of 1800, beyond 600.
    if (std::abs(total) > ThisNode().Rectangle().Height() / 3)
        ChangeList();
}

void ChatVideoPlay::Arrange(const std::string& above, const std::string& below) {
    constexpr float gap = 140;
    // Takes the two that aren't in the middle: with UIZero there, UIFirst goes above and UISecond
    // below; with UISecond there, UIZero goes above and UIFirst below.
    canUpUSerUI = userUI == UIZero ? UIFirst : UIZero;
    canDownUSerUI = userUI == UISecond ? UIFirst : UISecond;
    canUpUSerUI->SetRawImage(above);
    canDownUSerUI->SetRawImage(below);
    const float way = ThisNode().Rectangle().Height() + gap;
    canUpUSerUI->ThisNode().Rectangle().SetAnchoredPosition({0, way});
    canDownUSerUI->ThisNode().Rectangle().SetAnchoredPosition({0, -way});
    canUpUSerUI->ThisNode().SetActive(!above.empty());
    canDownUSerUI->ThisNode().SetActive(!below.empty());
}

void ChatVideoPlay::ChangeList() {
    if (!currentVideo || !m_currentVideos)
        return;
    // Lets the finger go, so that its OnEndDrag finds nothing to do and doesn't change the film
    // again.
    swipe->EndDrag();
    // Emptied before VideoPlay, or OnStarted would still take it for a swipe and not show the new
    // film.
    auto film = std::exchange(m_currentVideos, nullptr);
    for (const auto& item : {userUI, canUpUSerUI, canDownUSerUI}) {
        item->Refresh();
        // Turns the new one on even if Arrange left it hidden for want of a cover.
        item->ThisNode().SetActive(item == nextUI_);
    }
    userUI = nextUI_;
    userUI->ThisNode().Rectangle().SetAnchoredPosition({});
    currentVideo->VideoPlay(film); // its picture comes with it
}

void ChatVideoPlay::UIRecover() {
    if (std::exchange(m_currentVideos, nullptr))
        CurrentSeleVideo();
}

void ChatSliderVideoRefresh::Created() { chatVideoPlay = ThisNode().GetAbove<ChatVideoPlay>(); }
void ChatSliderVideoRefresh::OnBeginDrag(const engine::PointerEvent& event) {
    // A second finger can't take over a swipe.
    if (finger_)
        return;
    finger_ = event.pointer;
    timeStart = Clock::SinceStart();
    start1 = start2 = event.PositionIn(ThisNode()).y;
}
void ChatSliderVideoRefresh::OnDrag(const engine::PointerEvent& event) {
    if (finger_ != event.pointer)
        return;
    const float now = event.PositionIn(ThisNode()).y;
    const float step = now - std::exchange(start2, now);
    chatVideoPlay->RefreshDistance(now - start1, step);
}
void ChatSliderVideoRefresh::OnEndDrag(const engine::PointerEvent& event) {
    constexpr float enough = 84;
    constexpr double shortest = 0.1; // seconds
    if (finger_ != event.pointer)
        return;
    finger_.reset();
    // Measured up to the last OnDrag: 90 in 0.3 seconds changes the film, 90 in 0.05 goes back.
    if (Clock::SinceStart() - timeStart > shortest && std::abs(start2 - start1) > enough)
        chatVideoPlay->ChangeList();
    else
        chatVideoPlay->UIRecover();
}
