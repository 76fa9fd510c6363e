// Residents: the people of the world who are in its rooms before anybody comes. residents.yaml says where they may be:
// each has a way of their own, on which nothing stands, or a seat. They walk, dance, say something now and then, and
// greet who comes, and hug who asks them; while nobody is there to see it, they rest.
#pragma once

#include "engine/data/Yaml.h"

#include <random>

class Residents {
public:
    Residents();                    // all that the file names move in
    void Update(std::uint32_t now); // a clock in milliseconds

private:
    struct Person {
        std::string id;
        std::vector<Vector3> way; // from each point straight to the next one
        std::vector<std::string> does;
        bool sits = false;
        float looks = 0; // that way while they do something

        std::size_t at = 0; // the point where they are, or to which they walk
        bool walks = false;
        Vector3 position;
        float yaw = 0, turnsTo = 0;
        std::string clip = "idle";
        double until = 0;      // they do it
        double greets = 0;     // then, unless it is 0
        std::string asked;     // by this visitor, for a hug or a high five
        double answers = 0;    // then; 0: they have
        std::string last = {}; // what they have shown
    };
    struct Home {
        std::string room;
        std::vector<std::string> says;
        std::vector<Person> people;
        std::set<std::string> seen; // the visitors whom they know of
        std::vector<Vector3> visitors;
        double talks = 0; // the next time
    };

    void MoveIn(Home& home, const engine::Yaml& about);
    void Look(Home& home);
    void Live(Home& home, Person& person);
    void DoTogether(const Home& home, Person& person);
    void Walk(Home& home, Person& person);
    void Rest(Home& home, Person& person);
    void Begin(Person& person, const std::string& clip);
    static void Show(Person& person);

    int Random(int from, int to); // both included
    const std::string& Any(const std::vector<std::string>& texts);

    std::vector<Home> homes_;
    std::mt19937 random_{std::random_device()()};
    double time_ = 0; // in seconds
};
