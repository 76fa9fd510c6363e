/*
 * Cuts the list of shape weights out of a copied text, drops the unwanted entries, rounds the rest
 * and logs the list before and after.
 */
#include "avatar/editor/CustomDataChange.h"

#include <algorithm>
#include <cmath>

DESCRIBE(CustomDataChange, Behaviour, FIELDS(text, deleteId))

void CustomDataChange::Change() {
    constexpr std::string_view before = "blend", after = "body";
    // The last "blend" and the first "body" count; if they are missing, overlap or come in the
    // other order, nothing but a warning is logged.
    const auto begin = text.rfind(before), end = text.find(after);
    if (begin == std::string::npos || end == std::string::npos || end < begin + before.size())
        return Log::Warning("the text has no part between \"blend\" and \"body\"");
    const std::string shapes(engine::Trim(
        std::string_view(text).substr(begin + before.size(), end - begin - before.size())));
    Log::Info(shapes);
    std::vector<std::string> kept;
    for (const std::string& entry : engine::Split(shapes, "|")) {
        auto parts = engine::Split(entry, ":");
        if (parts.size() != 2 ||
            std::ranges::find(deleteId, engine::ToInt(parts[0])) != deleteId.end())
            continue;
        // "12:-0.456" becomes "12:0.46": the sign goes, and two decimals stay. An entry that isn't
        // one number, a colon and its weights is left out.
        std::vector<std::string> weights;
        for (const std::string& weight : engine::Split(parts[1], ","))
            weights.push_back(engine::ToFixed(std::abs(engine::ToFloat(weight)), 2));
        kept.push_back(parts[0] + ":" + engine::Join(weights, ","));
    }
    Log::Info(engine::Join(kept, "|"));
}
