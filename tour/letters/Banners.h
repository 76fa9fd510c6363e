// Banners for the tour: news that somebody brings, and what they look like.
#pragma once

#include "chat/messages/JsonChatDataList.h"
#include "engine/input/Touch.h"
#include "social/inbox/JsonMessageMineData.h"
#include "social/inbox/MyMessNewsFeedController.h"
#include "tour/Tour.h"

inline Shared<JsonChatDataList> News(int event, int kind, const JsonMessageMineList& from,
                                     const char* words) {
    auto news = Create<JsonChatDataList>();
    news->event_type = event;
    news->sub_type = kind;
    news->content = words;
    news->master = Create<JsonChat_Master>();
    news->master->user_id = from.user_id;
    news->master->nickname = from.title;
    news->master->avatar = from.icon_url;
    return news;
}

// The one that came last: neighbours may send some, too.
inline Ref<Node> Banner() {
    auto all = Node::FindInWorld("UGUI/UILayerGuide/MyMessNewsFeedView/UIMyMessNewsFeed");
    return all->Child(all->ChildCount() - 1);
}

// Its button, or all of it if it has none.
inline Result<void> TapBanner(const Ref<Node>& banner) {
    auto card = banner->Find("Card"), action = card->Find("Action");
    return engine::Touch::Tap(action->IsSwitchedOn() ? action : card->Find("Texts"));
}

// Lets the news come and touches their banner. A neighbour's may come over it and stay longer: then they come again.
inline void TouchBanner(
    Tour& tour, const Shared<JsonChatDataList>& news,
    const std::function<Result<void>(const Ref<Node>& banner)>& touch = &TapBanner) {
    tour.Until(
        [&] {
            MyMessNewsFeedController::GetInstance()->NewsFeed(news);
            auto banner = Banner();
            tour.Wait(1.2);
            return banner && touch(banner);
        },
        "the banner can't be touched");
}
