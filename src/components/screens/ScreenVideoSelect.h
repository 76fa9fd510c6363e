// ScreenVideoSelect: a film on the list of a room's screen, of a category or of what was seen before.
#pragma once

namespace AnimatorEditor {

class ScreenVideoSelect final : public Record {
    DESCRIBED(ScreenVideoSelect)

    static constexpr int Album = 0, File = 1, Page = 2; // the kinds of `type`
    static constexpr const char* Unnamed = "未知"; // as it is sent; each reads it in their language

    Text videoId; // the server's, on this screen
    Text videoName;
    Text video_url; // two with the same are the same film
    Text video_img;
    Text video_type; // "1" fills the screen, others fit inside
    bool isaddLink = false;
    int type = Album;
    Text guid;
    int videoLimit = 0; // how long the screen's list may be

    bool HasName() const { return !videoName.empty() && videoName != Unnamed; }
    std::string ShownName() const;                      // for a label
    static std::string NameOf(const std::string& file); // "Slow train" for ".../slow-train.mp4"
};

} // namespace AnimatorEditor
