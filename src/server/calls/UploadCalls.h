// UploadCalls: WebController's calls that send pictures and films. What goes into the album is there once; the texture of an
// element is tried once.
#pragma once

struct UpLoad_Info;

namespace engine {
class Texture;
}

class UploadCalls {
public:
    using Uploaded = const Callback<Shared<UpLoad_Info>>&;

    // `error` runs when the server refuses it.
    void UpLoadPhotoAlbun(const std::string& name, std::string datas, Uploaded action,
                          const Callback<>& error);
    void UploadElemen(const std::string& name, std::string datas, Uploaded action,
                      const Callback<>& error); // the texture of an element
    void UpLoadVideoAlbun(const std::string& fname, std::string videodatas, std::string imagedatas,
                          Uploaded action);

    // The callback gets the address on the server, and the picture as it was sent.
    using Sent = Callback<std::string, Ref<engine::Texture>>;
    static void UpLoadImage(const Ref<engine::Texture>& defTexture, const Sent& callback,
                            bool isDownLoad);              // also into the cache of pictures
    static void GetImageFromGallery(const Sent& callback); // the user chooses one
};
