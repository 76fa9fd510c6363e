/*
 * Calls `chosen` with the part's index when its toggle goes on, and stays quiet when it goes off.
 * The label counts from 1, so part 0 reads as 1.
 */
#include "editor/textures/componentitem.h"

#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "util/ConstantUtils.h"

DESCRIBE(componentitem, Behaviour)

void componentitem::Created() {
    Get<engine::Toggle>()->changed.Add({this, [this](bool isOn) {
                                            if (isOn)
                                                chosen(dataindex);
                                        }});
}

void componentitem::Init(int index) {
    dataindex = index;
    ConstantUtils::SetMultipleLanguageText(ThisNode().GetBelow<engine::Label>(), "组件:{0}",
                                           {ToText(index + 1)});
}

// Not silent: this way a tab that is chosen by code also reaches the listeners of `chosen`.
void componentitem::SetOn() { Get<engine::Toggle>()->SetOn(true); }
