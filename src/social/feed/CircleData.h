// CircleData: a post of the feed, as the server sends it. Its lists and cells share it, so that all
// show who likes it now.
#pragma once

#include "core/events/EventBus.h"
#include "media/VideoScene_Info.h"
#include "net/http/WebManager.h"
#include "proto/records/MasterData.h"

ENUM(DongTaiType, def, Find, GuanZhu, Fujin, My, other)

class CirCleShowBase : public Record {
    DESCRIBED(CirCleShowBase)

    // Whose posts have one like more by the user, 1, or less, -1.
    static constexpr Event<std::string, int> AuthorLiked{"AuthorLiked"};

    enum Kind { Photo = 1, Film, Show }; // Show: of avatars

    Text post_id;
    int type = 0; // a Kind; what has another number is a film
    Text topic_id;
    Text topic_name;
    Text album_id;
    Text album_url_show; // the picture in lists
    Text album_url;      // the photo or the video itself
    Text album_wav;      // the sound of a show
    Text img_extra;      // more pictures of a show, with commas between them
    Text location;
    Text content;
    Text extend;
    Text show_id;
    Text element;
    int star_num = 0; // likes
    int comment_num = 0;
    int forward_num = 0;
    Text source;
    Text create_time; // Unix seconds
    Shared<MasterData> master;
    int rank_type = 0;
    int rank = 0;
    int stared = 0; // 1: the signed-in user likes it
    int collected = 0;
    int width = 0;
    int height = 0;
    Shared<VideoScene_Info> scene_info;

    bool IsFilm() const { return type != Photo && type != Show; }
};

class CircleData : public CirCleShowBase {
    DESCRIBED(CircleData)

    double told = WebManager::AskedAt(); // when the server was asked
};

// A page of posts.
class CircleList : public Record {
    DESCRIBED(CircleList)

    int page = 0;
    int pageSize = 0;
    int total = 0; // of the recommended feed, more than 0 whenever there is more
    int reset = 0; // 1: the recommended feed began anew
    List<Shared<CircleData>> list;
};

// All posts at once, and the reply that has them.
class PostList : public Record {
    DESCRIBED(PostList)

    int page = 0, pageSize = 0, pageMax = 0, total = 0;
    List<Shared<CircleData>> list;
};
class CircleShow : public Record {
    DESCRIBED(CircleShow)

    Text code, message, t;
    Shared<PostList> post_list;
};

// A post whose show waits to be seen, with what the show is made of once that is there.
class DongTaiData : public Record {
    DESCRIBED(DongTaiData)
    DongTaiData() = default;
    explicit DongTaiData(const Shared<CircleData>& post) : id(post->show_id), dongtaiData(post) {}

    Text id;
    Shared<CircleData> dongtaiData;
    Json data;
};
