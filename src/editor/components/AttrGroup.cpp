/*
 * Folds and unfolds its content at a tap on the head, and can be emptied and named anew by Init,
 * which leaves the fold as it is.
 */
#include "editor/components/AttrGroup.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "util/ConstantUtils.h"

DESCRIBE(AttrGroup, Behaviour, FIELDS(topClick, flod, content, enableTgl, tip))

void AttrGroup::Created() {
    topClick->clicked.Add({this, [this] {
                               isOpen = !isOpen;
                               content->SetActive(isOpen);
                               // A quarter turn when open, none when folded.
                               flod->SetLocalAngles({0, 0, isOpen ? 90.f : 0.f});
                           }});
}

void AttrGroup::Init(const std::string& name, bool showTgl) {
    ShowTranslated(tip, name);
    enableTgl->ThisNode().SetActive(showTgl);
    Clear();
}
void AttrGroup::Clear() { ConstantUtils::DestroyAllChildren(content); }
