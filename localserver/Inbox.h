// Inbox: what people are told of: who came to their page, who follows them, what others say to their posts, and what
// the makers have to say. Conversations stand in it too, see Chats.
#pragma once

class Account;
class Room;

// How somebody keeps a row of theirs: a conversation, or all notices of one kind.
class InboxRow final : public Record {
    DESCRIBED(InboxRow)

    int sort = 0; // 1: it stays at the top
    int nodisturb = 0;
    int read = 0; // so many messages of the conversation
    int gone = 0; // so many of them were deleted; of notices, 1 hides the row until one more comes
};

class Notice final : public Record {
    DESCRIBED(Notice)

    int kind = 0; // an Inbox::Kind
    int type = 0; // in its kind
    Text message_id;
    Text user_id = ""; // whose doing it is; none for the makers
    Text content = "", content_format = "";
    List<Text> content_params = List<Text>::Empty();
    Text extend = ""; // where it leads
    Text type_desc = "", album_url = "";
    int album_type = 1;
    int jb = 0, zs = 0; // a reward, until it is received
    int received = 0;
    int create_time = 0;
    bool isRead = false;
};

class Inbox {
public:
    enum Kind { Friend = 1, Strangers, Visits, Fans, Interactions, Activities, System, Functions };
    enum Interaction { Mention = 1, Like, Comment, Reply };
    enum News { // for a moment, at the top of the screen
        NewFan = 2,
        RoomEntered,
        RoomInvitation,
        PostCommented = 6,
        CommentAnswered,
        RoomLiked,
        HomeEntered = 11,
    };

    // Keeps it, and whom it concerns hears at once. A newer one of the same person takes the place of the older
    // visit, or of the older follow.
    static void Tell(Account& user, const Shared<Notice>& notice);
    // Only for the moment.
    static void Announce(const Account& user, News news, const Account& by,
                         const std::string& format, const Json& extend = "");
    static void Announce(const Account& user, News news, const Account& by,
                         const std::string& format, const Room& room); // it leads there
    static Json WayTo(const Room& room);              // what such news have in their "extend"
    static std::string Summary(const Notice& notice); // "Mia came to see your page"
    static int Unread(const Account& user, Kind kind);
    static void SetRead(Account& user, Kind kind);
    static InboxRow& RowOf(Account& user, const std::string& key); // a kind, or the id of a friend
};
