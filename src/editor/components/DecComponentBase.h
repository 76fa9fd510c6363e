// DecComponentBase: the base of the component editor's panels, each of which edits one component of the chosen thing: its
// record, in its place in the thing's list.
#pragma once

#include "components/framework/ComponentClass.h"

class SceneElement;
namespace engine {
class Label;
}
namespace ObjComponentConfig {
class ComponentData;
}

class DecComponentBase : public Behaviour {
    DESCRIBED(DecComponentBase)

    // Each time the panel is shown.
    void Enter(const Ref<SceneElement>& seElement,
               const Shared<ObjComponentConfig::ComponentData>& data,
               const std::string& componentName);
    virtual void DataSet() {} // fills the controls from m_data; they write into it from then on
    virtual void Exit() {}    // closes what the panel opened and ends what it began

protected:
    void Created() override;

    // Kinds that the thing gets as well when this panel opens, such as the box in which somebody triggers it.
    virtual std::vector<ComponentClass> Relations() const { return {}; }
    void AddLoadRelationComponent();

    Ref<SceneElement> m_selement;
    Shared<ObjComponentConfig::ComponentData> m_data;
    Ref<engine::Label> m_tip_text; // "Top/tip"
};
