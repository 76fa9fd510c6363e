#include "assets/cache/AssetBundle.h"

#include "engine/AssetUse.h"
#include "engine/Classes.h"
#include "engine/files/Bundle.h"
#include "engine/models/Model.h"
#include "engine/scene/Assets.h"
#include "engine/templates/Template.h"

DESCRIBE(AssetBundle, Object, FIELDS(mLoaded))

using engine::Bundle;
using engine::Content;
using engine::Model;

Ref<AssetBundle> AssetBundle::Open(const std::string& bytes) { return Make(Bundle::Open(bytes)); }
Ref<AssetBundle> AssetBundle::OpenFile(const std::string& path) {
    return Make(Bundle::OpenFile(path));
}

Ref<AssetBundle> AssetBundle::Make(const Result<std::shared_ptr<const Bundle>>& bundle) {
    if (!bundle) {
        Log::Warning(bundle.error());
        return {};
    }
    engine::RegisterClasses();
    auto made = Create<AssetBundle>();
    made->mBundle = *bundle;
    Content::Add(*bundle, Content::Place::AfterInstalled);
    return made;
}

const engine::BundleInfo& AssetBundle::Info() const { return mBundle->Info(); }

void AssetBundle::Unload() {
    Destroy(this);
    engine::LetGoOfUnusedAssets();
}

void AssetBundle::Ending() { Content::Remove(mBundle); }

// -- Its assets --------------------------------------------------------------------------------------

static std::string WithoutEnding(const std::string& name) {
    std::size_t dot = name.rfind('.');
    return dot == name.npos || name.find('/', dot) != name.npos ? name : name.substr(0, dot);
}

// The main one first; "" when there is none.
std::string AssetBundle::Find(const std::string& name, const std::vector<std::string_view>& endings,
                              std::string_view folder) const {
    const engine::BundleInfo& info = mBundle->Info();
    std::string wanted = engine::ToLower(name);
    auto isWanted = [&](const std::string& file) {
        std::string plain = "/" + engine::ToLower(WithoutEnding(file));
        return (file == info.main && wanted == info.path) ||
               plain.ends_with("/" + WithoutEnding(wanted)) || plain.ends_with("/" + wanted);
    };
    auto files = mBundle->Names(std::string(folder));
    files.insert(files.begin(), info.main);
    for (std::string_view ending : endings)
        for (const std::string& file : files)
            if (file.starts_with(folder) && file.ends_with(ending) && isWanted(file))
                return file;
    return "";
}

Ref<Object> AssetBundle::Load(const Type& type, const std::string& name) {
    const engine::AssetKind* kind = engine::FindAssetKind(type);
    std::string file = kind ? Find(name, kind->endings, kind->folder) : "";
    if (file.empty())
        return {};
    Content::Prefer itself(mBundle);
    auto asset =
        engine::LoadAsset(type, WithoutEnding(file.substr(kind->folder.size())), {mBundle, file});
    if (!asset) {
        Log::Error(asset.error());
        return {};
    }
    mLoaded.push_back(*asset);
    return *asset;
}

Shared<engine::Clip> AssetBundle::LoadClip(const std::string& name) {
    auto model = Load<Model>(name);
    if (!model)
        return {};
    auto named = model->FindClip(name);
    return named || model->Clips().empty() ? named : model->Clips()[0];
}

Ref<Node> AssetBundle::Build(const std::string& name, const Ref<Node>& parent) {
    Content::Prefer itself(mBundle);
    if (std::string file = Find(name, {".yaml"}); !file.empty())
        return engine::BuildTemplateFile(WithoutEnding(file), parent);
    auto model = Load<Model>(name);
    return model ? model->Build(parent) : Ref<Node>();
}
