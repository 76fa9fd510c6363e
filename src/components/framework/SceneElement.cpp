#include "components/framework/SceneElement.h"

#include "components/framework/ComponentData.h"
#include "components/framework/GameObjComponent.h"
#include "scene/BuildsData.h"
#include "scene/ElementData.h"

DESCRIBE(SceneElement, Behaviour)

void SceneElement::Make(ComponentClass, Maker) { NotYetBuilt(); }
void SceneElement::SetInfo(const Shared<BuildsData>&, const Shared<ElementData>&, bool, bool) {
    NotYetBuilt();
}
List<std::string> SceneElement::GetSaveComponent() const { return NotYetBuilt(); }
void SceneElement::SetMaterial(const std::string&, const Callback<>&) { NotYetBuilt(); }
void SceneElement::SetStroke(bool) { NotYetBuilt(); }
void SceneElement::AddThisPat(ComponentClass) { NotYetBuilt(); }
bool SceneElement::HaveComponent(ComponentClass) { return NotYetBuilt(); }
List<Ref<SceneElement>> SceneElement::WithComponent(ComponentClass) { return NotYetBuilt(); }
void SceneElement::ComponentClose(ComponentClass, bool) { NotYetBuilt(); }
void SceneElement::ForgetAll() { NotYetBuilt(); }
Ref<SceneElement> SceneElement::Find(const std::string&) { return NotYetBuilt(); }
void SceneElement::PlayAction() { NotYetBuilt(); }
