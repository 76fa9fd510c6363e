// AlbumController: shows the newest film of the user's album, again and again.
#pragma once

#include "core/Singleton.h"

class JsonPhotoVideoData;

class AlbumController final : public Singleton<AlbumController> {
    DESCRIBED(AlbumController)

    void OpenAlbum();
    void CloseAlbum();

private:
    void OnFilms(const Shared<JsonPhotoVideoData>& films);

    bool isWanted_ = false;
};
