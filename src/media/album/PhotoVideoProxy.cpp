/*
 * Sends the album's requests to the server: a page of the listing goes through SharedCall, the
 * bytes of pictures and films through WebManager. The two picture uploads share one helper and
 * differ only in the path and the name of the form part. Results come back through the callbacks
 * the caller hands in.
 */
#include "media/album/PhotoVideoProxy.h"

#include "net/http/SharedCall.h"

DESCRIBE(PhotoVideoProxy, brask::uikit::BaseProxy)
DESCRIBE(PhotoVideoShowProxy, brask::uikit::BaseProxy)

void PhotoVideoProxy::GetPhotoVideo(PhotoVideoItemType type, int page,
                                    const Callback<Shared<JsonPhotoVideoData>>& done) {
    // Has to stay the same from one page to the next: at 60, page 2 begins with the 61st entry,
    // and a different size there would repeat or skip some.
    constexpr int pageSize = 60;
    // The failure handler drops the server's Json and passes an empty pointer on, so callers test
    // one argument instead of handing in a second callback.
    SharedCall::Ask(
        PROTOCOLS::albumalbumList, {{"type", int(type)}, {"page", page}, {"pageSize", pageSize}},
        SharedCall::Read("album", done), [done](const Json&) { done({}); }, Asking::Quiet);
}

void PhotoVideoProxy::DropUnfilmed(List<Shared<JsonPhotoVideoDataList>>& films) {
    // Erases in place and keeps the order of the rest. Entries are dereferenced unchecked, so the
    // list must hold no empty pointers.
    std::erase_if(films, [](const auto& film) { return film->album_url.empty(); });
}

// -- Uploads -------------------------------------------------------------------------------------------

static void UploadPicture(const char* path, const char* part, const std::string& name,
                          std::string bytes, const Callback<Shared<UpLoad_Info>>& action,
                          const Callback<>& error) {
    // One callback serves both as the reader's fallback and as the request's failure handler, so
    // callers can't tell the two apart.
    Callback<Json> failed = [error](const Json&) { error(); };
    WebManager::GetInstance()->UploadFileImage(path, name, std::move(bytes),
                                               SharedCall::Read("upload_info", action).Or(failed),
                                               failed, part);
}

void PhotoVideoProxy::UpLoadPhotoAlbun(const std::string& name, std::string datas, Uploaded action,
                                       const Callback<>& error) {
    UploadPicture(PROTOCOLS::uploaduploadAlbum, "image", name, std::move(datas), action, error);
}

void PhotoVideoProxy::UploadElemen(const std::string& name, std::string datas, Uploaded action,
                                   const Callback<>& error) {
    UploadPicture(PROTOCOLS::uploadElement, "mapping", name, std::move(datas), action, error);
}

void PhotoVideoProxy::UpLoadVideoAlbun(const std::string& fname, std::string videodatas,
                                       std::string imagedatas, Uploaded action) {
    // The film and its picture travel in one call. Both failure slots are empty, so callers hear
    // of the outcome only through `action`.
    WebManager::GetInstance()->UploadFileVideo(PROTOCOLS::uploaduploadAlbum, fname,
                                               std::move(videodatas), std::move(imagedatas),
                                               SharedCall::Read("upload_info", action).Or({}), {});
}
