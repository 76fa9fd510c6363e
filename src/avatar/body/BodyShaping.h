// BodyShaping: how the sliders of the avatar editor, and looks that were saved, become shapes and bones. An
// avatar's parts stand in its RoleCustomData.
#pragma once

#include "avatar/record/RoleCustomData.h"

namespace VantaClient {

class CustomRoleController;
enum class ECustomStyple;

class BodyShaping {
public:
    // Gives the avatar its parts, from the tables, and remembers where its bones are: call it before
    // anything is shaped.
    static void InitBodyData(CustomRoleController& customRole);

    // Of the body or the face. A slider goes from 0 to 1 and rests at 0.5, or, for parts with four shapes,
    // two of them go from -1 to 1. `isReal`: the value as it was saved.
    static void UpdateBody(CustomRoleController& customRole, ECustomStyple type, int id, float x,
                           float y, bool isReal);
    // `istemple`: for a moment, as in an expression.
    static void ChangeBlendShape(CustomRoleController& customRole, PartData& part, float x, float y,
                                 bool istemple);

    // How far a face is shaped, from the weights that the API has for the shapes of a part: "0,0.4".
    static std::optional<Vector2> ReadWeights(const std::string& text);

    static void Reset(CustomRoleController& customRole); // as it was made

    static float GetSlider(const PartData& part); // where it stands

private:
    static void ChangeBone(CustomRoleController& customRole, PartData& part, float value,
                           bool isReal);
};

} // namespace VantaClient
