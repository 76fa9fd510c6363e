#include "components/boards/BoardComponent.h"

#include "components/framework/TriggerExtendComponent.h"
#include "ui/mvc/Emvc.h"

using brask::uikit::Emvc;

void BoardComponent::OpenPage(GameCustomEvent open, GameCustomEvent close, const Any& page) {
    close_ = close;
    if (!std::exchange(m_isPlay, true))
        Emvc::Inst()->EventBus()->AddListener(close, {this, &BoardComponent::OnPageClosed});
    SendMessage(open, page);
}

void BoardComponent::LookThrough(const Ref<Node>& onScreen, BoardCamera::People people) {
    if (!camera_)
        camera_ = BoardCamera::Look(&ThisNode(), onScreen, people);
}

void BoardComponent::OnPageClosed() {
    if (!std::exchange(m_isPlay, false))
        return;
    Emvc::RemoveListener(close_, Callback<>{this, &BoardComponent::OnPageClosed});
    // Now, or it would still let go of the camera after the page is opened again.
    DestroyNow(camera_);
    OnLeft();
    EnterClickTriggerExit(); // the next tap opens it again
}

void BoardComponent::Destroyed() {
    if (!m_isPlay)
        return;
    m_TriggerExtendComponent = nullptr; // so that OnPageClosed offers nothing on a board that goes
    OnPageClosed();
    SendMessage(close_);
}
