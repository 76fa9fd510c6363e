// Company: people of the server's own who play along, so that nobody needs seven friends for a game. A game says where they
// walk; what they do goes to it as everybody's messages.
#pragma once

#include "engine/math/Vector.h"

#include <deque>
#include <list>
#include <string>

// One of them.
class Companion {
public:
    Companion(std::string id, float pace) : id(std::move(id)), pace(pace) {}

    void Stand(engine::Vector3 at, float yaw,
               const std::string& clip = "idle"); // there, at once
    void Go(const std::vector<engine::Vector3>& way);
    bool Walk(double seconds); // on its way; false when there is none left
    void Do(const std::string& clip);
    void TurnTo(engine::Vector3 place);

    const std::string id;
    const float pace; // metres a second
    engine::Vector3 place;
    double rests = 0; // until then, as its game counts

private:
    void Show(const std::string& clip);

    float yaw_ = 0;
    std::string clip_ = "idle";
    std::deque<engine::Vector3> way_;
};

class Company {
public:
    explicit Company(std::string roomId) : room_(std::move(roomId)) {}

    Companion& Invite(); // one more of them comes in
    void Dismiss(const std::string& id);
    void DismissAll();
    Companion* Find(const std::string& id); // none: it's somebody with a client
    std::list<Companion>& People() { return people_; }

private:
    std::string room_;
    std::list<Companion> people_;
};

int Random(int from, int to); // both included
