// BuildTextureBar: the button over a wall or a floor that leads to its surfaces, for who stands near it.
//
//   bar->Init(wall);
//   bar->SetSpeData2(sceneid, type);
//   bar->clicked.Add({this, &SceneHomeForm::OnClickTextureItem});
//
// Not in use yet: SetSpeData.
#pragma once

#include "editor/tools/FollowBar.h"

class BuildObject;
class SpecaMeshData;

class BuildTextureBar final : public FollowBar {
    DESCRIBED(BuildTextureBar)

    void SetSpeData(const Shared<SpecaMeshData>& data) { mspedata = data; }
    void SetSpeData2(const std::string& sceneid, const std::string& type);
    void ClearBar(); // removes it, with its node
    void OnClick();

    Listeners<Ref<BuildTextureBar>> clicked;

    Ref<BuildObject> m_mbuild;
    Shared<SpecaMeshData> mspedata;  // of a thing's part
    std::string cursceneid, curtype; // the area, and which part of it, as the server numbers them

protected:
    void OnInit(const Ref<Node>& thing) override;
    bool IsOffered() const override;
};
