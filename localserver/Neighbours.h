// Neighbours: the people of the world outside of its rooms. They answer who writes to them, some follow back, and some
// return a visit; newcomers find letters and notices from them. As with Residents, only who asks for them has them;
// what they write stands in neighbours.yaml.
#pragma once

#include "engine/data/Yaml.h"

#include <functional>
#include <map>

class Account;

class Neighbours {
public:
    enum Deed { Message, Follow, Visit };

    Neighbours();
    void Update(std::uint32_t now); // a clock in milliseconds

    // Both do nothing when there are no neighbours.
    static void HearOf(Deed deed, const Account& by, const Account& neighbour);
    static void Welcome(Account& newcomer);

private:
    void Answer(const std::string& reader, const std::string& writer);
    void In(double seconds, const std::function<void()>& what);

    engine::Yaml texts_;
    std::multimap<double, std::function<void()>> plans_; // by their time in seconds
    double time_ = 0;
    int answers_ = 0;
};
