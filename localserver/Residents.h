// Residents: the people of the world who are in its rooms before anybody comes. residents.yaml says where they may be:
// each has a way of their own, on which nothing stands, or a seat. They walk, dance, say something now and then, and
// greet who comes, and hug who asks them; while nobody is there to see it, they rest. What else they do about users is a
// matter of Reactions.h.
#pragma once

#include "engine/data/Yaml.h"

#include <random>

class Account;

class Residents {
public:
    Residents();                    // all that the file names move in
    void Update(std::uint32_t now); // a clock in milliseconds

    // Whoever stands nearest says it, and does the clip.
    void Answer(const std::string& visitorId, const std::string& words, const std::string& clip);
    // Somebody comes to that room as soon as the host is there, and stays for a while. False: they can't.
    bool Visit(const std::string& personId, const std::string& hostId, const std::string& roomId);
    struct Words {
        std::string who, room, words;
    };
    std::optional<Words> Remark(int number) const; // that they make; none after the last one

private:
    using Trail = std::vector<Vector3>;
    struct Person {
        std::string id;
        std::vector<Vector3> way; // from each point straight to the next one
        std::vector<std::string> does;
        bool sits = false;
        bool isInStep = false; // with all who have the same list
        float looks = 0;       // that way while they do something

        std::size_t at = 0; // the point where they are, or to which they walk
        bool walks = false;
        Vector3 position;
        float yaw = 0, turnsTo = 0;
        std::string clip = "idle";
        double until = 0;      // when they are done with that
        double greets = 0;     // when they greet; 0: they don't
        std::string asked;     // by this visitor, for a hug or a high five
        int wanted = -1;       // a DoubleAction
        double answers = 0;    // when they answer; 0: they have
        bool isHeld = false;   // by the hand, or carried
        std::string last = {}; // what they have shown
        std::string host = {}; // whom they visit; "" for nobody
        double leaves = 0;     // when they leave
        bool isLeaving = false;
    };
    struct Guest { // still to come
        std::string id, host, room;
        double until; // they wait for the host
    };
    struct Life { // what they do while they visit nobody
        std::string room;
        engine::Yaml about;
    };
    struct Home {
        std::string room;
        std::vector<std::string> says;
        std::vector<Person> people;
        std::set<std::string> seen; // the visitors whom they know of
        std::vector<Vector3> visitors;
        std::map<std::string, Trail> trails = {}; // of visitors, to where they are
        double talks = 0;                         // when the next of them says something
        std::size_t said = 0;                     // lines
    };

    void MoveIn(Home& home, const engine::Yaml& about);
    void Settle(Home& home, const Account& account, const engine::Yaml& about);
    void Look(Home& home);
    void Live(Home& home, Person& person);
    void DoTogether(const Home& home, Person& person);
    void Walk(Home& home, Person& person);
    void Rest(Home& home, Person& person);
    void Say(Person& person, Vector3 to, const std::string& words, const std::string& clip);
    void Begin(Person& person, const std::string& clip);
    static void Show(Person& person);
    static Person& NearestTo(Vector3 place, Home& home);
    static float Towards(Vector3 from, Vector3 to); // in degrees
    static Vector3 Beside(const std::string& visitorId, float degrees,
                          float distance); // 0: before them
    static bool IsForAll(const std::string& roomId);

    // -- Visits, see Visits.cpp -----------------------------------------------------------------------
    void WelcomeGuests();
    void Arrive(const Guest& guest);
    void Accompany(Home& home, Person& person);
    void EndVisits(Home& home);
    Home& HomeIn(const std::string& room); // a new one when nobody lives there

    int Random(int from, int to); // both included
    const std::string& Any(const std::vector<std::string>& texts);

    std::vector<Home> homes_;
    std::map<std::string, Life> lives_; // by their ids
    std::vector<Guest> guests_;
    std::mt19937 random_{std::random_device()()};
    double time_ = 0; // in seconds
};
