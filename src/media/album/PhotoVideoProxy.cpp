#include "media/album/PhotoVideoProxy.h"

#include "net/http/SharedCall.h"

DESCRIBE(PhotoVideoProxy, brask::uikit::BaseProxy)
DESCRIBE(PhotoVideoShowProxy, brask::uikit::BaseProxy)

void PhotoVideoProxy::GetPhotoVideo(PhotoVideoItemType type, int page,
                                    const Callback<Shared<JsonPhotoVideoData>>& done) {
    constexpr int pageSize = 60;
    SharedCall::Ask(
        PROTOCOLS::albumalbumList, {{"type", int(type)}, {"page", page}, {"pageSize", pageSize}},
        SharedCall::Read("album", done), [done](const Json&) { done({}); }, Asking::Quiet);
}

void PhotoVideoProxy::DropUnfilmed(List<Shared<JsonPhotoVideoDataList>>& films) {
    std::erase_if(films, [](const auto& film) { return film->album_url.empty(); });
}
