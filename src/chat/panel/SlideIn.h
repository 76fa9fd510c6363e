// SlideIn: how the panels of a room come and go: from the right, on an upright screen from below.
#pragma once

// `panel` fills `area`, which is switched off while the panel is away. Signs of things keep off it.
void SlideIn(const Ref<Node>& area, const Ref<Node>& panel, bool isIn);
