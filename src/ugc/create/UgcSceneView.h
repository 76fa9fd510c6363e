// UgcSceneView: the create hub's tab with scenes that the makers sell, as a beginning for one's own.
#pragma once

#include "ugc/create/UgcTabPage.h"

class UgcGrid;
class gooddata;

class UgcSceneView final : public UgcTabPage {
    DESCRIBED(UgcSceneView)

    void ShowDraftView(); // the user's own
    void ShowNewScene();  // asks for the name of an empty one

    static List<Shared<gooddata>> Scenes(const Json& reply);     // of UgcCreateProxy
    static void OnClickSceneItem(const Shared<gooddata>& goods); // shows it, to be bought

protected:
    void Load() override;
    void Listen(bool on) override;

private:
    void OnLiked(const std::string& scene, const int& state);
    void OnGetSceneData(const Json& reply);

    Ref<UgcGrid> mUGCList;
};
