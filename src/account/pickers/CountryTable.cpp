/*
 * Loads the English country names from a JSON table on first use and then hands out the same list
 * by reference.
 */
#include "account/pickers/CountryTable.h"

#include "engine/files/Content.h"

DESCRIBE(CountryData, Record,
         FIELDS(country_id, country_code, country_name_en, country_name_cn, ab))

static std::vector<std::string> ReadNames() {
    auto text = engine::Content::Read("DataTable/country.json");
    auto rows = text ? Json::Parse(*text) : engine::Failure(text.error());
    // A failed read and a failed parse both end up in rows, so one check covers them.
    if (!rows)
        throw Error("country.json: " + rows.error());
    std::vector<std::string> names;
    for (const Json& row : rows->Items())
        names.push_back(engine::FromJson<CountryData>(row)->country_name_en);
    return names;
}

const std::vector<std::string>& CountryTable::GetNames_En() {
    // If ReadNames throws, the list stays unset and the next call tries again.
    static const std::vector<std::string> names = ReadNames();
    return names;
}
