// PlatformStandIn: the publisher's platform on a desktop, where there is none. Everybody can sign in,
// nothing costs money, and analytics go nowhere.
#pragma once

namespace tolvasdk {

class PlatformStandIn {
public:
    static void Install(); // as methods of the host activity
    static void Answer(const std::string& message, const std::string& text = "");
};

} // namespace tolvasdk
