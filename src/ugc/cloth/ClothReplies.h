// What the API says of the user's pictures and shows, to whoever makes clothes.
#pragma once

#include "config/tables/BasePage.h"
#include "net/http/BaseResponse.h"

struct AlbumList final : Record {
    DESCRIBED(AlbumList)

    struct AlbumData final : Record {
        DESCRIBED(AlbumData)
        Text album_id, album_url, album_url_show, create_time;
    };
    List<Shared<AlbumData>> list;
};

class AlbumListData final : public BasePage {
    DESCRIBED(AlbumListData)
    List<Shared<AlbumList::AlbumData>> list;
};

class VideoShowData final : public Record {
    DESCRIBED(VideoShowData)
    Text album_id, album_url, show_id, create_time;
    int dz_num = 0; // who likes it
};

class UserShowResponse final : public VantaClient::BaseResponse {
    DESCRIBED(UserShowResponse)
    List<Shared<VideoShowData>> show_list;
};
