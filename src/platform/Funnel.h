// Funnel: tells analytics how far new users get. Each event says whether the device is new. Gives what was told,
// for what is also kept of the user.
#pragma once

Json Funnel(const std::string& eventName,
            std::initializer_list<std::pair<std::string_view, Json>> properties = {});
