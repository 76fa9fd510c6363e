/*
 * Finds a material by name, first in a bundle file below the data folder and then, if that yields
 * none, in a bundle downloaded from the content server. A routine does the work, since it has to
 * wait for the server. A download that holds the material is written to the file for next time.
 * The material goes into ResourceManager before the callback hears true, so the callback can look
 * it up there.
 */
#include "assets/cache/LoadTextureMain.h"

#include "assets/cache/AssetBundle.h"
#include "assets/cache/ResourceManager.h"
#include "config/account/MainAccountData.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/gfx/Material.h"
#include "engine/web/WebRequest.h"

DESCRIBE(LoadTextureMain, Behaviour)

using engine::Files;
using engine::Material;

void LoadTextureMain::StartWebLoadMaterialOnce(const std::string& item, const Callback<bool>& cb) {
    StartRoutine(LoadMaterial(item, cb));
}

// The bundle is closed again; the material stays.
static Ref<Material> FindInBundle(const std::string& bytes, const std::string& name) {
    // Bytes that don't open as a bundle give an empty material, the same as a bundle without that
    // name, so the caller tests just one thing.
    auto bundle = AssetBundle::Open(bytes);
    auto material = bundle ? bundle->Load<Material>(name) : Ref<Material>();
    if (bundle)
        bundle->Unload();
    return material;
}

// Both parameters are taken by value: the routine goes on after the caller's own strings may be
// gone.
Routine LoadTextureMain::LoadMaterial(std::string item, Callback<bool> cb) {
    auto file = Files::Below(Files::DataFolder() + "/system", item);
    if (!file) {
        Log::Error(file.error());
        cb(false);
        co_return;
    }
    auto stored = Files::Read(*file);
    auto material = stored ? FindInBundle(*stored, item) : Ref<Material>();
    if (!material) { // there is no such file, or it is damaged
        // Only the address is in lower case; the file and the lookup in the bundle use the name as
        // given. "Gold_A" is asked for as "gold_a" but looked up as "Gold_A". Systems other than
        // Android take the "windows" folder.
        std::string address = Format("{0}/caizhi/{1}/{2}", MainAccountData::Instance()->cdn_url,
                                     engine::Device::System() == "android" ? "android" : "windows",
                                     engine::ToLower(item));
        auto request = engine::WebRequest::Get(address);
        co_await request->Send();
        if (!request->Succeeded()) {
            Log::Error(request->Error() + ":" + address);
            cb(false);
            co_return;
        }
        material = FindInBundle(request->Body(), item);
        // Written only when the material was found in it, so a useless answer doesn't replace the
        // file. A failed write is logged but doesn't fail the call: the material is in memory
        // already.
        auto written = material ? Files::Write(*file, request->Body()) : Result<void>();
        if (!written)
            Log::Error(written.error());
    }
    if (material)
        ResourceManager::GetInstance()->AddMaterial(item, material);
    cb(bool(material));
}
