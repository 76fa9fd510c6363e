// OwnScenes: what one can do with the scenes that one made. Lists and pages hear `changed` once the server has agreed:
//
//   for (const auto& scene : scenes) // they may have come anew since it was asked for
//       OwnScenes::Take(*scene, *change);
#pragma once

#include "core/events/Watcher.h"
#include "proto/records/SceneListData.h"

enum class Asking;
namespace engine {
class InputField;
}

class OwnScenes {
public:
    using Scene = Shared<SceneListData>;
    static constexpr Event<Scene> changed{"OwnSceneChanged"}; // its id, and the fields that changed
    static constexpr Event<Scene> deleted{"OwnSceneDeleted"};

    // "scene_status"; Checked: somebody looks at it first.
    enum Status { Draft, Checked, Private, Public, Unknown };
    static Status StatusOf(const SceneListData& scene);
    struct Look {
        const char *icon, *text;
        const char* more; // in place of the visits, while nobody can come
    };
    static const Look& LookOf(Status status);
    static bool Take(SceneListData& scene, const SceneListData& change); // if it is about that one
    static bool IsPublished(const SceneListData& scene); // for all, or for the user alone
    static bool IsHome(const SceneListData& scene) { return scene.scene_home == "1"; }
    static bool IsPinned(const SceneListData& scene) { return scene.scene_sort != "0"; }
    // The home comes first, then what is pinned. `sceneOf` says whose row it is.
    template <class R, class F>
    static void Sort(List<R>& rows, const F& sceneOf) {
        auto place = [&](const R& row) {
            const Scene scene = sceneOf(row);
            return IsHome(*scene) ? 0 : IsPinned(*scene) ? 1 : 2;
        };
        for (auto all = std::exchange(rows, {}); int each : {0, 1, 2})
            std::ranges::copy_if(all, std::back_inserter(rows),
                                 [&](const R& row) { return place(row) == each; });
    }

    static void Enter(const Scene& scene);
    // Asks for its room first if it was still being checked. Nothing comes when the user wants to go elsewhere meanwhile.
    static void FindRoom(const Scene& scene, const Callback<>& then);
    static void EnterMyRoom(); // the home, or whatever comes first, to furnish it
    enum class From { Page, CreateHub };
    // `lost`: it can't be had.
    static void Edit(const Scene& scene, From from = From::Page, const Callback<>& lost = {});

    // An empty one. `made` gets its id, `refused` null when nobody knows.
    static void Begin(const std::string& name, const Callback<std::string>& made,
                      const Callback<Json>& refused);
    static void Pin(const Scene& scene); // pins it, or lets it go again
    static void SetPublic(const Scene& scene, bool isPublic, const Callback<bool>& done = {});
    // As the user's list has it; null when it isn't there, or can't be had.
    static void Find(const std::string& id, const Callback<Scene>& found);
    // Its place among these, to be shown as chosen; 0 if it has none.
    static int KindOf(const SceneListData& scene, const List<Shared<SceneTypesData>>& kinds);
    // Under a name, and among scenes of its kind.
    struct Entry {
        std::string name, about;
        Shared<SceneTypesData> kind;
        bool isPublic;
        Shared<SceneStypleIDData> style = {}; // where one is asked for
    };
    static void Publish(const Scene& scene, const Entry& entry, const Callback<bool>& done);
    // Fills in the fields for that: with what the user has begun to write, or with the scene's own texts.
    static void ShowTexts(const SceneListData& scene, const Ref<engine::InputField>& name,
                          const Ref<engine::InputField>& about);
    static void Rename(const Scene& scene, const std::string& name, const Callback<bool>& done);
    static void Delete(const Scene& scene); // asks first
    static void DeleteNow(const Scene& scene, const Callback<bool>& done = {});
};
