// UserFaceData: a part of a face that can be had.
#pragma once

namespace VantaClient {

class UserFaceData : public Record {
    DESCRIBED(UserFaceData)

    Text face_id, face_name, face_desc, face_icon, face_prefab, face_color, face_mapping,
        face_blendshape;
    Text face_type_id, face_style;

    // Of its texts such as "3:0.5|7:1": an id, and what is to be there.
    static std::vector<std::pair<int, std::string>> Items(const std::string& text);
};

} // namespace VantaClient
