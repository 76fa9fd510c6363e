// ScreenVideoSelect: a film on the list of a room's screen, of a category or of what was seen before.
#pragma once

namespace AnimatorEditor {

class ScreenVideoSelect final : public Record {
    DESCRIBED(ScreenVideoSelect)

    static constexpr int Album = 0, File = 1, Page = 2; // the kinds of `type`

    Text videoId; // the server's, on this screen
    Text videoName;
    Text video_url; // two with the same are the same film
    Text video_img;
    Text video_type; // "1" fills the screen, others fit inside
    bool isaddLink = false;
    int type = Album;
    Text guid;
    int videoLimit = 0; // of the screen's list

    bool HasName() const { return !videoName.empty() && videoName != "未知"; }
    static std::string NameOf(const std::string& file); // "Slow train" for ".../slow-train.mp4"
};

} // namespace AnimatorEditor
