/*
 * Fetches the hub's lists from the server and keeps them in memory, by page, size and, for
 * clothes, type. A getter looks in its cache first and, if it finds something, calls back before
 * it returns; otherwise the callback runs when the answer comes, so callers must be ready for
 * both. No method here empties a cache, and a change in likes is written into the cached scenes
 * instead of asking again.
 */
#include "ugc/create/UgcCreateProxy.h"

#include "ugc/SceneLikes.h"
#include "ugc/create/ElementReplies.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumgGameProxy.h"

DESCRIBE(UgcCreateProxy, brask::uikit::BaseProxy)

using SharedCall::Form;

Ref<UgcCreateProxy> UgcCreateProxy::Get() {
    return brask::uikit::Emvc::Inst()
        ->ProxyMgr()
        ->GetProxy(EnumgGameProxy::UgcCreateProxy)
        .As<UgcCreateProxy>();
}

// What came without its list is handed on, but asked for again the next time.
static bool HasList(const Json& reply, const char* place) {
    // The right side runs only when the list is missing, so a good reply logs nothing.
    return SharedCall::Find(reply, place).IsArray() || SharedCall::LogMissing(place);
}

void UgcCreateProxy::Constructed() {
    BaseProxy::Constructed();
    // Heard from construction on, so the cached numbers follow even while none of the hub's tabs
    // is open.
    Watcher::On(SceneLikes::refresh_main_dianzan, {this, &UgcCreateProxy::OnLikes});
}

// Keeps the new number in the cached list, for pages that open later.
void UgcCreateProxy::OnLikes(const std::string& scene_id, const int& likes) {
    // Before the first reply there is nothing to correct, and that reply brings numbers of its
    // own.
    if (sceneUgcSystemCache.IsNull())
        return;
    // The array is rebuilt in its old order, with the new number in the scene whose id matches. An
    // id that is not in it leaves the numbers as they were.
    Json scenes = Json::Array();
    for (Json scene : sceneUgcSystemCache["scene_list"]["list"].Items())
        scenes.Append(scene["scene_id"].AsText() == scene_id ? scene.Set("zan_num", likes) : scene);
    Json list = sceneUgcSystemCache["scene_list"];
    // Put back from the inside out, scenes into list and list into scene_list, so the cached reply
    // keeps the shape that its readers expect.
    sceneUgcSystemCache.Set("scene_list", list.Set("list", scenes));
}

void UgcCreateProxy::GetSceneUgcSystem(const Callback<Json>& callback,
                                       const Callback<Json>& refused, Asking how) {
    if (!sceneUgcSystemCache.IsNull())
        return callback(sceneUgcSystemCache);
    auto keep = [=, this](const Json& reply) {
        if (HasList(reply, "scene_list.list"))
            sceneUgcSystemCache = reply;
        callback(reply);
    };
    SharedCall::Ask(PROTOCOLS::sceneUgcSystem, {}, Callback<Json>(this, keep), refused, how);
}

void UgcCreateProxy::GetElementUGCSystem(const Callback<List<Shared<ElementData>>>& completeCb,
                                         int type, int subType, int thirdType, int page,
                                         int pageSize, const Callback<Json>& refused, Asking how) {
    // Every parameter that shapes the answer is in the key: all types, page 1 of 10 gives
    // "0_0_0_1_10". Without the underscores, page 1 of 11 and page 11 of 1 would end alike.
    std::string key = Format("{0}_{1}_{2}_{3}_{4}", type, subType, thirdType, page, pageSize);
    if (const auto* known = elementUgcSystemCache.Get(key))
        return completeCb(*known);
    Form form{{"page", page}, {"pageSize", pageSize}};
    // An id of 0 stands for all and is left out of the form: type 3 with 0 and 0 sends just
    // element_type_id "3".
    for (auto [name, id] : {std::pair("element_type_id", type),
                            {"element_sub_type_id", subType},
                            {"element_third_type_id", thirdType}})
        if (id > 0)
            form[name] = ToText(id);
    // Stores the list and hands on what was stored, in one step. An empty list that arrives here
    // is kept too.
    Callback<List<Shared<ElementData>>> keep = {
        this, [=, this](const auto& clothes) { completeCb(elementUgcSystemCache[key] = clothes); }};
    SharedCall::Ask(PROTOCOLS::elementUgcSystem, form, SharedCall::Read("element_list.list", keep),
                    refused, how);
}

// Caches the reply as it came, not a list of records, so whoever receives it reads the rows out
// each time.
void UgcCreateProxy::GetElementModelSystem(const Callback<Json>& completeCb, int page, int pageSize,
                                           const Callback<Json>& refused) {
    std::string key = Format("{0}_{1}", page, pageSize);
    if (const Json* known = elementModelSystemCache.Get(key))
        return completeCb(*known);
    auto keep = [=, this](const Json& reply) {
        if (HasList(reply, "element_list.list"))
            elementModelSystemCache[key] = reply;
        completeCb(reply);
    };
    SharedCall::Ask("element/elementModelSystem", Form{{"page", page}, {"pageSize", pageSize}},
                    Callback<Json>(this, keep), refused, Asking::Quiet);
}

void UgcCreateProxy::GetUgcMimic(const Callback<List<Shared<UgcMimicData>>>& completeCb, int page,
                                 int pageSize, const Callback<Json>& refused) {
    // The same form of key as for the models, "1_10" for instance, but in a map of its own, so the
    // two cannot mix.
    std::string key = Format("{0}_{1}", page, pageSize);
    if (const auto* known = ugcMimicCache.Get(key))
        return completeCb(*known);
    Callback<List<Shared<UgcMimicData>>> keep = {
        this, [=, this](const auto& videos) { completeCb(ugcMimicCache[key] = videos); }};
    SharedCall::Ask(PROTOCOLS::videoMimicTemplate, Form{{"page", page}, {"pageSize", pageSize}},
                    SharedCall::Read("list", keep), refused, Asking::Quiet);
}
