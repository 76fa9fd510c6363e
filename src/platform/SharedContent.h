// SharedContent: what the user shares with other apps: the app itself, a link, pictures or a video.
//
//   auto content = SharedContent::newBuilder()->setText(title)->shareLink(link)->build();
#pragma once

#include "platform/PictureContent.h"
#include "platform/VideoContent.h"

struct LinkContent final : Record {
    std::string url;

    void setUrl(const std::string& value) { url = value; }
    const std::string& getUrl() const { return url; }
};

// A read-only view of the builder that made it: the getters look straight into the builder's
// fields. getSharedType says which of them matters, since the others may be empty or left over
// from earlier calls.
class SharedContent final : public Record {
public:
    static constexpr int SHARED_APP = 1, SHARED_LINK = 2, SHARED_PICTURE_PATH = 3,
                         SHARED_PICTURE_URL = 4, SHARED_VIDEO = 5;

    // The last of its typed calls says what is shared.
    class Builder final : public Record {
    public:
        using Self = Shared<Builder>;
        Self setText(const std::string& value);
        // Sets the type alone, as the app itself needs no link, picture or file here.
        Self sharedApp() { return SetType(SHARED_APP); }
        Self shareLink(const Shared<LinkContent>& link);
        // Pictures add up, while a link or a video replaces the one before. Two local pictures
        // followed by shareLink give type 2, with both pictures still in their list.
        Self addPictureLocal(const Shared<PictureLocalContent>& picture);
        Self addPictureUrl(const Shared<PictureUrlContent>& picture);
        Self addVideo(const Shared<VideoContent>& video);
        Shared<SharedContent> build();

    private:
        // An outer class has no special access to the private members of a nested one, so the
        // getters below need this.
        friend class SharedContent;
        Self SetType(int type);

        int mSharedType = 0;
        std::string text;
        Shared<LinkContent> linkContent;
        Shared<VideoContent> videoContent;
        List<Shared<PictureUrlContent>> pictureUrlList;
        List<Shared<PictureLocalContent>> pictureLocalList;
    };

    // The builder must not be null, because the getters use it without a check.
    explicit SharedContent(Shared<Builder> builder) : builder(std::move(builder)) {}
    static Shared<Builder> newBuilder() { return Create<Builder>(); }

    int getSharedType() const { return builder->mSharedType; } // 0: nothing was chosen
    const std::string& getText() const { return builder->text; }
    const Shared<LinkContent>& getLinkContent() const { return builder->linkContent; }
    const Shared<VideoContent>& getVideoContent() const { return builder->videoContent; }
    const List<Shared<PictureUrlContent>>& getPictureUrlList() const {
        return builder->pictureUrlList;
    }
    const List<Shared<PictureLocalContent>>& getPictureLocalList() const {
        return builder->pictureLocalList;
    }

private:
    Shared<Builder> builder;
};
