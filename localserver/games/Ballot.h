// Ballot: one vote at a table. Each voter chooses one of the targets, or nobody, and may choose again until it is over.
#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

struct Ballot {
    std::uint32_t id = 0;
    std::string topic;
    std::vector<std::string> voters, targets;
    std::map<std::string, std::string> choices = {}; // by voters; "" for nobody
    double until = 0;
    bool isOpen = false;

    bool IsFor(const std::string& userId) const {
        return isOpen && std::ranges::count(voters, userId) > 0;
    }
    std::string WhyNot(const std::string& voter, std::uint32_t vote,
                       const std::string& target) const { // "" when they may
        if (!isOpen || vote != id)
            return "This vote is over";
        if (!IsFor(voter))
            return "You don't vote here";
        bool isOffered = target.empty() || std::ranges::count(targets, target) > 0;
        return isOffered ? "" : "Nobody can choose them";
    }
    // What each target has got. Voters may weigh more than others.
    std::map<std::string, std::uint32_t> Tickets(
        const std::function<std::uint32_t(const std::string&)>& weight = {}) const {
        std::map<std::string, std::uint32_t> tickets;
        for (const auto& [voter, target] : choices)
            if (!target.empty())
                tickets[target] += weight ? weight(voter) : 1;
        return tickets;
    }
    // None: nobody chose anybody. Several: it's a tie.
    static std::vector<std::string> Winners(const std::map<std::string, std::uint32_t>& tickets) {
        std::uint32_t most = 1;
        for (const auto& [target, count] : tickets)
            most = std::max(most, count);
        std::vector<std::string> winners;
        for (const auto& [target, count] : tickets)
            if (count == most)
                winners.push_back(target);
        return winners;
    }
};
