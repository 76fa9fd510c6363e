// MyMessageTool: pictures, texts and times of messages, friends and home pages.
// Not in use yet: AlbunTextureDown, AlbunTextureDown1, SetVipKuang, TextLayoutElement, ConvertDateTimeToLong.
#pragma once

#include "core/util/DateTime.h"

namespace engine {
class Label;
class Picture;
class Texture;
class TexturePicture;
} // namespace engine

class MyMessageTool {
public:
    using RawImage = Ref<engine::TexturePicture>;

    // -- Pictures of the content server ----------------------------------------------------------------
    static void GetLoaclIcon(const RawImage& rawImage, const std::string& url,
                             bool isIngoreSize = false); // a head
    static void AlbunTextureDown(const RawImage& rawImage, const std::string& url);
    // As large as it is, but no larger than the parent. Without an address, or when there is no such
    // picture, a default one is shown and `action` not called.
    static void AlbunTextureDown1(const RawImage& rawImage, const std::string& url,
                                  const Callback<bool>& action = {});
    static void LoadDefendIcon(const RawImage& rawImage,
                               const std::string& icon, // a default picture
                               const Callback<bool>& action = {});
    static void SetVipKuang(const RawImage& img, int lv); // the frame around the head at that level

    // Gives the widget the picture's shape, in its present height or width.
    static void ImageAdaptation(const RawImage& rawImage,
                                const Ref<engine::Texture>& gettexturedata);
    static void AdaptSize(const Ref<engine::Picture>& image, const Ref<engine::Texture>& texture);

    // -- Texts and times -------------------------------------------------------------------------------
    // Translated, and cut into lines of that width wherever it may be.
    static void TextLayoutElement(const Ref<engine::Label>& text, float wight,
                                  const std::string& data);

    static std::string TimeShow(long long time); // how long ago, translated: "3 days ago"
    static std::string TimeChange(long long time, const std::string& timeFormat) { // see FormatDate
        return FormatDate(LocalTime(time), timeFormat);
    }
    static std::string GetSystemTime(const std::string& timeFormat) {
        return FormatDate(LocalNow(), timeFormat);
    }
    static long long ConvertDateTimeToLong(DateTime time) { return UnixSeconds(time); }
};
