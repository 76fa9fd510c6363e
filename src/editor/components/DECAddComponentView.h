// DECAddComponentView: the component editor, beside the chosen thing of the scene's or the home's editor.
#pragma once

#include "components/framework/ComponentData.h"
#include "core/util/Latest.h"
#include "ui/older/AddCanvasGroupBase.h"

class AttrGroup;
class DecComponentTotal;
class SceneElement;

class DECAddComponentView final : public AddCanvasGroupBase {
    DESCRIBED(DECAddComponentView)
    DECAddComponentView()
        : AddCanvasGroupBase({.mPrefabPath = "DECAddComponentView/DECAddComponentView"}) {}

    void OnCreate() override;
    void OnActive() override;
    void OnDeactive() override;
    void OnDestroy() override;

    // Groups of settings for the components that have no panel of their own, in the order in which the thing has them.
    void CreateCompsAttrs(const Ref<SceneElement>& se);
    void ClearCompsAttrs();

private:
    using ComponentData = ObjComponentConfig::ComponentData;
    void CreateGroup(const Shared<ComponentData>& record);
    Ref<AttrGroup> AddGroup(const std::string& title, const Shared<ComponentData>& record);
    void AskForGoods(const Shared<ComponentData>& record);

    Ref<DecComponentTotal> decComponentTotal;
    Latest groups_{this};
};
