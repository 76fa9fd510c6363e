// Surroundings: what there is around the user in a room, as lines on the standard output: for Hand, and for tools/wander,
// which compares what two people see.
#pragma once

class Surroundings {
public:
    static void TellPeople(); // id, place, angle, size, clip, and the parts that show
    static void TellThings(); // that can be used: id, name
    // All that stands there: name, place, angles, colours and pictures, text or sound.
    static void TellSeen();
    static void TellHeard();                     // what is said over heads
    static void GoBeside(const std::string& id); // of a thing or of somebody
};
