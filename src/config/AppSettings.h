// AppSettings: what whoever runs the system decides: addresses of servers and keys of services. They
// stand in content/settings.yaml. For a single run the environment says otherwise: SETTING_GATEWAYS
// replaces "gateways"; blanks part the items of a list.
#pragma once

class AppSettings {
public:
    static std::string Get(const std::string& name); // "" when it isn't set
    static std::vector<std::string> GetList(const std::string& name);

    // Until the world ends, for tests.
    static void Set(const std::string& name, const std::string& value);
};
