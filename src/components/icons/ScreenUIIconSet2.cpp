#include "components/icons/ScreenUIIconSet2.h"

DESCRIBE(ScreenUIIconSet2, AnimatorEditor::AddGroupBase)

Ref<ScreenUIIconSet2> ScreenUIIconSet2::Init(const std::string&, const Ref<Node>&, const Ref<Node>&,
                                             const std::string&,
                                             const Callback<bool, Ref<ScreenUIIconSet2>>&,
                                             const std::string&, bool, bool, float) {
    return NotYetBuilt();
}
