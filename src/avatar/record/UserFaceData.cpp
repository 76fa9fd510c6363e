/*
 * Describes a face record and splits its packed texts into numbered items.
 */
#include "avatar/record/UserFaceData.h"

namespace VantaClient {

DESCRIBE(UserFaceData, Record,
         FIELDS(face_id, face_name, face_desc, face_icon, face_prefab, face_color, face_mapping,
                face_blendshape, face_type_id, face_style))

std::vector<std::pair<int, std::string>> UserFaceData::Items(const std::string& text) {
    std::vector<std::pair<int, std::string>> items;
    for (const std::string& item : engine::Split(text, "|")) {
        auto parts = engine::Split(item, ":");
        // Items that aren't a number and one value are skipped: "3:0.5|x:1|4" gives only 3 with
        // "0.5". Order and repeated ids are kept.
        if (auto id = parts.size() == 2 ? engine::ParseNumber(parts[0]) : std::nullopt)
            items.emplace_back(int(*id), parts[1]);
    }
    return items;
}

} // namespace VantaClient
