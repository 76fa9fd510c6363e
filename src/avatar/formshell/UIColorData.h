// UIColorData: a colour that the user has given to a part of the avatar. The last three of each part are kept on this
// device.
//
//   UIColorData::Save(ECustomStyple::NieLian, int(FaceType::Hair), colour);
#pragma once

namespace VantaClient {

enum class ECustomStyple;

class UIColorData final : public Record {
    DESCRIBED(UIColorData)

    ECustomStyple eCustomStyple{};
    int id = 0;
    Vector3 v3; // red, green and blue

    static void Save(ECustomStyple style, int id, Colour colour);
    static std::vector<Colour> Saved(ECustomStyple style, int id); // the newest first
};

} // namespace VantaClient
