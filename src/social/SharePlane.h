// SharePlane: a small sheet that invites friends. Pages that hold one show it with SetShow(true).
#pragma once

namespace engine {
class Button;
}

class SharePlane final : public Behaviour {
    DESCRIBED(SharePlane)

    void FirstRun() override; // hides it
    void SetShow(bool show) { ThisNode().SetActive(show); }
    void CloseClick() { SetShow(false); }
    void Invite(); // with a link that says who does

    Ref<engine::Button> closeBtn;
};
