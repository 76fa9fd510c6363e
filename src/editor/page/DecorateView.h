// DecorateView: the tools for the chosen thing: a bar over it that moves, turns or scales it, and the panels with other
// surfaces for it, or for a wall or a floor.
#pragma once

#include "core/module/MoxForm.h"

class BuildObject;
class BuildTextureBar;
class EditBar;
class ObjAttrView;
class SceneTextureView;
class textureview;
namespace engine {
class Toggle;
class ToggleGroup;
} // namespace engine

class DecorateView : public MoxForm {
    DESCRIBED(DecorateView)

    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;

    void OnRayClickDownBuild(const Ref<BuildObject>& build); // this one is chosen
    void ClearEditorBuild(); // neither the bars nor the tools show, nor what the thing can do

    void OnClickTextureItem(const Ref<BuildObject>& build);    // surfaces for it
    void OnClickTextureItem(const Ref<BuildTextureBar>& part); // for a wall or a floor

    void Copy();
    void RightRotFurniture(); // an eighth further
    void ComponentView();
    void Paint();
    void ShowAttributes(); // what can be typed of it
    void Remove();

    Listeners<> deleted; // by the tool; the screen takes it away

protected:
    void OnAwake() override;

    Ref<SceneTextureView> scenetextureview; // from the template

private:
    struct Bar {
        Ref<engine::Toggle> tool; // that shows it
        Ref<EditBar> bar;
    };
    void ShowBuildBar(const Ref<BuildObject>& build);
    void OnClickIndex(int index); // of bars_
    void ClearBars();
    void OnTexturesClosed();
    void ClosePanels();

    std::vector<Bar> bars_;
    Ref<BuildObject> showbuild; // that is chosen

    // From the template.
    Ref<engine::ToggleGroup> barswitch;                            // one tool for each bar
    Ref<EditBar> baritemprfab, barrotitemprfab, barscaleitemprfab; // move, turn, scale
    Ref<textureview> textureview0;
    Ref<ObjAttrView> attributes;
};
