#include "animaker/UIAnMakerControl.h"

#include "ui/dialogs/FeatureDoor.h"

void UIAnMakerControl::Load(const Callback<>&, const Callback<>&, const std::string&,
                            const std::string&) {
    FeatureDoor::NotYetBuilt();
}
