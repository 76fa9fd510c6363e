// OwnLight: builds a place that has a sky and light of its own, as its camera shows it. What is around it keeps what it has.
#pragma once

namespace OwnLight {
// A template with a camera and a SceneLight.
Ref<Node> Build(const std::string& path);
} // namespace OwnLight
