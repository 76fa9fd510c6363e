#include "components/icons/ScreenUIIconSet.h"

DESCRIBE(ScreenUIIconSet, AnimatorEditor::AddGroupBase)

Ref<ScreenUIIconSet> ScreenUIIconSet::Init(const std::string&, const std::string&, Vector3,
                                           const Callback<bool>&, const std::string&, bool, bool,
                                           float) {
    return NotYetBuilt();
}
