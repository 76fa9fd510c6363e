// Two: a walk of the tour that two clients go together, each a process of its own, at one server and in
// real time. Both run the same function; ./play --tour FOLDER WALK starts them, and the second one's
// pictures and log are in FOLDER/second. On the list of tour/two/Parts.cpp its kind is ForTwo.
//
//   void TourHandshake(Tour& tour) {
//       Two two(tour, "playground");  // both are in the room and see each other
//       if (two.isFirst)
//           ... asks ...
//       two.Meet("asked");            // each waits here for the other one
//       two.Expect("the question is there", Arrives("DoubleActionInvitePop"));
//   }
#pragma once

#include "tour/Tour.h"

class Ai;

inline auto Arrives(std::string node) { // for Two::Expect
    return [node = std::move(node)] { return bool(Node::FindInWorld(node)); };
}

class Two {
public:
    explicit Two(Tour& tour, const std::string& roomId = ""); // none: in the hub

    const bool isFirst; // Juno; the second one is Milo
    Ref<Ai> Other() const;

    // Frames in real time, as the other one's. True as soon as it is `done`.
    bool Live(double seconds, const std::function<bool()>& done = {});
    void Meet(const std::string& step) { Exchange(step, ""); } // its name is used once
    std::string Exchange(const std::string& step,
                         const std::string& tells); // what the other one tells there
    bool HasMet(const std::string& step) const;     // the other one is there, or was
    // Says so and goes on when it doesn't come true, so that the other one isn't left waiting.
    bool Expect(const std::string& what, const std::function<bool()>& done, double seconds = 20);
    bool Expect(const std::string& what, std::same_as<bool> auto holds) { // by now
        return Tell(what, holds);
    }
    void LoseLink();                         // the own one, until they are in the room again
    void Say(const std::string& text) const; // with the time, for both to be read side by side

    class Second { // the other client, which goes the same walk
    public:
        Second(const std::string& folder, std::string_view walk);
        ~Second();
        bool HasArrived(); // waits for its end

    private:
        int process_ = 0;
    };

private:
    bool Await(const std::function<bool()>& done, double seconds);
    bool Tell(const std::string& what, bool isTrue);
    std::string Mark(const std::string& step, bool first) const;

    Tour& tour_;
};
