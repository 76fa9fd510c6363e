/*
 * Downloads scenes one after another, each into its own folder below Root(). StartDownloadScene
 * empties Root() and starts Export, which waits for DownloadScene on each scene. That asks for the
 * scene's data, then fetches its baked file and its elements' bundles, with the bundles these need
 * in turn. The steps share downloadedlist, which is cleared for each scene, so scenes must not be
 * loaded side by side. Subclasses choose the folders and may work on a filled one in Finish.
 */
#include "devtools/packing/ExportSubpackageTool.h"

#include "assets/download/DownLoadController.h"
#include "assets/scenebundle/ManifestFormat.h"
#include "config/GameDefine.h"
#include "config/tables/rows/PackageRows.h"
#include "engine/files/Files.h"
#include "engine/web/WebRequest.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/WebManager.h"
#include "scene/document/CustomScenesData.h"

DESCRIBE(ExportSubpackageTool, Behaviour)

using engine::Files;

std::string ExportSubpackageTool::Root() const { return GameDefine::SetDataPath() + "subpackage"; }
std::string ExportSubpackageTool::NameOf(const Package& package) const {
    return package->package_name;
}

void ExportSubpackageTool::StartDownloadScene(const Map<std::string, Package>& scenes,
                                              const Callback<int, int, std::string>& updateAction,
                                              const Callback<>& completeAction) {
    // An earlier export must end first, or both would write into the same folders and share
    // downloadedlist.
    StopAllRoutines();
    // If this fails the export still goes on, and Download keeps the files that are left.
    if (auto removed = Files::RemoveFolder(Root()); !removed)
        Log::Error(removed.error());
    Map<std::string, Package> wanted;
    for (const auto& [id, package] : scenes)
        if (package->package_type == "1")
            wanted[id] = package;
    Log::Info(Format("StartDownloadScene Count: {0}", wanted.size()));
    StartRoutine(Export(wanted, updateAction, completeAction));
}

// The parameters are copies, as the routine outlives the caller's `wanted`.
Routine ExportSubpackageTool::Export(Map<std::string, Package> scenes,
                                     Callback<int, int, std::string> updateAction,
                                     Callback<> completeAction) {
    int index = 0;
    for (const auto& [id, package] : scenes) {
        if (auto folder = Files::Below(Root(), NameOf(package)))
            co_await DownloadScene(id, package, *folder);
        else
            Log::Error(folder.error());
        // Called for scenes that failed too. The number starts at 0, so three scenes report 0, 1
        // and 2 of 3.
        updateAction(index++, int(scenes.size()), id);
    }
    Log::Info("All Scene Download Complete !!");
    completeAction();
}

Routine ExportSubpackageTool::DownloadScene(std::string id, Package package, std::string folder) {
    // Shared, as the answer may come when this has been stopped.
    auto reply = std::make_shared<Json>();
    co_await WebManager::GetInstance()->HttpPostRequestIEnumerator_Send(
        PROTOCOLS::sceneMineData, {{"scene_id", id}}, [=](const Json& got) { *reply = got; }, {},
        Asking::Quiet);
    auto scene = engine::FromJson<CustomScenesData>((*reply)["scene"]);
    // Without the scene's data nothing is fetched, and Finish isn't called.
    if (!scene) {
        Log::Error("there is no scene " + id);
        co_return;
    }
    // Each folder must be complete by itself, so a bundle that two scenes use is fetched for both.
    downloadedlist.clear();
    if (!package->resource_name.empty())
        if (auto path = Files::Below(folder, package->resource_name))
            co_await Download(DownLoadController::GetDownUrl(DownType::BakeScene) +
                                  package->resource_name,
                              *path);
    for (const auto& element : scene->element_data)
        if (!element->isobjprefab() && !element->model_prefab.empty())
            co_await DownloadBundle("prefab/" + element->model_prefab, element->model_prefab,
                                    folder);
    Log::Info(id + " Scene Download Complete !!");
    Finish(folder);
}

Routine ExportSubpackageTool::DownloadBundle(std::string name, std::string withoutManifest,
                                             std::string folder) {
    auto path = Files::Below(folder, name);
    if (!path) {
        Log::Error(path.error());
        co_return;
    }
    // Noted before its needs are followed, so that bundles needing each other don't go round for
    // ever and a shared one is handled once.
    if (!downloadedlist.insert(name).second)
        co_return;
    std::string server = DownLoadController::GetDownUrl(DownType::SceneDef);
    co_await Download(server + name + ".manifest", *path + ".manifest");
    auto text = Files::Read(*path + ".manifest");
    // Without a manifest the other name is used for both address and path: "prefab/chair" becomes
    // "chair". For needed bundles both names are the same, so nothing changes.
    if (!text) {
        name = withoutManifest;
        path = Files::Below(folder, name);
    } else if (auto manifest = ManifestFormat::Parse(*text)) {
        for (const std::string& needed : (*manifest)->Needs())
            co_await DownloadBundle(needed, needed, folder);
    } else {
        // The bundle itself is still downloaded, but without what it needs.
        Log::Error(manifest.error());
    }
    if (path)
        co_await Download(server + name, *path);
}

Routine ExportSubpackageTool::Download(std::string address, std::string path) {
    // A file that is there already is kept and not asked for again.
    if (Files::IsFile(path))
        co_return;
    auto request = engine::WebRequest::Get(address);
    co_await request->Send();
    auto written = request->Succeeded() ? Files::Write(path, request->Body())
                                        : engine::Failure(address + ": " + request->Error());
    // A failed request or write is only logged, so one missing file doesn't stop the export.
    if (!written)
        Log::Warning(written.error());
}
