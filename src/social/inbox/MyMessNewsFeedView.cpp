/*
 * Turns news into banners that slide down from the upper edge, wait, and slide up again.
 * ShowAllList first looks for a banner of the same person with the same button, to refill it or
 * send it away, and otherwise copies Item. OnShow fills the copy and starts IECome, whose slide
 * ends in Stay, whose timer ends in UITweenBack, which destroys the node. mIsTween marks a banner
 * that is leaving: it can't be renewed and doesn't slide in any more.
 */
#include "social/inbox/MyMessNewsFeedView.h"

#include "chat/messages/JsonChatDataList.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/scene/Scene.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Backdrop.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "net/http/SharedCall.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/inbox/MyMessNewsFeedController.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/NewbieGuideConfig.h"
#include "ui/widgets/BackKey.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(MyMessNewsFeedView, brask::uikit::BaseView)
DESCRIBE(UIMyMessNewsFeed, Behaviour, FIELDS(Item))
DESCRIBE(UIMyMessNewsFeedItem, Behaviour,
         FIELDS(Head, Room, Name, Words, ButtonText, Action, Close),
         METHODS(Btn_ClickFun, Btn_All, UITweenBack))

// -- The view ---------------------------------------------------------------------------------------------------------

bool MyMessNewsFeedView::IsBuilding() {
    auto decoration = brask::uikit::Emvc::Inst()->ViewMgr()->GetView(EnumUIView::DecorationView);
    return engine::Scene::Current().Name() == "RTCEditor" || (decoration && decoration->IsShow());
}

void MyMessNewsFeedView::NewsFeed(const Shared<JsonChatDataList>& news) {
    // News that comes while the user builds is dropped, not kept for later.
    if (Frame() && !IsBuilding())
        Frame()->Get<UIMyMessNewsFeed>()->ShowAllList(news);
}

void UIMyMessNewsFeed::ShowAllList(const Shared<JsonChatDataList>& news) {
    if (mGuideItemPrefab)
        return;
    auto banner = NewsBanner::Of(*news);
    if (!banner)
        return;
    // Item itself may be met here too, but its banner_ was never filled, and IsOlderThan wants a
    // user, so it doesn't match. For the same reason news without a user gets a new banner each
    // time.
    for (Node* shown : std::vector(Item->Parent()->Children())) // each person has one banner
        if (auto item = shown->Get<UIMyMessNewsFeedItem>(); item && item->IsOlderThan(*banner)) {
            // False if the old one is leaving or has news of another kind. It is then sent away,
            // and a new banner comes below.
            if (item->Renew(*banner))
                return;
            item->UITweenBack();
        }
    auto node = Item->Copy(Item->Parent());
    node->SetActive(true);
    auto item = node->Get<UIMyMessNewsFeedItem>();
    item->OnShow(*banner);
    // Asked only after OnShow: until Fill has run, banner_ holds the default of 3 seconds, and a
    // guide's banner would pass for an ordinary one.
    if (!item->Stays())
        return;
    mGuideItemPrefab = item;
    auto guide = Create<NewbieGuideConfig>();
    guide->mguide_trigge_pos = "UIMyMessNewsFeedJump7_Guide";
    guide->mView = node;
    SendMessage(GameCustomEvent::OPEN_NewbieGuide_VIEW, guide);
}

// -- One of them --------------------------------------------------------------------------------------------------------

void UIMyMessNewsFeedItem::Created() {
    Watcher::On(MessageTypes::friendFollow, {this, &UIMyMessNewsFeedItem::OnFollowed});
}

// The user has followed them back somewhere else.
void UIMyMessNewsFeedItem::OnFollowed(const std::string& userId, const int& follow) {
    if (banner_.isFollower && banner_.user == userId && MakingFriendProxy::IsFollowed(follow))
        UITweenBack();
}

void UIMyMessNewsFeedItem::OnShow(const NewsBanner& banner) {
    Fill(banner);
    // Position 0 is where it rests. It starts one whole height above: a banner 120 high starts at
    // 120, IECome brings it to 0 and UITweenBack takes it to 120 again.
    ThisNode().Rectangle().SetAnchoredPosition({0, ThisNode().Rectangle().Height()});
    StartRoutine(IECome());
}

bool UIMyMessNewsFeedItem::Renew(const NewsBanner& banner) {
    if (mIsTween || banner.kind != banner_.kind) // its button would lead elsewhere than it said
        return false;
    Fill(banner);
    ThisNode().SetLastSibling();
    // Starts the full time anew. If the banner is still coming down no timer runs yet, and the end
    // of the slide will start it with the new `stays`.
    if (wait_.IsRunning())
        Stay();
    return true;
}

