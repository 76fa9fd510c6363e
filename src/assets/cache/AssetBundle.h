// AssetBundle: an open bundle with the assets of one thing, such as a vehicle's template, its models and
// its sounds. The main one goes by the bundle's name.
//
//   if (auto bundle = AssetBundle::Open(bytes))
//       Ref<Node> bus = bundle->Build("bus", parent);
//
// While it is open, names find its files too, after those that the client brought along: see Content.h.
#pragma once

#include <memory>

namespace engine {
class Bundle;
struct BundleInfo;
struct Clip;
class ContentSource;
} // namespace engine

class AssetBundle final : public Object {
    DESCRIBED(AssetBundle)

    // None, with a line in the log, when it is damaged or no bundle.
    static Ref<AssetBundle> Open(const std::string& bytes);
    static Ref<AssetBundle> OpenFile(const std::string& path);
    static Result<Ref<AssetBundle>> TryOpen(const std::string& bytes); // without the line
    // What a bundle of that name would bring, when the client has it anyway: "hat001" is
    // content/models/avatar/hat001.glb. None when it must be downloaded.
    static Ref<AssetBundle> OpenInstalled(const std::string& name);

    const engine::BundleInfo& Info() const; // with the bundles that it needs

    // By the name of the file, with or without folders and ending, in any case, or by the long path of the
    // main asset. None when it isn't in there.
    Ref<Object> Load(const Type& type, const std::string& name);
    template <class T>
    Ref<T> Load(const std::string& name) {
        return Load(T::StaticType(), name).template As<T>();
    }
    Shared<engine::Clip> LoadClip(const std::string& name);
    Ref<Node> Build(const std::string& name, const Ref<Node>& parent); // a new copy

    // Ends it. What it gave lives as long as somebody uses it: see AssetUse.h.
    void Unload();

private:
    static Result<Ref<AssetBundle>>
    Make(const Result<std::shared_ptr<const engine::Bundle>>& bundle);
    std::string Find(const std::string& name, const std::vector<std::string_view>& endings,
                     std::string_view folder = {}) const;
    void Ending() override;

    std::shared_ptr<const engine::ContentSource> mSource;
    std::shared_ptr<const engine::BundleInfo> mInfo;
    List<Ref<Object>> mLoaded; // they stay while it is open
};
