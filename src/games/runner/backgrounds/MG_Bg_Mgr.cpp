/*
 * Shows the level's pictures behind the track and fades from one to the next as the song goes on.
 * SetData turns the scene entries into backgrounds and fetches their pictures and road textures;
 * once the last fetch has answered, InitBg shows the first. From then on UpdateFun picks the
 * background from the song time, and Watcher tells the road which textures go with it. The sky of
 * the environment is borrowed meanwhile, and ClearBg gives it back.
 */
#include "games/runner/backgrounds/MG_Bg_Mgr.h"

#include "config/tables/CfgManager.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Environment.h"
#include "engine/gfx/Texture.h"
#include "games/runner/GMEditor.h"
#include "games/runner/GM_EventName.h"
#include "util/ConstantUtils.h"

#include <algorithm>

using engine::Environment, engine::Material, engine::Texture;

namespace GMEditor {

DESCRIBE(MG_Bg_Mgr, Behaviour)

constexpr float FadeSeconds = 100 / 60.f;

// -- Loading -------------------------------------------------------------------------------------------------------

void MG_Bg_Mgr::SetData(const Shared<GameSceneData>& sceneData, const Callback<bool>& loaded) {
    ClearBg();
    // A set, so that a picture used by several entries is fetched and counted once.
    std::set<std::string> names;
    for (const auto& entry : sceneData->gameSceneData_TwoDs) {
        auto row = CfgManager::Instance().dicGaneBg.Get(entry->id);
        Background background;
        background.from = entry->frontTime;
        if (row) {
            background.picture = (*row)->pic_url;
            for (const std::string& road : engine::Split((*row)->pic_road_url, ","))
                if (auto name = engine::Trim(road); !name.empty())
                    background.roads.emplace_back(name);
            names.insert(background.roads.begin(), background.roads.end());
            names.insert(background.picture);
        }
        // An entry without a row is kept, too: its picture stays empty, and PictureOf falls back
        // to an earlier one.
        backgrounds_.push_back(background);
    }
    names.erase("");
    if (names.empty()) {
        backgrounds_.clear();
        return loaded(false);
    }
    loadFinAct = loaded;
    // Has to be the full count before the first Fetch, or an early answer could end the loading
    // too soon.
    loading_ = int(names.size());
    for (const std::string& name : names)
        Fetch(name);
}

void MG_Bg_Mgr::Fetch(const std::string& name) {
    auto came = [=, this](bool isThere, const Ref<Texture>& picture) {
        if (isThere)
            pictures_[name] = picture;
        // Failed pictures count as well, otherwise one of them would hold up the level for good.
        if (--loading_ == 0)
            EndLoad();
    };
    StartRoutine(ConstantUtils::GetTexture(name, level_.IfWanted(came)));
}
void MG_Bg_Mgr::EndLoad() {
    std::exchange(loadFinAct, {})(true);
    InitBg();
}

// -- With the song -------------------------------------------------------------------------------------------------

void MG_Bg_Mgr::InitBg() {
    if (backgrounds_.empty() || loading_ > 0)
        return;
    nowIndex = 0;
    Show(0);
    RoadChange(false);
}

void MG_Bg_Mgr::UpdateFun(float songTime) {
    if (backgrounds_.empty() || loading_ > 0)
        return;
    // Relies on entries sorted by time. With starts at 0, 20 and 40, second 25 finds the third,
    // and one back is index 1. Before the first start it stays 0.
    auto next = std::ranges::find_if(
        backgrounds_, [&](const Background& background) { return background.from > songTime; });
    const int index = std::max(0, int(next - backgrounds_.begin()) - 1);
    const bool isOther = index != std::exchange(nowIndex, index);
    Show(songTime);
    if (isOther)
        RoadChange(true);
}

void MG_Bg_Mgr::Show(float songTime) {
    const float since = songTime - backgrounds_[std::size_t(nowIndex)].from;
    auto before = PictureOf(nowIndex - 1), now = PictureOf(nowIndex);
    // The first background has none before it and fades from itself. Half a second after a change
    // the part is 0.3.
    if (now)
        ShowPictures(before ? before : now, now, std::clamp(since / FadeSeconds, 0.f, 1.f));
}

Ref<Texture> MG_Bg_Mgr::PictureOf(int index) const {
    for (; index >= 0; --index)
        if (auto* picture = pictures_.Get(backgrounds_[std::size_t(index)].picture))
            return *picture;
    return {};
}

void MG_Bg_Mgr::ShowPictures(const Ref<Texture>& before, const Ref<Texture>& now, float part) {
    if (!sky_)
        sky_ = Create<Material>("backdrop");
    auto& around = Environment::Now();
    // Only a foreign sky is remembered; otherwise the backdrop itself would be put back later.
    if (around.sky != sky_)
        usualSky_ = std::exchange(around.sky, sky_);
    sky_->SetTexture("_MainTex", before);
    sky_->SetTexture("_NextTex", now);
    sky_->SetFloat("_Part", part);
    // All of the screen is covered, whatever its shape.
    auto camera = engine::Camera::Main();
    // How much wider the screen is than the picture, in proportion. At 0.5 half the picture's
    // width shows at full height; at 2 it is half the height.
    const float wider = camera ? camera->Aspect() * float(now->Height()) / float(now->Width()) : 1;
    sky_->SetVector("_Shown", {std::min(wider, 1.f), std::min(1 / wider, 1.f), 0, 0});
}

void MG_Bg_Mgr::RoadChange(bool needChange) const {
    const auto& roads = backgrounds_[std::size_t(nowIndex)].roads;
    // A background with fewer than two road names leaves the road as it is.
    if (roads.size() >= 2)
        Watcher::Dispatch(GM_EventName::RoadTextureChange, roads[0], roads[1], needChange);
}

void MG_Bg_Mgr::ClearBg() {
    // Answers still on their way for the earlier level no longer count, so they can't lower the
    // new loading_.
    level_.Next();
    backgrounds_.clear();
    pictures_.clear();
    // If something else has set a sky since, that one stays.
    if (sky_ && Environment::Now().sky == sky_)
        Environment::Now().sky = usualSky_;
    Destroy(sky_);
}

} // namespace GMEditor
