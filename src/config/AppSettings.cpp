/*
 * Looks up settings by name in three places: values from Set, then the environment, then the
 * settings file, which is read once when the settings are made. Get and GetList share this order,
 * and both pass each result through Ours, so reading an address is what allows requests to it.
 */
#include "config/AppSettings.h"

#include "engine/data/Yaml.h"
#include "engine/files/Files.h"
#include "engine/web/OwnServers.h"

#include <cstdlib>

using engine::Files;
using engine::Yaml;

namespace {

struct Settings {
    Yaml file;
    Map<std::string, std::string> replaced;

    Settings() {
        std::string path = Files::ContentFolder() + "/settings.yaml";
        auto text = Files::Read(path);
        // A missing or broken file is logged and leaves an empty one, so Set and the environment
        // still work.
        auto read = text ? Yaml::Parse(*text, "settings.yaml") : engine::Failure(text.error());
        if (read)
            file = std::move(*read);
        else
            Log::Error(read.error());
    }
};

PerWorld<Settings> settings;

} // namespace

void AppSettings::Set(const std::string& name, const std::string& value) {
    settings->replaced[name] = value;
}

static std::optional<std::string> Replaced(const std::string& name) {
    if (const std::string* value = settings->replaced.Get(name))
        return *value;
    if (const char* value = std::getenv(("SETTING_" + engine::ToUpper(name)).c_str()))
        return value;
    return std::nullopt;
}

// Requests may go to every server that stands here.
static const std::string& Ours(const std::string& value) {
    if (value.starts_with("http"))
        engine::OwnServers::Add(value);
    return value;
}

std::string AppSettings::Get(const std::string& name) {
    // Ours hands back its argument, here a temporary; it is copied into the result before it ends.
    return Ours(Replaced(name).value_or(settings->file[name].AsText()));
}

std::vector<std::string> AppSettings::GetList(const std::string& name) {
    std::vector<std::string> items;
    // A replacement counts even if it is empty: then the list is empty, and the file isn't asked.
    if (auto value = Replaced(name)) {
        for (std::string& item : engine::Split(*value, " "))
            if (!item.empty())
                items.push_back(std::move(item));
    } else {
        for (const Yaml& item : settings->file[name].Items())
            items.push_back(item.AsText());
    }
    std::ranges::for_each(items, &Ours);
    return items;
}