void UIMyMessNewsFeedItem::Fill(const NewsBanner& banner) {
    banner_ = banner;
    Name->SetText(banner.name);
    Words->SetText(banner.words);
    Words->ThisNode().SetActive(!banner.words.empty());
    Head->ThisNode().SetActive(banner.room.empty() && !banner.user.empty());
    Room->ThisNode().SetActive(!banner.room.empty());
    PictureLoader::ShowHead(Head, banner.head, banner.user);
    PictureLoader::Show(Room, banner.room, DownType::Texture);
    // Looks at the first character, so `button` may be empty but not null.
    Action->SetActive(*banner.button != 0);
    Close->SetActive(banner.stays >= NewsBanner::Long);
    ShowTranslated(ButtonText, banner.button);
    if (banner.isFollower)
        AskWhoBegan();
}

Routine UIMyMessNewsFeedItem::IECome() {
    while (!Stays() && WouldHideAQuestion())
        co_await Seconds(0.25f);
    // Sliding in now would end the slide that UITweenBack began, and with it the Destroy that
    // waits at its end.
    if (mIsTween)
        co_return; // it was closed before it came into sight
    SlideTo(0, 1, {this, [this] {
                       if (!Stays())
                           Stay();
                   }});
    constexpr float UntilRead = 0.4f;
    co_await Seconds(UntilRead); // earlier taps were meant for what it covers
    ThisNode().Get<engine::CanvasGroup>()->SetBlocksPointers(true);
}

void UIMyMessNewsFeedItem::Stay() {
    // A held button gives the banner another full turn: with 3 seconds, it is looked at after 3,
    // then after 6.
    auto leave = [this] { // waits while a finger is on a button
        const auto buttons = ThisNode().GetAllBelow<engine::Button>();
        std::ranges::any_of(buttons, &engine::Button::IsHeld) ? Stay() : UITweenBack();
    };
    wait_.Kill();
    // The old timer must be gone first, or a renewed banner would leave when its first news was
    // due to.
    wait_ = engine::CallLater(this, banner_.stays, {this, leave});
}

// On a phone held sideways dialogs reach up to where banners come.
bool UIMyMessNewsFeedItem::WouldHideAQuestion() const {
    // Only a back button with a Backdrop is taken for a dialog; with any other there is nothing to
    // wait for.
    const auto back = BackKey::Button();
    if (!back || !back->Get<engine::Backdrop>())
        return false;
    const auto& place = ThisNode().Rectangle();
    // The banner is still above its place, so its area is moved down by its own offset to where it
    // will rest.
    const engine::Rect area = place.Area().Moved({0, -place.AnchoredPosition().y});
    return std::ranges::any_of(back->ThisNode().Parent()->Children(), [&](Node* part) {
        return part != &back->ThisNode() && part->IsActive() &&
               part->Rectangle().AreaIn(ThisNode()).Overlaps(area);
    });
}

// Whom the user follows already can't be followed back.
void UIMyMessNewsFeedItem::AskWhoBegan() {
    auto told = [this](const Json& reply) {
        if (!MakingFriendProxy::IsFollowed(reply["follow_status"][0]["follow"].AsInt()))
            return;
        Action->SetActive(false);
        // With Action off, Btn_All takes taps anywhere, so `go` has to be emptied too, or such a
        // tap would still run it.
        banner_.go = {};
    };
    SharedCall::Ask(PROTOCOLS::circlefriendFollowStatus, {{"user_ids", banner_.user}},
                    Callback<Json>(this, told), &SharedCall::Ignore, Asking::Quiet);
}

void UIMyMessNewsFeedItem::SlideTo(float up, float seconds, const Callback<>& then) {
    auto& place = ThisNode().Rectangle();
    slide_.Kill();
    // Begins where the banner is now, so one that is sent back halfway down doesn't jump.
    slide_ = engine::StartTween(this, seconds,
                                [&place, from = place.AnchoredPosition().y, up](float part) {
                                    place.SetAnchoredPosition({0, engine::Mix(from, up, part)});
                                })
                 .SetEase(engine::Ease::OutCubic)
                 .OnComplete(then);
}

void UIMyMessNewsFeedItem::UITweenBack() {
    // A second call would begin the slide again and put off the end of the banner.
    if (std::exchange(mIsTween, true))
        return;
    wait_.Kill();
    SlideTo(ThisNode().Rectangle().Height(), 0.5f, {this, [this] { Destroy(&ThisNode()); }});
}

void UIMyMessNewsFeedItem::OnDrag(const engine::PointerEvent& event) {
    pushed_ += event.DeltaIn(ThisNode()).y;
    // Movement adds up over one drag, and going down takes away: 6 up, 3 down and 8 up make 11,
    // which is enough. A banner that stays can't be pushed away.
    if (pushed_ > 10 && !Stays())
        UITweenBack();
}

// Only the first tap counts. `go` is taken out first, since it may close this banner.
void UIMyMessNewsFeedItem::Btn_ClickFun() {
    auto go = std::exchange(banner_.go, {});
    if (!go)
        return;
    // `go` may follow somebody and so bring OnFollowed here; with this set, UITweenBack then does
    // nothing to a node that is already given up.
    mIsTween = true;
    Destroy(&ThisNode());
    go();
}
void UIMyMessNewsFeedItem::Btn_All() {
    if (!Action->IsSwitchedOn())
        Btn_ClickFun();
}
