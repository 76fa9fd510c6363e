// Replies: what some of WebController's calls answer with.
#pragma once

#include "avatar/record/UserMouldCustomData.h"
#include "proto/records/MasterData.h"

// Movements that avatars know.
struct Action_SysList final : Record {
    DESCRIBED(Action_SysList)

    struct Action_Sys final : Record {
        DESCRIBED(Action_Sys)
        Text action_id, action_name, action_desc, action_icon, action_file, action_trans,
            action_json;
    };
    List<Shared<Action_Sys>> action_list;
};

// Looks on the catwalk, with what they are made of.
struct TShowList final : Record {
    DESCRIBED(TShowList)

    struct GoodItem final : Record {
        DESCRIBED(GoodItem)
        Text goods_id;
        int goods_num = 0;
        Text mould_id;
    };
    struct TShowmouldData final : Record {
        DESCRIBED(TShowmouldData)
        Text mould_id, mould_url, mould_face, mould_body, mould_wear;
        Shared<MasterData> master;
        int jb = 0, jb_origin = 0, zs = 0, zs_origin = 0; // prices in coins and diamonds
        Text mould_name;
        List<Shared<GoodItem>> goods;
    };
    List<Shared<TShowmouldData>> mould_list;
};

struct AlbumList final : Record {
    DESCRIBED(AlbumList)

    struct AlbumData final : Record {
        DESCRIBED(AlbumData)
        Text album_id, album_url, album_url_show, create_time;
    };
    List<Shared<AlbumData>> list;
};

struct ComentListData final : Record {
    DESCRIBED(ComentListData)
    Text content;
    long long create_time = 0;
};

struct StartListData final : Record {
    DESCRIBED(StartListData)
    Text user_id, nickname, cnickname, avatar;
    long long create_time = 0;
};

// A show in the feed: its avatars, what people say, and who likes it.
struct CirClePostShowData final : Record {
    DESCRIBED(CirClePostShowData)
    List<Shared<VantaClient::UserMouldCustomData>> mould_list;
    List<Shared<ComentListData>> comment_list;
    List<Shared<StartListData>> start_list;
};

// Where the server keeps what was uploaded.
struct UpLoad_Info final : Record {
    DESCRIBED(UpLoad_Info)
    Text image, video, mapping, album_id;
};
