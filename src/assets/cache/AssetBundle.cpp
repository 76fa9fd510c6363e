#include "assets/cache/AssetBundle.h"

#include "engine/scene/Clip.h"

Ref<AssetBundle> AssetBundle::Open(const std::string&) { return NotYetBuilt(); }
Ref<Object> AssetBundle::Load(const Type&, const std::string&) { return NotYetBuilt(); }
Shared<engine::Clip> AssetBundle::LoadClip(const std::string&) { return NotYetBuilt(); }
Ref<Node> AssetBundle::Build(const std::string&, const Ref<Node>&) { return NotYetBuilt(); }
void AssetBundle::Unload() { NotYetBuilt(); }
