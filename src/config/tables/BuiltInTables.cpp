#include "config/tables/BuiltInTables.h"

#include "engine/files/Files.h"

Result<Json> BuiltInTables() {
    using engine::Files;
    Json tables = Json::Object();
    std::string folder = Files::ContentFolder() + "/tables/";
    for (const std::string& name : Files::List(folder)) {
        if (!name.ends_with(".json"))
            continue;
        auto text = Files::Read(folder + name);
        auto rows = text ? Json::Parse(*text) : engine::Failure(text.error());
        if (!rows)
            return engine::Failure(name + ": " + rows.error());
        tables.Set(name.substr(0, name.size() - 5), *rows);
    }
    return tables;
}
