// PhotoVideoProxy: asks for the user's album.
#pragma once

#include "media/album/JsonPhotoVideoData.h"
#include "ui/mvc/BaseProxy.h"

class PhotoVideoProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(PhotoVideoProxy)

    // The newest first; pages count from 1. `done` gets none when it failed.
    static void GetPhotoVideo(PhotoVideoItemType type, int page,
                              const Callback<Shared<JsonPhotoVideoData>>& done);
    // Shows are among the films, and some were never filmed. They count for the pages all the same.
    static void DropUnfilmed(List<Shared<JsonPhotoVideoDataList>>& films);
};

// The page of one photo or film asks for nothing; scripts look its proxy up all the same.
class PhotoVideoShowProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(PhotoVideoShowProxy)
};
