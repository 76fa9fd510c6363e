// PhotoVideoProxy: asks for the user's album, and sends pictures and films there.
#pragma once

#include "media/album/JsonPhotoVideoData.h"
#include "proto/records/UpLoad_Info.h"
#include "ui/mvc/BaseProxy.h"

class PhotoVideoProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(PhotoVideoProxy)

    // The newest first; pages count from 1. `done` gets none when it failed.
    static void GetPhotoVideo(PhotoVideoItemType type, int page,
                              const Callback<Shared<JsonPhotoVideoData>>& done);
    // Shows are among the films, and some were never filmed. They count for the pages all the same.
    static void DropUnfilmed(List<Shared<JsonPhotoVideoDataList>>& films);

    // What goes into the album is there once. `error` runs when the server refuses it.
    using Uploaded = const Callback<Shared<UpLoad_Info>>&;
    static void UpLoadPhotoAlbun(const std::string& name, std::string datas, Uploaded action,
                                 const Callback<>& error);
    static void UpLoadVideoAlbun(const std::string& fname, std::string videodatas,
                                 std::string imagedatas, Uploaded action);
    // The texture of an element, which is tried once.
    static void UploadElemen(const std::string& name, std::string datas, Uploaded action,
                             const Callback<>& error);
};

// The page of one photo or film asks for nothing; scripts look its proxy up all the same.
class PhotoVideoShowProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(PhotoVideoShowProxy)
};
