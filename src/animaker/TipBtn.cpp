#include "animaker/TipBtn.h"

DESCRIBE(TipBtn, Behaviour)

void TipBtn::SetData(const std::string&, const std::string&, const std::string&,
                     const Callback<>&) {
    NotYetBuilt();
}
