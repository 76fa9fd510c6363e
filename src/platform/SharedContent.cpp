/*
 * Each call of the builder stores its piece and returns the builder itself, so calls can be
 * chained; the typed ones also set the type through SetType.
 */
#include "platform/SharedContent.h"

using Builder = SharedContent::Builder;

Shared<Builder> Builder::SetType(int type) {
    mSharedType = type;
    return Shared<Builder>(this);
}

Shared<Builder> Builder::setText(const std::string& value) {
    text = value;
    return Shared<Builder>(this);
}

Shared<Builder> Builder::shareLink(const Shared<LinkContent>& link) {
    linkContent = link;
    return SetType(SHARED_LINK);
}

Shared<Builder> Builder::addPictureLocal(const Shared<PictureLocalContent>& picture) {
    // A null picture changes neither the list nor the type, so what was chosen before still holds.
    if (!picture)
        return Shared<Builder>(this);
    pictureLocalList.push_back(picture);
    return SetType(SHARED_PICTURE_PATH);
}

Shared<Builder> Builder::addPictureUrl(const Shared<PictureUrlContent>& picture) {
    if (!picture)
        return Shared<Builder>(this);
    pictureUrlList.push_back(picture);
    return SetType(SHARED_PICTURE_URL);
}

Shared<Builder> Builder::addVideo(const Shared<VideoContent>& video) {
    videoContent = video;
    return SetType(SHARED_VIDEO);
}

// The content keeps this very builder, not a copy: later calls on the builder would show in the
// content too.
Shared<SharedContent> Builder::build() { return Create<SharedContent>(Shared<Builder>(this)); }
