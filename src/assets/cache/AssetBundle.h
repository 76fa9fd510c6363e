// AssetBundle: a downloaded package with the assets of one thing, such as a prop's model and its
// materials. The main one has the bundle's name.
#pragma once

namespace engine {
struct Clip;
}

class AssetBundle final : public Object {
public:
    static Ref<AssetBundle> Open(const std::string& bytes); // none when it isn't one

    // None when it isn't in there.
    Ref<Object> Load(const Type& type, const std::string& name);
    Shared<engine::Clip> LoadClip(const std::string& name);
    Ref<Node> Build(const std::string& name, const Ref<Node>& parent); // a new copy

    void Unload(); // with all that was loaded
};
