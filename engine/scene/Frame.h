// Frame: everything that happens between two pictures, in its order:
//
//   Input       completions of other threads, then pointer and key events
//   FixedStep   0 or more times: sockets, FixedStep() of behaviours, physics with its contacts
//   PerFrame    FirstRun() and PerFrame() of behaviours, routines, tweens
//   Animation, then Kinematics (inverse kinematics and springs)
//   Late        LateFrame() of behaviours; then what was destroyed goes, before anybody sees it
//   Layout      sizes and places of UI
//   Draw        cameras by their depth
//   End         routines that wait for the end of the frame; what they destroyed goes too
#pragma once

#include "engine/base/Callback.h"

#include <functional>
#include <string_view>

namespace engine {

enum class Stage { Input, FixedStep, PerFrame, Animation, Kinematics, Late, Layout, Draw, End };

// `seconds` is the real time since the last frame. Not from inside a frame. `draws` is asked when all
// is in its place; when it says false, the frame goes on without its stage Draw.
void RunFrame(double seconds, const std::function<bool()>& draws = {});

// Systems of the engine and services add their work to a stage; it runs after the behaviours' part,
// in the order of adding, until removed or its receiver is gone. All work is forgotten when the
// world ends, so a system adds it in the constructor of its PerWorld value.
void OnStage(Stage stage, const Callback<>& work);
void OffStage(Stage stage, const Callback<>& work);

// Runs `body`; an error is logged with its place and the frame goes on. False after an error.
bool Guarded(std::string_view what, const std::function<void()>& body);
// Inside a catch block: logs what was caught, with the place that threw it.
void LogCaught(std::string_view what);

// The host tells of focus, pause and quitting; behaviours hear of it.
void TellFocus(bool focused);
void TellPause(bool paused);
void TellQuit();

} // namespace engine
