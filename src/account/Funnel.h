// Funnel: tells analytics how far new users get. Each event says whether the device is new.
#pragma once

void Funnel(const std::string& eventName,
            std::initializer_list<std::pair<std::string_view, Json>> properties = {});
