// JsonPhotoVideoData: a page of the user's album on the server.
#pragma once

enum class PhotoVideoItemType { Photo = 1, Video };

class JsonPhotoVideoDataList final : public Record {
    DESCRIBED(JsonPhotoVideoDataList)

    Text album_id;
    Text album_url; // the photo or film itself
    Text create_time;
    Text album_url_show; // a small picture of it
};

class JsonPhotoVideoData final : public Record {
    DESCRIBED(JsonPhotoVideoData)

    int total = 0; // of all pages
    List<Shared<JsonPhotoVideoDataList>> list;
};
