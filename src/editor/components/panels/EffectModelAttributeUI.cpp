/*
 * Ties three toggles to the number triggleType, which is the place of the toggle in the list in
 * Created.
 */
#include "editor/components/panels/EffectModelAttributeUI.h"

#include "engine/controls/Toggle.h"

DESCRIBE(EffectModelAttributeUI, FoldingPanel,
         FIELDS(m_triggerclick_toggleGroup, m_triggerdis_toggleGroup, m_triggerAuto_toggleGroup))

void EffectModelAttributeUI::Created() {
    FoldingPanel::Created();
    int type = 0;
    for (const auto& toggle :
         {m_triggerclick_toggleGroup, m_triggerdis_toggleGroup, m_triggerAuto_toggleGroup})
        toggle->changed.Add({this, [this, type = type++](bool isOn) {
                                 // A toggle going off writes nothing, so the order in which two
                                 // toggles change doesn't matter.
                                 if (isOn)
                                     m_Componnetdata->triggleType = type;
                             }});
}

void EffectModelAttributeUI::DataSet() {
    FlodUiBase::DataSet();
    // Any number but 0 and 1 shows as the third toggle: a stored 5 does too.
    int type = m_Componnetdata->triggleType;
    (type == 0   ? m_triggerclick_toggleGroup
     : type == 1 ? m_triggerdis_toggleGroup
                 : m_triggerAuto_toggleGroup)
        ->SetOnSilently(true);
}
