// Reactions: what the people of the world do when something happens, and how long after it; a list at the end of
// Reactions.cpp. Whoever sees it happen tells:
//
//   Reactions::To(Reactions::Message, {.by = user.Id(), .to = neighbour.Id()});
//
// They come with the residents. In tests and walks they only answer who writes, follows or visits; all the rest begins
// with the pace that Trouble.h knows as "people". What they say stands in neighbours.yaml.
#pragma once

#include "engine/data/Yaml.h"

#include <functional>
#include <map>

class Account;
class Residents;

class Reactions {
public:
    enum Deed {
        Message,
        Follow,
        Visit,
        Words,
        IntoRoom,
        IntoTeam,
        Leadership,
        Departure,
        Publishing
    };
    struct Event {
        std::string by;         // a user's id
        std::string to = "";    // a neighbour's; "" when it is for whoever is near, or for friends
        std::string about = ""; // the words, the room, the invitation, the post
    };

    explicit Reactions(Residents& residents);
    void Update(std::uint32_t now); // a clock in milliseconds

    static void To(Deed deed, const Event& event); // nothing when there is nobody
    static bool AreLively();

private:
    struct Reaction {
        double after; // seconds
        void (Reactions::*what)(const Event& event);
        bool isLively = true; // not in tests and walks, unless they ask for it
    };
    static const std::multimap<Deed, Reaction> reactions;
    static const std::vector<Reaction> habits; // what they do by themselves, time and again

    void WriteBack(const Event& event);
    void FollowBack(const Event& event);
    void ReturnVisit(const Event& event);
    void Answer(const Event& event);
    void ComeAlong(const Event& event);
    void GiveTeamBack(const Event& event);
    void TravelAlong(const Event& event);
    void JoinTeam(const Event& event);
    void Like(const Event& event);
    void Comment(const Event& event);
    void ComeBy(const Event&);
    void CallHome(const Event&);
    void Post(const Event&);

    void Write(const std::string& from, const std::string& to, const char* kind);
    enum Where { AtHome, InHub };
    void VisitUsers(Where where);
    void AskAsFriend(const Event& event, const char* path, const std::string& content);
    const std::string& Next(const engine::Yaml& lines); // one after the other
    Shared<Account> NextFriendOf(const Account& user);  // the same; none: they have no friends here
    void In(double seconds, const std::function<void()>& what);
    void Repeat(const Reaction& habit);

    Residents& residents_;
    engine::Yaml texts_;
    std::multimap<double, std::function<void()>> plans_; // by their time in seconds
    double time_ = 0;
    std::uint32_t now_ = 0;
    int friends_ = 0, remarks_ = 0;
    std::map<const engine::Yaml*, std::size_t> said_; // lines of each list
};
