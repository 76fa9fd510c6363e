/*
 * Keeps one conversation per origin and files the server's pages into it. SetChatData has to come
 * first: SetData drops a reply whose origin has no entry, so an answer that arrives after
 * ClearChatData changes nothing. Users learned from private pages are kept by id, apart from the
 * conversations, and outlive them.
 */
#include "social/messages/ChatDataModel.h"

DESCRIBE(JsonChat_User, Record,
         FIELDS(user_id, nickname, cnickname, avatar, follow, gender, age, online, vip_level,
                vip_etime, gps, last_time, room, room_name, room_server))
DESCRIBE(JsonChatData, Record, FIELDS(page, pageSize, total, list, user))
DESCRIBE(ChatOrigin, Record)
DESCRIBE(ChatDataModel, brask::uikit::BaseModel)
DESCRIBE(MyMessChatType, Record)

void ChatDataModel::SetChatData(const std::string& useId, int source, int origin,
                                const std::string& name, const std::string& head) {
    auto chat = Create<ChatOrigin>();
    chat->mMessUseId = useId;
    chat->mSource = source;
    chat->name = name;
    chat->head = head;
    // A new object at each opening, so MyMessHaoYouController can tell by the pointer whether its
    // conversation has been replaced.
    mChatSourceDic[origin] = chat;
}

void ChatDataModel::ClearChatData(int origin) { mChatSourceDic.erase(origin); }

void ChatDataModel::SetData(const Json& reply, int origin) {
    auto* chat = mChatSourceDic.Get(origin);
    auto page = engine::FromJson<JsonChatData>(reply["message_list"]);
    if (!chat || !page)
        return;
    // Rounds up: 41 messages at 20 a page give (41 + 19) / 20 = 3 pages. A page size of 0 gives 0
    // pages instead of a division by zero.
    page->pageMax = page->pageSize > 0 ? (page->total + page->pageSize - 1) / page->pageSize : 0;
    (*chat)->mJsonData = (*chat)->mJsonDataDic[page->page] = page;
    if (origin == Private && page->user)
        mHaoYouUserDic[(*chat)->mMessUseId] = page->user;
}

std::string ChatDataModel::GetOriginUserId(int origin) const {
    const auto* chat = mChatSourceDic.Get(origin);
    return chat ? std::string((*chat)->mMessUseId) : "";
}

int ChatDataModel::GetOriginSoruce(int origin) const {
    const auto* chat = mChatSourceDic.Get(origin);
    return chat ? (*chat)->mSource : 0;
}

Shared<JsonChat_User> ChatDataModel::GetHaoYouUser(int origin) const {
    const auto* user = mHaoYouUserDic.Get(GetOriginUserId(origin));
    return user ? *user : nullptr;
}
