#include "commerce/gifts/UIGiftSendCtr.h"

#include "config/tables/rows/ThingRows.h"
#include "core/events/MessageTypes.h"
#include "engine/layout/LayoutSize.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(UIGiftSendView, brask::uikit::BaseView)
DESCRIBE(UIGiftSendCtr, brask::uikit::BaseController)
DESCRIBE(GiftSendView, Behaviour,
         FIELDS(Banner, txt_sendName, txt_getName, txt_giftNum, rawImage_send_Icon,
                rawImage_getName_Icon, rawImage_gift_Icon))

using brask::uikit::UIManager;

void UIGiftSendCtr::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_GIFT_SEND_VIEW, {this, &UIGiftSendCtr::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_GIFT_SEND_VIEW, {this, [this](const Any&) { OnCloseView(); }});
    Watcher::On(MessageTypes::SceneQuit, {this, &UIGiftSendCtr::OnCloseView});
}

void UIGiftSendCtr::OnOpenView(const Any& message) {
    auto gift = GiftMessage::Read(message.As<std::string>());
    if (!gift)
        return;
    if (!uIGiftSendView)
        uIGiftSendView =
            UIManager::Inst()->PushView(EnumUIView::UIGiftSendView).As<UIGiftSendView>();
    uIGiftSendView->Frame()->Get<GiftSendView>()->SetData(*gift);
}

void UIGiftSendCtr::OnCloseView() { UIManager::Close(uIGiftSendView); }

// -- The banner --------------------------------------------------------------------------------------------------

constexpr float Stays = 3;

void GiftSendView::SetData(const GiftMessage& gift) {
    constexpr std::size_t Most = 6; // somebody may send any number
    auto same = std::ranges::find_if(gifts_, [&](const GiftMessage& other) {
        return other.from == gift.from && other.to == gift.to && other.gift == gift.gift;
    });
    if (same != gifts_.end() && !(same == gifts_.begin() && isLeaving_)) {
        same->count = std::min(same->count + gift.count, GiftMessage::Most);
        if (same == gifts_.begin() && isShowing_) {
            until_ = Clock::Now() + Stays;
            txt_giftNum->SetText("x" + ToText(same->count));
            txt_giftNum->ThisNode().SetLocalScale(Vector3::One * 1.5f);
            engine::ScaleTo(&txt_giftNum->ThisNode(), Vector3::One, 0.24f, engine::Ease::OutBack);
        }
    } else if (gifts_.size() < Most) {
        gifts_.push_back(gift);
    }
    if (!std::exchange(isShowing_, true))
        StartRoutine(IEShow());
}

Routine GiftSendView::IEShow() {
    const float high = Banner->Rectangle().Height() * 2;
    const float home = Banner->Rectangle().AnchoredPosition().y;
    auto slide = [this](float from, float to, engine::Ease ease) {
        auto& place = Banner->Rectangle();
        engine::StartTween(this, 0.42f, [&place, from, to](float part) {
            place.SetAnchoredPosition({place.AnchoredPosition().x, engine::Mix(from, to, part)});
        }).SetEase(ease);
    };
    while (!gifts_.empty()) {
        ShowGift();
        slide(home + high, home, engine::Ease::OutBack);
        until_ = Clock::Now() + Stays;
        co_await Until([this] { return Clock::Now() >= until_; });
        isLeaving_ = true;
        slide(home, home + high, engine::Ease::InQuad);
        co_await Seconds(0.42f);
        isLeaving_ = false;
        gifts_.pop_front();
    }
    SendMessage(GameCustomEvent::CLOSE_GIFT_SEND_VIEW, {});
}

static void ShowPerson(const GiftMessage::Person& person, const Ref<engine::Label>& name,
                       const Ref<engine::Picture>& head) {
    constexpr float Widest = 240;
    name->SetText(engine::PeersText(person.name));
    name->ThisNode().GetOrAdd<engine::LayoutSize>()->SetPreferred(
        {std::min(name->PreferredWidth(), Widest), -1});
    PictureLoader::ShowHead(head, person.avatar, person.id);
}

void GiftSendView::ShowGift() {
    const GiftMessage& gift = gifts_.front();
    ShowPerson(gift.from, txt_sendName, rawImage_send_Icon);
    ShowPerson(gift.to, txt_getName, rawImage_getName_Icon);
    txt_giftNum->SetText("x" + ToText(gift.count));
    auto row = gift.Row();
    PictureLoader::Show(rawImage_gift_Icon, row ? std::string(row->gifts_icon) : "",
                        DownType::Texture);
}
