/*
 * Opens a bundle, or a single file that the client already has, and gives out its assets by loose
 * names. The ways to open a bundle meet in Make, which also adds its files to Content, while
 * OpenInstalled wraps the file it finds in a OneFile. Load, LoadClip and Build then work alike on
 * both, since they ask only mSource and mInfo. Find turns the wanted name into a file, and what
 * Load gives is kept in mLoaded. Ending takes the source out of Content.
 */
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

static Ref<AssetBundle> OrLog(const Result<Ref<AssetBundle>>& bundle) {
    if (!bundle)
        Log::Warning(bundle.error());
    return bundle.value_or(nullptr);
}

Ref<AssetBundle> AssetBundle::Open(const std::string& bytes) { return OrLog(TryOpen(bytes)); }
Ref<AssetBundle> AssetBundle::OpenFile(const std::string& path) {
    return OrLog(Make(Bundle::OpenFile(path)));
}
Result<Ref<AssetBundle>> AssetBundle::TryOpen(const std::string& bytes) {
    return Make(Bundle::Open(bytes));
}

Result<Ref<AssetBundle>> AssetBundle::Make(const Result<std::shared_ptr<const Bundle>>& bundle) {
    if (!bundle)
        return engine::Failure(bundle.error());
    engine::RegisterClasses();
    auto made = Create<AssetBundle>();
    made->mSource = *bundle;
    // Points at the info inside the bundle but shares the bundle's ownership, so the info can't be
    // left dangling.
    made->mInfo = {*bundle, &(*bundle)->Info()};
    Content::Add(*bundle, Content::Place::AfterInstalled);
    return made;
}

const engine::BundleInfo& AssetBundle::Info() const { return *mInfo; }

// Destroy comes first, because the assets in mLoaded count as used while the bundle is open.
// Nothing of this object is touched afterwards.
void AssetBundle::Unload() {
    Destroy(this);
    engine::LetGoOfUnusedAssets();
}

void AssetBundle::Ending() { Content::Remove(mSource); }

// -- What the client has anyway ----------------------------------------------------------------------

namespace {

class OneFile final : public engine::ContentSource {
public:
    explicit OneFile(engine::ContentFile file)
        : ContentSource(file.source->Identity()), file_(std::move(file)) {}
    bool Has(const std::string& name) const override { return name == file_.name; }
    Result<std::string> Read(const std::string& name) const override {
        // Has and Names admit to one file only, but any name is passed on here, so files that the
        // main one refers to can still be read.
        return file_.source->Read(name);
    }
    std::vector<std::string> Names(const std::string& folder) const override {
        return file_.name.starts_with(folder) ? std::vector{file_.name}
                                              : std::vector<std::string>();
    }

private:
    engine::ContentFile file_;
};

// Where things are, also those that an update brought.
const std::vector<std::string>& Folders() {
    static int edition = -1;
    static std::vector<std::string> folders;
    // Stores the current edition and compares the one before with it, so the list is built again
    // only after the content has changed.
    if (std::exchange(edition, Content::Edition()) == Content::Edition())
        return folders;
    // Also makes sure that folders.back() below has something to give.
    folders = {"scenes/"};
    for (const char* kind : {"models/", "materials/"})
        for (const std::string& file : Content::Names(kind)) // in their order
            if (std::string folder = file.substr(0, file.rfind('/') + 1); folder != folders.back())
                folders.push_back(folder);
    return folders;
}

Result<engine::ContentFile> FindInstalled(const std::string& name) {
    for (const std::string& folder : Folders())
        if (auto file = Content::Find(folder + name, {".yaml", ".glb", ".gltf"}))
            return file;
    return engine::Failure("the client brings no " + name);
}

} // namespace

Ref<AssetBundle> AssetBundle::OpenInstalled(const std::string& name) {
    auto file = FindInstalled(name);
    if (!file)
        return {};
    engine::RegisterClasses();
    auto made = Create<AssetBundle>();
    // Not added to Content, unlike in Make: the file was found there.
    made->mSource = std::make_shared<OneFile>(*file);
    made->mInfo = std::make_shared<engine::BundleInfo>(engine::BundleInfo{.main = file->name});
    return made;
}

// -- Its assets --------------------------------------------------------------------------------------

static std::string WithoutEnding(const std::string& name) {
    if (name.ends_with('/'))
        return name.substr(0, name.size() - 1);
    std::size_t dot = name.rfind('.');
    // A dot before the last slash belongs to a folder: "hats.v2/hat001" stays whole, while
    // "hats/hat001.glb" becomes "hats/hat001".
    return dot == name.npos || name.find('/', dot) != name.npos ? name : name.substr(0, dot);
}

// The main one first; "" when there is none.
std::string AssetBundle::Find(const std::string& name, const std::vector<std::string_view>& endings,
                              std::string_view folder) const {
    const engine::BundleInfo& info = *mInfo;
    std::string wanted = engine::ToLower(name);
    // The slash in front makes whole parts of the path match: "hat001" finds
    // "models/avatar/hat001.glb" but not "models/bighat001.glb". The last comparison is for names
    // with a dot of their own, such as "hat.v2" for "hat.v2.glb".
    auto isWanted = [&](const std::string& file) {
        std::string plain = "/" + engine::ToLower(WithoutEnding(file));
        return (file == info.main && wanted == info.path) ||
               plain.ends_with("/" + WithoutEnding(wanted)) || plain.ends_with("/" + wanted);
    };
    auto files = mSource->Names(std::string(folder));
    files.insert(files.begin(), info.main);
    if (endings.front() == "/") // folders are wanted
        for (std::string& file : files)
            file.resize(file.rfind('/') + 1);
    // The order of the endings counts before that of the files, so the main file comes first only
    // among those with the same ending.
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
    // Holds until the method returns, so it covers the loading below. Otherwise installed files
    // would come before the bundle's.
    Content::Prefer itself(mSource);
    auto asset =
        engine::LoadAsset(type, WithoutEnding(file.substr(kind->folder.size())), {mSource, file});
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
    // The name serves for the model and for the clip in it. When no clip is called that, the
    // model's first one is given, or none if it has no clips.
    return named || model->Clips().empty() ? named : model->Clips()[0];
}

Ref<Node> AssetBundle::Build(const std::string& name, const Ref<Node>& parent) {
    Content::Prefer itself(mSource);
    // A template wins over a model of the same name. BuildTemplateFile gets only a name and no
    // source, which is why the preference above is needed.
    if (std::string file = Find(name, {".yaml"}); !file.empty())
        return engine::BuildTemplateFile(WithoutEnding(file), parent);
    auto model = Load<Model>(name);
    return model ? model->Build(parent) : Ref<Node>();
}
