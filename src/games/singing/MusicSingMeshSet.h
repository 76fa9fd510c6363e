// MusicSingMeshSet: the stage of a karaoke room: where its singer stands, and the words of the song over it. A thing with the
// tag "singmodel" is one; its parts are singbox, singpos and word, which holds the lines.
#pragma once

#include "core/world/Visit.h"

#include <array>

class SceneElement;
namespace engine {
class Label;
}
namespace Protos {
struct State;
}

class MusicSingMeshSet final : public Behaviour {
    DESCRIBED(MusicSingMeshSet)

    static void OnPlaced(SceneElement& element);
    static void Share(); // shows the words of whoever sings
    // For who comes in the middle of a song, or back to it: each line is told once, and the singer may rest.
    static void ReadAlong(const Protos::State& singer);
    void Enter(const Ref<Node>& point, const Ref<Node>& words);
    // A stage that comes later shows them, too: who comes in the middle of a song may hear of the words first.
    static void SetWord(const std::array<std::string, 3>& lines);
    // The user goes there, or back to where they were.
    static void MovePerson(bool isok);
    static void PutSinger(Vector3 place, float yaw); // the user, who no longer sits

    // The last one that was placed.
    static inline PerWorld<Ref<MusicSingMeshSet>> currentMusicMeshSet;

private:
    static inline PerVisit<std::array<std::string, 3>> sung_; // the lines that show

    void ShowWord() const;
    void ForLines(const std::function<void(engine::Label& line, std::size_t i)>& body) const;

    Ref<Node> point_, word;
    std::array<std::string, 3> idle_;  // what stands there while nobody sings
    std::optional<Vector3> roleVector; // where the user was; unset while they aren't up here
};
