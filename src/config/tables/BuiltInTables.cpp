/*
 * Gathers the JSON files under tables/ into one object, and fails as a whole if one can't be read
 * or parsed.
 */
#include "config/tables/BuiltInTables.h"

#include "engine/files/Content.h"

Result<Json> BuiltInTables() {
    using engine::Content;
    Json tables = Json::Object();
    for (const std::string& path : Content::Names("tables/")) {
        std::string name = path.substr(path.rfind('/') + 1);
        if (!name.ends_with(".json"))
            continue;
        auto text = Content::Read(path);
        auto rows = text ? Json::Parse(*text) : engine::Failure(text.error());
        if (!rows)
            return engine::Failure(name + ": " + rows.error());
        // Without the five characters of ".json": "tables/vantor_item.json" is set as
        // "vantor_item".
        tables.Set(name.substr(0, name.size() - 5), *rows);
    }
    return tables;
}
