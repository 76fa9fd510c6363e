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
    Pause->SetActive(film->IsPrepared() && !film->IsPlaying()); // a swipe that leads back to it
    PictureLoader::Show(picture, "", DownType::Album);          // nor one that is still on its way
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
    bool wasPlaying = film->IsPlaying();
    if (wasPlaying)
        film->Pause();
    else if (film->IsPrepared())
        film->Play();
    Pause->SetActive(wasPlaying);
}
