// What walks through the animation maker share.
#pragma once

#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/ShowCamera.h"
#include "animaker/view/UIAnimationMaker.h"
#include "tour/Tour.h"

namespace Maker {

Ref<AnimationControl> Stage();
Ref<Node> Page(); // of the maker; none while it is closed

void Tap(Tour& tour, const Ref<Node>& node, std::string_view name);
void Tap(Tour& tour, const std::string& path);     // below the page
void Open(Tour& tour);                             // from the hub, until somebody stands there
void AddMove(Tour& tour, const std::string& kind); // the first one

} // namespace Maker
