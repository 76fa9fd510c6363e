// RoleCustomData: how a built avatar is shaped, coloured and dressed, while it can still be changed.
// SaveData is what is kept of it.
#pragma once

#include "avatar/record/PartData.h"

namespace VantaClient {

class RoleCustomData final : public Record {
    DESCRIBED(RoleCustomData)

    Map<int, Shared<PartData>> bodyList, faceList; // by the rows of their tables
    Map<int, Vector4> colorList;                   // by FaceType
    Map<int, std::string> spriteList;              // pictures of the face, by FaceType
    Map<int, std::string> clothList;               // model names by ClothType
    Map<int, std::string> clothElementIdList;
    Text hair = "", head = "", hairExtra = "";
    int gender = 0;
    int style = 0;

    // By the names of bones: as built, and what shaping made of them.
    Map<std::string, Vector3> orginLocalScaleList, orginChangeScaleList, ChangedScaleParamsList;
    Map<std::string, Vector3> orginLocalPositionList, orginLocalRotationList;
    Map<std::string, float> orginBlendList;
    Map<int, float> changedValueList;
    Map<std::string, Vector3> changedScaleList, changedPositionList, changedRotationList;

    Shared<RoleCustomData> Copy() const; // with parts of its own
};

} // namespace VantaClient
