// UIPhotoVideoShow: one photo or film over the whole screen.
#pragma once

namespace engine {
class Label;
}
class FilmScreen;

class UIPhotoVideoShow final : public Behaviour {
    DESCRIBED(UIPhotoVideoShow)

    void Btn_CloseBtn();

protected:
    void FirstRun() override;

private:
    Ref<FilmScreen> Screen;
    Ref<engine::Label> When;
};
