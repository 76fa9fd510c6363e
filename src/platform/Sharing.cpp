// The part of PalluPlatformSDK that shares things with other apps.
#include "config/language/MultipleLanguageManager.h"
#include "platform/PalluPlatformSDK.h"
#include "platform/SharedContent.h"
#include "platform/TolvaSdk.h"
#include "util/CustomUtils.h"

namespace PalluSDK {

// All five ways to share end here. The source and the callbacks are kept in members because the
// platform's answer names neither, and they are in place before the platform is asked. A share
// begun before the last one was answered replaces them.
void PalluPlatformSDK::Share(const std::string& source, const Shared<SharedContent>& content,
                             const Callback<>& success, const Callback<>& cancel,
                             const Failed& fail) {
    mShareSourceKey = source;
    onSharedSuccessAction = success;
    onSharedCancelAction = cancel;
    onSharedFailAction = fail;
    // The start is counted at once, even if the platform hasn't started yet and the share itself
    // has to wait.
    TaEvent_Share(source, Outcome::Start);
    // Under the one key "share", only the last of several waiting shares is carried out, which
    // fits the callbacks: they too are those of the last. The lambda holds the content by a shared
    // reference of its own, so it outlives this call.
    WhenStarted("share", [content] { tolvasdk::TolvaSdk::getInstance()->shared(content); });
}

void PalluPlatformSDK::sharedApp(const std::string& source, const Callback<>& success,
                                 const Callback<>& cancel, const Failed& fail) {
    // The app goes without a text, unlike the four below, which pass their title as the text.
    Share(source, SharedContent::newBuilder()->sharedApp()->build(), success, cancel, fail);
}

void PalluPlatformSDK::sharedLink(const std::string& source, const std::string& title,
                                  const std::string& url, const Callback<>& success,
                                  const Callback<>& cancel, const Failed& fail) {
    auto link = Create<LinkContent>();
    link->setUrl(url);
    Share(source, SharedContent::newBuilder()->setText(title)->shareLink(link)->build(), success,
          cancel, fail);
}

void PalluPlatformSDK::sharedPicuterLocal(const std::string& source, const std::string& title,
                                          const std::string& locaPath, const Callback<>& success,
                                          const Callback<>& cancel, const Failed& fail) {
    // The content could hold a list of pictures; this puts in exactly one.
    auto picture = Create<PictureLocalContent>();
    picture->setPath(locaPath);
    Share(source, SharedContent::newBuilder()->setText(title)->addPictureLocal(picture)->build(),
          success, cancel, fail);
}

void PalluPlatformSDK::sharedPicuterUrl(const std::string& source, const std::string& title,
                                        const std::string& webPath, const Callback<>& success,
                                        const Callback<>& cancel, const Failed& fail) {
    auto picture = Create<PictureUrlContent>();
    picture->setUrl(webPath);
    Share(source, SharedContent::newBuilder()->setText(title)->addPictureUrl(picture)->build(),
          success, cancel, fail);
}

void PalluPlatformSDK::sharedVideo(const std::string& source, const std::string& title,
                                   const std::string& des, const std::string& localPath,
                                   const Callback<>& success, const Callback<>& cancel,
                                   const Failed& fail) {
    // The description belongs to the video, while the title becomes the text of the whole content.
    auto video = Create<VideoContent>();
    video->setDescription(des);
    video->setVideoPath(localPath);
    Share(source, SharedContent::newBuilder()->setText(title)->addVideo(video)->build(), success,
          cancel, fail);
}

// -- The answer ----------------------------------------------------------------------------------------

void PalluPlatformSDK::onSharedSuccess() {
    // Analytics come first, because the callback run by the next line may share again and so
    // overwrite mShareSourceKey. In the other order, this success would be counted for the new
    // source.
    TaEvent_Share(mShareSourceKey, Outcome::Success);
    PalluPlatformSDKListener::onSharedSuccess();
    CustomUtils::BobAlter("分享App成功");
    // Tells whoever watches, whichever feature asked for the share. It comes after the callback of
    // the one who asked, and a cancelled or failed share doesn't send it.
    Watcher::Dispatch(HasShared);
}

void PalluPlatformSDK::onSharedCancel() {
    // The source is read before the callback runs, for the same reason as with success.
    TaEvent_Share(mShareSourceKey, Outcome::Cancel);
    PalluPlatformSDKListener::onSharedCancel();
    CustomUtils::BobAlter("分享App取消");
}

void PalluPlatformSDK::onSharedFail(int code, const std::string& msg) {
    TaEvent_Share(mShareSourceKey, Outcome::Fail);
    PalluPlatformSDKListener::onSharedFail(code, msg);
    // Only the heading line is translated here; the platform's own message follows as it came,
    // with its code. A message "timeout" with code 7 adds the line "timeout:7".
    CustomUtils::Alert("分享", Translated("分享App失败") + "\n" + msg + ":" + ToText(code));
}

} // namespace PalluSDK
