/*
 * Shows a banner for a gift that arrives as text. The controller reads the text, pushes the view
 * unless it is up already, and has GiftSendView fill it. The banner times itself: IEShow fades it
 * in and out and then sends CLOSE_GIFT_SEND_VIEW, on which the controller closes the view.
 */
#include "commerce/gifts/UIGiftSendCtr.h"

#include "config/tables/rows/ThingRows.h"
#include "core/events/MessageTypes.h"
#include "engine/layout/LayoutSize.h"
#include "engine/text/PeersText.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(UIGiftSendView, brask::uikit::BaseView)
DESCRIBE(UIGiftSendCtr, brask::uikit::BaseController)
DESCRIBE(GiftSendView, Behaviour,
         FIELDS(txt_sendName, txt_getName, txt_giftNum, rawImage_send_Icon, rawImage_getName_Icon,
                rawImage_gift_Icon))

using brask::uikit::UIManager;

void UIGiftSendCtr::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_GIFT_SEND_VIEW, {this, &UIGiftSendCtr::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_GIFT_SEND_VIEW, {this, [this](const Any&) { OnCloseView(); }});
    Watcher::On(MessageTypes::SceneQuit, {this, &UIGiftSendCtr::OnCloseView});
}

void UIGiftSendCtr::OnOpenView(const Any& message) {
    auto gift = GiftMessage::Read(message.As<std::string>());
    // Text that can't be read changes nothing: a banner that is up stays and runs out as usual.
    if (!gift)
        return;
    if (!uIGiftSendView)
        uIGiftSendView =
            UIManager::Inst()->PushView(EnumUIView::UIGiftSendView).As<UIGiftSendView>();
    uIGiftSendView->Frame()->Get<GiftSendView>()->SetData(*gift);
}

void UIGiftSendCtr::OnCloseView() { UIManager::Close(uIGiftSendView); }

// -- The banner --------------------------------------------------------------------------------------------------

static void ShowPerson(const GiftMessage::Person& person, const Ref<engine::Label>& name,
                       const Ref<engine::Picture>& head) {
    constexpr float Widest = 240;
    name->SetText(engine::PeersText(person.name));
    // A name that needs 180 gets 180, one that needs 300 gets 240, so a long name can't push the
    // rest of the banner aside.
    name->ThisNode().GetOrAdd<engine::LayoutSize>()->SetPreferred(
        {std::min(name->PreferredWidth(), Widest), -1});
    PictureLoader::ShowHead(head, person.avatar, person.id);
}

void GiftSendView::SetData(const GiftMessage& gift) {
    ShowPerson(gift.from, txt_sendName, rawImage_send_Icon);
    ShowPerson(gift.to, txt_getName, rawImage_getName_Icon);
    txt_giftNum->SetText("x" + ToText(gift.count));
    auto row = gift.Row();
    // A gift that has no row in the table still shows its people and its count, with no icon path.
    PictureLoader::Show(rawImage_gift_Icon, row ? std::string(row->gifts_icon) : "",
                        DownType::Texture);
    // The former gift's routine would otherwise close the banner under the new one: a gift that
    // comes after 2.5 seconds would be gone half a second later.
    StopRoutine("IEShow");
    StartRoutine(IEShow());
}

Routine GiftSendView::IEShow() {
    auto group = ThisNode().Get<engine::CanvasGroup>();
    group->SetAlpha(0);
    // The fade isn't awaited, so the two seconds include it: one to come up, one in full, and then
    // one to go.
    group->FadeTo(1, 1);
    co_await Seconds(2);
    group->FadeTo(0, 1);
    co_await Seconds(1);
    SendMessage(GameCustomEvent::CLOSE_GIFT_SEND_VIEW, {});
}
