// MaterialFile: materials as files of content/materials, to be found by name:
//
//   # content/materials/sky/dusk.yaml
//   shader: sky
//   _GradientSkyColor: "#2B3A86"
//   _GradientFadeEnd: 0.4
//   _BaseMap: textures/clouds         # a picture of content/pictures; it repeats
//   _BaseMapPlace: [4, 4, 0, 0]
//   keywords: [_EMISSION]
//   passes off: [ShadowCaster]
#pragma once

#include "engine/files/Content.h"
#include "engine/gfx/Material.h"

namespace engine {

// For FindAsset<Material>("sky/dusk"), once for all who ask; Copy() makes one of your own.
Result<Ref<Object>> LoadMaterial(const std::string& name, const ContentFile& file);

} // namespace engine
