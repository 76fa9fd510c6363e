// LookStep: somebody colours or covers pieces of a place, and can take that back in one step.
//
//   LookStep::Take({build}, [&] { build->SaveMaterial(colour); });
#pragma once

#include "building/BuildObject.h"

class LookStep {
public:
    using Pieces = std::vector<Ref<BuildObject>>;
    static void Take(const Pieces& pieces, const std::function<void()>& change);
};
