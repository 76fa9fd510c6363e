// NoticeData: a row of the lists behind the inbox: who follows the user, who came by, wrote or did something with a
// post, and what the world itself has to say. Each list fills what it has.
#pragma once

#include "proto/records/MasterData.h"
#include "ui/lists/ListPages.h"

class NoticeReward final : public Record {
    DESCRIBED(NoticeReward)

    int jb = 0, zs = 0; // coins and diamonds
};

class NoticeData final : public Record {
    DESCRIBED(NoticeData)

    Text message_id; // where the server gives none, that of the person: there they stand once
    int type = 0;    // what it is, by its list
    Shared<MasterData> master; // who; none if it is the world
    int follow = 0;            // how the two follow each other, as in MasterData
    std::int64_t create_time = 0;
    Text content, content_format;
    List<Text> content_params;
    Text extend;               // JSON, by its kind: of a post, or a room
    int noread = 0;            // messages of a stranger
    Text type_desc, album_url; // what was done, and a picture of the post
    int album_type = 0;        // 1 picture, 2 video, 3 short video, 4 scene
    int received = 0;          // 0: its reward waits
    Shared<NoticeReward> reward;

    std::string Words() const; // what it says, translated
    std::string When() const;  // below the title of its day
    enum class Day { Today, Yesterday, Earlier };
    Day WhichDay() const;
    bool HasReward() const { return reward && (reward->jb > 0 || reward->zs > 0); }
    bool CanTake() const { return HasReward() && received == 0; }
};

// What is known of a list stays while the client runs.
struct NoticePages : ListPages<NoticeData> {
    static constexpr int Rows = 20; // a page

    int total = 0; // also those that haven't come yet

    void Add(const List<Shared<NoticeData>>& more, int total) {
        this->total = total;
        ListPages::Add(more, total, &NoticeData::message_id);
    }
    // The first page came anew. What followed it still does, unless too much has happened.
    void Renew(const List<Shared<NoticeData>>& first, int total);
};
