// DecComponentTotal: the component editor's middle. For the chosen thing it shows a panel for each component that has one,
// and groups of attributes for the others; it adds components, and keeps the libraries and the one window that is open.
// Not in use yet: EnterLight.
#pragma once

#include "components/framework/ComponentConfig.h"
#include "core/Singleton.h"

class ActionListUI;
class AddComponentScrollView;
class BuildObject;
class ColourPicker;
class DecComponentBase;
class FXListUI;
class GoodsListUI;
class NPCListUI;
class OperationHandleUI;
class SceneElement;
class ScreenListUI;
class SongListUI;
class UniversalSingleListUI;
class WindowsInterface;
namespace engine {
class Button;
class ScrollView;
} // namespace engine

class DecComponentTotal final : public AnimatorEditor::SingleModel<DecComponentTotal> {
    DESCRIBED(DecComponentTotal)

    void Enter(const Ref<SceneElement>& element);
    void Exit();

    // Unless the thing has one of this kind.
    void AddComponent(ComponentClass comClass, bool isHnit);
    // Shows its panel if the thing may have it; `callback` hears whether, and puts the record into the thing's list.
    void AddComponent(const ObjComponentConfig::componentinfor& component,
                      const Callback<bool>& callback);
    void AddComponentDataEnable(const Shared<ObjComponentConfig::ComponentData>& data,
                                const Callback<bool>& callback);

    void GoTo(const ObjComponentConfig::componentinfor& component); // its panel comes into sight

    void PopWindows(const Ref<WindowsInterface>& window); // closes the one before; none: only that
    void ShowPickColor(const Callback<Colour>& callback, Colour from = Colour::White);
    void EnterLight() {}

    // The thing's kind in the catalogue, such as "3_7_22"; empty without one.
    static std::string DecObjectSelect(const Ref<SceneElement>& element);
    static std::string DecObjectSelect(const Ref<BuildObject>& buildObject);
    std::string DecObjectSelect() const { return DecObjectSelect(dataElement); }

    Ref<SceneElement> dataElement; // the chosen thing
    std::vector<Ref<DecComponentBase>> decComponentViewBases;
    Ref<AddComponentScrollView> addComponentScrollView() const { return m_addComponentScrollView; }

    // The libraries, from the template.
    Ref<FXListUI> fXListUI;
    Ref<SongListUI> songListUI;
    Ref<ActionListUI> actionListUI;
    Ref<GoodsListUI> goodsListUI;
    Ref<NPCListUI> nPCListUI;
    Ref<ScreenListUI> screenListUI;
    Ref<UniversalSingleListUI> universalSingleListUI;

    Ref<OperationHandleUI> operationHandleUI; // moves things in the world
    Ref<ColourPicker> colorPicker;
    Ref<Node> content; // of the attribute groups

protected:
    void Created() override;

private:
    using componentinfor = ObjComponentConfig::componentinfor;
    void ShowPanel(const componentinfor& component);
    Routine ScrollTo(Ref<Node> panel);

    Ref<engine::ScrollView> m_ComponentViewParent_ScrollRect;
    Ref<AddComponentScrollView> m_addComponentScrollView;
    Ref<engine::Button> m_addComponnetView_but;
    Ref<WindowsInterface> PreviousWindows;
};
