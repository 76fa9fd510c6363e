// Host: the client's screen and its frames, whoever asks for them: the window, a tour or a test.
#pragma once

#include "engine/gfx/Graphics.h"

class Host {
public:
    // Opens the screen, knows all classes by name and loads the start scene, unless told not to.
    enum class Start { Scene, Played, Empty }; // Played: the start scene, by people
    static Result<void> Open(const engine::Graphics::Settings& settings,
                             Start start = Start::Scene);

    static void RunFrame(double seconds,
                         const std::function<bool()>& draws = {}); // engine::RunFrame
    static void ShowFrame(double seconds = 1.0 / 60);              // runs one and draws it
    static bool ShowChanges(double seconds); // draws it only if it looks different; then true
    static Result<void> SaveScreen(const std::string& path); // as PNG: what the last frame drew

    static int RunWindow(); // until the user closes it; gives the program's exit code
};
