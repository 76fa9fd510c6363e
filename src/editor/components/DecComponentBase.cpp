/*
 * Opens one component panel on a record: Enter stores the thing and the record, puts the
 * translated name into the tip, and lets DataSet fill the controls. Then it has DecComponentTotal
 * add the kinds from Relations() that the thing still lacks.
 */
#include "editor/components/DecComponentBase.h"

#include "components/framework/ComponentConfig.h"
#include "components/framework/SceneElement.h"
#include "config/language/MultipleLanguageManager.h"
#include "editor/components/DecComponentTotal.h"
#include "engine/ui/Label.h"

#include <algorithm>

DESCRIBE(DecComponentBase, Behaviour)

void DecComponentBase::Created() {
    if (auto tip = ThisNode().Find("Top/tip"))
        m_tip_text = tip->Get<engine::Label>();
}

void DecComponentBase::Enter(const Ref<SceneElement>& seElement,
                             const Shared<ObjComponentConfig::ComponentData>& data,
                             const std::string& componentName) {
    m_selement = seElement;
    m_data = data;
    if (m_tip_text)
        ShowTranslated(m_tip_text, componentName);
    DataSet();
    AddLoadRelationComponent();
}

void DecComponentBase::AddLoadRelationComponent() {
    for (ComponentClass kind : Relations()) {
        // A key that merely contains the kind's name counts too. The search ends before
        // AddComponent can append to the same list.
        bool isThere = std::ranges::any_of(m_selement->ComDataTotal, [&](const auto& record) {
            return std::string_view(record->componentkey).contains(EnumName(kind));
        });
        if (!isThere)
            DecComponentTotal::Instance()->AddComponent(kind, false);
    }
}
