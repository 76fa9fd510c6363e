/*
 * Turns layer names into numbers and back through one fixed table, and folds several names into a
 * bit mask. The place in the table is the number, so a name is found by linear search and a number
 * by plain indexing. A name that isn't found gives -1, which Mask skips.
 */
#include "engine/scene/Node.h"

namespace engine {

// Numbers are stored in scenes and materials, so a layer keeps its place.
static constexpr std::string_view Names[32] = {"Default",
                                               "Effects",
                                               "NoRays",
                                               "",
                                               "Water",
                                               "UI",
                                               "Wall",
                                               "player",
                                               "cameraobs",
                                               "Vehicle",
                                               "VehicleSeatMain",
                                               "finger",
                                               "QRCODE",
                                               "ZLRoles",
                                               "build",
                                               "buildcomponent",
                                               "EditorComponent",
                                               "launcher",
                                               "bullet",
                                               "AIPlayer",
                                               "skmodel",
                                               "PhotoStage",
                                               "FpsWeapon",
                                               "jinggaijiantou",
                                               "EditorComponet",
                                               "VehicleRole",
                                               "Bike"};

// An empty name is turned away first: places 27 to 31 have no initialiser and hold empty views, so
// the search would take an unnamed place for a match.
int Layers::Number(std::string_view name) {
    auto found = name.empty() ? std::end(Names) : std::find(Names, std::end(Names), name);
    return found == std::end(Names) ? -1 : int(found - Names);
}

// A number outside 0 to 31 gives the same empty view as an unnamed place such as 27.
std::string_view Layers::Name(int layer) {
    return layer >= 0 && layer < 32 ? Names[layer] : std::string_view();
}

// "Water" and "UI" are 4 and 5, so together they give 16 | 32 = 48. A repeated name changes
// nothing, and without any known name the mask is 0.
int Layers::Mask(std::initializer_list<std::string_view> names) {
    int mask = 0;
    for (std::string_view name : names)
        if (int number = Number(name); number >= 0)
            mask |= int(1u << number);
    return mask;
}

} // namespace engine
