// How many people liked or answered something. Nobody reads that nobody did.
#pragma once

#include "util/ConstantUtils.h"

inline std::string ShownCount(int people) { // beside an icon
    return people > 0 ? ConstantUtils::SetLargeNumber(people) : "";
}

// ShowTranslated(title, TitleOfComments(count), {ToText(count)});
inline const char* TitleOfComments(int count) { return count == 0 ? "评论" : "{0}条评论"; }
