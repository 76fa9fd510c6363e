// Banners for the tour: news that somebody brings, and what they look like.
#pragma once

#include "chat/messages/JsonChatDataList.h"
#include "social/inbox/JsonMessageMineData.h"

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
