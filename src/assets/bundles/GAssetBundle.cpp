/*
 * Keeps one opened AssetBundle together with those who still need it: a plain count, a list of
 * owners, copies of a hold-on pointer, and the counts it takes on bundles it needs itself.
 * isUnused and isUnusedIgnoreTimeLife weigh these up, and Destroy gives back what AddDependency
 * took. LoadAsset chooses how a thing is made: a scene gives just its path, a template is built
 * below GameResourceMgr's TemplatesNode, and other types are loaded straight from the bundle.
 */
#include "assets/bundles/GAssetBundle.h"

#include "assets/bundles/GameResourceMgr.h"
#include "assets/bundles/uLoadAssetDefine.h"
#include "assets/cache/AssetBundle.h"
#include "engine/files/Bundle.h"
#include "engine/gfx/Material.h"
#include "engine/scene/Assets.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/Sprite.h"

#include <chrono>

namespace brask::assetmanager {

DESCRIBE(GAssetBundle, Record)

GAssetBundle::GAssetBundle(std::string name, const Ref<AssetBundle>& bundle)
    : mFileName(std::move(name)), mAssetBundle(bundle) {
    ResetUseTime();
}

// -- Who needs it ------------------------------------------------------------------------------------

void GAssetBundle::Retain(const Ref<Object>& owner) {
    if (!owner)
        Log::Error("[GAssetBundle]: add retain owner error, owner is null!");
    else if (std::ranges::find(mReferences, owner) == mReferences.end())
        mReferences.push_back(owner);
}

// Owners are listed once however often they retain, so one release undoes them all. The plain
// count differs: there each Retain() needs its own Release().
void GAssetBundle::Release(const Ref<Object>& owner) {
    if (!owner)
        Log::Error("[GAssetBundle]: release retain owner error, owner is null!");
    else
        std::erase(mReferences, owner);
}

bool GAssetBundle::Needs(const GAssetBundle& other) const {
    return std::ranges::any_of(mDeps, [&](const auto& needed) { return needed.Get() == &other; });
}

void GAssetBundle::AddDependency(const Shared<GAssetBundle>& needed) {
    // Two that need each other would both stay for ever.
    if (!needed || needed.Get() == this || Needs(*needed) || needed->Needs(*this))
        return;
    // Taken once for each needed bundle, because a repeated call has already returned above.
    // Destroy gives back exactly this one.
    needed->Retain();
    mDeps.push_back(needed);
}

// Used at 100, it can't be unused at 104; from 105 on the answer depends on who needs it.
bool GAssetBundle::isUnused() {
    return Clock::Now() - mUseTime >= mMinLifeTime && isUnusedIgnoreTimeLife();
}

bool GAssetBundle::isUnusedIgnoreTimeLife() {
    std::erase(mReferences, nullptr); // those that are gone
    // A use_count of 1 is mHoldOn itself; anything higher means somebody still keeps what
    // RequiredHoldOn gave.
    return mRefCount <= 0 && mHoldOn.use_count() == 1 && mReferences.empty();
}

// -- What it holds -----------------------------------------------------------------------------------

bool GAssetBundle::isStreamedSceneAssetBundle() const {
    return mAssetBundle && mAssetBundle->Info().main.starts_with("scenes/");
}

// Tells the kind by the folder that the path begins with. What lies in none of the three folders
// counts as a template.
static const Type& TypeOf(const std::string& file) {
    for (const Type* type : {&engine::Sprite::StaticType(), &engine::Material::StaticType(),
                             &engine::SoundClip::StaticType()})
        if (file.starts_with(engine::FindAssetKind(*type)->folder))
            return *type;
    return Node::StaticType();
}

Any GAssetBundle::LoadAsset(const std::string& name, const Type* type) {
    if (isStreamedSceneAssetBundle())
        return mAssetBundle->Info().main;
    const auto start = std::chrono::steady_clock::now();
    Ref<Object> asset;
    if (mAssetBundle) {
        // Object says no more than no type at all, so both take the kind of the main asset, even
        // when `name` asks for another one.
        if (!type || type == &Object::StaticType())
            type = &TypeOf(mAssetBundle->Info().main);
        asset = type == &Node::StaticType()
                    ? mAssetBundle->Build(name, GameResourceMgr::Instance()->TemplatesNode())
                    : mAssetBundle->Load(*type, name);
    }
    const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - start;
    if (uLoadAssetDefine::LOG_LOAD_OPEN && took.count() >= uLoadAssetDefine::LOG_LOAD_TIME)
        Log::Info(Format("#### AssetBundle.LoadAsset  name = {0}, asset = {1}, time = {2}",
                         mFileName, name, std::lround(took.count())));
    if (!asset)
        Log::Error("LoadAsset Failed: FileName = " + mFileName + "--assetName = " + name);
    return asset;
}

void GAssetBundle::Destroy() {
    if (mAssetBundle)
        mAssetBundle->Unload();
    mAssetBundle = nullptr;
    // mDeps is emptied before the counts go down, so a second Destroy finds nothing to release
    // again.
    for (const auto& needed : std::exchange(mDeps, {}))
        needed->Release();
    mReferences.clear();
}

} // namespace brask::assetmanager
