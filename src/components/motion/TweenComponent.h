// TweenComponent: moves a placed object from point to point.
#pragma once

#include "components/framework/ComponentUniBase.h"

namespace ObjComponentConfig {
class TweenBinderSaveData;
}

class TweenComponent : public ComponentUniBase<ObjComponentConfig::TweenBinderSaveData> {
    DESCRIBED(TweenComponent)
};
