// ChatDataModel: the conversations that are open, and what has been read of them.
//
//   ChatController::Open(userId, ChatDataModel::FromFriends, name);
#pragma once

#include "chat/messages/JsonChatDataList.h"
#include "ui/mvc/BaseModel.h"

// With whom one writes.
class JsonChat_User final : public Record {
    DESCRIBED(JsonChat_User)

    Text user_id, nickname, cnickname, avatar;
    int follow = 0;   // as in MasterData
    Text gender, age; // the first is "1" or "2"
    int online = 0;
    int vip_level = 0, vip_etime = 0;
    Text gps;
    int last_time = 0;
    Text room, room_name, room_server; // where they are, as in JsonUserInfoData
};

// A page of a conversation; the first one has the newest messages.
class JsonChatData final : public Record {
    DESCRIBED(JsonChatData)

    int page = 0, pageSize = 0, total = 0;
    int pageMax = 0; // worked out here
    List<Shared<JsonChatDataList>> list;
    Shared<JsonChat_User> user;
};

class ChatOrigin final : public Record {
    DESCRIBED(ChatOrigin)

    Text mMessUseId; // with whom; "" for all of a team or the world
    Text name, head; // the other one's, until the server tells
    int mSource = 0;
    Shared<JsonChatData> mJsonData; // the page that came last
    Map<int, Shared<JsonChatData>> mJsonDataDic;
};

class ChatDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(ChatDataModel)

    enum Origin { Private = 1, Team, World };
    enum Source { FromFriends = 1, FromStrangers };

    // Begins without any page.
    void SetChatData(const std::string& useId, int source, int origin, const std::string& name = "",
                     const std::string& head = "");
    void ClearChatData(int origin);
    void SetData(const Json& reply, int origin);
    std::string GetOriginUserId(int origin) const; // "" when none is open
    int GetOriginSoruce(int origin) const;
    Shared<JsonChat_User> GetHaoYouUser(int origin) const; // none until a first page came

    Map<int, Shared<ChatOrigin>> mChatSourceDic;
    Map<std::string, Shared<JsonChat_User>> mHaoYouUserDic; // by id
};

// How the page of a private chat is opened.
class MyMessChatType final : public Record {
    DESCRIBED(MyMessChatType)

    enum Kind { FromPage = 1, FromNews };
    MyMessChatType() = default;
    explicit MyMessChatType(int type, const Callback<>& action = {})
        : mType(type), mAction(action) {}

    int mType = 0;
    Callback<> mAction; // runs when it closes
};
