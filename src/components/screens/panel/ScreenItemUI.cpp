/*
 * Switches one picture between a cover and what the player shows. It keeps no screen of its own
 * but asks the ChatVideoPlay above it each time, so it follows whatever screen is open there.
 */
#include "components/screens/panel/ScreenItemUI.h"

#include "components/screens/VideoBinderComponent.h"
#include "components/screens/panel/ChatVideoPlay.h"
#include "engine/ui/Picture.h"
#include "engine/video/VideoPlayer.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(ScreenItemUI, Behaviour, FIELDS(picture, Pause), METHODS(OnTap))

const Ref<VideoBinderComponent>& ScreenItemUI::Screen() const {
    return ThisNode().GetAbove<ChatVideoPlay>()->Screen();
}

void ScreenItemUI::Enter() {
    const auto& film = Screen()->m_videoPlayer;
    // A swipe may lead back to a paused film.
    Pause->SetActive(film->IsPrepared() && !film->IsPlaying());
    PictureLoader::Show(picture, "", DownType::Album); // drops a cover that is still loading
    picture->SetTexture(film->Picture());
}
void ScreenItemUI::SetRawImage(const std::string& cover) {
    PictureLoader::Show(picture, cover, DownType::Album);
}
void ScreenItemUI::Refresh() { Pause->SetActive(false); }

void ScreenItemUI::OnTap() {
    const auto& screen = Screen();
    auto film = screen ? screen->m_videoPlayer : nullptr;
    if (!film)
        return;
    // Read before the change, as it also decides the mark. A film that neither plays nor is
    // prepared is left alone, and no mark shows.
    bool wasPlaying = film->IsPlaying();
    if (wasPlaying)
        film->Pause();
    else if (film->IsPrepared())
        film->Play();
    Pause->SetActive(wasPlaying);
}
