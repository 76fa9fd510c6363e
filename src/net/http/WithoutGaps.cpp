/*
 * Drops nulls from arrays that hold nothing but objects and nulls, at every depth; a first pass
 * looks for one, so that a reply without them is returned without being rebuilt.
 */
#include "net/http/WithoutGaps.h"

static bool IsOfRows(const Json& json) {
    // An array of nulls alone passes too, so [null] becomes [], while [1, null] keeps its null.
    return json.IsArray() && std::ranges::all_of(json.Items(), [](const Json& item) {
               return item.IsObject() || item.IsNull();
           });
}
static bool HasGaps(const Json& json) {
    if (IsOfRows(json) && std::ranges::any_of(json.Items(), &Json::IsNull))
        return true;
    return std::ranges::any_of(json.Items(), HasGaps) ||
           std::ranges::any_of(json.Members(), [](auto member) { return HasGaps(member.value); });
}

static Json Filled(const Json& json) {
    if (!json.IsArray() && !json.IsObject())
        return json;
    Json whole = json.IsArray() ? Json::Array() : Json::Object();
    const bool isOfRows = IsOfRows(json);
    for (const Json& item : json.Items())
        if (!isOfRows || !item.IsNull())
            whole.Append(Filled(item));
    for (auto [name, value] : json.Members())
        whole.Set(name, Filled(value));
    return whole;
}

Json WithoutGaps(Json json) { return HasGaps(json) ? Filled(json) : std::move(json); }
