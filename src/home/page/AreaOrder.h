// AreaOrder: buys a place that the home can grow by, with a scene on it.
#pragma once

#include "home/record/family_area.h"

namespace AreaOrder {
using Area = Mox_SceneHome::family_area::Area;
// `isElsewhere` runs for what is theirs already, by another phone perhaps; `refused` is like that of Order.
void Send(const Area& area, const std::string& sceneId, const std::string& turn,
          const Callback<>& opened, const Callback<>& isElsewhere, const Callback<Json>& refused);
// After an answer that got lost in another way; nothing runs if it isn't theirs.
void FindWhetherOpen(const Area& area, const Callback<>& open);
} // namespace AreaOrder
