/*
 * Describes the record of a film and makes names for it: NameOf derives one from an address,
 * ShownName prepares it for a label.
 */
#include "components/screens/ScreenVideoSelect.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/data/Encode.h"
#include "engine/text/PeersText.h"

namespace AnimatorEditor {

DESCRIBE(ScreenVideoSelect, Record,
         FIELDS(videoId, videoName, video_url, video_img, video_type, isaddLink, type, guid,
                videoLimit))

std::string ScreenVideoSelect::ShownName() const {
    // The placeholder is translated for the reader; other names were written by people and go
    // through PeersText.
    return videoName == Unnamed ? Translated(videoName) : engine::PeersText(videoName);
}

// "films/slow%2Dtrain.mp4?x=1" loses its query, then its folder, is decoded to "slow-train.mp4",
// loses its ending and becomes "Slow train".
std::string ScreenVideoSelect::NameOf(const std::string& file) {
    std::string name = file.substr(0, file.find_first_of("?#"));
    // Decoding comes after the cuts, so that an encoded slash or question mark stays in the name.
    // Without a slash, rfind gives npos, and npos + 1 is 0: the whole text is kept.
    name = engine::UrlDecode(name.substr(name.rfind('/') + 1));
    name = engine::FromUtf16(engine::ToUtf16(name)); // it may be in another encoding
    name = name.substr(0, name.rfind('.'));
    for (char& letter : name)
        if (letter == '-' || letter == '_')
            letter = ' ';
    if (!name.empty() && name[0] >= 'a' && name[0] <= 'z')
        name[0] = char(name[0] - 'a' + 'A');
    return name;
}

} // namespace AnimatorEditor
