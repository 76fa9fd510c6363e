/*
 * Asks before work on an open page is thrown away. Cancel shows the question only while the page
 * is open and IsTouched, and OnAnswer closes on a yes; otherwise Cancel closes at once. Leave asks
 * nothing itself. A page that is disabled takes back its question.
 */
#include "components/boards/BoardPage.h"

#include "core/events/MessageTypes.h"
#include "engine/device/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/LeaveQuestion.h"

void BoardPage::Enabled() {
    Watcher::Dispatch(MessageTypes::movehandleholdup); // a thumb may still be on the joystick
    room_.HideButtons();
}
void BoardPage::Disabled() {
    room_.Show();
    ForgetQuestion();
}

void BoardPage::Fit(float scale) {
    Log::Info("适配:" + ToText(scale));
    auto page = ThisNode().Find("bg");
    if (!page)
        return;
    // What has an upright place of its own fits already.
    if (const Vector2 size = page->Rectangle().Size(); size.y > size.x)
        return page->SetLocalScale(Vector3::One);
    // On narrow screens the canvas has made all smaller already.
    const float unit = engine::Device::ScreenSize().y / 1080;
    // Dividing by PixelsPerUnit takes out the canvas's own scaling: on a screen 720 high, unit is
    // 0.667, and with 0.667 pixels per unit the page gets just `scale`.
    page->SetLocalScale(Vector3::One * (scale * unit / engine::Canvas::Of(*page)->PixelsPerUnit()));
}

Ref<Whereabouts> BoardPage::Touched() {
    for (const auto& page : Node::FindBehaviours<BoardPage>())
        if (page->isOpen_ && page->IsTouched())
            return page;
    return nullptr;
}

void BoardPage::Cancel() {
    if (isOpen_ && IsTouched())
        HintBillboard::Show("提示", mayGo_, {this, &BoardPage::OnAnswer});
    else
        Close();
}
void BoardPage::OnAnswer(bool isSure) {
    if (isSure)
        Close();
}
void BoardPage::ForgetQuestion() { HintBillboard::TakeBack({this, &BoardPage::OnAnswer}); }

void BoardPage::Ask(const Callback<>& agreed) {
    ForgetQuestion(); // one is enough
    LeaveQuestion::Ask(agreed);
}
void BoardPage::Leave(const Callback<>& left) {
    Close();
    left();
}
void BoardPage::Close() {
    // A second finger in the same frame finds isOpen_ false, so close_ isn't sent twice.
    if (std::exchange(isOpen_, false))
        SendMessage(close_);
}
