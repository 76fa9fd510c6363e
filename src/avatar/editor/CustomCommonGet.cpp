#include "avatar/editor/CustomCommonGet.h"

void CustomCommonGet::Set(const std::string&, const std::string&, const std::string&,
                          const Callback<>&, const Callback<>&, const std::string&,
                          const std::string&, const std::string&) {
    NotYetBuilt();
}
