// MG_Bg_Mgr: the pictures behind a song's track, each from its own moment of the song on, and the roads that go with them.
//
//   backgrounds->SetData(level, {this, &RunBallMgr::OnLoaded}); // with the level
//   backgrounds->InitBg();                                      // each run
//   backgrounds->UpdateFun(audioSource->Time());                // each frame of it
#pragma once

#include "core/util/Latest.h"

namespace engine {
class Material;
class Texture;
} // namespace engine

namespace GMEditor {

class GameSceneData;

class MG_Bg_Mgr final : public Behaviour {
    DESCRIBED(MG_Bg_Mgr)

    // `loadFinAct` is called once, when all has come or failed: whether there is anything to show.
    void SetData(const Shared<GameSceneData>& sceneData, const Callback<bool>& loadFinAct);
    void InitBg(); // as the song begins
    void UpdateFun(float songTime);
    void ClearBg(); // no more: the scene has its own sky again

protected:
    void Destroyed() override { ClearBg(); }

private:
    struct Background {
        float from = 0;
        std::string picture;
        std::vector<std::string> roads;
    };
    void Fetch(const std::string& name);
    void EndLoad();
    void Show(float songTime);
    void ShowPictures(const Ref<engine::Texture>& before, const Ref<engine::Texture>& now,
                      float part);
    void RoadChange(bool needChange) const;
    // If it isn't loaded, the last one before it that is.
    Ref<engine::Texture> PictureOf(int index) const;

    std::vector<Background> backgrounds_;
    Map<std::string, Ref<engine::Texture>> pictures_; // of the roads, too
    Latest level_{this};
    int loading_ = 0;
    Callback<bool> loadFinAct;
    int nowIndex = 0;
    Ref<engine::Material> sky_, usualSky_;
};

} // namespace GMEditor
