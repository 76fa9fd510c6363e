// LRSKilluserinfo: one of those who went out last night: head, seat and name.
#pragma once

namespace engine {
class Label;
}

class LRSKilluserinfo final : public Behaviour {
    DESCRIBED(LRSKilluserinfo)

    void SetInfo(const std::string& userid);

private:
    Ref<engine::Label> sit, _name; // from the template
};
