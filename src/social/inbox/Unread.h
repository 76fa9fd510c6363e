// Unread: how much is unread, as the hub, the inbox and its rows show it: up to 100 by its number.
#pragma once

namespace engine {
class Badge;
}

class Unread {
public:
    static std::string Text(int count) { return count <= 100 ? ToText(count) : "100+"; }
    static void Show(const Ref<engine::Badge>& badge, int count);
};
