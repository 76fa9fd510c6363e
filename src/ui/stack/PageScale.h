// The size that pages are drawn for, upright or sideways.
#pragma once

#include "Vocabulary.h"

#include "engine/ui/CanvasScaler.h"

namespace brask::uikit {

void ScalePages(engine::CanvasScaler& canvas, bool isLandscape);

} // namespace brask::uikit
